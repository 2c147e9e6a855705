#pragma once

#include <jni.h>

#include <cstdint>
#include <initializer_list>
#include <string>
#include <string_view>
#include <type_traits>
#include <utility>
#include <variant>

// Calls into the Java side of the application, one line each and from any thread:
//
//     auto name = jni::callStatic<std::string>("com/example/Activity", "getName", "()Ljava/lang/String;");
//
// A result is void, bool, int, int64_t (a boxed Long is unboxed), double, std::string or jni::Object. Without a Java
// VM, and when the class or the method is missing or the method throws, the result is "", 0, false or a null object.
// Class names may be written with dots or with slashes.
namespace engine::jni {

void setJavaVm(JavaVM* vm);

// From now on every thread finds the classes that this one's loader knows. For JNI_OnLoad: only there, and in calls
// from Java, does the VM see an application's classes by itself.
void keepClassLoaderOf(const char* className);

// The calling thread's environment, null without a VM. The thread is attached on first use and detached when it ends,
// and the VM doesn't wait for it.
JNIEnv* getEnv();

class Argument;
using Arguments = std::initializer_list<Argument>;

// Owns a local reference to a Java object, so it stays on the thread that got it.
class Object {
public:
    Object() = default;
    explicit Object(jobject localReference)
        : reference(localReference)
    {
    }
    Object(Object&& other) noexcept
        : reference(other.release())
    {
    }
    Object& operator=(Object other) noexcept;
    ~Object();

    // Calls an instance method. A null object answers like a missing method.
    template <class Result = void, class... Values>
    Result call(const char* method, const char* signature, const Values&... values) const;

    explicit operator bool() const { return reference != nullptr; }
    jobject get() const { return reference; }
    jobject release() { return std::exchange(reference, nullptr); }

private:
    jobject reference = nullptr;
};

// One argument of a call. Its type must be the one that the signature names.
class Argument {
public:
    using Value = std::variant<bool, int, int64_t, double, std::string_view, jobject>;

    template <class Plain>
        requires std::is_constructible_v<Value, const Plain&>
    Argument(const Plain& plain)
        : value(plain)
    {
    }
    Argument(const Object& object)
        : value(object.get())
    {
    }

    Value value;
};

// What a method answered, before the caller has said which type it expects.
struct Answer {
    int64_t integer = 0;
    double real = 0;
    Object object;
    bool isGiven = false; // the method was found, and returned

    template <class Result>
    Result as() &&;
};

// UTF-8 to and from Java strings. A null string reads as "", and what isn't valid becomes the replacement character.
std::string toString(JNIEnv* env, jstring text);
jstring newString(JNIEnv* env, std::string_view text);

// A Java array of objects, element by element. A null array is empty.
int getLength(jobjectArray array);
Object getElement(jobjectArray array, int index);

bool hasStaticMethod(const char* className, const char* method, const char* signature);

// A new object made by the constructor of that signature.
Object construct(const char* className, const char* signature = "()V", Arguments arguments = {});

Answer invokeStatic(const char* className, const char* method, const char* signature, Arguments arguments);
Answer invoke(const Object& object, const char* method, const char* signature, Arguments arguments);

template <class Result = void, class... Values>
Result callStatic(const char* className, const char* method, const char* signature, const Values&... values)
{
    return invokeStatic(className, method, signature, { Argument(values)... }).template as<Result>();
}

// The object that a class hands out through its static `getInstance`.
Object getSingleton(std::string_view className);

template <class Result, class... Values>
Result Object::call(const char* method, const char* signature, const Values&... values) const
{
    return invoke(*this, method, signature, { Argument(values)... }).template as<Result>();
}

template <class Result>
Result Answer::as() &&
{
    if constexpr (std::is_same_v<Result, Object>)
        return std::move(object);
    else if constexpr (std::is_same_v<Result, std::string>)
        return toString(getEnv(), static_cast<jstring>(object.get()));
    else if constexpr (std::is_floating_point_v<Result>)
        return static_cast<Result>(real);
    else if constexpr (std::is_integral_v<Result>)
        return static_cast<Result>(object ? invoke(object, "longValue", "()J", {}).integer : integer);
    else
        static_assert(std::is_void_v<Result>, "no Java method answers with this type");
}

}
