#pragma once

#include "desktop/host/JavaVm.h"
#include "engine/device/Jni.h"

#include <vector>

namespace desktop {

// An argument that Java would hand over as an array of objects.
struct JavaArray {
    std::string elementClass;
    JavaValue::List elements;
};

// Calls one of the game's native methods as Java would, with texts going in and out as Java strings:
//
//     callNative(KORVAN_ACTIVITY_ENTRY(onYouTubeResult), "VIDEO_END");
template <class Result, class... Parameters, class... Values>
auto callNative(Result (*entry)(JNIEnv*, jclass, Parameters...), const Values&... values)
{
    namespace jni = engine::jni;

    JNIEnv* env = jni::getEnv();
    std::vector<jni::Object> made;
    [[maybe_unused]] const auto toJava = [&]<class Value>(const Value& value) {
        if constexpr (std::is_convertible_v<Value, std::string> && !std::is_null_pointer_v<Value>)
            return static_cast<jstring>(made.emplace_back(jni::newString(env, value)).get());
        else if constexpr (std::is_same_v<Value, JavaArray>)
            return static_cast<jobjectArray>(
                made.emplace_back(JavaVm::newArray(value.elementClass, value.elements)).get());
        else
            return value;
    };

    if constexpr (std::is_same_v<Result, jstring>)
        return jni::Answer{ .object = jni::Object(entry(env, nullptr, toJava(values)...)) }.template as<std::string>();
    else
        return entry(env, nullptr, toJava(values)...);
}

}
