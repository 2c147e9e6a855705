#pragma once

#include "engine/device/Jni.h"
#include "game/platform/storvex/PendingAnswer.h"

#include <optional>
#include <vector>

namespace storvex {

// Reads an element of an answer's array through its Java getters. The type that a value is used as is the type that
// the getter must have:
//
//     int days = get("getValidDays");
class Getters {
public:
    class Value {
    public:
        operator std::string() const { return getters.read<std::string>(name, "()Ljava/lang/String;"); }
        operator double() const { return getters.read<double>(name, "()D"); }
        operator int64_t() const { return getters.read<int64_t>(name, "()J"); }
        operator int() const { return getters.read<int>(name, "()I"); }

        template <class Enum>
            requires std::is_enum_v<Enum>
        operator Enum() const
        {
            return Enum(int(*this));
        }

    private:
        friend Getters;
        Value(Getters& getters, const char* name)
            : getters(getters)
            , name(name)
        {
        }

        Getters& getters;
        const char* name;
    };

    explicit Getters(const engine::jni::Object& element)
        : element(element)
    {
    }

    Value operator()(const char* getter) { return { *this, getter }; }

    // False once a getter was missing, or there was no element.
    bool hadAll() const { return isComplete; }

private:
    template <class Result>
    Result read(const char* name, const char* signature)
    {
        engine::jni::Answer answer = engine::jni::invoke(element, name, signature, {});
        isComplete = isComplete && answer.isGiven;
        return std::move(answer).as<Result>();
    }

    const engine::jni::Object& element;
    bool isComplete = true;
};

// All elements of an array, or nothing when one of them can't be read whole.
template <class Element>
std::optional<std::vector<Element>> readElements(jobjectArray array, Element (*read)(Getters& get))
{
    std::vector<Element> elements;
    for (int index = 0; index < engine::jni::getLength(array); ++index) {
        const engine::jni::Object element = engine::jni::getElement(array, index);
        Getters getters(element);
        elements.push_back(read(getters));
        if (!getters.hadAll())
            return std::nullopt;
    }
    return elements;
}

// Hands what `make` makes of the elements to the callback that waits, or a failure when they can't be read.
template <class Element>
void deliverElements(const auto& pending, jobjectArray array, Element (*read)(Getters& get), const auto& make)
{
    if (auto elements = readElements(array, read))
        pending.success.post(make(std::move(*elements)));
    else
        pending.failure.post(NO_ANSWER, "The answer can't be read");
}

}
