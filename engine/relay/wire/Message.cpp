/*
 * Turns a message into MessagePack bytes and back, and applies a received change to a room's
 * state. Both directions share one shape: an array of the kind and a map of fields. Encoding
 * streams through a visitor that calls itself for nested tables. Decoding unpacks under limits
 * first and then checks each object's type before converting it. Reading a table and reading a
 * value call each other, so the depth limit given to the unpacker also bounds that recursion.
 */
#include "engine/relay/wire/Message.h"

#define MSGPACK_NO_BOOST
#include <msgpack.hpp>
#include <utf8.h>

#include <bit>
#include <climits>

namespace relay::wire {

namespace {

// It is the stream of its own packer, which calls `write`, so packed and handmade bytes land in
// `bytes` in order. The packer refers to this very object, so a copy would go on writing into the
// first one.
class Writer {
public:
    void write(const char* more, size_t count) { bytes.append(more, count); }

    void operator()(std::monostate) { packer.pack_nil(); }
    void operator()(int number) { packer.pack_int(number); }
    void operator()(bool flag) { packer.pack(flag); }
    void operator()(const std::string& text) { packer.pack(text); }

    // The packer would write a whole float as an int, and it would arrive as one.
    void operator()(float number)
    {
        constexpr char FLOAT_32 = '\xca';
        bytes += FLOAT_32;
        // The highest byte goes first: 1.0f is 0x3F800000 and becomes CA 3F 80 00 00.
        for (int shift : { 24, 16, 8, 0 })
            bytes += static_cast<char>(std::bit_cast<uint32_t>(number) >> shift);
    }

    void operator()(const Hashtable& table)
    {
        packer.pack_map(table.getSize());
        for (const Hashtable::Entry& entry : table.getEntries()) {
            std::visit(*this, entry.key);
            std::visit(*this, entry.value.getValue());
        }
    }

    std::string bytes;
    msgpack::packer<Writer> packer{ *this };
};

Hashtable readTable(const msgpack::object_map& map);

std::optional<int> readInt(const msgpack::object& packed)
{
    // Each sign is checked in its own union member, so 2147483648 gives nothing instead of
    // wrapping. An accepted positive number has the same bits in both members, which lets the next
    // line read either kind as i64.
    const bool fits = (packed.type == msgpack::type::POSITIVE_INTEGER && packed.via.u64 <= INT_MAX)
        || (packed.type == msgpack::type::NEGATIVE_INTEGER && packed.via.i64 >= INT_MIN);
    return fits ? std::optional(static_cast<int>(packed.via.i64)) : std::nullopt;
}

std::string_view viewText(const msgpack::object& packed)
{
    return { packed.via.str.ptr, packed.via.str.size };
}

bool isValidText(std::string_view text)
{
    return utf8::is_valid(text.begin(), text.end());
}

std::string mendText(std::string_view text)
{
    std::string mended;
    for (auto rest = text.begin(); rest != text.end();) {
        const auto bad = utf8::find_invalid(rest, text.end());
        mended.append(rest, bad);
        if (bad == text.end())
            break;
        mended += '?';
        rest = bad + 1;
    }
    return mended;
}

std::optional<Object> readValue(const msgpack::object& packed)
{
    switch (packed.type) {
    case msgpack::type::BOOLEAN: return packed.via.boolean;
    // The unpacker keeps a 32-bit float as a double, and narrowing it restores the value sent. A
    // 64-bit float ends in the default case and gives nothing.
    case msgpack::type::FLOAT32: return static_cast<float>(packed.via.f64);
    case msgpack::type::STR: return mendText(viewText(packed));
    case msgpack::type::MAP: return readTable(packed.via.map);
    default: const auto number = readInt(packed); return number ? std::optional<Object>(*number) : std::nullopt;
    }
}

// A text key with broken UTF-8 gives nothing, while a broken text value is mended. Mending keys
// could make two different ones equal.
std::optional<Hashtable::Key> readKey(const msgpack::object& packed)
{
    if (packed.type == msgpack::type::STR && isValidText(viewText(packed)))
        return viewText(packed);
    return readInt(packed);
}

Hashtable readTable(const msgpack::object_map& map)
{
    std::vector<Hashtable::Entry> entries;
    entries.reserve(map.size);
    for (const msgpack::object_kv& packed : std::span(map.ptr, map.size)) {
        const auto key = readKey(packed.key);
        auto value = readValue(packed.val);
        if (key && value)
            entries.emplace_back(*key, std::move(*value));
    }
    return Hashtable(std::move(entries));
}

std::optional<Message> readMessage(const msgpack::object& packed)
{
    if (packed.type != msgpack::type::ARRAY || packed.via.array.size != 2)
        return std::nullopt;

    // A kind that isn't an int becomes -1 and fails the range check below. That check also stops
    // LINE_ENDED, which mustn't come from the other end.
    const int kind = readInt(packed.via.array.ptr[0]).value_or(-1);
    const msgpack::object& fields = packed.via.array.ptr[1];
    if (kind < 0 || kind >= static_cast<int>(Kind::LINE_ENDED) || fields.type != msgpack::type::MAP)
        return std::nullopt;
    return Message{ static_cast<Kind>(kind), readTable(fields.via.map) };
}

}

std::string encode(const Message& message)
{
    Writer writer;
    writer.packer.pack_array(2);
    writer(static_cast<int>(message.kind));
    writer(message.fields);
    // A member of a local isn't moved on return by itself, so without the move the bytes would be
    // copied.
    return std::move(writer.bytes);
}

std::optional<Message> decode(std::string_view bytes, Limits limits)
{
    if (bytes.empty() || bytes.size() > limits.bytes)
        return std::nullopt;

    // Arrays and maps are held to the entry count and a text to the packet's size, while binary
    // and extension data may hold nothing.
    const msgpack::unpack_limit limit(MOST_TABLE_ENTRIES, MOST_TABLE_ENTRIES, limits.bytes, 0, 0, limits.depth);
    const auto keepsTextsInPlace = [](msgpack::type::object_type, size_t, void*) { return true; };
    try {
        return readMessage(msgpack::unpack(bytes.data(), bytes.size(), keepsTextsInPlace, nullptr, limit).get());
    } catch (const msgpack::unpack_error&) {
        return std::nullopt;
    }
}

void applyChange(const Hashtable& change, bool& isOpen, bool& isVisible, Hashtable& properties)
{
    // A flag that the change lacks keeps its value, so a change can carry one flag alone.
    if (change.contains(IS_OPEN))
        isOpen = change.getBool(IS_OPEN);
    if (change.contains(IS_VISIBLE))
        isVisible = change.getBool(IS_VISIBLE);
    properties.merge(change.getTable(PROPERTIES));
}

}
