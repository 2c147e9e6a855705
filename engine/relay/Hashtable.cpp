/*
 * Keeps each table as a vector of entries in strictly ascending key order, which lets lookups use
 * binary search and equality compare entry by entry. The constructor establishes that order, and
 * `put` and `remove` keep it by way of `placeOf` and `holdsAt`. The typed getters go through `get`
 * to the Object readers, which fall back on an empty value.
 */
#include "engine/relay/Hashtable.h"

#include <fmt/format.h>

#include <algorithm>
#include <cmath>

namespace relay {

namespace {

// Returns a reference either into the value or to one static empty per type, so the fallback never
// dangles. The type must match exactly: a float 2 or a true reads as 0 through `asInt`.
template <class Type>
const Type& heldOrEmpty(const Object::Value& value)
{
    static const Type EMPTY{};
    const Type* held = std::get_if<Type>(&value);
    return held ? *held : EMPTY;
}

struct Describe {
    std::string operator()(std::monostate) const { return "null"; }
    std::string operator()(const std::string& text) const { return '"' + text + '"'; }
    std::string operator()(const Hashtable& table) const { return table.toString(); }
    std::string operator()(const auto& number) const { return fmt::to_string(number); }
};

}

int Object::asInt() const
{
    return heldOrEmpty<int>(value);
}

bool Object::asBool() const
{
    return heldOrEmpty<bool>(value);
}

float Object::asFloat() const
{
    const float number = heldOrEmpty<float>(value);
    // NaN and the infinities read as 0, though `getValue` still shows them.
    return std::isfinite(number) ? number : 0;
}

const std::string& Object::asText() const
{
    return heldOrEmpty<std::string>(value);
}

const Hashtable& Object::asTable() const
{
    return heldOrEmpty<Hashtable>(value);
}

std::string Object::toString() const
{
    return std::visit(Describe(), value);
}

Hashtable::Entry::Entry(Key given, Object value)
    : value(std::move(value))
{
    // The entry keeps its own copy of a text key, so the caller's text need not outlive the call.
    // `getKey` gives a view into that copy, good only while the entry stays put.
    if (const int* number = std::get_if<int>(&given))
        key = *number;
    else
        key.emplace<std::string>(std::get<std::string_view>(given));
}

Hashtable::Key Hashtable::Entry::getKey() const
{
    const int* number = std::get_if<int>(&key);
    return number ? Key(*number) : Key(std::get<std::string>(key));
}

Hashtable::Hashtable() = default;

Hashtable::Hashtable(std::initializer_list<Entry> given)
    : Hashtable(std::vector(given))
{
}

Hashtable::Hashtable(std::vector<Entry> given)
    : entries(std::move(given))
{
    const auto isOutOfOrder = [](const Entry& one, const Entry& next) { return one.getKey() >= next.getKey(); };
    // Equal neighbours count as out of order too, so passing this test means sorted and free of
    // duplicates.
    if (std::adjacent_find(entries.begin(), entries.end(), isOutOfOrder) == entries.end())
        return;

    // The stable sort keeps equal keys in the order given, and then the predicate holds only for
    // equal neighbours: 2:a, 1:b, 2:c becomes 1:b, 2:a, 2:c, and loses 2:c.
    std::stable_sort(entries.begin(), entries.end(), [](auto& one, auto& other) { return one.key < other.key; });
    entries.erase(std::unique(entries.begin(), entries.end(), isOutOfOrder), entries.end());
}

size_t Hashtable::placeOf(Key key) const
{
    // Finds the first entry whose key is not below `key`, or the end. With keys 1, 4 and "a", key
    // 3 gives place 1, where `holdsAt` finds 4 and `put` inserts.
    const auto isBefore = [&key](const Entry& entry) { return entry.getKey() < key; };
    return std::partition_point(entries.begin(), entries.end(), isBefore) - entries.begin();
}

bool Hashtable::holdsAt(size_t place, Key key) const
{
    return place < entries.size() && entries[place].getKey() == key;
}

void Hashtable::put(Key key, Object value)
{
    const size_t place = placeOf(key);
    if (holdsAt(place, key))
        entries[place].value = std::move(value);
    else
        entries.insert(entries.begin() + place, Entry(key, std::move(value)));
}

void Hashtable::remove(Key key)
{
    if (const size_t place = placeOf(key); holdsAt(place, key))
        entries.erase(entries.begin() + place);
}

void Hashtable::merge(const Hashtable& changes)
{
    // A null value is stored like others, so its key remains and `contains` is true for it.
    for (const Entry& change : changes.entries)
        put(change.getKey(), change.value);
}

int Hashtable::getSize() const
{
    return static_cast<int>(entries.size());
}

bool Hashtable::contains(Key key) const
{
    return holdsAt(placeOf(key), key);
}

const Object& Hashtable::get(Key key) const
{
    static const Object NOTHING;
    const size_t place = placeOf(key);
    return holdsAt(place, key) ? entries[place].value : NOTHING;
}

int Hashtable::getInt(Key key) const
{
    return get(key).asInt();
}

bool Hashtable::getBool(Key key) const
{
    return get(key).asBool();
}

float Hashtable::getFloat(Key key) const
{
    return get(key).asFloat();
}

const std::string& Hashtable::getText(Key key) const
{
    return get(key).asText();
}

const Hashtable& Hashtable::getTable(Key key) const
{
    return get(key).asTable();
}

std::string Hashtable::toString() const
{
    std::string text;
    for (const Entry& entry : entries)
        text += (text.empty() ? "" : ", ") + std::visit(Describe(), entry.key) + ": " + entry.value.toString();
    return "{" + text + "}";
}

bool Hashtable::operator==(const Hashtable& other) const
{
    return entries == other.entries;
}

}
