/*
 * Shows one form of a unit with the list of its abilities that can rise, and leads on to the
 * confirmation or to the unit's other form. init() builds the list on top of what UnitChoiceScene
 * sets up, then adds the switch. Both ways out ask leave() first and stop if it refuses. The
 * switch replaces the scene under the token already held, while the confirmation gets its files
 * through openScreen.
 */
#include "game/screens/growth/awakening/AbilitySelectScene.h"

#include "engine/text/Label.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/awakening/AbilityConfirmScene.h"
#include "game/screens/growth/awakening/AbilityUnitSetLayer.h"
#include "game/screens/growth/common/showHint.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/widgets/showText.h"

namespace korvan {

using namespace engine;

namespace {
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0090,
    .layout = Resources::Layout::AbilitySelect,
    .currencies = HeaderNode::SC1 };
enum Tag { SWITCH_LABEL = 26, SWITCH = 28, NOTHING_LEFT = 29 };
}

void AbilitySelectScene::getRequiredAssets(AssetNames& files)
{
    UnitChoiceScene::getRequiredAssets(files);
    AbilityUnitSetLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void AbilitySelectScene::getRequiredContentAssets(AssetNames& files, const Unit& shown)
{
    UnitChoiceScene::getRequiredContentAssets(files, shown);
    AbilityUnitSetLayer::getRequiredContentAssets(files, shown);
    // The switch loads nothing, so a unit that can transform asks for the files of its transformed
    // form here too. The recursion ends at a form that can't transform further.
    if (shown->getCanTransform())
        getRequiredContentAssets(files, Unit2::createAfterTransformationUnit(shown));
}

bool AbilitySelectScene::init(const AssetToken& granted, const Unit& shown, bool slidesIn)
{
    if (!UnitChoiceScene::init(granted, FRAME, shown))
        return false;
    const auto steps = engine::create<AbilityUnitSetLayer>(token, getListView(), unit);
    steps->setOnWakeupPressed([this](const AbilityStep& step) { goToConfirm(step); });
    steps->setOnMaterialUnitPressed([this](const auto& material) { showHint(token, material); });
    steps->setOnLongUnitPressed([](const auto& material) { UnitStatusScene::showUnitStatus(material, false, false); });
    fadeContents = { steps };
    showTextUnlessEmpty(
        baseNode->child<Label>(NOTHING_LEFT), steps->hasItems() ? "" : tableText("ability_Ability_Select.29"));
    showSwitch();
    if (slidesIn)
        setUpAnimation();
    return true;
}

AbilitySelectScene::Unit AbilitySelectScene::getOtherForm() const
{
    return unit->getCanTransform() ? Unit2::createAfterTransformationUnit(unit) : unit->getBeforeTransformationUnit();
}

void AbilitySelectScene::showSwitch()
{
    Node* button = baseNode->child(SWITCH);
    // A unit with no other form gets neither the button nor its label, and isOnButton then turns
    // every touch down.
    button->setVisible(getOtherForm() != nullptr);
    showTextUnlessEmpty(baseNode->child<Label>(SWITCH_LABEL),
        !button->isVisible() ? ""
                             : tableText(unit->getCanTransform() ? "ability_Ability_Select.26.before"
                                                                 : "ability_Ability_Select.26.after"));
    const auto isOnButton = [button](const Touch& touch) {
        return button->isVisible() && button->getWorldBoundingBox().contains(touch.location);
    };
    addListener({
        .onBegan = isOnButton,
        .onEnded =
            [=, this](const Touch& touch) {
                // The finger must also lift on the button, so slipping off cancels. leave() comes
                // second, so a cancelled touch doesn't ask for it.
                if (!isOnButton(touch) || !leave())
                    return;
                Director::getInstance().replaceScene(engine::create<AbilitySelectScene>(token, getOtherForm(), false));
            },
    });
}

void AbilitySelectScene::goToConfirm(const AbilityStep& step)
{
    if (!leave())
        return;
    // The step is captured by copy because the reference is good only during the list's callback,
    // and the scene is created later, once the files are granted and the push animation has
    // played.
    openScreen({ this, lock.hold() }, filesOf<AbilityConfirmScene>(step), [this, step](const AssetToken& granted) {
        playPushAnimation([=] { showScreen(engine::create<AbilityConfirmScene>(granted, step)); });
    });
}

}
