#pragma once

#include "game/screens/results/BattleResultScene.h"
#include "tests/support/BattleScreen.h"
#include "tests/support/SharedRoom.h"

namespace support {

// A run that the game has won in company and the server has just paid, without a battle, and its result.
//
//     SharedWin run;
//     ASSERT_TRUE(run.win(2));                    // with two partners, the first of them a friend
//     ASSERT_TRUE(run.showResult());
//     run.tapThrough();
class SharedWin : public BattleScreen {
public:
    explicit SharedWin(engine::Size display = NORMAL_DISPLAY, const std::string& player = "settled")
        : BattleScreen(display, player)
    {
    }

    [[nodiscard]] bool win(int partners, const std::string& questId = "20001")
    {
        return start(partners, questId) && finish();
    }
    // The two halves of that.
    [[nodiscard]] bool start(int partners, const std::string& questId = "20001");
    [[nodiscard]] bool finish();
    [[nodiscard]] bool showResult();

    // Null once the result has led on.
    korvan::BattleResultScene* scene() const { return engine::runningSceneAs<korvan::BattleResultScene>(); }
    // Rests and taps until it has led on, or is as far as the test wants.
    void tapThrough(const std::function<void()>& atRest = {}, const std::function<bool()>& isFarEnough = {});
    SharedRoom room;
    std::vector<RelayPeer*> partners;
    std::string partnersRewards; // of each, as JSON; else the same as the player's
    std::shared_ptr<korvan::BikeQuest> quest;
    std::string header; // what it has said last

private:
    RelayPeer& addPartner();
    std::string readHeader() const;
    void startQuest(const std::string& questId);
};

}
