/*
 * Adds to the unit page what a transforming unit needs: labels for the two forms, the skill of the
 * transformation and a button to the other form. The overrides let UnitStatusLayer do its part
 * first and then write their own. The button only calls the callback set by the owner, which has
 * to change the page itself.
 */
#include "game/screens/units/status/TransformationUnitStatusLayer.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/units/skillTexts.h"

namespace korvan {

using namespace engine;
using namespace statusTags;

namespace {

constexpr float ROOM_OF_VOICE_ACTOR = 34;

}

Ref<TransformationUnitStatusLayer> TransformationUnitStatusLayer::create(
    const AssetToken& token, bool isOther, bool isUnknownView)
{
    return engine::create<TransformationUnitStatusLayer>(token, isOther, isUnknownView);
}

void TransformationUnitStatusLayer::getRequiredAssets(AssetNames& files)
{
    UnitStatusLayer::getRequiredAssets(files);
    addAssets(files, Resources::Layout::UnitInfoTrance);
}

void TransformationUnitStatusLayer::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    // A unit that can transform is in its base form, so the other form has to be created; else the
    // form before the transformation is taken, if there is one. Files for the form on show are not
    // included and have to be asked for through UnitStatusLayer.
    const auto other =
        unit->getCanTransform() ? Unit2::createAfterTransformationUnit(unit) : unit->getBeforeTransformationUnit();
    if (other)
        UnitStatusLayer::getRequiredContentAssets(files, other);
}

void TransformationUnitStatusLayer::setupUnitDescription()
{
    UnitStatusLayer::setupUnitDescription();
    setGroupVisible(TRANSFORMATION, true);
    write(TRANSFORMED_FORM_LABEL, tableText("unit_transformation"));
    write(BASE_FORM_LABEL, tableText("unit_normal"));
    // The labels are set after the whole group, which would otherwise override them. While the
    // unit can still transform, the label of the base form shows and the other is hidden.
    setGroupVisible({ TRANSFORMED_FORM_LABEL }, !unit->getCanTransform());
    setGroupVisible({ BASE_FORM_LABEL }, unit->getCanTransform());
    showTransformationSkill(detailPage::getTransformation(*unit)->getTransformationSkillMaster().get());

    if (UnitProfileMaster::getVoicesOf(unit->getUnitMasterId()))
        return;
    // Without voices the button, its touch area and both labels move down by 34 together: a node
    // at 200 goes to 166. The area has to come along, or touches would miss the button.
    for (int tag : { TRANSFORMATION_BUTTON, TRANSFORMATION_BUTTON_AREA, BASE_FORM_LABEL, TRANSFORMED_FORM_LABEL }) {
        Node* node = rootNode->child(tag);
        node->setPositionY(node->getPositionY() - ROOM_OF_VOICE_ACTOR);
    }
}

void TransformationUnitStatusLayer::updateSkillSection()
{
    UnitStatusLayer::updateSkillSection();
    const auto transformation = detailPage::getTransformation(*unit);
    // The text follows the skill that was found and not the switch: a transformation without a
    // multi skill keeps showing its single one, even while the page shows the unit's multi skill.
    const auto multiSkill = getShowMultiSkill() ? transformation->getTransformationMultiSkillMaster() : nullptr;
    write(TRANSFORMATION_SKILL_KIND,
        tableText(multiSkill ? "unit_skill_transformation_multi" : "unit_skill_transformation_single"));
    showTransformationSkill(multiSkill ? multiSkill.get() : transformation->getTransformationSkillMaster().get());
}

// The skill may be null, and the two helpers then choose the texts. The pointer is used only
// during the call.
void TransformationUnitStatusLayer::showTransformationSkill(const SkillMaster* skill)
{
    write(TRANSFORMATION_SKILL_NAME, nameOrNone(skill));
    write(TRANSFORMATION_SKILL_DESCRIPTION, descriptionOrNothing(skill));
}

bool TransformationUnitStatusLayer::touchInsideOfTransformButton(Point location) const
{
    // The area is a node of its own, so the button's visibility has to be asked as well; else a
    // hidden button would still react.
    return rootNode->child(TRANSFORMATION_BUTTON)->isVisible() && isTouched(TRANSFORMATION_BUTTON_AREA, location);
}

bool TransformationUnitStatusLayer::onTouchBeganLayer(Point location)
{
    // The switch comes before the base class, which gets all other touches, and every touch while
    // a message is showing.
    if (isShowingMessage() || !touchInsideOfTransformButton(location))
        return UnitStatusLayer::onTouchBeganLayer(location);
    abilities.hideInfo();
    switchTransformation();
    return true;
}

void TransformationUnitStatusLayer::switchTransformation()
{
    MenuSound::play(MenuSound::DECIDE01);
    callIfSet(switchTransformationCallback);
}

}
