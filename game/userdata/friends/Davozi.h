/*
 * Reads two flags about the partner app from a JSON row and writes them back under the same keys.
 */
#pragma once

#include "game/base/Json.h"

namespace korvan {

// Whether a player may link, and has linked, their account with the partner community app.
class Davozi {
public:
    // A null row or a missing key gives false, since the JSON lookups accept null. Without a row,
    // the player can't connect and isn't connected.
    explicit Davozi(const json_t* row = nullptr)
        : canConnectDavozi(json_is_true(json_object_get(row, KEY_CAN_CONNECT)))
        , isConnectedDavozi(json_is_true(json_object_get(row, KEY_IS_CONNECTED)))
    {
    }

    static std::shared_ptr<Davozi> create(const json_t* row) { return std::make_shared<Davozi>(row); }

    JsonPtr toJson() const
    {
        return json::object({ { KEY_CAN_CONNECT, canConnectDavozi }, { KEY_IS_CONNECTED, isConnectedDavozi } });
    }

    const bool canConnectDavozi;
    const bool isConnectedDavozi;

private:
    static constexpr char KEY_CAN_CONNECT[] = "can_connect_davozi";
    static constexpr char KEY_IS_CONNECTED[] = "is_connected_davozi";
};

}
