/*
 * Adds the favourite mark to a friend request, stores friends by id, and decides from the last
 * help and the last access whether a friend can help now.
 */
#include "game/userdata/friends/Friend.h"

#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {
constexpr long COOL_DOWN_SECONDS = Time::HOUR;
}

Friend::Friend(json_t* row)
    : FriendRequest(row)
    , favorite(json_is_true(json_object_get(row, "favorite")))
{
}

std::shared_ptr<Friend> Friend::get(const std::string& id)
{
    return id.empty() ? nullptr : UserData::getInstance()->getFriendById(id);
}

FriendStatus Friend::isAvailableAsSupporter() const
{
    const long now = Time::now();
    const long rested = now - UserSettings::getLastSupportedAt(getID());
    if (rested < COOL_DOWN_SECONDS)
        return FriendStatus::COOLING_DOWN;
    // Someone who helped two hours ago is available if last seen within a day. If last seen 30
    // hours ago, they are unavailable until a full day has passed since they helped.
    return getDeadLineAsSupporter() > now || rested >= Time::DAY ? FriendStatus::AVAILABLE : FriendStatus::UNAVAILABLE;
}

long Friend::getDeadLineAsSupporter() const
{
    return getLastAccessedAt() + Time::DAY;
}

JsonPtr Friend::toJson() const
{
    JsonPtr player = FriendRequest::toJson();
    json::set(player, "favorite", favorite);
    return player;
}

bool Friend::save() const
{
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_FRIENDS, getID(), toJson());
}

}
