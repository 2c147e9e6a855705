/*
 * Feeds the shared check screen with the form held in MultiEvolveUnitSelection, and decides
 * whether the evolution may go ahead. A form has to be chosen before the assets are requested,
 * since readSelection() takes the materials and the id from it.
 */
#include "game/screens/growth/evolving/MultiEvolveCheckScene.h"

#include "game/assets/assetPath.h"
#include "game/master/units/UnitMultiEvolveMaster.h"
#include "game/screens/growth/MultiEvolveTopScene.h"
#include "game/screens/growth/common/showGrownUnit.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
constexpr auto TITLE = Resources::Image::HeaderLabel0130;
}

void MultiEvolveCheckScene::getRequiredAssets(AssetNames& files)
{
    EvolveCheckSceneBase::getRequiredAssets(files);
    addAssets(files, TITLE);
}

void MultiEvolveCheckScene::getRequiredContentAssets(AssetNames& files)
{
    EvolveCheckSceneBase::getRequiredContentAssets(files, readSelection());
}

EvolveCheckSceneBase::Evolution MultiEvolveCheckScene::readSelection()
{
    const auto* selection = MultiEvolveUnitSelection::getInstance();
    const auto form = selection->getMultiEvolveMaster();
    return { .selection = selection,
        .materialUnitMasterIds = form->getMaterialUnitMasterIDList(),
        .multiEvolveMasterId = form->getId(),
        .title = TITLE,
        .unusedTags = { 7, 16 } };
}

const char* MultiEvolveCheckScene::findObstacle() const
{
    const auto* selection = MultiEvolveUnitSelection::getInstance();
    // Coins are checked first, so a player short of both coins and materials hears of the coins.
    // The exact price is enough: 500 coins pay for 500.
    if (UserData::getInstance()->getSC() < costs.coins)
        return "dialog_error_sc1_shortage_multi_evolve";
    const bool canEvolve = selection->canEvolve(beforeUnit, *selection->getMultiEvolveMaster());
    // canEvolve() asks for the top level and the stock; hasAllMaterials() looks at the entries
    // picked when the form was chosen. One null entry is enough to refuse.
    return canEvolve && selection->hasAllMaterials() ? nullptr : "dialog_multi_evolve_alert_base";
}

// The choice of the form lies between.
void MultiEvolveCheckScene::goToResult()
{
    showGrownUnit<MultiEvolveTopScene>({ .unit = afterUnit, .depth = 2 });
}

}
