/*
 * Builds a screen with two lists, units and stacks of material, each in a scroll view of its own.
 * init lets the base class start first, then sets up both sides from children of the layout, and
 * only then creates the lists, since they are given the scroll views of those sides. A subclass
 * reaches the finished lists through units and stacks.
 */
#include "game/ui/unitbox/OwnedUnitsScene.h"

#include "game/app/ScreenFrame.h"
#include "game/base/StringResource.h"
#include "game/ui/unitbox/MaterialBoxControlLayer.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/ui/unitbox/followUnitCount.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { NOBODY_CAN_LEARN = 4, NOBODY_CAN_EVOLVE = 8, SORT_LABEL = 9, CAPTION = 14, CAPACITY = 17 };
}

void OwnedUnitsScene::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    MaterialBoxControlLayer::getRequiredAssets(files);
}

void OwnedUnitsScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
    MaterialBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getMaterialBox(false));
}

bool OwnedUnitsScene::init(const AssetToken& assets, const ScreenFrame& frame, const char* captionKey)
{
    // If the base fails, init ends before anything is laid out, and units and stacks stay null.
    if (!ControlableSceneBase::init(assets))
        return false;

    const auto layout = frame.build(*this, token).layout;
    layout->hideChildren({ NOBODY_CAN_LEARN, NOBODY_CAN_EVOLVE });
    layout->write(CAPTION, tableText(captionKey));
    followUnitCount(*layout->child<Label>(CAPACITY));
    // Among the others, 17 is the CAPACITY label that followUnitCount has just been given.
    setUpUnitSide(*layout,
        { .list = 21,
            .controlButton = 12,
            .filterLabel = 26,
            .activeTab = 24,
            .negativeTab = 25,
            .others = { 1, 2, 17, 19 } },
        SORT_LABEL);
    setUpMaterialSide(*layout,
        { .list = 6, .controlButton = 31, .filterLabel = 29, .activeTab = 18, .negativeTab = 23, .others = { 7 } });

    const auto* player = UserData::getInstance();
    const auto unitList = UnitBoxControlLayer::create(token, unitSide.scrollView, player->getUnitBox());
    const auto stackList =
        MaterialBoxControlLayer::create(token, materialSide.scrollView, player->getMaterialBox(true));
    // Each list is kept under two types: the one the base class works with, and the full one for
    // subclasses. units and stacks are plain pointers and don't own the lists.
    unitBoxControlable = units = unitList;
    materialBoxControlable = stacks = stackList;
    units->setShouldUpdateOnEnter(true);
    stacks->setShouldUpdateOnEnter(true);

    // Comes once both lists are in place, and starts the screen on the units' tab.
    onSwitchTab(Tab::Units, false);
    contents = { layout };
    fadeContents = { unitList, stackList };
    setUpAnimation();
    return true;
}

}
