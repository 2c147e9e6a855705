# The smallest Java host of the phone's shared library, which the tests run.

find_program(JAVAC javac HINTS /usr/lib/jvm/default-java/bin $ENV{JAVA_HOME}/bin REQUIRED)

add_java_library(pretend_phone pretend-phone phone/host/PretendPhone.cpp)
target_link_libraries(pretend_phone PRIVATE desktop)

file(GLOB_RECURSE classes CONFIGURE_DEPENDS phone/host/net/*.java phone/host/com/*.java)
set(class_folder ${PROJECT_BINARY_DIR}/phone/classes)
add_custom_command(OUTPUT ${class_folder}.built DEPENDS ${classes} VERBATIM
    COMMAND ${JAVAC} -Xlint:all -Werror -d ${class_folder} ${classes}
    COMMAND ${CMAKE_COMMAND} -E touch ${class_folder}.built)
add_custom_target(phone_host DEPENDS ${class_folder}.built phone pretend_phone)
