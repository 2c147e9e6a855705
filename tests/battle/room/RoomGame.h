#pragma once

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/SharedRoom.h"

// A registered player with a relay at hand, and a screen that notes all that the room client tells it.
class RoomGame : public testing::Test {
protected:
    static constexpr char RAID_ID[] = "raid-7";
    // Rows of the tests' own: a delay of 10 seconds, a debuff for ever, and a skill that generates artifact 1.
    static constexpr char DELAY[] = "9001";
    static constexpr char FOR_EVER[] = "9002";
    static constexpr char GENERATING_SKILL[] = "9003";

    RoomGame();

    // The first enemy of a new run stands before the party.
    std::shared_ptr<korvan::BikeQuest> startBattle(bool isRaid = false);
    korvan::BikeEnemy& enemy() const { return *battle.getCurrentEnemy(); }

    // Installs every callback. Each connect forgets them.
    void listen();
    // What has been noted since the last call.
    std::string heard() { return std::exchange(screen.trail, ""); }
    std::function<void()> noting(std::string word)
    {
        return [this, word] { screen.note(word); };
    }

    static int now();
    static std::string ownId();

    support::OnlineScreen screen;
    support::SharedRoom room;
    korvan::PhotonManager& game = room.game;
    korvan::BikeState& battle = *korvan::BikeState::getInstance();
};
