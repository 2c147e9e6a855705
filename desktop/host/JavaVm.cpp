/*
 * Answers JNI calls in C++: the function tables built here lead from a JNIEnv to the MethodTable
 * of the living JavaVm. A handle points to a JavaObject on the heap, which carries a class path
 * and a value. A caller finds a class, then a method id, and calls through it; `run` reads the
 * arguments by the method's signature and fetches the answer, and `wrap` makes a new handle of an
 * object result. The table is shared by the threads under a lock, while attachment and the pending
 * exception belong to one thread.
 */
#include "desktop/host/JavaVm.h"

#include "engine/device/Jni.h"

#include <utf8.h>

#include <algorithm>
#include <array>
#include <atomic>
#include <bit>
#include <cstdio>
#include <shared_mutex>

namespace desktop {

namespace {

constexpr auto STRING_CLASS = "java/lang/String";
constexpr auto LONG_CLASS = "java/lang/Long";
constexpr auto MAP_CLASS = "java/util/HashMap";

// Held shared while the table is searched or a method of it runs, and exclusively while a host is
// installed or removed, so that the table can't vanish during a call.
std::shared_mutex tableInUse;
MethodTable* table = nullptr;
std::atomic<int> localReferences = 0;

// Both flags are per thread: one thread's failure must not show up in another, and a thread
// attaches only itself.
thread_local bool isAttached = false;
thread_local bool isExceptionPending = false;

// What a `jobject` points to. A class is an object of itself without a value.
struct JavaObject : _jobject {
    std::string classPath;
    JavaValue value;
};

// What a `jmethodID` points to.
struct JavaMethod {
    std::string classPath;
    std::string name;
    std::string signature;

    auto operator<=>(const JavaMethod&) const = default;
};

// The caller owns the new object until it passes the handle to deleteReference, which also takes
// it off the count. The handle's type is only a label, since objectOf reads them all as
// JavaObject.
template <class Handle = jobject>
Handle newObject(std::string classPath, JavaValue value = {})
{
    ++localReferences;
    return reinterpret_cast<Handle>(new JavaObject{ {}, std::move(classPath), std::move(value) });
}

JavaObject& objectOf(jobject handle)
{
    return *static_cast<JavaObject*>(handle);
}

const JavaMethod& methodOf(jmethodID id)
{
    return *reinterpret_cast<const JavaMethod*>(id);
}

// Returns null so that a failing function can mark the exception and give its empty result in one
// expression.
std::nullptr_t raise()
{
    isExceptionPending = true;
    return nullptr;
}

void deleteReference(JNIEnv*, jobject handle)
{
    --localReferences;
    delete &objectOf(handle);
}

jclass findClass(JNIEnv*, const char* classPath)
{
    std::shared_lock lock(tableInUse);
    return table && table->hasClass(classPath) ? newObject<jclass>(classPath) : raise();
}

jmethodID findMethod(JNIEnv*, jclass owner, const char* name, const char* signature)
{
    // Method ids stay valid for as long as any thread runs, so they are never freed.
    static auto& known = *new std::set<JavaMethod>;
    static std::mutex knownMutex;

    const std::string& classPath = objectOf(owner).classPath;
    std::shared_lock lock(tableInUse);
    if (!table || !table->hasMethod(classPath, name, signature))
        return raise();

    // The lock on the table is shared, so several threads may get here at once, and the insertion
    // needs a lock of its own.
    std::lock_guard knownLock(knownMutex);
    return reinterpret_cast<jmethodID>(const_cast<JavaMethod*>(&*known.insert({ classPath, name, signature }).first));
}

std::vector<JavaValue> readArguments(const std::string& signature, const jvalue* next)
{
    std::vector<JavaValue> arguments;
    for (size_t at = 1; signature[at] != ')'; ++at, ++next) {
        switch (signature[at]) {
        case 'Z': arguments.emplace_back(next->z != JNI_FALSE); break;
        case 'I': arguments.emplace_back(next->i); break;
        case 'J': arguments.emplace_back(next->j); break;
        case 'D': arguments.emplace_back(next->d); break;
        default: arguments.push_back(next->l ? objectOf(next->l).value : JavaValue()); at = signature.find(';', at);
        }
    }
    return arguments;
}

JavaValue putInto(JavaObject& map, const std::vector<JavaValue>& keyAndText)
{
    // A newly constructed map holds null, which reads as an empty map. `map()` returns a copy, so
    // the changed entries have to be stored back.
    JavaValue::Map entries = map.value.map();
    entries[keyAndText[0].text()] = keyAndText[1].text();
    map.value = entries;
    return {};
}

JavaValue run(jobject target, jmethodID id, const jvalue* values)
{
    const JavaMethod& method = methodOf(id);
    std::vector<JavaValue> arguments = readArguments(method.signature, values);
    // The built-in classes are answered before the table is asked, so their calls don't appear in
    // its record.
    if (method.classPath == LONG_CLASS)
        return objectOf(target).value;
    if (method.classPath == MAP_CLASS)
        return method.name == "put" ? putInto(objectOf(target), arguments) : JavaValue();

    try {
        std::shared_lock lock(tableInUse);
        // The shared lock stays held while the answer runs, so an answer must not destroy the
        // JavaVm.
        if (table)
            return table->invoke(method.classPath, method.name, std::move(arguments), objectOf(target).value);
    } catch (const JavaException&) {
    }
    // Reached when an answer threw a JavaException or when no host lives; the caller then gets
    // null along with the pending exception.
    raise();
    return {};
}

// "java/lang/String" for "Ljava/lang/String;". The class of an array keeps its type: "[Ljava/lang/String;".
std::string classPathOf(const std::string& type)
{
    return type.starts_with('L') ? type.substr(1, type.size() - 2) : type;
}

jobject wrap(JNIEnv* env, const std::string& type, JavaValue value)
{
    // A null answer becomes a null handle, which adds nothing to the count of references.
    if (value.isNull())
        return nullptr;
    // A Java string is always valid text, and what the host answers may come from a damaged file.
    std::string classPath = classPathOf(type);
    // The declared type decides, not the kind of the value: a number answered for a method that
    // returns a String reads as an empty text.
    return classPath == STRING_CLASS ? engine::jni::newString(env, value.text())
                                     : newObject(std::move(classPath), std::move(value));
}

jobject getElement(JNIEnv* env, jobjectArray array, jsize index)
{
    // Without its first character the array's class is the type of an element:
    // "[Ljava/lang/String;" gives "Ljava/lang/String;". An index out of range throws
    // std::out_of_range.
    return wrap(env, objectOf(array).classPath.substr(1), objectOf(array).value.list().at(index));
}

// Serves Call<Result>MethodA when the target is a jobject and CallStatic<Result>MethodA when it is a jclass.
template <class Result, class Target>
Result call(JNIEnv* env, Target target, jmethodID id, const jvalue* values)
{
    JavaValue result = run(target, id, values);
    if constexpr (std::is_same_v<Result, jobject>)
        return wrap(env, methodOf(id).signature.substr(methodOf(id).signature.find(')') + 1), std::move(result));
    else if constexpr (std::is_same_v<Result, jboolean>)
        return result.flag();
    else if constexpr (std::is_same_v<Result, jdouble>)
        return result.real();
    else
        return static_cast<Result>(result.integer());
}

jobject construct(JNIEnv*, jclass owner, jmethodID id, const jvalue* values)
{
    // What "<init>" answers becomes the value of the new object, so a class gets its state from
    // its constructor's answer. No exception may be pending beforehand, or the object isn't made.
    JavaValue value = run(owner, id, values);
    return isExceptionPending ? nullptr : newObject(objectOf(owner).classPath, std::move(value));
}

jstring newString(JNIEnv*, const jchar* units, jsize length)
{
    std::string text;
    utf8::unchecked::utf16to8(units, units + length, std::back_inserter(text));
    return newObject<jstring>(STRING_CLASS, std::move(text));
}

// Java counts a string in UTF-16 units, while the value holds UTF-8: "é" is two bytes but one
// unit, and an emoji is four bytes but two units. Lengths and positions must therefore come from
// here.
std::vector<jchar> unitsOf(jstring string)
{
    const std::string text = objectOf(string).value.text();
    std::vector<jchar> units;
    utf8::utf8to16(text.begin(), text.end(), std::back_inserter(units));
    return units;
}

void copyUnits(JNIEnv*, jstring string, jsize start, jsize length, jchar* into)
{
    // The range counts units and must lie within the string, as nothing checks it. The temporary
    // vector lives until the end of this statement, long enough for the copy.
    std::copy_n(unitsOf(string).begin() + start, length, into);
}

[[noreturn]] void refuse()
{
    std::fputs("The game called a JNI function that desktop/host/JavaVm.cpp doesn't supply.\n", stderr);
    std::abort();
}

template <class Functions>
Functions refusingEverything()
{
    // The table is treated as a row of function pointers, reserved slots included. `bit_cast`
    // compiles only if the sizes agree exactly.
    std::array<void (*)(), sizeof(Functions) / sizeof(void*)> slots;
    slots.fill(refuse);
    return std::bit_cast<Functions>(slots);
}

JNINativeInterface_ makeEnvironmentFunctions()
{
    auto functions = refusingEverything<JNINativeInterface_>();
    functions.FindClass = findClass;
    functions.GetObjectClass = [](JNIEnv*, jobject object) { return newObject<jclass>(objectOf(object).classPath); };
    functions.GetMethodID = findMethod;
    functions.GetStaticMethodID = findMethod;
    functions.NewObjectA = construct;
    functions.DeleteLocalRef = deleteReference;
    functions.ExceptionCheck = [](JNIEnv*) -> jboolean { return isExceptionPending; };
    functions.ExceptionClear = [](JNIEnv*) { isExceptionPending = false; };

    functions.NewString = newString;
    functions.GetStringLength = [](JNIEnv*, jstring string) { return static_cast<jsize>(unitsOf(string).size()); };
    functions.GetStringRegion = copyUnits;

    functions.GetArrayLength = [](JNIEnv*, jarray array) {
        return static_cast<jsize>(objectOf(array).value.list().size());
    };
    functions.GetObjectArrayElement = getElement;

    // The type of each member picks the instance of `call`: CallIntMethodA gets Result jint and
    // Target jobject, CallStaticIntMethodA gets Target jclass.
    functions.CallVoidMethodA = call;
    functions.CallBooleanMethodA = call;
    functions.CallIntMethodA = call;
    functions.CallLongMethodA = call;
    functions.CallDoubleMethodA = call;
    functions.CallObjectMethodA = call;
    functions.CallStaticVoidMethodA = call;
    functions.CallStaticBooleanMethodA = call;
    functions.CallStaticIntMethodA = call;
    functions.CallStaticLongMethodA = call;
    functions.CallStaticDoubleMethodA = call;
    functions.CallStaticObjectMethodA = call;
    return functions;
}

jint getEnvironment(JavaVM*, void** result, jint)
{
    static const JNINativeInterface_ FUNCTIONS = makeEnvironmentFunctions();
    // The threads share the functions, but each has a JNIEnv of its own.
    thread_local JNIEnv environment{ &FUNCTIONS };
    *result = isAttached ? &environment : nullptr;
    return isAttached ? JNI_OK : JNI_EDETACHED;
}

JNIInvokeInterface_ makeVmFunctions()
{
    auto functions = refusingEverything<JNIInvokeInterface_>();
    functions.GetEnv = getEnvironment;
    functions.AttachCurrentThreadAsDaemon = [](JavaVM* vm, void** result, void*) {
        // Must come first, since getEnvironment gives a detached thread no environment.
        isAttached = true;
        return getEnvironment(vm, result, JNI_VERSION_1_4);
    };
    functions.DetachCurrentThread = [](JavaVM*) {
        isAttached = false;
        return JNI_OK;
    };
    return functions;
}

}

JavaVm::JavaVm(MethodTable& methods)
{
    static const JNIInvokeInterface_ FUNCTIONS = makeVmFunctions();
    // Static, so that the pointer given to the engine stays valid after this host is gone.
    static JavaVM vm{ &FUNCTIONS };

    // These definitions only let the lookups succeed; `run` supplies the behaviour. They come
    // before the table is published, so no thread sees it without them.
    methods.define(LONG_CLASS, { { "longValue", "()J" } });
    methods.define(MAP_CLASS, { { "<init>", "()V" } });
    methods.define(MAP_CLASS, { { "put", "(Ljava/lang/Object;Ljava/lang/Object;)Ljava/lang/Object;" } });

    std::unique_lock lock(tableInUse);
    // Thrown before anything is replaced, so the first host goes on working.
    if (table)
        throw std::logic_error("There is room for only one host in a process");
    // Only the address is kept, so the methods must outlive this object.
    table = &methods;
    engine::jni::setJavaVm(&vm);
}

JavaVm::~JavaVm()
{
    std::unique_lock lock(tableInUse);
    // From here on, lookups and calls outside the built-in classes raise an exception until
    // another host is made.
    table = nullptr;
}

jobjectArray JavaVm::newArray(const std::string& elementClass, JavaValue::List elements)
{
    return newObject<jobjectArray>("[L" + elementClass + ";", std::move(elements));
}

int JavaVm::countLocalReferences()
{
    return localReferences;
}

}
