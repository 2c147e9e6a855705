#pragma once

#include "game/battle/scene/BikeLoadingScene.h"
#include "tests/support/LosingScreen.h"
#include "tests/support/SharedRoom.h"

// A battle in a room with peers that the test plays.
class SharedBattle : public LosingScreen {
public:
    using LosingScreen::LosingScreen;

    // The game's player hosts the quest, or rides as the guest of a peer. The first of the others is returned, or null
    // when it doesn't start.
    support::RelayPeer* startAsHost(const std::string& questId = "20001", int guests = 1);
    support::RelayPeer* startAsGuest(const std::string& questId = "20001");
    // Opens the raid "r1", or enters one that goes on already.
    [[nodiscard]] bool startRaid(const korvan::BikeLoadingScene::Raid& raid = { .isOneself = true, .isHost = true });

    // The peers keep up meanwhile.
    [[nodiscard]] bool rideTogetherTo(korvan::BikeSceneState wanted);
    // Ready for each battle of the quest that runs, and in good health.
    void makeReady(support::RelayPeer& peer);

    support::SharedRoom room;

private:
    [[nodiscard]] bool load(const engine::Ref<korvan::BikeLoadingScene>& loading);
    [[nodiscard]] bool startWhenCalled(const std::function<void()>& call, bool isHost);
};
