/*
 * Puts together the parts of a unit selection screen in a fixed order. build sets up the frame and
 * labels and returns the Place in which the subclass creates its list; showUnits then takes that
 * list over, and offerToRemove may add the emptying place to it. ask stands apart from this order
 * and runs when a unit is chosen.
 */
#include "game/screens/decks/editor/UnitSelectionSceneBase.h"

#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/ui/unitbox/followUnitCount.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

void UnitSelectionSceneBase::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    UnitReplaceConfirmDialog::getRequiredAssets(files);
}

void UnitSelectionSceneBase::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxLayerBase::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
}

UnitSelectionSceneBase::Place UnitSelectionSceneBase::build(const ScreenFrame& frame, const char* captionKey)
{
    const auto [layout, header] = selection::build(frame, *this, token, captionKey);
    followUnitCount(*layout->child<Label>(selection::CAPACITY));
    layout->onTap(selection::ARRANGE, [this] { onControlPressed(); });
    unitSortLabel = layout->child<Label>(selection::SORT_LABEL);
    unitSide.filterLabel = layout->child<Label>(selection::FILTER_LABEL);
    // Both labels start from the player's stored settings.
    updateSortLabel(UserSettings::getDefaultSortType());
    updateFilterLabel(UserSettings::isUnitBoxFilter(), false);

    Node* list = layout->child(selection::LIST);
    return { layout, header, childOf<FastScrollView>(list, 1) };
}

void UnitSelectionSceneBase::showUnits(const Place& place, const Ref<UnitBoxControlLayer>& box)
{
    // A plain pointer, which doesn't keep the list alive by itself.
    units = box;
    units->setShouldUpdateOnEnter(true);
    unitBoxControlable = units;
    contents = { place.layout };
    fadeContents = { box };
    setUpAnimation();
}

// Works on the list that showUnits has stored; before that the pointer is null.
void UnitSelectionSceneBase::offerToRemove(Callback remove)
{
    const auto remover = UnitNode::create(token);
    remover->setUnit(nullptr);
    remover->setRemoveVisible(true);
    units->setExtraFirstNode(remover);
    units->setCheckExtraNodePressed([remove](Point location, Node* node) {
        // The touch has to hit the face of the frame. Beside it there is no sound and nothing is
        // removed.
        if (!static_cast<UnitNode*>(node)->getFrameFaceSprite()->getWorldBoundingBox().contains(location))
            return false;
        MenuSound::play(MenuSound::DECIDE01);
        remove();
        return true;
    });
}

Ref<UnitReplaceConfirmDialog> UnitSelectionSceneBase::ask(
    const Unit& current, const Unit& next, bool showsMultiSkillIcon, bool showsCost, Callback take)
{
    const auto dialog = UnitReplaceConfirmDialog::create(token);
    dialog->setReplaceUnit(current, next, showsMultiSkillIcon, showsCost);
    // next and take are captured by value, because the answer comes long after this method has
    // returned. The voice starts before take, since take may close the screen.
    dialog->setYesCallback(dialog->dismissAfter([=, this] {
        next->sayDeckParticipationVoice(token);
        take();
    }));
    dialog->show();
    MenuSound::play(MenuSound::DECIDE01);
    return dialog;
}

}
