# The compiler, its warnings, and what keeps builds quick.

if(NOT CMAKE_CXX_COMPILER_ID STREQUAL "Clang")
  message(FATAL_ERROR "Fennelwick needs clang: g++ 12 frees a capturing lambda inside a co_await "
                      "expression twice. Configure with `cmake --preset release`.")
endif()

set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_CXX_SCAN_FOR_MODULES OFF)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY "${PROJECT_BINARY_DIR}/bin")
# Programs find libraries by a list with colons, and a checkout's path may have one.
set(CMAKE_BUILD_RPATH_USE_ORIGIN ON)

# Recipes and plans name only the fields that differ from the defaults. Fused multiply-adds would
# make a seed play differently from one processor to the next.
add_compile_options(-Wall -Wextra -Wno-missing-field-initializers -ffp-contract=off)

# No trace of the checkout's place goes into an object, since checkouts share them through ccache.
add_compile_options("-ffile-prefix-map=${PROJECT_SOURCE_DIR}/=" -fdebug-compilation-dir=.
                    "SHELL:-Xclang -fno-pch-timestamp")

option(FENNELWICK_SANITIZE "Build with AddressSanitizer and UBSan" OFF)
# The tests' libraries need it. The fuzzers share a compiler cache with them.
if(FENNELWICK_SANITIZE OR FENNELWICK_TESTS)
  add_compile_options(-fPIC)
endif()
if(FENNELWICK_SANITIZE)
  add_compile_options(-fsanitize=address,undefined -fno-sanitize=vptr -fno-sanitize-recover=all)
  add_link_options(-fsanitize=address,undefined)
endif()

find_program(MOLD mold)
if(MOLD)
  add_link_options(-fuse-ld=mold)
endif()

find_program(CCACHE ccache)
if(CCACHE)
  set(CMAKE_CXX_COMPILER_LAUNCHER "${PROJECT_SOURCE_DIR}/scripts/cached-compile")
endif()
