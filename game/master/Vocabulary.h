#pragma once

#include <cstddef>
#include <string_view>

namespace korvan {

// One line of a vocabulary: how the tables spell a value. A vocabulary is a constant array of these.
template <class Value>
struct Word {
    std::string_view text;
    Value value;
};

// The value spelled exactly as `text`, or `fallback`.
template <class Value, size_t COUNT>
constexpr Value valueOf(const Word<Value> (&words)[COUNT], std::string_view text, Value fallback)
{
    for (const auto& word : words) {
        if (word.text == text)
            return word.value;
    }
    return fallback;
}

// The first spelling of `value`, or `fallback`.
template <class Value, size_t COUNT>
constexpr std::string_view textOf(const Word<Value> (&words)[COUNT], Value value, std::string_view fallback = "")
{
    for (const auto& word : words) {
        if (word.value == value)
            return word.text;
    }
    return fallback;
}

}
