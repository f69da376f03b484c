# add_program(tests test sources…): the sources compiled on the precompiled header `test`, linked with the whole game.
function(add_program name header)
    cmake_parse_arguments(option "" "WITHOUT" "" ${ARGN})
    add_library(${name}-own OBJECT ${option_UNPARSED_ARGUMENTS})
    precompiled(${name}-own ${header})
    # Of an inline function the linker keeps the first copy, so the optimised objects come first.
    set(objects $<TARGET_OBJECTS:game> $<TARGET_OBJECTS:${name}-own>)
    if(option_WITHOUT) # objects of the game that the program compiles in its own way
        set(objects $<TARGET_OBJECTS:${name}-own> $<FILTER:$<TARGET_OBJECTS:game>,EXCLUDE,${option_WITHOUT}>)
    endif()
    add_executable(${name} ${objects})
    set_target_properties(${name} PROPERTIES LINKER_LANGUAGE CXX
        CXX_LINKER_LAUNCHER "${CMAKE_SOURCE_DIR}/scripts/take-turns;${ORVANTA_CACHE}/link")
    target_link_libraries(${name} PRIVATE PkgConfig::libraries ${grpc} ${recast} ${mpack} dl pthread)
endfunction()
