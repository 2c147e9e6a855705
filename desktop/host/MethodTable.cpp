/*
 * Keeps the methods that can be looked up, their answers and a bounded record of calls. Lookups
 * compare the full class path and signature, while answers and the record go by the short address,
 * so `define` has to come before `answer` or `leaveOut` for the same name. One mutex guards it all
 * and can't be locked twice by a thread, so the methods here call one another only while they
 * don't hold it.
 */
#include "desktop/host/MethodTable.h"

#include <algorithm>

namespace desktop {

namespace {

constexpr size_t RECORDED_CALLS = 4096; // a long evening of play must not fill the memory

std::string shortName(const std::string& classPath)
{
    // Without a '/' rfind gives npos, and npos + 1 is 0, so the whole name stays. Classes with the
    // same short name in two packages share their answers.
    return classPath.substr(classPath.rfind('/') + 1);
}

std::string addressOf(const std::string& classPath, const std::string& name)
{
    return shortName(classPath) + "." + name;
}

bool belongsTo(const std::string& method, const std::string& classOrMethod)
{
    // The dot keeps "Shop" from matching "ShopWindow.open", while "Shop.open" still belongs to
    // "Shop".
    return classOrMethod.empty() || method == classOrMethod || method.starts_with(classOrMethod + ".");
}

}

std::string HostCall::describe() const
{
    std::string line = method + "(";
    for (const JavaValue& argument : arguments)
        line += (&argument == &arguments.front() ? "" : ", ") + argument.describe();
    return line + ")";
}

void MethodTable::define(const std::string& classPath, const std::vector<Method>& methods)
{
    std::lock_guard lock(mutex);
    for (const Method& method : methods) {
        classes[classPath].insert(method.name + method.signature);
        // The last definition of a name wins, also for its overloads, and even if its answer is
        // empty.
        answers[addressOf(classPath, method.name)] = method.answer;
    }
}

void MethodTable::defineSingleton(const std::string& classPath, const std::vector<Method>& methods)
{
    // The text matters only in not being null, which would reach the game as a null handle.
    define(classPath, { { "getInstance", "()L" + classPath + ";", always("the instance") } });
    define(classPath, methods);
}

MethodTable::Answer MethodTable::always(JavaValue value)
{
    return [value = std::move(value)](const HostCall&) { return value; };
}

void MethodTable::answer(const std::string& method, Answer answer)
{
    std::lock_guard lock(mutex);
    // Without this check a misspelt name would quietly add an answer that no call reaches.
    if (!answers.contains(method))
        throw std::invalid_argument("The host has no method " + method);
    answers[method] = std::move(answer);
}

void MethodTable::fail(const std::string& method)
{
    answer(method, [](const HostCall& call) -> JavaValue { throw JavaException(call.method); });
}

void MethodTable::leaveOut(const std::string& classOrMethod)
{
    std::lock_guard lock(mutex);
    if (std::ranges::none_of(answers, [&](const auto& entry) { return belongsTo(entry.first, classOrMethod); }))
        throw std::invalid_argument("The host has no class or method " + classOrMethod);
    // Only lookups heed this; a method id found earlier can still be invoked.
    leftOut.insert(classOrMethod);
}

void MethodTable::putBack(const std::string& classOrMethod)
{
    std::lock_guard lock(mutex);
    // Removes just this entry: a method left out by its own name stays out when its class is put
    // back.
    leftOut.erase(classOrMethod);
}

std::vector<HostCall> MethodTable::calls(const std::string& classOrMethod) const
{
    std::lock_guard lock(mutex);
    std::vector<HostCall> found;
    std::ranges::copy_if(
        record, std::back_inserter(found), [&](const HostCall& call) { return belongsTo(call.method, classOrMethod); });
    return found;
}

std::vector<std::string> MethodTable::transcript(const std::string& classOrMethod) const
{
    std::vector<std::string> lines;
    std::ranges::transform(calls(classOrMethod), std::back_inserter(lines), &HostCall::describe);
    return lines;
}

void MethodTable::forgetCalls()
{
    std::lock_guard lock(mutex);
    record.clear();
}

bool MethodTable::hasClass(const std::string& classPath) const
{
    std::lock_guard lock(mutex);
    return classes.contains(classPath) && !leftOut.contains(shortName(classPath));
}

bool MethodTable::hasMethod(const std::string& classPath, const std::string& name, const std::string& signature) const
{
    if (!hasClass(classPath))
        return false;
    // hasClass has released the mutex by now. `at` still finds the class, because classes are only
    // ever added.
    std::lock_guard lock(mutex);
    return classes.at(classPath).contains(name + signature) && !leftOut.contains(addressOf(classPath, name));
}

JavaValue MethodTable::invoke(
    const std::string& classPath, const std::string& name, std::vector<JavaValue> arguments, JavaValue target)
{
    const HostCall call{ addressOf(classPath, name), std::move(arguments), std::move(target) };

    std::unique_lock lock(mutex);
    if (record.size() == RECORDED_CALLS)
        record.pop_front();
    // Recorded before the answer runs, so a call that fails is on record too.
    record.push_back(call);
    // A copy, since another thread may replace the answer once the mutex is free.
    const Answer answer = answers[call.method];
    lock.unlock(); // an answer may call back into the game, and the game into the host

    return answer ? answer(call) : JavaValue();
}

}
