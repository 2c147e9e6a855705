#pragma once

#include "desktop/host/JavaValue.h"

#include <deque>
#include <functional>
#include <mutex>
#include <set>
#include <stdexcept>
#include <vector>

namespace desktop {

// One call that the game made.
struct HostCall {
    std::string method; // "KorvanActivity.openUrl"
    std::vector<JavaValue> arguments;
    JavaValue target = {}; // what the object of an instance method holds

    // "KorvanActivity.showLocalNotification(Fuel is full, 600, 1)"
    std::string describe() const;
};

// Thrown by an answer, it reaches the game as a pending Java exception.
struct JavaException : std::runtime_error {
    using runtime_error::runtime_error;
};

// The Java classes that the game can see, what their methods answer, and a record of the calls. Safe on any thread.
// A method is addressed as "Class.method", the class without its package; overloads share one answer.
class MethodTable {
public:
    using Answer = std::function<JavaValue(const HostCall&)>;

    struct Method {
        std::string name;
        std::string signature;
        Answer answer = nullptr; // empty: the call is only recorded
    };

    // Adds methods to a class. The game finds one only under exactly this class path and signature.
    void define(const std::string& classPath, const std::vector<Method>& methods);

    // The same for a class whose one object the game gets from its static `getInstance`.
    void defineSingleton(const std::string& classPath, const std::vector<Method>& methods);

    static Answer always(JavaValue value);

    // Scripting. Naming a method that was never defined is a mistake of the caller and throws.
    void answer(const std::string& method, Answer answer);
    void answer(const std::string& method, JavaValue value) { answer(method, always(std::move(value))); }
    void fail(const std::string& method);
    void leaveOut(const std::string& classOrMethod);
    void putBack(const std::string& classOrMethod);

    // The latest calls of one class or one method, or of all, oldest first; as records or as lines to compare.
    std::vector<HostCall> calls(const std::string& classOrMethod = "") const;
    std::vector<std::string> transcript(const std::string& classOrMethod = "") const;
    void forgetCalls();

    // For the Java VM.
    bool hasClass(const std::string& classPath) const;
    bool hasMethod(const std::string& classPath, const std::string& name, const std::string& signature) const;
    JavaValue invoke(
        const std::string& classPath, const std::string& name, std::vector<JavaValue> arguments, JavaValue target);

private:
    mutable std::mutex mutex;
    std::map<std::string, std::set<std::string>> classes; // class path to the names joined with their signatures
    std::map<std::string, Answer> answers;
    std::set<std::string> leftOut;
    std::deque<HostCall> record;
};

}
