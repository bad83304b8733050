# Flags of both build trees. The trees differ only in optimisation and checks. A battle must give the same numbers in
# both, so no flag here may let the compiler reorder or fuse floating-point arithmetic.
set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

if(NOT CMAKE_BUILD_TYPE)
  set(CMAKE_BUILD_TYPE Release CACHE STRING "Release or Checked" FORCE)
endif()

# Without AVX2 the loops over crowds take longer (engine/bulk/plain.h), but battles are the same.
if(NOT PROCESSOR)
  execute_process(COMMAND ${CMAKE_CXX_COMPILER} -march=native -dM -E -x c++ /dev/null OUTPUT_VARIABLE has)
  set(processor x86-64)
  if(has MATCHES "__AVX2__" AND has MATCHES "__BMI2__" AND has MATCHES "__FMA__")
    set(processor x86-64-v3)
  endif()
  set(PROCESSOR ${processor} CACHE STRING "x86-64-v3, with AVX2, or x86-64: what this machine has, unless told otherwise")
endif()

add_compile_options(-march=${PROCESSOR} -ffp-contract=off -fno-math-errno -fno-trapping-math
                    -Wall -Wextra -Wno-missing-field-initializers -Wno-unused-parameter -Werror)
set(CMAKE_CXX_FLAGS_RELEASE "-O3")
if(CMAKE_CXX_COMPILER_ID STREQUAL "GNU")
  add_compile_options(-fdiagnostics-color=auto -fpch-preprocess)
  # Lets the compiler free memory less often: saves a tenth of the time, and costs some hundred MB for each process.
  add_compile_options(--param=ggc-min-heapsize=500000)
  # g++ 12 reports overflows in "…" + std::string that don't exist.
  add_compile_options(-Wno-array-bounds -Wno-restrict -Wno-stringop-overflow)
else()
  # clang also warns about good code, for instance & between bools, which keeps loops free of branches.
  add_compile_options(-Wno-error -Wno-unknown-warning-option)
endif()
if(NOT PROCESSOR STREQUAL "x86-64-v3")
  add_compile_options(-Wno-psabi)  # about passing eight floats at once, which only matters to code outside
endif()

# null, alignment, vptr and object-size take a third of the build time and found nothing that the others missed.
set(CMAKE_CXX_FLAGS_CHECKED "-O1 -g1 -D_GLIBCXX_ASSERTIONS -fsanitize=address,undefined \
-fno-sanitize=null,alignment,vptr,object-size -fno-sanitize-recover=undefined -fno-omit-frame-pointer")
set(CMAKE_EXE_LINKER_FLAGS_CHECKED "-fsanitize=address,undefined")

find_program(MOLD mold)
if(MOLD)
  # By default it returns while a child still closes the program, which then can't be started at once.
  add_link_options(-fuse-ld=mold -Wl,--no-fork)
endif()

# Both trees and all work trees on a machine share the cache, so paths are relative.
find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_COMMAND} -E env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
      CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
endif()
list(PREPEND CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile)
