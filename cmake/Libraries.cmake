# What the engine stands on, as one target. scripts/install-packages installs it.

find_package(PkgConfig REQUIRED)
pkg_check_modules(PACKAGES REQUIRED IMPORTED_TARGET
                  sdl2 SDL2_image SDL2_ttf openal sndfile pugixml libzip libcurl)
pkg_check_modules(SVG REQUIRED IMPORTED_TARGET librsvg-2.0 pixman-1)  # brings many headers: for the engine only
find_package(Threads REQUIRED)

add_library(libraries INTERFACE)
target_link_libraries(libraries INTERFACE PkgConfig::PACKAGES asound box2d Threads::Threads)
