/*
 * Reads and changes a player's rows, which lie in one JSON object as an array for each section.
 * Access to a section goes through rows(), which makes the array when it is missing, so the other
 * methods needn't check for it. The pointers handed out are borrowed from that object.
 */
#include "server/game/Player.h"

#include "game/base/LazyJSON.h"

namespace server {

namespace json = korvan::json;

namespace {

// The size of the array when no row matches.
size_t indexOf(const json_t* rows, std::string_view key, std::string_view value)
{
    // Compares texts and stops at the first match. The result for no match is one past the last
    // index, which the callers pass straight to jansson.
    size_t index = 0;
    while (index < json_array_size(rows) && LazyJSON::getStringByPath(json_array_get(rows, index), key) != value)
        ++index;
    return index;
}

}

json_t* Player::rows(std::string_view section)
{
    // Anything other than an array under this name is replaced too.
    if (!LazyJSON::getArrayByPath(sections.get(), section))
        json::set(sections, section, json::array());
    return LazyJSON::getArrayByPath(sections.get(), section);
}

json_t* Player::row(std::string_view section)
{
    json_t* all = rows(section);
    if (json_array_size(all) == 0)
        json::append(all, json::object());
    return json_array_get(all, 0);
}

json_t* Player::find(std::string_view section, std::string_view key, std::string_view value)
{
    json_t* all = rows(section);
    // jansson gives null for an index past the end, which is how a missing row is reported.
    return json_array_get(all, indexOf(all, key, value));
}

void Player::put(std::string_view section, std::string_view key, const korvan::JsonPtr& newRow)
{
    // The old row is taken out first, so the new one ends up last in the section rather than in
    // the old place. A pointer to the old row got from find() may be dead after this.
    remove(section, key, LazyJSON::getStringByPath(newRow.get(), key));
    json::append(rows(section), newRow);
}

void Player::remove(std::string_view section, std::string_view key, std::string_view value)
{
    json_t* all = rows(section);
    // Only the first match goes. Without one the index is past the end and jansson leaves the
    // array as it is.
    json_array_remove(all, indexOf(all, key, value));
}

korvan::JsonPtr Player::toJson() const
{
    // These names must stay the same as in fromJson(), or what was saved is lost on the next load.
    return json::object({
        { "id", id },
        { "public_key", publicKey },
        { "account", account },
        { "last_signature", lastSignature },
        { "earlier_signature", earlierSignature },
        { "sections", sections },
        { "notes", notes },
    });
}

Player Player::fromJson(json_t* stored)
{
    Player player;
    player.id = LazyJSON::getStringByPath(stored, "id");
    player.publicKey = LazyJSON::getStringByPath(stored, "public_key");
    player.account = LazyJSON::getStringByPath(stored, "account");
    player.lastSignature = LazyJSON::getStringByPath(stored, "last_signature");
    player.earlierSignature = LazyJSON::getStringByPath(stored, "earlier_signature");
    // Filling the fresh object, instead of assigning, leaves a valid empty one when the stored
    // player has no such member.
    json_object_update(player.sections.get(), LazyJSON::getObjectByPath(stored, "sections"));
    json_object_update(player.notes.get(), LazyJSON::getObjectByPath(stored, "notes"));
    return player;
}

}
