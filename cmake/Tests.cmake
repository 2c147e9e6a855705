# Each folder of tests/ is one program, "test-<folder>"; CTest runs every test in a process of its own.

enable_testing()
include(GoogleTest)

add_precompiled_header(precompiled_for_tests ${PROJECT_SOURCE_DIR}/cmake/PrecompiledForTests.h GTest::gmock)
add_folder_library(support tests/support USES desktop server content_builder GTest::gmock
    PRECOMPILED precompiled_for_tests)
target_link_options(support INTERFACE LINKER:--wrap=time LINKER:--undefined=__wrap_time) # see FixedDate.cpp

add_library(test_main OBJECT tests/support/main.cpp)
target_link_libraries(test_main PUBLIC support)

file(GLOB test_sources CONFIGURE_DEPENDS RELATIVE ${PROJECT_SOURCE_DIR}/tests tests/*/*.cpp)
list(TRANSFORM test_sources REPLACE "/.*" "" OUTPUT_VARIABLE test_folders)
list(REMOVE_DUPLICATES test_folders)
list(REMOVE_ITEM test_folders support)

foreach(folder ${test_folders})
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS tests/${folder}/*.cpp)
    add_executable(test-${folder} ${sources})
    target_link_libraries(test-${folder} PRIVATE test_main)
    target_precompile_headers(test-${folder} REUSE_FROM precompiled_for_tests)
    gtest_discover_tests(test-${folder} TEST_PREFIX ${folder}/ DISCOVERY_MODE PRE_TEST DISCOVERY_TIMEOUT 60
        NO_PRETTY_VALUES PROPERTIES TIMEOUT 300)
endforeach()

file(GLOB_RECURSE sources CONFIGURE_DEPENDS bench/*.cpp)
add_executable(bench ${sources})
target_link_libraries(bench PRIVATE support PkgConfig::BENCHMARK)
target_precompile_headers(bench REUSE_FROM precompiled_for_tests)
