# Debian's packages; scripts/packages.txt lists them, `make` installs what is missing. Lua has to be the one compiled as
# C++: with the plain one a script error jumps over our frames without running destructors.
set(python /usr/bin/python3)
find_package(PkgConfig REQUIRED)
pkg_check_modules(libraries REQUIRED IMPORTED_TARGET
    sdl2 SDL2_image glesv2 freetype2 harfbuzz fribidi bullet openal vorbisfile libmpg123 lua5.4-c++
    libcurl cpp-httplib openssl zlib libpcre2-8)
# pkg_check_modules takes nine seconds over the many libraries of this one.
execute_process(COMMAND ${PKG_CONFIG_EXECUTABLE} --libs grpc++ OUTPUT_VARIABLE grpc
    OUTPUT_STRIP_TRAILING_WHITESPACE COMMAND_ERROR_IS_FATAL ANY)
separate_arguments(grpc UNIX_COMMAND "${grpc}")
# In system folders, so that no -I differs between machines and checkouts.
find_path(recast_include DetourNavMesh.h PATH_SUFFIXES recastnavigation REQUIRED)
find_library(mpack mpack REQUIRED)
foreach(name Detour DetourTileCache)
    find_library(${name}_library ${name} REQUIRED)
    list(APPEND recast ${${name}_library})
endforeach()
get_target_property(library_includes PkgConfig::libraries INTERFACE_INCLUDE_DIRECTORIES)
if(library_includes)
    include_directories(SYSTEM ${library_includes})
endif()
include_directories(SYSTEM ${recast_include})
