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
};

// On a host without the SDK the callbacks aren't even kept.
void ask(const Operation& operation, auto& pending, auto onSuccess, FailureCallback onFailure, const auto&... values)
{
    const engine::jni::Object service = operation.service.get();
    const engine::jni::Object listener = operation.service.makeListener(operation.listenerClass);
    if (!service || !listener)
        return;

    pending.success.set(std::move(onSuccess));
    pending.failure.set(std::move(onFailure));
    const std::string signature = fmt::format("({}L{};)V", operation.parameters, operation.service.listenerType);
    service.call(operation.method, signature.c_str(), values..., listener);
}

}
