/*
 * Shows the details of the unit or AF behind a face: its skill, a leader skill where one applies,
 * and a large picture with a shadow and magic circles. show clears the view first, then showUnit
 * or showAf picks the texts, showSkill turns on the group of nodes that fits them, and the
 * pictures are stacked in a single holder. The nodes belong to a layout that is used again for
 * each face, so what one face has added must go before the next.
 */
#include "game/battle/hud/pause/UnitStatusView.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeFaceNode.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/skills/LeaderSkillMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/units/circles.h"
#include "game/ui/units/skillTexts.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { PICTURE = 26, SILHOUETTE = 27, LEADER_SKILL_NAME = 57, LEADER_SKILL_DESCRIPTION = 59 };
// From back to front: circles at -2, shadow at -1, figure at 0, and an AF's front circle at 1.
enum Z { CIRCLES = -2, SHADOW, FIGURE, IN_FRONT };
constexpr int VEIL_OPACITY = 191;

// The layout holds the skill's texts twice: in a place of their own, and below the leader skill.
// showSkill writes to the set whose group it has made visible.
struct SkillTags {
    int title, name, description, wait;
};
constexpr SkillTags ALONE{ 17, 19, 21, 75 };
constexpr SkillTags UNDER_LEADER_SKILL{ 65, 67, 69, 77 };

// What it does, or why it doesn't count in this run, as the quest's confirmation has said.
std::string describeLeaderSkill(const BikeUnit& unit)
{
    const auto leaderSkill = unit.getUnit()->getUnitMaster()->getLeaderSkillMaster();
    const auto& components = unit.getLeaderSkillComponents();
    const BikeState& run = *BikeState::getInstance();
    // Only the first component is looked up, and it stands for the whole skill. A unit without
    // components gets the plain description too, or nothing if it has no leader skill.
    if (components.empty() || std::ranges::count(run.getLeaderSkillComponentList(), components.front()) > 0)
        return descriptionOrNothing(leaderSkill);
    const bool isNoneInForce = run.getQuest()->getQuestMaster()->getFbsQuest().is_leader_skill_invalid();
    return tableText(isNoneInForce ? "quest_invalidation_leader_skill_body" : "quest_cannot_use_leader_skill");
}

// With both flags false the whole view is hidden. The picture belongs to both groups, so either
// one shows it.
void setGroupsVisible(LayoutLoaderNode& top, bool leader, bool sub)
{
    top.setChildrenVisible({ 61, 62, 63, 64, 55, 57, 59, 71, 72, 73, 74, 65, 67, 69, 77 }, leader);
    top.setChildrenVisible({ 23, 24, 25, 28, 17, 19, 21, 75 }, sub);
    top.child(PICTURE)->setVisible(leader || sub);
}

}

void UnitStatusView::getRequiredAssets(AssetNames& names)
{
    getCircleAssets(names);
}

void UnitStatusView::show(const BikeFaceNode& face)
{
    // A face with neither a unit nor an AF leaves the view empty. The old picture has to go here,
    // because showPicture only adds.
    hide();
    if (face.getUnit())
        showUnit(*face.getUnit());
    else if (face.getAf())
        showAf(*face.getAf());
}

void UnitStatusView::hide()
{
    setGroupsVisible(top, false, false);
    top.child(PICTURE)->removeAllChildren();
}

void UnitStatusView::showUnit(const BikeUnit& unit)
{
    const UnitMaster& master = *unit.getUnit()->getUnitMaster();
    // The transformation skill takes the skill's place only if the run is ready to transform and
    // this unit can. It has no wait text, and neither has a unit without a skill.
    const bool transforms = BikeState::getInstance()->isReadyToTransform() && unit.getUnit()->getCanTransform();
    const auto skill = transforms ? unit.getTransformationSkill() : unit.getSkill();
    const char* plainTitle = unit.canUseMultiSkill() ? "common_multi_skill" : "common_skill";
    const bool hasWait = skill && !transforms;
    // Leaders and supporters alike get the group with the leader skill.
    showSkill(unit.isLeader() || unit.getIsSupporter(), transforms ? "common_transformation_skill" : plainTitle,
        skill.get(), hasWait ? tableText("unit_common_unit_info.70", unit.getCurrentSkillInitialWaitCount()) : "");

    const auto leaderSkill = master.getLeaderSkillMaster();
    // These two are written for each unit, but they lie in the leader's group and so stay hidden
    // for the others.
    top.write(LEADER_SKILL_NAME, nameOrNone(leaderSkill));
    top.write(LEADER_SKILL_DESCRIPTION, describeLeaderSkill(unit));

    const auto picture = showPicture(master.getImagePath());
    // The gap handed over is 0 - (-2) = 2, the distance from the figure down past its shadow to
    // the circles.
    standOnCircles(*picture, token, master, unit.getUnit()->getLimitBreakRank(), FIGURE - CIRCLES);
}

void UnitStatusView::showAf(const BikeAf& af)
{
    showSkill(false, "common_skill", af.getSkill().get(), "");
    showPicture(af.getAf()->getImagePath());
    const auto [front, back] = af.getAf()->getMagicCirclePath();
    // An AF may have a circle in front, behind, both or none; an empty path means there is none.
    for (const auto& [file, z] : { std::pair(front, IN_FRONT), std::pair(back, CIRCLES) }) {
        if (!file.empty())
            addToPicture(QAVNode::create(assetPath(token, file)), z);
    }
}

void UnitStatusView::showSkill(
    bool withLeaderSkill, const char* titleKey, const SkillMaster* skill, const std::string& wait)
{
    const SkillTags& tags = withLeaderSkill ? UNDER_LEADER_SKILL : ALONE;
    // Each group is the opposite of the other here, so just one set of skill texts is visible.
    setGroupsVisible(top, withLeaderSkill, !withLeaderSkill);
    top.write(tags.title, tableText(titleKey));
    top.write(tags.name, nameOrNone(skill));
    top.write(tags.description, descriptionOrNothing(skill));
    top.write(tags.wait, wait);
}

Ref<Node> UnitStatusView::showPicture(const std::string& name)
{
    const auto picture = AssetFileUtils::getSprite(token, name);
    // The picture is fitted to its holder's width: 600 wide in a holder of 300 gives 0.5. The
    // floor of 1 avoids dividing by zero for a picture without a width.
    picture->setScale(top.child(PICTURE)->getContentSize().width / std::max(picture->getContentSize().width, 1.f));
    addToPicture(picture, FIGURE);

    // The shadow is the same picture again in black, about three quarters opaque (191 of 255).
    const auto silhouette = AssetFileUtils::getSprite(token, name);
    silhouette->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    silhouette->setColor(Color::BLACK);
    silhouette->setOpacity(VEIL_OPACITY);
    silhouette->setScale(picture->getScale());
    addToPicture(silhouette, SHADOW);
    // addToPicture has just centred the shadow, so its real place can be set only now. It lies as
    // far from the figure as the layout's silhouette node does from its picture node.
    silhouette->setPosition(
        picture->getPosition() + top.child(SILHOUETTE)->getPosition() - top.child(PICTURE)->getPosition());
    return picture;
}

void UnitStatusView::addToPicture(Ref<Node> node, int z)
{
    // A circle's animation that could not be made is passed over, and the rest of the picture
    // still shows.
    if (!node)
        return;
    Node* holder = top.child(PICTURE);
    node->setPosition(holder->getContentSize().center());
    holder->addChild(std::move(node), z);
}

}
