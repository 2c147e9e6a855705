#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/TapThroughMessages.h"

namespace korvan {

class DeathPartyStatus;
class MenuListLayer;

// What each grade of the duels brings. One button receives all that the player's grade has reached, and each new thing
// is announced.
class DeathPartyGradeRemunerationScene : public SceneBase {
public:
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

private:
    void buildList();
    void updateList();
    void onGetClicked();
    void announce(const std::vector<std::string>& news);

    engine::Ref<LayoutLoaderNode> layout;
    engine::Ref<MenuListLayer> list;
    std::vector<std::string> knownRewards; // the ids of those received before the scene
    bool canReceive = false;
    TapThroughMessages messages;
};

}
