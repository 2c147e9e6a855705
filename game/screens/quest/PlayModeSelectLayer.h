#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/battle/rules/QuestChoice.h"
#include "game/ui/layers/ModalLayer.h"

#include <array>

namespace korvan {

class LayoutLoaderNode;
class PlayModeSelectNode;

// Asks how a quest is ridden that can be ridden in company: alone or together, and then in a room of one's own or in
// another's. Two buttons show at a time.
class PlayModeSelectLayer : public ModalLayer {
public:
    // Fetches its files and shows it over the running scene, unless the opener has gone by then.
    static void open(engine::Node& opener, const QuestChoice& choice);

    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<PlayModeSelectLayer> create(const AssetToken& token, const QuestChoice& choice)
    {
        return engine::create<PlayModeSelectLayer>(token, choice);
    }
    bool init(const AssetToken& token, const QuestChoice& choice);

    using ModalLayer::show;
    void show(engine::Scene* scene) override;
    void onAndroidBackKeyPressed() override { onBackButton(); }

private:
    using Pair = std::array<PlayModeSelectNode*, 2>;

    void buildHeader();
    void buildButtons();
    bool canRideAlone() const;

    static void setEnabled(const Pair& pair, bool isEnabled);
    void openAction(const Pair& pair, Callback then = {});
    void closeAction(const Pair& pair, Callback then);
    void offerRooms();

    void onBackButton();
    void onSingleButton();
    void onMultiButton();
    void onRoomButton();
    void onLobbyButton();
    void openAfterPause(Callback open);

    static bool shouldStartTutorialRoomAndLobby();
    void startTutorialRoomAndLobby();
    void pointAtRoomButton();

    AssetToken token;
    QuestChoice choice;
    LayoutLoaderNode* layout = nullptr;
    Pair modes{}; // alone, together; empty for a quest that can't be ridden alone
    Pair rooms{}; // one's own, another's
    bool showsRooms = false;
    Lock lock; // buttons are moving, something opens, or a lesson runs
};

}
