#pragma once

#include "engine/device/Jni.h"
#include "game/platform/storvex/PendingAnswer.h"

#include <fmt/format.h>

namespace storvex {

// One of the SDK's Java objects. It answers through listeners, whose classes lie in a package below its own.
struct Service {
    const char* package;
    const char* className;
    const char* listenerType;

    engine::jni::Object get() const { return engine::jni::getSingleton(fmt::format("{}.{}", package, className)); }
    engine::jni::Object makeListener(const char* name) const
    {
        return engine::jni::construct(fmt::format("{}.bridge.{}", package, name).c_str());
    }
};

// A Java method that takes a listener after its own parameters.
struct Operation {
    const Service& service;
    const char* method;
    const char* parameters;
    const char* listenerClass;
    const char* listenerType = service.listenerType;
    bool takesCharset = false; // after the listener
};

// Whether the service has been asked. Without the SDK, or without an object that was to be handed over, the callbacks
// aren't even kept.
bool ask(const Operation& operation, auto& pending, auto onSuccess, FailureCallback onFailure, const auto&... values)
{
    using namespace engine::jni;
    const Object service = operation.service.get();
    const Object listener = operation.service.makeListener(operation.listenerClass);
    const auto isMissing = []<class Value>(const Value& value) {
        if constexpr (std::is_same_v<Value, Object>)
            return !value;
        else
            return false;
    };
    if (!service || !listener || (isMissing(values) || ...))
        return false;

    pending.success.set(std::move(onSuccess));
    pending.failure.set(std::move(onFailure));
    const std::string signature = fmt::format("({}L{};{})V", operation.parameters, operation.listenerType,
        operation.takesCharset ? "Ljava/lang/String;" : "");
    const auto call = [&](const auto&... last) {
        return invoke(service, operation.method, signature.c_str(), { Argument(values)..., listener, last... }).isGiven;
    };
    return operation.takesCharset ? call(Argument(std::string_view("UTF-8"))) : call();
}

// The same for a caller whom a silent service would keep waiting: then the failure is reported after the frame.
void askOrFail(
    const Operation& operation, auto& pending, auto onSuccess, const FailureCallback& onFailure, const auto&... values)
{
    if (!ask(operation, pending, std::move(onSuccess), onFailure, values...) && onFailure)
        engine::mainQueue().async([onFailure] { onFailure(NO_ANSWER, "The payment service is missing"); });
}

}
