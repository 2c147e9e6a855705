#pragma once

#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "tests/server/Riding.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

namespace support {

// A veteran's device, and a rival at the same server who has none.
class DuelScreen : public OnlineScreen {
public:
    explicit DuelScreen(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
        , rival(server, "veteran")
    {
        rival.call("user_data");
    }

    Rider getPlayer() { return Rider::withId(server, korvan::UserData::getInstance()->getID()); }
    static int getStatus() { return korvan::UserData::getInstance()->getDeathPartyCurrent()->getMatchingStatus(); }

    // The rival's letter is on the device, or the player's is with the rival.
    void beChallenged() { challenge(rival, getPlayer()); }
    void challengeRival() { challenge(getPlayer(), rival); }

    // The rival has seen how it ended, and is free again.
    void freeRival() const
    {
        rival.call("death_party/result");
        rival.act([](server::Call& call) { call.player.notes.erase("duel_letter"); });
        rival.call("death_party/result");
    }

    const Rider rival;

private:
    static void challenge(const Rider& host, const Rider& guest)
    {
        const auto start =
            riding::with(riding::startOf("440101", R"({"section_id": "4401", "difficulty": 1, "deck_id": "deck1"})"),
                R"({"matching_user_id": ")" + guest.id + R"("})");
        riding::ride(host, start, R"({"score": {"total_damage": 43210, "clear_time": 100}})");
        call("user_data");
    }
};

}
