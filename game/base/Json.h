#pragma once

#include <jansson.h>

#include <concepts>
#include <initializer_list>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace korvan {

// A JSON value with an owner. Functions that only look at a value take a plain json_t*.
using JsonPtr = std::shared_ptr<json_t>;

// Owning, building and walking jansson values. Reading by path is LazyJSON's job.
//
//     auto row = json::object({ { "id", id }, { "level", 3 }, { "parts", json::array({ "a", "b" }) } });
//     for (json_t* part : json::items(json_object_get(row.get(), "parts"))) ...
//     for (auto [key, value] : json::members(row.get())) ...
namespace json {

// Takes over the reference that a jansson function has returned. Null stays null, here and below.
JsonPtr adopt(json_t* value);

// Takes a reference of its own to a borrowed value.
JsonPtr share(json_t* value);

JsonPtr deepCopy(const json_t* value);

// The object or array that the text holds; null when it holds anything else.
JsonPtr parse(std::string_view text);

// Compact text; "" for null.
std::string dump(const json_t* value);
std::string dump(const JsonPtr& value);

// The text of a string value, valid while the value lives; empty for anything else.
std::string_view text(const json_t* value);

// Anything that can stand in an object or array. What JSON can't hold (a null pointer, text that is not UTF-8, a
// number that is not finite) becomes JSON null.
class Value {
public:
    // clang-format off
    Value(std::nullptr_t) { }
    Value(bool flag) : value(json_boolean(flag)) { }
    Value(std::integral auto number) : value(json_integer(static_cast<json_int_t>(number))) { }
    Value(std::floating_point auto number) : value(json_real(number)) { }
    Value(std::string_view text) : value(json_stringn(text.empty() ? "" : text.data(), text.size())) { }
    Value(const std::string& text) : Value(std::string_view(text)) { }
    Value(const char* text) : value(json_string(text)) { }
    Value(json_t* borrowed) : value(json_incref(borrowed)) { }
    Value(const JsonPtr& shared) : Value(shared.get()) { }
    // clang-format on

    template <class Element>
    Value(const std::vector<Element>& elements)
        : value(json_array())
    {
        for (const Element& element : elements)
            json_array_append(value, Value(element).get());
    }

    Value(const Value& other)
        : Value(other.value)
    {
    }
    Value& operator=(const Value&) = delete;
    ~Value() { json_decref(value); }

    json_t* get() const { return value ? value : json_null(); }

private:
    json_t* value = nullptr;
};

using Member = std::pair<std::string_view, Value>;

JsonPtr object(std::initializer_list<Member> members = {});
JsonPtr array(std::initializer_list<Value> elements = {});

// Adds or replaces a member.
void set(json_t* object, std::string_view key, const Value& value);
void set(const JsonPtr& object, std::string_view key, const Value& value);

void append(json_t* array, const Value& value);
void append(const JsonPtr& array, const Value& value);

// The elements of an array, borrowed, for a range-for. Anything else has none.
class items {
public:
    struct Iterator {
        const json_t* array;
        size_t index;

        json_t* operator*() const { return json_array_get(array, index); }
        void operator++() { ++index; }
        bool operator==(const Iterator&) const = default;
    };

    explicit items(const json_t* borrowed)
        : array(borrowed)
    {
    }
    explicit items(JsonPtr shared)
        : array(shared.get())
        , owner(std::move(shared))
    {
    }

    Iterator begin() const { return { array, 0 }; }
    Iterator end() const { return { array, json_array_size(array) }; }

private:
    const json_t* array;
    JsonPtr owner;
};

// The keys and borrowed values of an object in the order they were added, for a range-for. Anything else has none.
class members {
public:
    struct Iterator {
        json_t* object;
        void* place;

        std::pair<std::string_view, json_t*> operator*() const
        {
            return { { json_object_iter_key(place), json_object_iter_key_len(place) }, json_object_iter_value(place) };
        }
        void operator++() { place = json_object_iter_next(object, place); }
        bool operator==(const Iterator&) const = default;
    };

    explicit members(json_t* borrowed)
        : object(borrowed)
    {
    }
    explicit members(JsonPtr shared)
        : object(shared.get())
        , owner(std::move(shared))
    {
    }

    Iterator begin() const { return { object, json_object_iter(object) }; }
    Iterator end() const { return { object, nullptr }; }

private:
    json_t* object;
    JsonPtr owner;
};

}

}
