#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/menu/MenuListLayer.h"

namespace korvan {

// The two tabs of a raid's pause menu: the room's scores, and the boss's debuffs. The one that shows is made afresh
// every second, except while the connection is being restored.
class RaidPauseLists {
public:
    static void getRequiredAssets(AssetNames& names);
    RaidPauseLists(const AssetToken& token, LayoutLoaderNode& top);

    void update(float seconds);
    void setVisible(bool visible);
    // A point of the screen, which may be on the other tab.
    void press(engine::Point point);

private:
    void refresh(); // the list stays where the player has moved it
    MenuListLayer::Nodes getScoreItemList() const;
    MenuListLayer::Nodes getDebuffItemList() const;

    AssetToken token;
    LayoutLoaderNode& top;
    MenuListLayer* scoreList;
    MenuListLayer* debuffList;
    bool isShowingDebuffList = false;
    float listRefreshTimer = 0;
};

}
