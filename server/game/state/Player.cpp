/*
 * Gives access to a player's record as lists of rows, searched from the front by the text under a
 * key. Rows are handed out as they lie in the record, so setting a value in one changes the
 * player. That is why methods that are const can still make, replace and remove rows.
 */
#include "server/game/state/Player.h"

namespace server {

namespace {

// The size of the array when no row matches.
size_t indexOf(const json_t* rows, std::string_view key, std::string_view value)
{
    size_t index = 0;
    while (index < json_array_size(rows)
        && json::text(json_object_getn(json_array_get(rows, index), key.data(), key.size())) != value)
        ++index;
    // This index is past the end when nothing matches. Jansson then gets null and removes nothing,
    // so callers need no check of their own.
    return index;
}

}

Player::Player(const Row& record)
    : id(record.text("id"))
    , sections(record.open("sections"))
    , notes(record.open("notes"))
    , record(record)
{
}

void Player::setPublicKey(const std::string& pem) const
{
    // A closed account has no key, and has moved nowhere.
    if (!pem.empty() && getPublicKey() != pem)
        record.set("former_public_key", getPublicKey());
    // Comes last, since the former key is read from the same place.
    record.set("public_key", pem);
}

Row Player::row(std::string_view section) const
{
    // Jansson counts 0 for null too, so this covers a missing section as well as an empty one.
    if (json_array_size(sections.value(section)) == 0)
        sections.append(section, json::object());
    return json_array_get(sections.value(section), 0);
}

Row Player::find(std::string_view section, std::string_view key, std::string_view value) const
{
    json_t* all = sections.value(section);
    return json_array_get(all, indexOf(all, key, value));
}

Row Player::open(std::string_view section, std::string_view key, std::string_view value) const
{
    if (!find(section, key, value))
        sections.append(section, json::object({ { key, value } }));
    return find(section, key, value);
}

void Player::put(std::string_view section, std::string_view key, const Row& newRow) const
{
    // The new row goes to the end of the list and not to the place of the old one.
    remove(section, key, newRow.text(key));
    sections.append(section, newRow.get());
}

void Player::remove(std::string_view section, std::string_view key, std::string_view value) const
{
    json_t* all = sections.value(section);
    json_array_remove(all, indexOf(all, key, value));
}

}
