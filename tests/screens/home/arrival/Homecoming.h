#pragma once

#include "game/screens/home/HomeScene.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "tests/support/OnlineScreen.h"

// A menu of another area: plain rows.
class SomeMenu : public korvan::AbsMenuLayer {
public:
    static engine::Ref<AbsMenuLayer> create(const korvan::AssetToken& token) { return engine::create<SomeMenu>(token); }
    int getItemCount() override { return 3; }
};

// The real home against the local server. The areas that it calls on are stand-ins, which note in the trail what they
// were asked to show and end at the player's next tap.
class Homecoming : public support::OnlineScreen {
public:
    explicit Homecoming(engine::Size display = support::NORMAL_DISPLAY);

    // Each runs the frame in which the new home enters.
    void comeFromTitle();
    void comeBack();
    void comeFromBattle(korvan::HomeArrival arrival = {});
    void letAnotherSceneComeAndGo();

    // Closes whatever pops up, as a player would, and notes it, until the board is free and nothing is open.
    [[nodiscard]] bool playThrough();
    // Whether a tap on the board opens the side menu. It is closed again.
    bool isBoardAlive();

    korvan::HomeScene& home() const { return *engine::runningSceneAs<korvan::HomeScene>(); }

    void clearQuest(const std::string& questId);
    void addSupportedUser(const std::string& name, bool isFriend, int leader = 1);

    const korvan::AssetToken files = token();

private:
    engine::Ref<engine::Node> createPopup(const std::string& name, std::function<void()> onTapped);
    bool closeFrontPopup();
    void noteOnce(engine::Node* popup, const std::string& name);

    std::vector<engine::WeakRef<engine::Node>> noted;
    int supportedUsers = 0;
};
