#pragma once

#include "engine/device/Jni.h"

// The static methods of the Java activity that hosts the game. A missing one answers "", 0 or false.
namespace korvan::activity {

inline constexpr auto CLASS_PATH = "net/quorlith/velmoria/KorvanActivity";

template <class Result = void, class... Values>
Result call(const char* method, const char* signature, const Values&... values)
{
    return engine::jni::callStatic<Result>(CLASS_PATH, method, signature, values...);
}

inline bool has(const char* method, const char* signature)
{
    return engine::jni::hasStaticMethod(CLASS_PATH, method, signature);
}

}
