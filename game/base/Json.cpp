/*
 * Ties jansson's reference counts to shared pointers, and builds, parses and prints trees on top
 * of that. Each pointer made here comes out of adopt, which accounts for exactly one reference.
 * The builders hand their members to set and append, which leave the caller's references alone.
 */
#include "game/base/Json.h"

#if !JSON_HAVE_ATOMIC_BUILTINS && !JSON_HAVE_SYNC_BUILTINS
#error "Threads share JSON, so jansson must be built with JSON_HAVE_ATOMIC_BUILTINS set in its jansson_config.h."
#endif

namespace korvan::json {

JsonPtr adopt(json_t* value)
{
    // Gives an empty pointer instead of one that owns null and carries a deleter.
    if (!value)
        return nullptr;
    return JsonPtr(value, [](json_t* owned) { json_decref(owned); });
}

JsonPtr share(json_t* value)
{
    // json_incref returns its argument; the reference added here is the one that the new pointer
    // gives back.
    return adopt(json_incref(value));
}

JsonPtr deepCopy(const json_t* value)
{
    return adopt(json_deep_copy(value));
}

JsonPtr parse(std::string_view text)
{
    // The text needs no terminating zero, since its size is passed. Without flags, the last of
    // several equal keys wins.
    return adopt(json_loadb(text.data(), text.size(), 0, nullptr));
}

std::string dump(const json_t* value)
{
    // jansson delivers the text in pieces, and 0 tells it to go on.
    auto appendTo = [](const char* piece, size_t size, void* target) {
        static_cast<std::string*>(target)->append(piece, size);
        return 0;
    };
    std::string result;
    // JSON_ENCODE_ANY admits a bare string or number at the top. After a failure the pieces
    // gathered so far are dropped.
    if (!value || json_dump_callback(value, appendTo, &result, JSON_COMPACT | JSON_ENCODE_ANY) != 0)
        return "";
    return result;
}

std::string dump(const JsonPtr& value)
{
    return dump(value.get());
}

std::string_view text(const json_t* value)
{
    if (!json_is_string(value))
        return "";
    return { json_string_value(value), json_string_length(value) };
}

JsonPtr object(std::initializer_list<Member> members)
{
    JsonPtr result = adopt(json_object());
    for (const auto& [key, value] : members)
        set(result, key, value);
    return result;
}

JsonPtr array(std::initializer_list<Value> elements)
{
    JsonPtr result = adopt(json_array());
    for (const Value& element : elements)
        append(result, element);
    return result;
}

void set(json_t* object, std::string_view key, const Value& value)
{
    // This variant takes a reference of its own, so the Value may release its one afterwards.
    json_object_setn(object, key.data(), key.size(), value.get());
}

void set(const JsonPtr& object, std::string_view key, const Value& value)
{
    set(object.get(), key, value);
}

void append(json_t* array, const Value& value)
{
    json_array_append(array, value.get());
}

void append(const JsonPtr& array, const Value& value)
{
    append(array.get(), value);
}

}
