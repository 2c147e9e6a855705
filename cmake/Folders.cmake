# A folder is a target: every source file below it belongs to it, and its main.cpp makes a program.

# An otherwise empty target whose precompiled header the others reuse. The header is named by its path below the project:
# a full path would make every checkout's another file, and keep them from sharing the compiler's cache.
function(add_precompiled_header name header)
    file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/${name}.cpp CONTENT "")
    add_library(${name} OBJECT ${PROJECT_BINARY_DIR}/${name}.cpp)
    target_precompile_headers(${name} PRIVATE "<${header}>")
    target_link_libraries(${name} PRIVATE ${ARGN})

    file(READ ${PROJECT_SOURCE_DIR}/cmake/Precompiled.h common)
    file(READ ${PROJECT_SOURCE_DIR}/${header} own)
    string(SHA1 sum "${common}${own}")
    file(CONFIGURE OUTPUT ${PROJECT_BINARY_DIR}/CMakeFiles/${name}.dir/cmake_pch.hxx.pch.sum CONTENT ${sum})
endfunction()

add_compile_options(-pthread -fpch-instantiate-templates "SHELL:-Xclang -fno-pch-timestamp")
add_precompiled_header(precompiled cmake/Precompiled.h)

function(add_folder_library name folder)
    cmake_parse_arguments(PARSE_ARGV 2 ARG "" "PRECOMPILED" "USES")
    file(GLOB_RECURSE sources CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/*.cpp)
    list(FILTER sources EXCLUDE REGEX "/main\\.cpp$")
    if(NOT ARG_PRECOMPILED)
        set(ARG_PRECOMPILED precompiled)
    endif()
    add_library(${name} STATIC ${sources} ${PROJECT_BINARY_DIR}/precompiled.cpp)
    target_link_libraries(${name} PUBLIC ${ARG_USES})
    target_precompile_headers(${name} REUSE_FROM ${ARG_PRECOMPILED})
endfunction()

function(add_folder_program name folder)
    cmake_parse_arguments(PARSE_ARGV 2 ARG "" "" "USES")
    file(GLOB main CONFIGURE_DEPENDS ${PROJECT_SOURCE_DIR}/${folder}/main.cpp)
    if(main)
        add_executable(${name} ${main})
        target_link_libraries(${name} PRIVATE ${ARG_USES})
    endif()
endfunction()
