# add_program(tests test sources…): the sources compiled on the precompiled header `test`, linked with the whole game
# and with a body for everything that is declared and used but not written yet (scripts/missing.py). With ANSWER such
# a body logs its name once and gives the empty value of its type; without, it throws.
function(add_program name header)
    cmake_parse_arguments(option "ANSWER" "WITHOUT" "" ${ARGN})
    add_library(${name}-own OBJECT ${option_UNPARSED_ARGUMENTS})
    precompiled(${name}-own ${header})
    # Of an inline function the linker keeps the first copy, so the optimised objects come first.
    set(objects $<TARGET_OBJECTS:game> $<TARGET_OBJECTS:${name}-own>)
    if(option_WITHOUT) # objects of the game that the program compiles in its own way
        set(objects $<TARGET_OBJECTS:${name}-own> $<FILTER:$<TARGET_OBJECTS:game>,EXCLUDE,${option_WITHOUT}>)
    endif()
    add_executable(${name} ${objects} ${CMAKE_BINARY_DIR}/${name}.missing.o)
    set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX
        CXX_LINKER_LAUNCHER "${CMAKE_SOURCE_DIR}/scripts/take-turns;${ORVANTA_CACHE}/link")
    target_link_libraries(${name} PRIVATE PkgConfig::libraries ${grpc} ${recast} ${mpack} dl pthread)

    file(GENERATE OUTPUT ${name}.objects CONTENT "$<JOIN:${objects},\n>")
    if(option_ANSWER)
        separate_arguments(flags UNIX_COMMAND "${CMAKE_CXX_FLAGS} ${CMAKE_CXX_FLAGS_${configuration}}")
        get_directory_property(includes INCLUDE_DIRECTORIES)
        list(TRANSFORM includes PREPEND -I)
        set(compiler ${CMAKE_CXX_COMPILER} ${flags} -I${pch_folder_test} ${includes} ${pch_test})
    endif()
    add_custom_command(OUTPUT ${name}.missing.o
        DEPENDS ${objects} ${CMAKE_BINARY_DIR}/${name}.objects ${CMAKE_SOURCE_DIR}/scripts/missing.py
        COMMAND ${python} ${CMAKE_SOURCE_DIR}/scripts/missing.py ${CMAKE_SOURCE_DIR} ${CMAKE_BINARY_DIR} ${name} ${compiler}
        VERBATIM)
endfunction()
