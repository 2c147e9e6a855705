#pragma once

#include "engine/base/Log.h"

#include <functional>
#include <type_traits>

namespace korvan {

// A slot that an upper area fills at start-up and a lower one calls. See game/Openers.h.
template <class Result, class... Arguments>
class UpwardCall {
public:
    using Function = std::function<Result(Arguments...)>;

    void operator=(Function filling) { function = std::move(filling); }

    // Whether the area behind it exists.
    explicit operator bool() const { return static_cast<bool>(function); }

protected:
    Function function;
};

// Opens something above the caller. Unfilled, it logs its name; when its last argument is a callback, the caller
// waits for an end, and that is reported at once (with false, 0 or empty for what the callback takes).
template <class... Arguments>
class Opener : public UpwardCall<void, Arguments...> {
public:
    explicit Opener(const char* name)
        : name(name)
    {
    }

    using UpwardCall<void, Arguments...>::operator=;

    void operator()(Arguments... arguments) const
    {
        if (this->function)
            return this->function(std::forward<Arguments>(arguments)...);

        engine::logWarning("Nothing opens \"{}\"", name);
        if constexpr (sizeof...(Arguments) > 0)
            reportEnd(std::get<sizeof...(Arguments) - 1>(std::tie(arguments...)));
    }

private:
    template <class... Results>
    static void reportEnd(const std::function<void(Results...)>& onEnd)
    {
        if (onEnd)
            onEnd(std::remove_cvref_t<Results>{}...);
    }

    static void reportEnd(const auto&) {}

    const char* name;
};

// Asks an upper area, or (with a void result) tells it something. Unfilled, it silently answers false, 0 or empty.
template <class Signature>
class Question;

template <class Result, class... Arguments>
class Question<Result(Arguments...)> : public UpwardCall<Result, Arguments...> {
public:
    using UpwardCall<Result, Arguments...>::operator=;

    Result operator()(Arguments... arguments) const
    {
        return this->function ? this->function(std::forward<Arguments>(arguments)...) : Result();
    }
};

}
