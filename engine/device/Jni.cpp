/*
 * Calls Java from C++: finds classes and methods by name, converts arguments and strings, and
 * turns thrown exceptions into empty answers. `setJavaVm` must come first, since `getEnv` takes
 * the VM from there and attaches the calling thread when needed. `keepClassLoaderOf` should
 * follow, so that lookups on such threads can find the app's classes. The invoking functions then
 * take one path: look up a `Method`, build `JavaArguments`, call by the result's letter in the
 * signature, and pass the answer through `unlessThrown`. Local references are held by `Object`,
 * which deletes them.
 */
#include "engine/device/Jni.h"

#include "engine/base/Log.h"

#include <utf8.h>

#include <algorithm>
#include <atomic>
#include <vector>

namespace engine::jni {

namespace {

// Atomic, because they may be read on other threads than the one that set them.
std::atomic<JavaVM*> javaVm = nullptr;
std::atomic<jobject> classLoader = nullptr; // a global reference

// A thread that ends while it is attached brings the VM down.
struct Attachment {
    ~Attachment() { vm->DetachCurrentThread(); }
    JavaVM* vm;
};

// With an exception pending, most JNI calls are forbidden, so it is cleared before anything else
// is tried. The result says whether there was one.
bool clearException(JNIEnv* env)
{
    if (!env->ExceptionCheck())
        return false;
    env->ExceptionClear();
    return true;
}

std::string withSlashes(std::string_view className)
{
    std::string path(className);
    std::ranges::replace(path, '.', '/');
    return path;
}

jclass findClass(JNIEnv* env, const std::string& path)
{
    // On a thread attached from native code, `FindClass` asks the system's class loader, which
    // doesn't know the app's own classes. The kept loader does; until there is one, `FindClass`
    // has to do.
    jobject loader = classLoader;
    if (!loader)
        return env->FindClass(path.c_str());

    // `loadClass` wants dots where JNI wants slashes: java.lang.String, not java/lang/String.
    std::string name = path;
    std::ranges::replace(name, '/', '.');
    const Object text(newString(env, name));
    const Object loaderClass(env->GetObjectClass(loader));
    jmethodID load =
        env->GetMethodID(static_cast<jclass>(loaderClass.get()), "loadClass", "(Ljava/lang/String;)Ljava/lang/Class;");
    jobject found = env->CallObjectMethod(loader, load, text.get());
    // A class that isn't found makes `loadClass` throw. Otherwise the caller gets a local
    // reference and must delete it.
    return clearException(env) ? nullptr : static_cast<jclass>(found);
}

// A phone's jni.h wants the address of a JNIEnv* here, the JDK's that of a void*.
template <class Env>
bool attach(JavaVM* vm, jint (JavaVM::*attachAsDaemon)(Env**, void*), void*& env)
{
    // `Env` is deduced from the method that is passed in, so the one cast fits either header.
    return (vm->*attachAsDaemon)(reinterpret_cast<Env**>(&env), nullptr) == JNI_OK;
}

// A method that was looked up; false when it or its class is missing.
struct Method {
    explicit operator bool() const { return id != nullptr; }
    jclass getClass() const { return static_cast<jclass>(owner.get()); }

    JNIEnv* env = nullptr;
    // Holds the class while the id is in use, since an id is good only as long as its class stays
    // loaded.
    Object owner;
    jmethodID id = nullptr;
};

using Lookup = jmethodID (JNIEnv::*)(jclass, const char*, const char*);

Method findIn(JNIEnv* env, jclass owner, Lookup lookUp, const char* name, const char* signature)
{
    // Takes over the reference `owner`. When the class is missing, nothing is looked up, and the
    // line below clears what the failed search for the class may have thrown.
    Method method{ env, Object(owner), owner ? (env->*lookUp)(owner, name, signature) : nullptr };
    clearException(env);
    return method;
}

Method find(const char* className, Lookup lookUp, const char* name, const char* signature)
{
    JNIEnv* env = getEnv();
    return env ? findIn(env, findClass(env, withSlashes(className)), lookUp, name, signature) : Method();
}

// The arguments as JNI wants them, with the strings that were made for them.
class JavaArguments {
public:
    JavaArguments(JNIEnv* callersEnv, Arguments arguments)
        : env(callersEnv)
    {
        // `auto` gives each alternative its own overload of `convert`, so the C++ type of an
        // argument decides which member is filled.
        for (const Argument& argument : arguments)
            values.push_back(std::visit([this](auto plain) { return convert(plain); }, argument.value));
    }

    const jvalue* get() const { return values.data(); }

private:
    // Java reads the member that the signature names and converts nothing, so the types must
    // agree: bool for Z, int for I, int64_t for J, double for D.
    jvalue convert(bool flag) { return { .z = flag }; }
    jvalue convert(int number) { return { .i = number }; }
    jvalue convert(int64_t number) { return { .j = number }; }
    jvalue convert(double number) { return { .d = number }; }
    jvalue convert(jobject object) { return { .l = object }; }
    // The value is only a bare handle; `strings` owns the reference. So the arguments must live
    // until the call has returned.
    jvalue convert(std::string_view text) { return { .l = strings.emplace_back(newString(env, text)).get() }; }

    JNIEnv* env;
    std::vector<jvalue> values;
    std::vector<Object> strings;
};

char resultKindOf(std::string_view signature)
{
    // For "(I)Z" the bracket is at 2 and the answer is the Z at 3. An object gives L and an array
    // [.
    return signature[signature.find(')') + 1];
}

Answer callOnClass(JNIEnv* env, jclass owner, jmethodID id, char resultKind, const jvalue* values)
{
    Answer answer;
    // JNI has a separate function for each kind of result. Whatever isn't listed is called as
    // returning an object, so a signature may end only in one of these letters, an object or an
    // array.
    switch (resultKind) {
    case 'V': env->CallStaticVoidMethodA(owner, id, values); break;
    case 'Z': answer.integer = env->CallStaticBooleanMethodA(owner, id, values); break;
    case 'I': answer.integer = env->CallStaticIntMethodA(owner, id, values); break;
    case 'J': answer.integer = env->CallStaticLongMethodA(owner, id, values); break;
    case 'D': answer.real = env->CallStaticDoubleMethodA(owner, id, values); break;
    default: answer.object = Object(env->CallStaticObjectMethodA(owner, id, values));
    }
    return answer;
}

Answer callOnObject(JNIEnv* env, jobject object, jmethodID id, char resultKind, const jvalue* values)
{
    Answer answer;
    switch (resultKind) {
    case 'V': env->CallVoidMethodA(object, id, values); break;
    case 'Z': answer.integer = env->CallBooleanMethodA(object, id, values); break;
    case 'I': answer.integer = env->CallIntMethodA(object, id, values); break;
    case 'J': answer.integer = env->CallLongMethodA(object, id, values); break;
    case 'D': answer.real = env->CallDoubleMethodA(object, id, values); break;
    default: answer.object = Object(env->CallObjectMethodA(object, id, values));
    }
    return answer;
}

Answer unlessThrown(JNIEnv* env, const char* name, Answer answer)
{
    // Checked before the logging and before any other JNI call. After an exception the returned
    // value means nothing, so an empty answer takes its place.
    answer.isGiven = !clearException(env);
    if (answer.isGiven)
        return answer;
    logWarning("The Java method {} threw an exception", name);
    return {};
}

}

void setJavaVm(JavaVM* vm)
{
    javaVm = vm;
}

void keepClassLoaderOf(const char* className)
{
    JNIEnv* env = getEnv();
    // Uses `FindClass` itself, as no loader is kept yet. So this has to run on a thread where Java
    // code is what called in, or while the library loads.
    const Object owner(env->FindClass(className));
    clearException(env);
    // A class is itself a Java object, so its loader can be asked for like any other method. The
    // loader is kept as a global reference, because a local one is bound to this thread and call.
    if (const Object loader = owner.call<Object>("getClassLoader", "()Ljava/lang/ClassLoader;"))
        classLoader = env->NewGlobalRef(loader.get());
    else
        logError("The Java VM doesn't know {}", className);
}

JNIEnv* getEnv()
{
    JavaVM* vm = javaVm;
    if (!vm)
        return nullptr;

    void* env = nullptr;
    // A thread that Java knows already gets its environment here and is left attached when it
    // ends.
    const bool isDetached = vm->GetEnv(&env, JNI_VERSION_1_4) == JNI_EDETACHED;
    // As a daemon, the thread doesn't keep the VM from shutting down.
    if (isDetached && attach(vm, &JavaVM::AttachCurrentThreadAsDaemon, env)) {
        // Made only on threads that were attached here, and destroyed when the thread ends, which
        // detaches it.
        thread_local Attachment attachment{ vm };
    }
    return static_cast<JNIEnv*>(env);
}

Object& Object::operator=(Object other) noexcept
{
    // The old reference goes to the parameter, which deletes it on return. That also covers
    // assigning an object to itself.
    std::swap(reference, other.reference);
    return *this;
}

Object::~Object()
{
    // A local reference belongs to the thread that got it, so an `Object` must end on the thread
    // where it began.
    if (reference)
        getEnv()->DeleteLocalRef(reference);
}

// Both directions go through UTF-16: JNI's own "UTF" is a dialect that can't carry an emoji.
std::string toString(JNIEnv* env, jstring text)
{
    if (!text)
        return {};

    // The length is in UTF-16 units, so an emoji counts as two.
    std::vector<jchar> units(env->GetStringLength(text));
    env->GetStringRegion(text, 0, static_cast<jsize>(units.size()), units.data());

    std::string result;
    for (auto next = units.begin(); next != units.end();) {
        // The top six bits tell the halves of a pair apart. U+1F600 is D83D DE00, which the mask
        // turns into D800 and DC00, a first and a second half.
        const auto isHalf = [](jchar unit, jchar first) { return (unit & 0xFC00) == first; };
        const bool isPair = isHalf(*next, 0xD800) && next + 1 != units.end() && isHalf(next[1], 0xDC00);
        const auto end = next + (isPair ? 2 : 1);
        // A half without its partner becomes the replacement character, because the unchecked
        // conversion would take the next unit for the missing half.
        if (!isPair && (isHalf(*next, 0xD800) || isHalf(*next, 0xDC00)))
            *next = u'\uFFFD';
        utf8::unchecked::utf16to8(next, end, std::back_inserter(result));
        next = end;
    }
    return result;
}

jstring newString(JNIEnv* env, std::string_view text)
{
    // The space keeps a sequence that is cut off at the very end from making the replacement throw.
    const std::string padded = std::string(text) + ' ';
    std::string valid;
    // Makes the text valid, which the unchecked conversion below relies on.
    utf8::replace_invalid(padded.begin(), padded.end(), std::back_inserter(valid));

    std::vector<jchar> units;
    utf8::unchecked::utf8to16(valid.begin(), valid.end(), std::back_inserter(units));
    // One less, to leave out the space. It also means that an empty text still has a buffer to
    // point to.
    return env->NewString(units.data(), static_cast<jsize>(units.size() - 1));
}

int getLength(jobjectArray array)
{
    return array ? getEnv()->GetArrayLength(array) : 0;
}

Object getElement(jobjectArray array, int index)
{
    // Each element is released with its `Object`, so a long loop doesn't fill the table of local
    // references.
    return Object(getEnv()->GetObjectArrayElement(array, index));
}

bool hasStaticMethod(const char* className, const char* method, const char* signature)
{
    return bool(find(className, &JNIEnv::GetStaticMethodID, method, signature));
}

Object construct(const char* className, const char* signature, Arguments arguments)
{
    // JNI's name for a constructor, whose signature returns V.
    const Method method = find(className, &JNIEnv::GetMethodID, "<init>", signature);
    if (!method)
        return {};

    const JavaArguments values(method.env, arguments);
    // A constructor has no name of its own to log, so the class stands in for it below.
    Answer answer{ .object = Object(method.env->NewObjectA(method.getClass(), method.id, values.get())) };
    return unlessThrown(method.env, className, std::move(answer)).object;
}

Answer invokeStatic(const char* className, const char* name, const char* signature, Arguments arguments)
{
    const Method method = find(className, &JNIEnv::GetStaticMethodID, name, signature);
    if (!method)
        return {};

    JNIEnv* env = method.env;
    const JavaArguments values(env, arguments);
    return unlessThrown(
        env, name, callOnClass(env, method.getClass(), method.id, resultKindOf(signature), values.get()));
}

Answer invoke(const Object& object, const char* name, const char* signature, Arguments arguments)
{
    if (!object)
        return {};

    JNIEnv* env = getEnv();
    // The class comes from the object itself, so no name is needed and methods of its actual class
    // are found too.
    const Method method = findIn(env, env->GetObjectClass(object.get()), &JNIEnv::GetMethodID, name, signature);
    if (!method)
        return {};

    const JavaArguments values(env, arguments);
    return unlessThrown(env, name, callOnObject(env, object.get(), method.id, resultKindOf(signature), values.get()));
}

Object getSingleton(std::string_view className)
{
    // The path serves twice, as the class and as the result type: java.lang.Runtime gives
    // "()Ljava/lang/Runtime;".
    const std::string path = withSlashes(className);
    return callStatic<Object>(path.c_str(), "getInstance", ("()L" + path + ";").c_str());
}

}
