#pragma once

#include "desktop/pilot/AutoRider.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/scene/BikeScene.h"
#include "tests/support/OnlineScreen.h"

namespace support {

// The real battle scene on any quest, against the local server, with all chance seeded and the automatic rider at hand.
// A won run stays at its result, which `desktop::leaveResult` taps through.
//
//     BattleScreen screen;
//     ASSERT_TRUE(screen.fight("10101"));                    // the first enemy stands, on flat road
//     screen.state.getActionQueue().pushSpSkillAction(screen.state.getLeaderUnit());
//     ASSERT_TRUE(screen.playActions());
//     EXPECT_EQ(screen.rider.ride(), desktop::AutoRider::Outcome::WON);
class BattleScreen : public OnlineScreen {
public:
    explicit BattleScreen(engine::Size display = NORMAL_DISPLAY, const std::string& player = "veteran");

    // The battle's, the road's, the C library's and the server's.
    void seed(uint32_t number);

    // Starts the quest at the server, or takes a record as it is, and runs the scene's first frame. The loading scene
    // is left out, so pictures are read when they are first shown.
    [[nodiscard]] bool start(const std::string& questId);
    [[nodiscard]] bool start(const std::shared_ptr<korvan::BikeQuest>& quest, bool isTrainingMode = false);
    // The saved run, through the loading scene. The fight goes on with the same dice, but the road is drawn anew: from
    // the same seeds, this isn't the run that goes on from `start`.
    [[nodiscard]] bool resume();

    // Starts it, and rides until the fight begins. The road then stays flat and bare until `openRoad`, so that no
    // sphere brings an attack of its own.
    [[nodiscard]] bool fight(const std::string& questId);
    [[nodiscard]] bool fight(const std::shared_ptr<korvan::BikeQuest>& quest);
    void openRoad();

    // Runs frames until nothing plays and nothing is queued; `eachFrame` may take pictures. False after a minute.
    [[nodiscard]] bool playActions(const std::function<void()>& eachFrame = {});
    [[nodiscard]] bool rideTo(korvan::BikeSceneState wanted);

    korvan::BikeScene& scene() const { return *korvan::BikeScene::getRunning(); }
    const korvan::BattleLayers& layers() const { return scene().getLayers(); }
    korvan::BikeActionController& ride() const { return scene().getActionController(); }

    korvan::BikeState& state = *korvan::BikeState::getInstance();
    desktop::AutoRider rider{ *this };
    korvan::AssetToken battleToken = token(); // what `start` gives the scene
};

}
