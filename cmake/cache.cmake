# Compiled objects and precompiled headers are shared by all checkouts. The settings are measured: as it comes,
# ccache costs a miss 0.4 s more. Hits need the build folder at the same place inside every checkout.
set(ORVANTA_CACHE "$ENV{ORVANTA_CACHE}")
if(NOT ORVANTA_CACHE)
    set(ORVANTA_CACHE "$ENV{HOME}/.cache/orvanta")
endif()
set(cache_settings GLIBC_TUNABLES=glibc.malloc.hugetlb=1 CCACHE_DIR=${ORVANTA_CACHE}/ccache
    CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1 CCACHE_DEPEND=1 CCACHE_PCH_EXTSUM=1 CCACHE_MAXSIZE=20G
    CCACHE_SLOPPINESS=locale,pch_defines,time_macros,include_file_mtime,include_file_ctime)
set(CMAKE_CXX_COMPILER_LAUNCHER ${cache_settings} ccache)

# precompile(std): cmake/std.h, compiled once into the cache folder under the hash of its text, compiler and flags.
function(precompile name)
    file(READ cmake/std.h text)
    file(READ cmake/${name}.h more)
    execute_process(COMMAND ${CMAKE_CXX_COMPILER} --version OUTPUT_VARIABLE version COMMAND_ERROR_IS_FATAL ANY)
    set(flags "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${configuration}}")
    string(SHA256 key "${text}${more}${version}${flags}")
    set(folder ${ORVANTA_CACHE}/pch/${key})
    if(NOT EXISTS ${folder}/${name}.pch)
        message(STATUS "Precompiling ${name}.h")
        file(MAKE_DIRECTORY ${folder})
        file(COPY cmake/std.h cmake/${name}.h DESTINATION ${folder})
        string(RANDOM LENGTH 12 own)
        separate_arguments(arguments UNIX_COMMAND "${flags}")
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} ${arguments} -Xclang -fno-pch-timestamp
            -fpch-instantiate-templates -x c++-header ${name}.h -o ${name}.${own}
            WORKING_DIRECTORY ${folder} COMMAND_ERROR_IS_FATAL ANY)
        file(SHA256 ${folder}/${name}.${own} sum)
        file(WRITE ${folder}/${name}.pch.sum ${sum})
        file(RENAME ${folder}/${name}.${own} ${folder}/${name}.pch)
    endif()
    set(pch_${name} ${folder}/${name}.pch PARENT_SCOPE)
endfunction()
precompile(std)
precompile(test)

function(precompiled target name)
    target_compile_options(${target} PRIVATE -include-pch ${pch_${name}} -Xclang -fno-pch-timestamp)
endfunction()
