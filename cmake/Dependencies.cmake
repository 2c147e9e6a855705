find_package(PkgConfig REQUIRED)
find_package(Threads REQUIRED)

pkg_check_modules(ENGINE REQUIRED IMPORTED_TARGET
    fmt freetype2 glesv2 libenet libjpeg libpng minizip openal pugixml sqlite3 vorbisfile zlib)
pkg_check_modules(GAME REQUIRED IMPORTED_TARGET jansson libcrypto libcurl)

# Only the header: the Java VM is the phone's, or the one that desktop/ supplies.
find_path(JNI_HEADERS jni.h HINTS /usr/lib/jvm/default-java/include $ENV{JAVA_HOME}/include REQUIRED)

add_library(engine_dependencies INTERFACE)
target_include_directories(engine_dependencies SYSTEM INTERFACE ${JNI_HEADERS} ${JNI_HEADERS}/linux)
target_link_libraries(engine_dependencies INTERFACE PkgConfig::ENGINE Threads::Threads)

add_library(game_dependencies INTERFACE)
target_link_libraries(game_dependencies INTERFACE PkgConfig::GAME)

if(KORVAN_PHONE)
    return()
endif()

find_package(GTest REQUIRED)
pkg_check_modules(SDL REQUIRED IMPORTED_TARGET sdl2)
pkg_check_modules(HTTP_SERVER REQUIRED IMPORTED_TARGET cpp-httplib)
pkg_check_modules(CONTENT REQUIRED IMPORTED_TARGET cairo flatbuffers librsvg-2.0 ogg vorbis vorbisenc)
pkg_check_modules(BENCHMARK REQUIRED IMPORTED_TARGET benchmark)

add_library(content_dependencies INTERFACE)
target_link_libraries(content_dependencies INTERFACE PkgConfig::CONTENT)
