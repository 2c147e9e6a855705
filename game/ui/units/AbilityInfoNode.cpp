/*
 * Fills one layout with all that is to be told about an ability. The constructor does what stays
 * the same: the note about locked abilities and a thumbnail in each material slot. After that,
 * show may be called again and again for other abilities; it rewrites the texts, swaps the icon,
 * and shows or hides the parts for a changed skill and for materials. Those two decide how much of
 * the layout is in use, and so where the node goes, which is why it is placed last.
 */
#include "game/ui/units/AbilityInfoNode.h"

#include "engine/scene/View.h"
#include "engine/text/Label.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/abilities/AbilityMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/showMaterial.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    ICON_FRAME = 1,
    NAME = 2,
    MAX_LEVEL = 4,
    EFFECT = 6,
    MATERIALS = 9,
    PLAIN_FRAME = 15,
    CHANGED_SKILL_FRAME = 16,
    LOCK_NOTE = 17,
    LOCK_NOTE_GROUND = 19,
    SKILL_LEVEL = 22,
    SKILL_WAIT = 24,
    SKILL_NAME = 26,
    MATERIALS_WITHOUT_SKILL = 28,
};
enum MaterialTag { THUMBNAIL = 1, HEADING = 8, FIRST_FRAME = 10, LAST_FRAME = 14 };

// Materials are listed under the level that they lead to: an ability at level 2 needs those of
// entry 3, a sleeping one those of entry 1. Without such an entry the list is empty.
std::vector<std::string> getMaterialIds(const AbilityMaster& ability, int level)
{
    const auto* wakeup = ability.getAbilityWakeupMaster()->findLevel(level + 1);
    return wakeup ? wakeup->getMaterialUnitMasterIdList() : std::vector<std::string>();
}

}

void AbilityInfoNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::AbilityInfo);
    UnitNode::getRequiredAssets(files);
}

void AbilityInfoNode::getRequiredContentAssets(
    AssetNames& files, const std::shared_ptr<AbilityMaster>& ability, int level)
{
    files.insert(ability->getIconPath());
    // At the highest level show hides the materials, so their thumbnails needn't be loaded.
    if (level == ability->getMaxLevel())
        return;
    for (const std::string& id : getMaterialIds(*ability, level))
        UnitNode::getRequiredContentAssets(files, makeDisplayUnit(id));
}

// The last three of these initialisers build on each other: materials is looked up in layout, and
// materialHome is read from materials. Members are initialised in the order of their declaration,
// so the header must keep that order. materialHome has to be read here, before show moves the
// materials.
AbilityInfoNode::AbilityInfoNode(const AssetToken& token, UnitCounts unitCounts, bool isFriend)
    : token(token)
    , unitCounts(std::move(unitCounts))
    , isFriend(isFriend)
    , layout(addLayout(*this, token, Resources::Layout::AbilityInfo))
    , materials(layout->child(MATERIALS))
    , materialHome(materials->getPosition())
{
    setCascadeOpacityEnabled(true);
    layout->setPositionX(layout->getPositionX() - ScreenResolution::getOffsetXForSuperWideScreen());
    addMaterialFrames();

    const std::string note =
        tableText(isFriend ? "ability_Ability_Info.17.friend" : "ability_Ability_Info.17.personal");
    layout->write(LOCK_NOTE, note);
    // The note and its ground go together. They show only while abilities are locked, and not when
    // the text for this kind of owner is empty.
    layout->setChildrenVisible(
        { LOCK_NOTE, LOCK_NOTE_GROUND }, !note.empty() && !UserData::getInstance()->isAbilityUnlocked());
}

void AbilityInfoNode::addMaterialFrames()
{
    // Tags 10 to 14 make five slots. For a friend's unit the loop doesn't run at all, and
    // materialFrames stays empty.
    for (int tag = FIRST_FRAME; tag <= LAST_FRAME && !isFriend; ++tag) {
        Node* frame = childOf(materials, tag);
        frame->addChild(UnitNode::create(token), 0, THUMBNAIL);
        materialFrames.push_back(frame);
    }
}

void AbilityInfoNode::show(const std::shared_ptr<AbilityMaster>& ability, int level, int skillLevel)
{
    // A sleeping ability is described as it will be at level 1. The materials below still go by
    // the real level, so level 0 asks for what wakes it.
    const int toldLevel = std::max(level, 1);
    const auto* description = ability->getAbilityDescriptionMaster()->findLevel(toldLevel);
    layout->write(NAME, description ? description->getName() : "");
    layout->write(EFFECT, description ? description->getDescription() : "");
    layout->write(MAX_LEVEL, tableText("ability_Ability_Info.4", ability->getMaxLevel()));
    showIcon(*ability);

    const bool changesSkill = showChangedSkill(*ability, toldLevel, skillLevel);
    // Without a changed skill the materials move to the place that the layout marks for this case.
    // The position is set each time, as the ability shown before may have needed the other one.
    materials->setPosition(changesSkill ? materialHome : layout->child(MATERIALS_WITHOUT_SKILL)->getPosition());
    materials->setVisible(!isFriend && level != ability->getMaxLevel());
    if (materials->isVisible())
        showMaterials(*ability, level);
    // Must follow the lines above, because it asks whether the materials are visible.
    placeInTheMiddle(changesSkill);
    setVisible(true);
}

void AbilityInfoNode::showIcon(const AbilityMaster& ability)
{
    // The icon of the ability shown before would otherwise stay in the frame under the new one.
    if (iconSprite)
        iconSprite->removeFromParent();
    Node* frame = layout->child(ICON_FRAME);
    iconSprite = AssetFileUtils::getSprite(token, ability.getIconPath());
    iconSprite->setPosition(frame->getContentSize().center());
    frame->addChild(iconSprite);
}

// Returns whether the ability changes a skill, be it an ordinary one or a leader skill; show
// arranges the rest by that. The level is at least 1 here.
bool AbilityInfoNode::showChangedSkill(const AbilityMaster& ability, int level, int skillLevel)
{
    const auto change = ability.findSkillChange();
    layout->child(PLAIN_FRAME)->setVisible(!change);
    layout->setChildrenVisible({ CHANGED_SKILL_FRAME, SKILL_NAME, SKILL_LEVEL, SKILL_WAIT }, change != nullptr);
    if (!change)
        return false;

    const std::string id = change->getNewSkillId(level);
    if (change->getType() == AbilityFunctionType::CHANGE_SKILL) {
        nameChangedSkill(getNamed<SkillMaster>(id).get(), skillLevel);
        return true;
    }
    const auto leaderSkill = getNamed<LeaderSkillMaster>(id);
    layout->write(SKILL_NAME, leaderSkill ? leaderSkill->getName() : "");
    // All four parts were made visible above, but for a leader skill neither level nor wait is
    // written, and old texts could show.
    layout->hideChildren({ SKILL_LEVEL, SKILL_WAIT });
    return true;
}

void AbilityInfoNode::nameChangedSkill(const SkillMaster* skill, int skillLevel)
{
    // The skill, its growth table and the entry for this level may each be missing. Each gap is
    // passed on as null and ends as an empty text.
    const auto growth = skill ? skill->getSkillWaitGrowthMaster() : nullptr;
    const auto* wait = growth ? growth->findLevel(skillLevel) : nullptr;
    layout->write(SKILL_NAME, skill ? skill->getName() : "");
    showTextUnlessEmpty(layout->child<Label>(SKILL_LEVEL),
        skill ? tableText("unit_common_unit_info.68", skillLevel, skill->getMaxLevel()) : "");
    showTextUnlessEmpty(
        layout->child<Label>(SKILL_WAIT), wait ? tableText("unit_common_unit_info.70", wait->getWait()) : "");
}

// Two slots that need the same kind both tell how many the player has; the second is lit if there is a second.
void AbilityInfoNode::showMaterials(const AbilityMaster& ability, int level)
{
    childOf<Label>(materials, HEADING)
        ->setString(tableText(level == 0 ? "ability_Ability_Info.8.sleep" : "ability_Ability_Info.8.wakeup"));

    const std::vector<std::string> ids = getMaterialIds(ability, level);
    // A copy to count down, so that unitCounts keeps the full numbers for the texts and for the
    // next call.
    UnitCounts remaining = unitCounts;
    // Goes by the slots, not the ids: slots left over are emptied, and ids beyond the last slot
    // are not shown.
    for (size_t index = 0; index < materialFrames.size(); ++index) {
        auto* thumbnail = materialFrames[index]->getChildByTag<UnitNode>(THUMBNAIL);
        if (index >= ids.size()) {
            showNoMaterial(*thumbnail);
            continue;
        }
        const std::string& id = ids[index];
        // If a kind is needed twice and the player has one, both slots say 1; the first finds 1 >
        // 0 and is lit, the second finds 0 > 0 and isn't. A kind that the player lacks is entered
        // as 0.
        showMaterial(*thumbnail, makeDisplayUnit(id), unitCounts[id], remaining[id]-- > 0);
    }
}

// The layout has room for everything; what is missing is at its bottom.
void AbilityInfoNode::placeInTheMiddle(bool changesSkill)
{
    // Starts with the whole layout centred, then lowers it by half the height of the unused part:
    // with hidden materials 200 high, by 100. Without a changed skill, the materials make no
    // difference here.
    Point corner = visibleSize().center() - getContentSize().center();
    if (!changesSkill)
        corner.y -= layout->child(PLAIN_FRAME)->getContentSize().height / 2;
    else if (!materials->isVisible())
        corner.y -= materials->getContentSize().height / 2;
    setPosition(corner);
}

}
