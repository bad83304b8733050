# A folder of sources is an object library: classes that register themselves before main() would otherwise be left
# out by the linker without a word. Every program therefore names the folders whose objects it holds.

# folder(engine/nav USES engine/base fmt::fmt)
# Compiles engine/nav/*.cpp, except for main.cpp, which is a program's. USES names the folders and libraries whose
# headers and link flags it needs.
# Appends the folder to ENGINE, GAME or SERVER, by the first part of its path.
function(folder path)
  cmake_parse_arguments(ARG "" "" "USES" ${ARGN})
  file(GLOB sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/${path}/*.cpp)
  list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
  string(REPLACE "/" "-" name ${path})
  add_library(${name} OBJECT ${sources})
  target_include_directories(${name} PUBLIC ${CMAKE_SOURCE_DIR})
  foreach(used ${ARG_USES})
    if(used MATCHES "^(engine|game|server)/")
      string(REPLACE "/" "-" used ${used})
    endif()
    target_link_libraries(${name} PUBLIC ${used})
  endforeach()
  precompile(${name} "${CMAKE_SOURCE_DIR}/engine/base/common.h")
  string(REGEX REPLACE "/.*" "" side ${path})
  string(TOUPPER ${side} side)
  set(${side} ${${side}} ${name} PARENT_SCOPE)
endfunction()

# One precompiled header serves all folders; the first that asks for it builds it.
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

# tests(engine HOLDS ${ENGINE}): one program from all of tests/engine/, one CTest entry for each test in it.
# They belong to the checked tree; the release tree builds them only when asked by name.
function(tests side)
  cmake_parse_arguments(ARG "" "" "HOLDS;USES" ${ARGN})
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${side}/*.cpp)
  program(${side}-tests FROM ${sources} HOLDS ${ARG_HOLDS} USES ${ARG_USES} GTest::gmock GTest::gtest_main)
  target_precompile_headers(${side}-tests PRIVATE <gtest/gtest.h> ${CMAKE_SOURCE_DIR}/engine/base/common.h)
  if(NOT CMAKE_BUILD_TYPE STREQUAL "Checked")
    set_target_properties(${side}-tests PROPERTIES EXCLUDE_FROM_ALL ON)
    return()
  endif()
  add_dependencies(all-tests ${side}-tests)
  gtest_discover_tests(${side}-tests DISCOVERY_MODE PRE_TEST WORKING_DIRECTORY ${CMAKE_SOURCE_DIR}
                       PROPERTIES TIMEOUT 300)
endfunction()

add_custom_target(all-tests)
include(GoogleTest)
enable_testing()
