# Each folder of tests/ is one program, "test-<folder>", and so is each area below battle/ and screens/, such as
# "test-battle-rules". CTest runs every test in a process of its own.

enable_testing()
include(GoogleTest)

# Tests spend their time in the game's code, but optimising their own assertions doubles the time to compile them.
if(KORVAN_SANITIZE)
    add_compile_options(-O0)
endif()

add_precompiled_header(precompiled_for_tests cmake/PrecompiledForTests.h GTest::gmock)
add_folder_library(support tests/support USES desktop server content_builder GTest::gmock
    PRECOMPILED precompiled_for_tests)

add_library(test_main OBJECT tests/support/main.cpp)
target_link_libraries(test_main PUBLIC support)

file(GLOB_RECURSE test_sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}/tests tests/*.cpp)
list(TRANSFORM test_sources REPLACE "^((battle/|screens/)?[^/]+)/.*$" "\\1" OUTPUT_VARIABLE test_folders)
list(REMOVE_DUPLICATES test_folders)
list(REMOVE_ITEM test_folders support)
# CTest starts them in this order, and the longest tests lie in title/ and ui/.
list(REVERSE test_folders)

foreach(folder ${test_folders})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
    string(REPLACE / - program test-${folder})
    add_executable(${program} ${sources})
    target_link_libraries(${program} PRIVATE test_main)
    # At a fixed address there is nothing to relocate, which each of the many processes would do anew. The sanitizer for
    # threads doesn't know such programs.
    if(NOT KORVAN_SANITIZE STREQUAL thread)
        target_link_options(${program} PRIVATE -no-pie)
    endif()
    target_precompile_headers(${program} REUSE_FROM precompiled_for_tests)
    # The tests already fill the cores, so the software renderer gets no threads of its own.
    gtest_discover_tests(${program} TEST_PREFIX ${folder}/ DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
        NO_PRETTY_VALUES PROPERTIES TIMEOUT 1800 ENVIRONMENT LP_NUM_THREADS=0)
endforeach()

add_dependencies(test-phone phone_host)

file(GLOB_RECURSE sources CONFIGURE_DEPENDS bench/*.cpp)
add_executable(bench ${sources})
target_link_libraries(bench PRIVATE support PkgConfig::BENCHMARK)
target_precompile_headers(bench REUSE_FROM precompiled_for_tests)
