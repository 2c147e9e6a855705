#pragma once

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/screens/duel/widgets/DeathPartyWindowSetNode.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DeathPartyCurrent;

// The panels beside the menu of duels: the player's window, and the rival's while a duel runs, with the time that it
// has left. When that is up, the panel asks for the result. It leads to both profiles, the rewards and the rules.
class SimpleDeathPartyLayer : public engine::Layer {
public:
    using Duel = std::shared_ptr<DeathPartyCurrent>;

    static engine::Ref<SimpleDeathPartyLayer> create(const AssetToken& token, const Duel& duel)
    {
        return engine::create<SimpleDeathPartyLayer>(token, duel);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Duel& duel);
    bool init(const AssetToken& token, const Duel& duel);

    void show();
    void dismiss();
    // Shows the duel and the player's leader as they are now, or the result.
    void followDuel();
    // Follows whenever the panel shows the duel anew.
    void setOnDuelShown(std::function<void()> callback) { onDuelShown = std::move(callback); }

    // The part of the screen that the panel keeps for itself, in the scene.
    engine::Rect getTouchableRect() const;

private:
    struct Look;
    static const Look& getLook(const DeathPartyCurrent& duel);

    // The windows, and what else shows at the duel's present state
    void showDuel();
    void showOwnWindow();
    void showRivalWindow();
    void showReverseChance(bool isShown);
    void updateTimeLabel();
    bool hasRivalMoved() const;

    // What the player can press
    bool beginTouch(engine::Point location);
    void endTouch(engine::Point location);
    void onGradeConfirmClicked();
    void onGiveUpClicked();
    void giveUp();
    void sendRequestResult();
    void showLatestDuel();

    AssetToken token;
    Duel duel;
    engine::Ref<LayoutLoaderNode> left;
    engine::Ref<LayoutLoaderNode> right;
    engine::Ref<DeathPartyWindowSetNode> rivalWindow; // null while there is no rival
    engine::Node* pressedNode = nullptr;
    bool isDavoziPressed = false; // the mark in the rival's window
    bool mayAskForResult = true; // when the time is up, or the rival has moved
    Lock asking; // for the result
    Lock reading; // the rules, which lie over it
    bool isGivingUp = false;
    std::function<void()> onDuelShown;
};

}
