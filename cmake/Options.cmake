set(CMAKE_CXX_STANDARD 20)
set(CMAKE_CXX_STANDARD_REQUIRED ON)
set(CMAKE_CXX_EXTENSIONS OFF)
# The programs and the phone's shared library are made of the same objects.
set(CMAKE_POSITION_INDEPENDENT_CODE ON)
set(CMAKE_CXX_COMPILE_OPTIONS_PIE -fPIC) # for programs too, so that they share the precompiled headers
set(CMAKE_EXPORT_COMPILE_COMMANDS ON)
set(CMAKE_RUNTIME_OUTPUT_DIRECTORY ${PROJECT_BINARY_DIR}/bin)

# Thin archives only name their objects, which makes relinking after one change quick.
set(CMAKE_CXX_ARCHIVE_CREATE "<CMAKE_AR> qcT <TARGET> <OBJECTS>")
set(CMAKE_CXX_ARCHIVE_APPEND "<CMAKE_AR> qT <TARGET> <OBJECTS>")

include_directories(${PROJECT_SOURCE_DIR})

# No contraction: the game's formulas must give the same floats on every processor.
add_compile_options(-Wall -Wextra -Werror -Wno-missing-field-initializers -ffp-contract=off
    -gline-tables-only -fdebug-compilation-dir=. -fno-omit-frame-pointer -ffunction-sections -fdata-sections)
# GCC 12's std::stable_sort calls a function that it deprecates itself, and clang blames the caller.
add_compile_options(-Wno-deprecated-declarations)
add_link_options(-Wl,--gc-sections -Wl,--as-needed)
if(KORVAN_PHONE)
    # The one C++ library that a phone's compiler has. Linked in, it stays apart from the one that packages bring along.
    add_compile_options(-stdlib=libc++)
    add_link_options(-stdlib=libc++ -static-libstdc++)
    # The only package whose library would exchange strings with ours.
    add_compile_definitions(FMT_HEADER_ONLY)
else()
    # Named first, the standard library answers for its own templates. Else any object of ours that has a copy of one is
    # pulled out of its archive, with everything that it calls.
    add_link_options(-lstdc++)
endif()

find_program(MOLD mold)
if(MOLD)
    add_link_options(-fuse-ld=mold)
endif()

if(KORVAN_SANITIZE)
    add_compile_options(-O1 -fsanitize=${KORVAN_SANITIZE} -fno-sanitize-recover=all -D_GLIBCXX_ASSERTIONS)
    add_link_options(-fsanitize=${KORVAN_SANITIZE})
endif()

# CMake would also name the header's source, by a full path that keeps checkouts from sharing the compiler cache.
set(CMAKE_CXX_COMPILE_OPTIONS_USE_PCH -include-pch <PCH_FILE>)
