# Packs the levels and the catalogue into <build>/packed, before any program that reads them.

file(GLOB_RECURSE level_sources CONFIGURE_DEPENDS "${source_pattern}/assets/levels/*.txt")
# Changes with the list of levels, so that removing one packs again.
file(CONFIGURE OUTPUT "${PROJECT_BINARY_DIR}/level_sources.txt" CONTENT "${level_sources}")

set(packed_files GameLevelData GameLevelData_Count GameLevelData_TS GameLevelData_Count_TS
                 HexaGameInit_first)
list(TRANSFORM packed_files PREPEND "${PROJECT_BINARY_DIR}/packed/InitData/")

add_custom_command(
  OUTPUT ${packed_files}
  COMMAND levelpack "${PROJECT_SOURCE_DIR}/assets" "${PROJECT_BINARY_DIR}/packed"
  DEPENDS levelpack ${level_sources} "${PROJECT_BINARY_DIR}/level_sources.txt"
          "${PROJECT_SOURCE_DIR}/assets/catalogue.json"
  COMMENT "Packing the levels"
  VERBATIM)
add_custom_target(packed_data ALL DEPENDS ${packed_files})

# Deferred, because the tests are defined after this file.
function(make_programs_wait_for_packed_data)
  get_property(programs GLOBAL PROPERTY game_programs)
  foreach(program IN LISTS programs)
    add_dependencies(${program} packed_data)
  endforeach()
endfunction()
cmake_language(DEFER CALL make_programs_wait_for_packed_data)
