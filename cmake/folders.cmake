# A folder of sources is an object library, because in a static library the linker would silently drop classes that
# register themselves before main(). So every program names the folders whose objects it contains.

# folder(engine/nav USES engine/base fmt::fmt)
# Compiles engine/nav/*.cpp, except main.cpp, which belongs to a program. USES names the folders and libraries whose
# headers and link flags it needs. Adds the folder to ENGINE, GAME or SERVER, by the first part of its path. Reports an
# error if a file includes a folder that this one doesn't use, directly or through others. BESIDE names folders that it
# may include although they are defined later.
function(folder path)
  cmake_parse_arguments(ARG "" "" "USES;BESIDE" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${path}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  string(REPLACE "/" "-" name ${path})
  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  foreach(used ${ARG_USES})
    if(used MATCHES "^(engine|game|server|tools)/")
      string(REPLACE "/" "-" used ${used})
    endif()
    target_link_libraries(${name} PUBLIC ${used})
  endforeach()
  precompile(${name} "${CMAKE_SOURCE_DIR}/engine/base/common.h")
  bundle(${name} ${path})
  set(sees ${path} ${ARG_USES} ${ARG_BESIDE})
  foreach(used ${ARG_USES} ${ARG_BESIDE})
    get_property(further GLOBAL PROPERTY seen_from_${used})
    list(APPEND sees ${further})
  endforeach()
  list(REMOVE_DUPLICATES sees)
  set_property(GLOBAL PROPERTY seen_from_${path} ${sees})
  file(GLOB files ${CMAKE_SOURCE_DIR}/${path}/*.cpp ${CMAKE_SOURCE_DIR}/${path}/*.h)
  foreach(file ${files})
    file(STRINGS ${file} includes REGEX "^#include \"[a-z_]+/.*/")
    foreach(include ${includes})
      string(REGEX REPLACE "^#include \"(.*)/[^/]*\".*" "\\1" folder "${include}")
      if(NOT folder IN_LIST sees)
        message(SEND_ERROR "${file} includes ${folder}, which ${path} doesn't use: see CMakeLists.txt")
      endif()
    endforeach()
  endforeach()
  string(REGEX REPLACE "/.*" "" side ${path})
  string(TOUPPER ${side} side)
  set(${side} ${${side}} ${name} PARENT_SCOPE)
endfunction()

# Most of the time goes into headers, so up to sixteen files are compiled as one, which takes a third of the time. For
# that, names that are local to a file must differ from those of its neighbours.
# The checked tree compiles each file alone, so that changes build fast and every file includes what it uses. AT_ONCE is
# for a machine that has never compiled: its first build isn't repeated soon, so it skips slow checks that find little.
# Only the engine and battles are worth full optimisation. With less of it, g++ 12 gives wrong warnings about strings.
option(AT_ONCE "Compile several files as one in the checked tree too" OFF)

function(bundle name path)
  if((AT_ONCE OR CMAKE_BUILD_TYPE STREQUAL "Release") AND path MATCHES "^(engine|game|server|tests|tools/content)")
    set(size 16)
    if(path MATCHES "^tests" OR CMAKE_BUILD_TYPE STREQUAL "Checked")
      set(size 10)  # g++ 12 crashes on more monsters than that
    endif()
    set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE ${size})
    target_compile_options(${name} PRIVATE -Wno-subobject-linkage)  # g++ treats such files as headers
  endif()
  if(CMAKE_BUILD_TYPE STREQUAL "Release" AND
     NOT path MATCHES "^(engine|game/battle|game/arena|tools/art|tools/sound|benchmarks)")
    target_compile_options(${name} PRIVATE -O1 -Wno-maybe-uninitialized -Wno-stringop-overread)
  endif()
  if(AT_ONCE AND CMAKE_BUILD_TYPE STREQUAL "Checked")
    # A pointer outside its object only harms when used, and other checks notice that. Warnings are for developers.
    target_compile_options(${name} PRIVATE -fno-sanitize=pointer-overflow -Wno-error)
    if(NOT path MATCHES "^(engine|game/battle)")
      target_compile_options(${name} PRIVATE -Og)
    endif()
  endif()
endfunction()

# All folders share one precompiled header; the first folder builds it.
function(precompile name header)
  get_property(first GLOBAL PROPERTY precompiled_by)
  if(first)
    target_precompile_headers(${name} REUSE_FROM ${first})
  else()
    set_property(GLOBAL PROPERTY precompiled_by ${name})
    target_precompile_headers(${name} PRIVATE ${header})
  endif()
endfunction()

# program(kestrune FROM game/main.cpp HOLDS ${ENGINE} ${GAME})
function(program name)
  cmake_parse_arguments(ARG "" "" "FROM;HOLDS;USES" ${ARGN})
  add_executable(${name} ${ARG_FROM})
  target_include_directories(${name} PRIVATE ${CMAKE_SOURCE_DIR})
  target_link_libraries(${name} PRIVATE ${ARG_HOLDS} ${ARG_USES})
endfunction()

# tests(engine PARTS 2 HOLDS ${ENGINE}): one program from all of tests/engine/.
# CTest has each test twice: by name, each in its own process (label "single"), and spread over PARTS processes, which
# is much faster for a whole run (label "part"). Tests belong to the checked tree; the release tree builds them only by
# name.
function(tests side)
  cmake_parse_arguments(ARG "" "PARTS" "HOLDS;USES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${side}/*.cpp)
  set(battles ${sources})  # first, or Field would mean the one of layouts, which later files include
  list(FILTER battles INCLUDE REGEX "/tests/game/battle/")
  list(FILTER sources EXCLUDE REGEX "/tests/game/battle/")
  program(${side}-tests FROM ${battles} ${sources} HOLDS ${ARG_HOLDS} USES ${ARG_USES} GTest::gmock GTest::gtest_main)
  target_precompile_headers(${side}-tests PRIVATE <gtest/gtest.h> ${CMAKE_SOURCE_DIR}/engine/base/common.h)
  bundle(${side}-tests tests/${side})
  if(NOT CMAKE_BUILD_TYPE STREQUAL "Checked")
    set_target_properties(${side}-tests PROPERTIES EXCLUDE_FROM_ALL ON)
    return()
  endif()
  add_dependencies(all-tests ${side}-tests)
  gtest_discover_tests(${side}-tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                       PROPERTIES TIMEOUT 300 LABELS single)
  foreach(part RANGE 1 ${ARG_PARTS})
    add_test(NAME ${side}-${part} COMMAND tests/part $<TARGET_FILE:${side}-tests> ${part} ${ARG_PARTS}
             WORKING_DIRECTORY ${CMAKE_SOURCE_DIR})
    set_tests_properties(${side}-${part} PROPERTIES LABELS part)
  endforeach()
endfunction()

add_custom_target(all-tests)
include(GoogleTest)
enable_testing()
