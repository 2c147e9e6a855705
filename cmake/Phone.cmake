# The game as a phone takes it: one shared library, made of the same objects as the programs. Beside it, the smallest
# Java host, which the tests run.

find_program(JAVAC javac HINTS /usr/lib/jvm/default-java/bin $ENV{JAVA_HOME}/bin REQUIRED)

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

add_java_library(pretend_phone pretend-phone phone/host/PretendPhone.cpp)
target_link_libraries(pretend_phone PRIVATE desktop)

file(GLOB_RECURSE classes CONFIGURE_DEPENDS phone/host/net/*.java phone/host/com/*.java)
set(class_folder ${PROJECT_BINARY_DIR}/phone/classes)
add_custom_command(OUTPUT ${class_folder}.built DEPENDS ${classes} VERBATIM
    COMMAND ${JAVAC} -Xlint:all -Werror -d ${class_folder} ${classes}
    COMMAND ${CMAKE_COMMAND} -E touch ${class_folder}.built)
add_custom_target(phone_host DEPENDS ${class_folder}.built phone pretend_phone)
