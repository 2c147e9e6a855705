# Turns each game/master/schema/X.fbs into code inside the build folder, included as "game/master/schema/...":
# X_generated.h (flatc's classes) and X_rows.h (the light views that write_views.py describes).

find_program(FLATC flatc REQUIRED)
find_program(PYTHON python3 REQUIRED)

set(schema_folder ${PROJECT_SOURCE_DIR}/game/master/schema)
set(schema_output ${PROJECT_BINARY_DIR}/generated/game/master/schema)
file(MAKE_DIRECTORY ${schema_output})
file(GLOB schemas CONFIGURE_DEPENDS ${schema_folder}/*.fbs)

set(schema_views ${schema_output}/table_index.h)
set(schema_sources ${schema_output}/table_index.cpp)
foreach(schema ${schemas})
    get_filename_component(area ${schema} NAME_WE)
    add_custom_command(OUTPUT ${schema_output}/${area}_generated.h DEPENDS ${schema} ${schema_folder}/common.fbs
        COMMAND ${FLATC} --cpp --scoped-enums -o ${schema_output} ${schema} VERBATIM)
    list(APPEND schema_headers ${schema_output}/${area}_generated.h)
    if(NOT area STREQUAL common)
        list(APPEND schema_views ${schema_output}/${area}_rows.h)
        list(APPEND schema_sources ${schema_output}/${area}_verifiers.cpp)
    endif()
endforeach()

add_custom_command(OUTPUT ${schema_views} ${schema_sources} DEPENDS ${schemas} ${schema_folder}/write_views.py
    COMMAND ${PYTHON} ${schema_folder}/write_views.py ${schema_output} ${schemas} VERBATIM)

add_library(master_schema STATIC ${schema_sources} ${schema_headers} ${schema_views})
target_include_directories(master_schema PUBLIC ${PROJECT_BINARY_DIR}/generated)
target_precompile_headers(master_schema REUSE_FROM precompiled)
