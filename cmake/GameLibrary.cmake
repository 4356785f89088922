# A folder becomes a target by one line in its CMakeLists.txt:
#
#   game_library(corva_sim NEEDS game_base)
#
# It takes every source below the folder, but for subfolders with a CMakeLists.txt of their own.
# Files named *Test.cpp become corva_sim_test, which ctest runs; *Bench.cpp become corva_sim_bench, which it
# runs only when it is asked to: ctest -C Bench.

find_package(GTest REQUIRED)
find_package(benchmark REQUIRED)
add_custom_target(benches)

# Adds those of the named subfolders that exist; the next build sees one that comes later.
macro(add_folders)
    foreach(folder ${ARGN})
        file(GLOB found CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/${folder}/CMakeLists.txt)
        if(found)
            add_subdirectory(${folder})
        endif()
    endforeach()
endmacro()

function(game_sources result)
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*.cpp)
    file(GLOB_RECURSE nested CONFIGURE_DEPENDS ${CMAKE_CURRENT_SOURCE_DIR}/*/CMakeLists.txt)
    foreach(file ${nested})
        get_filename_component(folder ${file} DIRECTORY)
        list(FILTER sources EXCLUDE REGEX "^${folder}/")
    endforeach()
    set(${result} ${sources} PARENT_SCOPE)
endfunction()

# What a program needs beside its own sources when it is built with the sanitizers.
function(game_sanitizers program)
    if(GAME_SANITIZE)
        target_sources(${program} PRIVATE ${CMAKE_SOURCE_DIR}/tests/Sanitizers.cc)
    endif()
endfunction()

function(game_library name)
    cmake_parse_arguments(ARG "" "" "NEEDS;TEST_NEEDS" ${ARGN})
    game_sources(sources)
    set(tests ${sources})
    set(benches ${sources})
    list(FILTER tests INCLUDE REGEX "Test\\.cpp$")
    list(FILTER benches INCLUDE REGEX "Bench\\.cpp$")
    list(FILTER sources EXCLUDE REGEX "(Test|Bench)\\.cpp$")

    if(sources)
        add_library(${name} STATIC ${sources})
        target_link_libraries(${name} PUBLIC ${ARG_NEEDS})
    else()
        add_library(${name} INTERFACE)
        target_link_libraries(${name} INTERFACE ${ARG_NEEDS})
    endif()

    if(tests)
        add_executable(${name}_test ${tests})
        target_link_libraries(${name}_test PRIVATE ${name} ${ARG_TEST_NEEDS} GTest::gmock GTest::gtest_main)
        add_test(NAME ${name} COMMAND ${name}_test --gtest_brief=1)
        game_sanitizers(${name}_test)
    endif()
    if(benches AND NOT GAME_SANITIZE)  # their figures would say nothing there
        add_executable(${name}_bench ${benches})
        target_link_libraries(${name}_bench PRIVATE ${name} ${ARG_TEST_NEEDS} benchmark::benchmark_main)
        add_test(NAME ${name}_bench COMMAND ${name}_bench --benchmark_min_time=0.001 CONFIGURATIONS Bench)
        add_dependencies(benches ${name}_bench)
    endif()
endfunction()
