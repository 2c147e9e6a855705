#pragma once

#include <initializer_list>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

namespace relay {

class Object;

// What events and room properties are made of: values under int or text keys, where 0 and "0" differ. Reading never
// fails: what is missing, or of another type, is 0, false or empty.
class Hashtable {
public:
    using Key = std::variant<int, std::string_view>;
    struct Entry;

    Hashtable();
    Hashtable(std::initializer_list<Entry> entries);
    // Of two entries with one key, the first counts.
    explicit Hashtable(std::vector<Entry> entries);

    // A table keyed 0, 1, 2 ... with what `convert` makes of each item.
    template <class Items, class Convert>
    static Hashtable listOf(const Items& items, Convert convert);
    template <class Items>
    static Hashtable listOf(const Items& items);

    void put(Key key, Object value);
    void remove(Key key);
    // Each key of `changes` replaces its whole value.
    void merge(const Hashtable& changes);

    int getSize() const;
    bool contains(Key key) const;
    const Object& get(Key key) const;
    int getInt(Key key) const;
    bool getBool(Key key) const;
    float getFloat(Key key) const;
    const std::string& getText(Key key) const;
    const Hashtable& getTable(Key key) const;

    // Int keys come first, and each kind in ascending order.
    const std::vector<Entry>& getEntries() const { return entries; }

    std::string toString() const;
    bool operator==(const Hashtable& other) const;

private:
    size_t placeOf(Key key) const;
    bool holdsAt(size_t place, Key key) const;

    std::vector<Entry> entries;
};

// One value of a table, or nothing.
class Object {
public:
    using Value = std::variant<std::monostate, int, bool, float, std::string, Hashtable>;

    Object() = default;

    template <class Given>
        requires(!std::is_same_v<std::remove_cvref_t<Given>, Object> && std::is_convertible_v<Given, Value>)
    Object(Given&& given)
        : value(std::forward<Given>(given))
    {
    }

    const Value& getValue() const { return value; }
    int asInt() const;
    bool asBool() const;
    float asFloat() const; // always finite
    const std::string& asText() const;
    const Hashtable& asTable() const;

    std::string toString() const;
    bool operator==(const Object&) const = default;

private:
    Value value;
};

struct Hashtable::Entry {
    Entry(Key key, Object value);

    Key getKey() const;
    bool operator==(const Entry&) const = default;

    std::variant<int, std::string> key;
    Object value;
};

template <class Items, class Convert>
Hashtable Hashtable::listOf(const Items& items, Convert convert)
{
    Hashtable list;
    list.entries.reserve(std::size(items));
    for (const auto& item : items)
        list.entries.emplace_back(list.getSize(), convert(item));
    return list;
}

template <class Items>
Hashtable Hashtable::listOf(const Items& items)
{
    return listOf(items, [](const auto& item) { return item; });
}

}
