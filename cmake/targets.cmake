# How folders become targets. A new source file needs no entry anywhere.

# For patterns, in which the brackets of a checkout's path would stand for one letter.
string(REGEX REPLACE "[[*?]" "[\\0]" source_pattern "${PROJECT_SOURCE_DIR}")

function(glob_sources result)
  list(TRANSFORM ARGN REPLACE "(.+)" "${source_pattern}/\\1/*.cpp" OUTPUT_VARIABLE patterns)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${patterns})
  set(${result} ${sources} PARENT_SCOPE)
endfunction()

# The names of the folders under `parent` that hold sources.
function(list_folders result parent)
  file(GLOB_RECURSE sources CONFIGURE_DEPENDS RELATIVE "${PROJECT_SOURCE_DIR}/${parent}"
       "${source_pattern}/${parent}/*.cpp")
  list(TRANSFORM sources REPLACE "/.*" "")
  list(REMOVE_DUPLICATES sources)
  set(${result} ${sources} PARENT_SCOPE)
endfunction()

# Only system headers are precompiled, so that no change to the game rebuilds everything.
set(common_headers
  <algorithm> <array> <chrono> <cmath> <coroutine> <cstdint> <deque> <filesystem> <functional>
  <map> <memory> <numeric> <optional> <ranges> <set> <span> <string> <string_view>
  <unordered_map> <unordered_set> <utility> <variant> <vector> <fmt/format.h> <nlohmann/json.hpp>)

function(add_precompiled_headers name)
  file(CONFIGURE OUTPUT "${PROJECT_BINARY_DIR}/${name}.cpp" CONTENT "")
  add_library(${name} OBJECT "${PROJECT_BINARY_DIR}/${name}.cpp")
  target_link_libraries(${name} PRIVATE libraries)
  target_precompile_headers(${name} PRIVATE ${ARGN})
endfunction()

add_precompiled_headers(precompiled ${common_headers})

# The tests' many programs share one copy of the game, which is large under the sanitizers.
function(add_objects name)
  if(FENNELWICK_TESTS)
    add_library(${name} SHARED ${ARGN})
    # All is compiled alike, so that one precompiled header serves it: see toolchain.cmake.
    set_target_properties(${name} PROPERTIES DEFINE_SYMBOL "" POSITION_INDEPENDENT_CODE OFF)
    # Whatever is called but defined nowhere shows at once, though only as a program starts.
    target_link_options(${name} PRIVATE LINKER:-z,now)
  else()
    add_library(${name} OBJECT ${ARGN})
  endif()
  target_link_libraries(${name} PUBLIC libraries)
  target_precompile_headers(${name} REUSE_FROM precompiled)
endfunction()

# A program with the whole game in it.
function(add_program name)
  add_executable(${name} ${ARGN})
  target_link_libraries(${name} PRIVATE game)
  target_precompile_headers(${name} REUSE_FROM precompiled)
  set_property(GLOBAL APPEND PROPERTY game_programs ${name})
endfunction()
