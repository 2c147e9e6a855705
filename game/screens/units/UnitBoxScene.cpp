#include "game/screens/units/UnitBoxScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/unitbox/MaterialBoxControlLayer.h"
#include "game/app/unitbox/UnitBoxControlLayer.h"
#include "game/base/StringResource.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0050,
    .layout = Resources::Layout::EnhanceBaseSelect };
enum Tag { NOBODY_CAN_LEARN = 4, NOBODY_CAN_EVOLVE = 8, SORT_LABEL = 9, CAPTION = 14, CAPACITY = 17 };
}

void UnitBoxScene::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    MaterialBoxControlLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void UnitBoxScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
    MaterialBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getMaterialBox(false));
}

bool UnitBoxScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;

    auto [layout, header] = FRAME.build(*this, token);
    layout->hideChildren({ NOBODY_CAN_LEARN, NOBODY_CAN_EVOLVE });
    layout->child<Label>(CAPTION)->setString(tableText("unit_Box.1"));
    const auto* player = UserData::getInstance();
    layout->child<Label>(CAPACITY)->setString(
        tableText("common_number2", player->getUnitBoxSize(), player->getLimitOfHoldingUnits()));
    findUnitSide(*layout,
        { .list = 21,
            .controlButton = 12,
            .filterLabel = 26,
            .activeTab = 24,
            .negativeTab = 25,
            .others = { 1, 2, 17, 19 } },
        SORT_LABEL);
    findMaterialSide(*layout,
        { .list = 6, .controlButton = 31, .filterLabel = 29, .activeTab = 18, .negativeTab = 23, .others = { 7 } });

    addUnitBox();
    addMaterialBox();
    onSwitchTab(Tab::Units, false);
    contents = { layout };
    setUpAnimation();
    return true;
}

void UnitBoxScene::addUnitBox()
{
    auto units = UnitBoxControlLayer::create(
        token, unitSide.scrollView, unitSide.scrollBar, UserData::getInstance()->getUnitBox());
    units->setShouldUpdateOnEnter(true);
    units->setVisibleMultiSkillIconWithExistMultiSkill(true);
    showDetailsOf(*units);
    unitBoxControlable = units;
    fadeContents.push_back(units);
}

void UnitBoxScene::addMaterialBox()
{
    auto stacks = MaterialBoxControlLayer::create(
        token, materialSide.scrollView, materialSide.scrollBar, UserData::getInstance()->getMaterialBox(true));
    stacks->setShouldUpdateOnEnter(true);
    showDetailsOf(*stacks);
    materialBoxControlable = stacks;
    fadeContents.push_back(stacks);
}

// The pause keeps a second tap from opening a second page. Coming back ends it.
template <class Box>
void UnitBoxScene::showDetailsOf(Box& box)
{
    auto show = [this](const std::shared_ptr<Unit2>& unit, auto...) {
        setListenersPausedInSubtree(true);
        return UnitStatusScene::showUnitStatus(unit, true, false);
    };
    box.setOnUnitPressed(show);
    box.setOnUnitLongPressed(show);
}

}
