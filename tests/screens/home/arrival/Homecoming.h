#pragma once

#include "game/screens/home/HomeScene.h"
#include "tests/support/OnlineScreen.h"

// The home against the local server. The trail names what pops up in it.
class Homecoming : public support::OnlineScreen {
public:
    explicit Homecoming(engine::Size display = support::NORMAL_DISPLAY);

    // Each runs the frame in which the new home enters.
    void comeFromTitle();
    void comeBack();
    void comeFromBattle(const korvan::HomeArrival& arrival = {});
    void letAnotherSceneComeAndGo();

    // Closes whatever pops up, as a player would, and notes it, until the board is free and nothing is open.
    [[nodiscard]] bool playThrough();
    // Whether a tap on the board opens the side menu. It is closed again.
    bool isBoardAlive();

    korvan::HomeScene& home() const { return *engine::runningSceneAs<korvan::HomeScene>(); }

    void clearQuest(const std::string& questId);
    // The next arrival has news of this story.
    static void releaseStory(const std::string& unitNovelId);
    void addSupportedUser(const std::string& name, bool isFriend, int leader = 1);

    const korvan::AssetToken files = token();

private:
    bool closeFrontPopup();
    void noteOnce(engine::Node* popup, const std::string& name);

    std::vector<engine::WeakRef<engine::Node>> noted;
    int supportedUsers = 0;
};
