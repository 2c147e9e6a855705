/*
 * Puts an extra cell before the units of the box. A tap on it forgets the unit chosen for the home
 * and returns there; for a tap elsewhere the hook answers false.
 */
#include "game/screens/units/home/HomeUnitBoxLayer.h"

#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

bool HomeUnitBoxLayer::init(const AssetToken& assets, FastScrollView* view, Units& units)
{
    // The base goes first, since the extra cell is built from token, which this class doesn't set
    // itself.
    if (!UnitProfileBoxLayer::init(assets, view, units))
        return false;
    addShowLeaderNode();
    tapHook = [this](Point location) {
        if (!isOnExtraFirstNode(location))
            return false;
        unlockHomeUnit();
        return true;
    };
    return true;
}

void HomeUnitBoxLayer::addShowLeaderNode()
{
    auto leader = UnitNode::create(token);
    leader->setShowLeaderVisible(true);
    setExtraFirstNode(leader);
}

void HomeUnitBoxLayer::updateEachNodeVisibility(int, UnitNode* node, const Unit&)
{
    node->setHomeUnitView();
}

void HomeUnitBoxLayer::unlockHomeUnit()
{
    MenuSound::play(MenuSound::DECIDE01);
    // Cleared before the return, so that a home reading the setting on its way in finds no chosen
    // unit.
    UserSettings::clearHomeImageUnitId();
    HomeScene::returnToHome();
}

}
