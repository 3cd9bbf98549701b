# The libraries that the game stands on. All are system packages; see scripts/setup.

find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)
find_package(BZip2 REQUIRED)
pkg_check_modules(system REQUIRED IMPORTED_TARGET
  sdl2 SDL2_image SDL2_ttf SDL2_mixer fontconfig
  libcurl openssl sqlite3 pugixml nlohmann_json fmt spdlog cpp-httplib)
find_library(WSLAY wslay REQUIRED)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::system BZip2::BZip2 Threads::Threads
                      "${WSLAY}")
target_include_directories(libraries INTERFACE
  "${PROJECT_SOURCE_DIR}/src" "${PROJECT_SOURCE_DIR}/tests" "${PROJECT_SOURCE_DIR}")
