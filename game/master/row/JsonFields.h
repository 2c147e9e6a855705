#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

struct json_t;

namespace korvan {

// How a list of texts treats elements that aren't texts: the tables differ in this. By default they read as "".
struct ListReading {
    bool stopAtNull = false;
    bool skipOthers = false;
};

inline constexpr ListReading ONLY_TEXTS{ .skipOthers = true };
inline constexpr ListReading UP_TO_NULL{ .stopAtNull = true };

// The fields of a JSON object that it shares, by key or dotted path. Reading is strict and never fails: a value that
// is missing or of another kind reads as "", 0, false or empty, and so does every field of no object at all.
class JsonFields {
public:
    using Source = std::shared_ptr<json_t>;

    JsonFields() = default;
    explicit JsonFields(Source source)
        : source(std::move(source))
    {
    }
    explicit JsonFields(json_t* borrowed);

    std::string text(std::string_view key) const;
    int integer(std::string_view key) const;
    int64_t integer64(std::string_view key) const;
    float real(std::string_view key) const; // 10.0 is a real, 10 is not
    double number(std::string_view key) const; // an integer or a real
    bool flag(std::string_view key) const;
    bool has(std::string_view key) const { return value(key) != nullptr; }

    std::vector<std::string> texts(std::string_view key, ListReading reading = {}) const;
    std::vector<int> integers(std::string_view key) const;
    std::vector<float> reals(std::string_view key) const;
    std::vector<float> numbers(std::string_view key) const;

    JsonFields object(std::string_view key) const;

    // The elements of an array.
    std::vector<JsonFields> objects(std::string_view key) const;

    // The keys and values of an object, in the order they are written.
    std::vector<std::pair<std::string, JsonFields>> members(std::string_view key) const;

    // The elements of an array as typed rows.
    template <class Child>
    std::vector<std::shared_ptr<Child>> children(std::string_view key) const
    {
        std::vector<std::shared_ptr<Child>> typed;
        for (JsonFields& element : objects(key))
            typed.push_back(std::make_shared<Child>(std::move(element.source)));
        return typed;
    }

    // A borrowed value of any kind, or null.
    json_t* value(std::string_view key) const;

    // Null when there is no object.
    const Source& getSource() const { return source; }

private:
    Source source;
};

}
