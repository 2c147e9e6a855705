/*
 * Carries plain fields between the run and its saved JSON, with one visitor for each direction. A
 * part of the run names its fields once, and the same list serves for writing and reading, so the
 * keys can't drift apart. A field's type alone decides its JSON form, and both visitors must agree
 * on it.
 */
#pragma once

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"

#include <type_traits>

namespace korvan {

// The two visitors of a `visitSavedFields`, which names each field that is saved as it is, once, with its key.

struct FieldWriter {
    // The trailing arguments take in the last value that an enumeration is listed with, which
    // matters only for reading.
    template <class Field>
    void operator()(const char* key, const Field& field, auto...) const
    {
        if constexpr (std::is_enum_v<Field>)
            json::set(target, key, static_cast<int>(field));
        else
            json::set(target, key, field);
    }

    JsonPtr target;
};

struct FieldReader {
    template <class Field>
    void operator()(const char* key, Field& field) const
    {
        // Integers and enumerations fall through to the last branch, so bool needs its own before
        // it. The cast there doesn't check an enumeration's range; the caller has to.
        if constexpr (std::is_same_v<Field, bool>)
            field = saved.flag(key);
        else if constexpr (std::is_floating_point_v<Field>)
            field = static_cast<Field>(saved.number(key));
        else if constexpr (std::is_same_v<Field, std::string>)
            field = saved.text(key);
        else if constexpr (std::is_same_v<Field, std::vector<std::string>>)
            field = saved.texts(key, ONLY_TEXTS);
        else if constexpr (std::is_same_v<Field, std::vector<int>>)
            field = saved.integers(key);
        else if constexpr (std::is_same_v<Field, std::vector<float>>)
            field = saved.numbers(key);
        else
            field = static_cast<Field>(saved.integer64(key));
    }

    JsonFields saved;
};

}
