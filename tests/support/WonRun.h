#pragma once

#include "game/screens/results/BikeBattleResultLayer.h"
#include "game/userdata/UserData.h"
#include "tests/support/BattleScreen.h"

namespace support {

// A run that the server has just paid, without a battle, and its result over an empty scene.
//
//     WonRun run;
//     ASSERT_TRUE(run.win("10102"));
//     run.showResult();
//     run.tapThrough();
class WonRun : public BattleScreen {
public:
    using Edit = std::function<void(server::Player&)>;
    using Quest = std::shared_ptr<korvan::BikeQuest>;

    explicit WonRun(engine::Size display = NORMAL_DISPLAY);

    // Changes the player at the server and on the device.
    void editPlayer(const Edit& edit);

    // Also picks all the boxes of the road up, and reaches a chain of three.
    enum class Help { NONE, FRIEND, FORMER_FRIEND, STRANGER, STRANGER_WITHOUT_ROOM }; // former since the choice
    [[nodiscard]] bool win(const std::string& questId, Help help = Help::NONE);
    void showResult(bool isTraining = false);

    // Runs on until a tap is needed, or the result is over.
    void rest();
    // Rests and taps until it is over.
    void tapThrough(const std::function<void()>& atRest = {});
    // What the header says.
    std::string readHeader() const;

    Quest quest;
    engine::Ref<korvan::BikeBattleResultLayer> result;
    korvan::HeaderNode* header = nullptr;
    int finished = 0;
};

}
