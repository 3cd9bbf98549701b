# Each folder of tests/ is one program, named <folder>_tests. In puzzle/ and features/, each of
# their folders is.

find_package(GTest REQUIRED)
add_precompiled_headers(precompiled_tests ${common_headers} <gtest/gtest.h> <gmock/gmock.h>)

add_library(test_main OBJECT tests/support/test_main.cpp)
target_link_libraries(test_main PUBLIC libraries)
target_precompile_headers(test_main REUSE_FROM precompiled_tests)

list_folders(folders tests)
list(REMOVE_ITEM folders support puzzle features)
foreach(group puzzle features)
  list_folders(members tests/${group})
  list(TRANSFORM members PREPEND ${group}/)
  list(APPEND folders ${members})
endforeach()

foreach(folder IN LISTS folders)
  cmake_path(GET folder FILENAME suite)
  glob_sources(sources tests/${folder})
  add_executable(${suite}_tests ${sources})
  target_link_libraries(${suite}_tests PRIVATE game support test_main
                        "$<LINK_ONLY:GTest::gmock>" "$<LINK_ONLY:GTest::gtest>")
  target_precompile_headers(${suite}_tests REUSE_FROM precompiled_tests)
  set_property(GLOBAL APPEND PROPERTY game_programs ${suite}_tests)

  # Starting a sanitized program is slow, so a suite runs in a few shards, not a process a test.
  foreach(shard RANGE 3)
    add_test(NAME ${suite}.${shard} COMMAND ${suite}_tests --gtest_brief=1)
    set_tests_properties(${suite}.${shard} PROPERTIES
      ENVIRONMENT "GTEST_TOTAL_SHARDS=4;GTEST_SHARD_INDEX=${shard}")
  endforeach()
endforeach()
add_dependencies(journeys_tests fennelwick)

foreach(shard RANGE 3)
  add_test(NAME gallery.${shard}
           COMMAND gallery --out "${PROJECT_BINARY_DIR}/gallery/${shard}" --shards 4 --shard ${shard})
endforeach()

# Pictures are slow to draw under the sanitizers, so the translations go without.
file(GLOB translations CONFIGURE_DEPENDS RELATIVE "${PROJECT_SOURCE_DIR}/assets/texts"
     "${source_pattern}/assets/texts/*")
list(REMOVE_ITEM translations en)
foreach(language IN LISTS translations)
  add_test(NAME gallery.${language} COMMAND gallery --language ${language} --check-only)
endforeach()

foreach(seed RANGE 1 2)
  add_test(NAME monkey.${seed} COMMAND monkey --first-seed ${seed} --seeds 1 --minutes 2)
endforeach()
add_test(NAME campaign COMMAND autoplay --campaign --seeds 1 --levels 1-20)
add_test(NAME crashtest COMMAND crashtest --kills 5)
add_test(NAME crashtest.claims COMMAND crashtest --first-seed 2 --kills 4)
