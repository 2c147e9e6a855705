/*
 * Shows the player's units and stacks of material, and turns a press or long press on either into
 * the opening of the details page. The base class builds the two boxes in its init(), and
 * showDetailsOf() then hangs the same handler on both.
 */
#include "game/screens/units/UnitBoxScene.h"

#include "game/app/ScreenFrame.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/unitbox/MaterialBoxControlLayer.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0050,
    .layout = Resources::Layout::EnhanceBaseSelect };
}

void UnitBoxScene::getRequiredAssets(AssetNames& files)
{
    OwnedUnitsScene::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void UnitBoxScene::getRequiredContentAssets(AssetNames& files)
{
    OwnedUnitsScene::getRequiredContentAssets(files);
    UnitBoxLayerBase::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
}

bool UnitBoxScene::init(const AssetToken& assets)
{
    // units and stacks are used right below, so a failed base must end it here.
    if (!OwnedUnitsScene::init(assets, FRAME, "unit_Box.1"))
        return false;
    units->setVisibleMultiSkillIconWithExistMultiSkill(true);
    showDetailsOf(*units);
    showDetailsOf(*stacks);
    return true;
}

// The pause keeps a second tap from opening a second page. Coming back ends it.
template <class Box>
void UnitBoxScene::showDetailsOf(Box& box)
{
    // The trailing pack takes whatever else a box passes along with the unit, so one lambda fits
    // both handlers of both kinds of box.
    auto show = [this](const std::shared_ptr<Unit2>& unit, auto...) {
        setListenersPausedInSubtree(true);
        return UnitStatusScene::showUnitStatus(unit, true, false);
    };
    box.setOnUnitPressed(show);
    box.setOnUnitLongPressed(show);
}

}
