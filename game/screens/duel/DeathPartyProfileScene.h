#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class DeathPartyCurrent;
class Unit2;
struct DuelProfile;

// One side of a duel: the deck with its figures and, once it has ridden, the quest and the score. A tap closes it, and
// holding a unit opens that unit's page.
//
//     DeathPartyProfileScene::open({ .isOwn = true, .isCurrentDeck = true });
class DeathPartyProfileScene : public SceneBase {
public:
    struct View {
        bool leadsToLimit = false; // closing shows how long the duel still has
        bool isOwn = false; // else the opponent's
        bool isCurrentDeck = false; // else as the duel has recorded it
        Callback onClosed = {}; // in place of popping the scene
    };

    // Fetches the files and pushes the scene, right after `beforePush`.
    static void open(const View& view, Callback beforePush = {});
    // For a host, after a result: closes before it calls back.
    static void showOpponent(Callback onFinished);

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const View& view);
    static engine::Ref<DeathPartyProfileScene> create(const AssetToken& token, const View& view)
    {
        return engine::create<DeathPartyProfileScene>(token, view);
    }
    bool init(const AssetToken& token, const View& view);

    void onAndroidBackKeyPressed() override;

private:
    static DuelProfile findProfile(const View& view);

    void showDeck(const DuelProfile& profile);
    void showUnit(const std::shared_ptr<Unit2>& unit, int tag);
    void showFigure(const std::shared_ptr<Unit2>& leader);
    void showLeaderSkill(const std::shared_ptr<Unit2>& leader);
    void showPlayer();
    void showRide();
    std::string getScore() const; // "" while it is a secret

    bool isOnDavozi(engine::Point location) const;
    bool beginTouch(engine::Point location);
    void endTouch(engine::Point location);
    void close();

    View view;
    std::shared_ptr<DeathPartyCurrent> duel; // null when the player has none on record
    engine::Ref<LayoutLoaderNode> layout;
    std::vector<std::pair<engine::Node*, std::shared_ptr<Unit2>>> heldUnits; // by the node that is held
    bool closesOnTap = false;
    bool isDavoziPressed = false;
    bool isClosing = false;
};

}
