#pragma once

#include "game/base/Json.h"
#include "game/master/row/JsonFields.h"

#include <ctime>

namespace server {

namespace json = korvan::json;

// A JSON object to read and to change in place: a row of a player or of a table, a request's parameters, a record.
// Copies share the object. No row at all is false, reads as empty and ignores changes.
class Row : public korvan::JsonFields {
public:
    Row() = default;
    Row(korvan::JsonPtr owned)
        : JsonFields(std::move(owned))
    {
    }
    Row(json_t* borrowed)
        : JsonFields(borrowed)
    {
    }

    json_t* get() const { return getSource().get(); }
    operator json_t*() const { return get(); }

    Row object(std::string_view key) const { return value(key); }

    // The elements of an array.
    std::vector<Row> list(std::string_view key) const;

    // Whether an array holds this text.
    bool lists(std::string_view key, std::string_view text) const;

    // The client reads most times from texts, and those of a ticket from numbers. This reads either.
    std::time_t time(std::string_view key) const;
    void setTime(std::string_view key, std::time_t time) const { set(key, std::to_string(time)); }

    void set(std::string_view key, const json::Value& value) const { json::set(get(), key, value); }
    void erase(const std::string& key) const { json_object_del(get(), key.c_str()); }

    // These two make the array or the object when it is missing.
    void append(std::string_view key, const json::Value& element) const;
    Row open(std::string_view key) const;
};

}
