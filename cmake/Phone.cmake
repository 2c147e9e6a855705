# The game as a phone takes it: one shared library, made of the same objects as the programs.

function(add_java_library name output)
    add_library(${name} SHARED ${ARGN})
    set_target_properties(${name} PROPERTIES OUTPUT_NAME ${output} DEFINE_SYMBOL ""
        LIBRARY_OUTPUT_DIRECTORY ${CMAKE_RUNTIME_OUTPUT_DIRECTORY})
    target_precompile_headers(${name} REUSE_FROM precompiled)
    target_link_options(${name} PRIVATE LINKER:-z,defs
        LINKER:--version-script=${PROJECT_SOURCE_DIR}/phone/exports.map)

    # Java brings no sanitizers along, so they are a library too, which the loader has to find.
    if(KORVAN_SANITIZE)
        execute_process(COMMAND ${CMAKE_CXX_COMPILER} -print-resource-dir
            OUTPUT_VARIABLE resources OUTPUT_STRIP_TRAILING_WHITESPACE)
        target_link_options(${name} PRIVATE -shared-libsan LINKER:-rpath,${resources}/lib/linux)
    endif()
endfunction()

file(GLOB sources CONFIGURE_DEPENDS phone/*.cpp)
add_java_library(phone korvan ${sources})
# Whole, since nothing but Java calls the entries in it.
target_link_libraries(phone PRIVATE $<LINK_LIBRARY:WHOLE_ARCHIVE,game>)
