set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)

# No fused arithmetic: the same build gives the same battle everywhere. Records use offsetof on classes with a vtable.
# g++ 12 warns of overlaps (-Wrestrict) inside its own std::string.
add_compile_options(-Wall -Wextra -Werror -Wno-invalid-offsetof -Wno-missing-field-initializers
                    $<$<CXX_COMPILER_ID:GNU>:-Wno-restrict> -ffp-contract=off)

set(CMAKE_CXX_COMPILER_LAUNCHER ${CMAKE_SOURCE_DIR}/tools/compile) # which forgives warnings when ./play builds
find_program(CCACHE ccache)
if(CCACHE)
    # All paths count as relative to the build folder, so that one cache serves every checkout.
    list(APPEND CMAKE_CXX_COMPILER_LAUNCHER env CCACHE_BASEDIR=${CMAKE_SOURCE_DIR} CCACHE_NOHASHDIR=1
                CCACHE_SLOPPINESS=pch_defines,time_macros,include_file_mtime,include_file_ctime ${CCACHE})
    add_compile_options("$<IF:$<CXX_COMPILER_ID:GNU>,-fpch-preprocess,SHELL:-Xclang -fno-pch-timestamp>")
endif()
find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

# The names of texts as headers (docs/tables.md), beside the folder that all others include. CMake runs again when a table
# has changed, and only headers with other names than before are written.
set(text_tables ${CMAKE_SOURCE_DIR}/assets/tables/StringInfo.table ${CMAKE_SOURCE_DIR}/assets/tables/older_StringInfo.table)
set(text_headers ${CMAKE_BINARY_DIR}/include/core/texts)
set_property(DIRECTORY APPEND PROPERTY CMAKE_CONFIGURE_DEPENDS ${text_tables} ${CMAKE_SOURCE_DIR}/tools/name_texts)
file(MAKE_DIRECTORY ${text_headers})
execute_process(COMMAND ${CMAKE_SOURCE_DIR}/tools/name_texts ${text_tables} ${text_headers} COMMAND_ERROR_IS_FATAL ANY)

# The standard headers that nearly every file needs, compiled once.
add_library(standard OBJECT ${CMAKE_SOURCE_DIR}/cmake/standard.cpp)
target_precompile_headers(standard PRIVATE ${CMAKE_SOURCE_DIR}/cmake/standard.h)

find_package(GTest REQUIRED)
find_package(Threads REQUIRED)
add_library(test_main STATIC ${CMAKE_SOURCE_DIR}/tests/main.cpp)
target_link_libraries(test_main PUBLIC GTest::gmock Threads::Threads)

# tests(path library [parts]): the tests of a library, from tests/<path>, if it has any. Those of tools/pack lie in
# tests/tools/pack. Parts run side by side, or everybody would wait for the longest.
function(tests path library)
    set(parts 1 ${ARGN})
    list(GET parts -1 parts)
    string(REPLACE / _ name ${path})
    file(GLOB_RECURSE tests CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/tests/${path}/*.cpp)
    list(FILTER tests EXCLUDE REGEX "/client/(player|fighter)[.]cpp$")
    if(tests)
        add_executable(test_${name} ${tests})
        target_link_libraries(test_${name} ${library} test_main)
        set_target_properties(test_${name} PROPERTIES RUNTIME_OUTPUT_DIRECTORY ${CMAKE_BINARY_DIR})
        target_precompile_headers(test_${name} REUSE_FROM standard)
        target_compile_definitions(test_${name} PRIVATE TEST_DATA="${CMAKE_SOURCE_DIR}/tests/data"
                                   CONTENT="${CMAKE_BINARY_DIR}/content")
        foreach(part RANGE 1 ${parts})
            add_test(NAME ${path}:${part} COMMAND test_${name} --gtest_brief=1)
            math(EXPR index "${part} - 1")
            set_tests_properties(${path}:${part} PROPERTIES ENVIRONMENT "GTEST_TOTAL_SHARDS=${parts};GTEST_SHARD_INDEX=${index}")
        endforeach()
    endif()
endfunction()

# folder(path USES folders... LIBS libraries...): src/<path> as a library, with its tests from tests/<path>. The library of
# screens/shop is screens_shop. Each folder has an include path that holds it alone, so a file can include only what is
# named here and what those name.
#   SCRIPTS  many small files with the same headers: they compile in batches, and with less effort
#   PLAYED   its tests are played on the whole client (tests/client/player.h)
#   PARTS n  its tests take long
function(folder path)
    cmake_parse_arguments(PARSE_ARGV 1 arg "SCRIPTS;PLAYED" "PARTS" "USES;LIBS")
    string(REPLACE / _ name ${path})
    list(TRANSFORM arg_USES REPLACE / _)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_SOURCE_DIR}/src/${path}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main[.]cpp$")
    set(door ${CMAKE_BINARY_DIR}/include/${name})
    cmake_path(GET path PARENT_PATH above)
    file(MAKE_DIRECTORY ${door}/${above})
    file(CREATE_LINK ${CMAKE_SOURCE_DIR}/src/${path} ${door}/${path} SYMBOLIC)
    if(NOT sources)
        set(sources ${CMAKE_SOURCE_DIR}/cmake/standard.cpp)
    endif()
    add_library(${name} STATIC ${sources})
    target_include_directories(${name} PUBLIC ${door})
    target_link_libraries(${name} PUBLIC ${arg_USES} ${arg_LIBS})
    target_precompile_headers(${name} REUSE_FROM standard)
    if(arg_LIBS) # named beside it for the linker, so that all lib*.a are enough for a scratch program
        list(FILTER arg_LIBS EXCLUDE REGEX ::)
        list(JOIN arg_LIBS " -l" needs)
        file(CONFIGURE OUTPUT ${CMAKE_BINARY_DIR}/lib${name}_needs.a CONTENT "INPUT(-l${needs})\n")
    endif()
    if(arg_SCRIPTS)
        set_target_properties(${name} PROPERTIES UNITY_BUILD ON UNITY_BUILD_BATCH_SIZE 8)
        # In a batch g++ takes every source for a header, and warns of the lambdas in its routines.
        target_compile_options(${name} PRIVATE $<$<CONFIG:Release>:-O1> $<$<CXX_COMPILER_ID:GNU>:-Wno-subobject-linkage>)
    endif()

    tests(${path} ${name} ${arg_PARTS})
    if(TARGET test_${name} AND arg_PLAYED)
        target_link_libraries(test_${name} player)
        target_compile_options(test_${name} PRIVATE $<$<CONFIG:Release>:-Og>)
    endif()
endfunction()

# program(name folder): the program that src/<folder>/main.cpp makes of the folder.
function(program name folder)
    add_executable(${name} ${CMAKE_SOURCE_DIR}/src/${folder}/main.cpp)
    target_link_libraries(${name} ${folder})
    target_precompile_headers(${name} REUSE_FROM standard)
    if(TARGET test_${folder})
        add_dependencies(test_${folder} ${name})
    endif()
endfunction()
