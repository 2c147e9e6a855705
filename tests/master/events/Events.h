#pragma once

#include "game/userdata/clock/Time.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <gmock/gmock.h>

namespace support {

// A signed-in player at the time NOW, and three schedules: "over", "open" (since 500) and "soon" (from 2000).
struct Events : testing::Test {
    static constexpr long NOW = 1000;

    Events()
    {
        device.signIn();
        Masters::put("schedule", R"([{ "id": "over", "open_at": 1, "close_at": 2 }, { "id": "open", "open_at": 500 },
                                     { "id": "soon", "open_at": 2000 }])");
        setTime(NOW);
    }

    static void setTime(long time)
    {
        korvan::Time::getInstance()->setServerTime(std::to_string(time));
        korvan::Time::getInstance()->notifyUpdate();
    }

    Device device;
};

// "none" for null.
template <class Master>
std::string idOf(const std::shared_ptr<Master>& master)
{
    if constexpr (requires { master->getID(); })
        return master ? master->getID() : "none";
    else
        return master ? master->getId() : "none";
}

// With a space between them.
template <class Master>
std::string idsOf(const std::vector<std::shared_ptr<Master>>& masters)
{
    std::string ids;
    for (const auto& master : masters)
        ids += (ids.empty() ? "" : " ") + idOf(master);
    return ids;
}

}
