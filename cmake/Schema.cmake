# Turns each game/master/schema/X.fbs into "game/master/schema/X_generated.h" inside the build folder.

find_program(FLATC flatc REQUIRED)

set(schema_output ${PROJECT_BINARY_DIR}/generated/game/master/schema)
file(GLOB schemas CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/game/master/schema/*.fbs)
foreach(schema ${schemas})
    get_filename_component(area ${schema} NAME_WE)
    add_custom_command(OUTPUT ${schema_output}/${area}_generated.h DEPENDS ${schemas} VERBATIM
        COMMAND ${FLATC} --cpp --scoped-enums -o ${schema_output} ${schema})
    list(APPEND schema_headers ${schema_output}/${area}_generated.h)
endforeach()

file(MAKE_DIRECTORY ${schema_output})
add_custom_target(master_schema_headers DEPENDS ${schema_headers})
add_library(master_schema INTERFACE)
target_include_directories(master_schema INTERFACE ${PROJECT_BINARY_DIR}/generated)
add_dependencies(master_schema master_schema_headers)
