/*
 * Shows the forms open to the unit chosen earlier, and passes the pressed one on to the check
 * screen. Assets and rows both read that unit from MultiEvolveUnitSelection, so it has to be set
 * before the assets are requested. The form travels the same way: MultiEvolveCheckScene gets no
 * argument and reads it from the selection.
 */
#include "game/screens/growth/evolving/MultiEvolveSelectScene.h"

#include "game/app/openScreen.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/common/showHint.h"
#include "game/screens/growth/evolving/MultiEvolveCheckScene.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSetLayer.h"
#include "game/screens/units/UnitStatusScene.h"

namespace korvan {

namespace {
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0130,
    .layout = Resources::Layout::MutationBaseSelect,
    .currencies = HeaderNode::SC1 };
}

void MultiEvolveSelectScene::getRequiredAssets(AssetNames& files)
{
    UnitChoiceScene::getRequiredAssets(files);
    MultiEvolveUnitSetLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void MultiEvolveSelectScene::getRequiredContentAssets(AssetNames& files)
{
    const Unit unit = MultiEvolveUnitSelection::getInstance()->getBeforeUnit();
    UnitChoiceScene::getRequiredContentAssets(files, unit);
    MultiEvolveUnitSetLayer::getRequiredContentAssets(files, unit);
}

bool MultiEvolveSelectScene::init(const AssetToken& granted)
{
    // The rows below go into the list view of the base, so nothing more is set up when the base
    // fails.
    if (!UnitChoiceScene::init(granted, FRAME, MultiEvolveUnitSelection::getInstance()->getBeforeUnit()))
        return false;
    const auto forms = engine::create<MultiEvolveUnitSetLayer>(token, getListView());
    forms->setOnMultiEvolveUnitPressed([this](const auto& form) { goToCheck(form); });
    forms->setOnMaterialUnitPressed([this](const auto& material) { showHint(token, material); });
    forms->setOnLongUnitPressed(UnitStatusScene::showAnyUnit);
    fadeContents = { forms };
    setUpAnimation();
    return true;
}

void MultiEvolveSelectScene::goToCheck(std::shared_ptr<MultiEvolveUnit> form)
{
    // When leave() refuses, the stored form stays as it was and no screen opens.
    if (!leave())
        return;
    // Also picks the materials, which the check screen looks at when it searches for an obstacle.
    MultiEvolveUnitSelection::getInstance()->setMultiEvolveUnit(std::move(form));
    playPushAnimation([] { openScreen<MultiEvolveCheckScene>(); });
}

}
