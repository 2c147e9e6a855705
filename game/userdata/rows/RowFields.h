#pragma once

#include "game/base/Json.h"

namespace korvan {

// Reads the keys of a row that came from the server. A missing row or key, or a value of another kind, gives the
// fallback, and a number beyond 32 bits the nearest one that fits.
class RowFields {
public:
    explicit RowFields(JsonPtr row)
        : row(std::move(row))
    {
    }

    std::string text(const char* key) const { return std::string(json::text(find(key))); }
    bool truth(const char* key) const { return json_is_true(find(key)); }
    int integer(const char* key, int fallback = 0) const;

    // An integer, or a real without its fraction.
    int number(const char* key, int fallback = 0) const;

    // Epoch seconds, which the server writes as a text.
    long time(const char* key, long fallback = 0) const;

private:
    json_t* find(const char* key) const { return json_object_get(row.get(), key); }

    JsonPtr row;
};

}
