/*
 * Puts a bike together from up to four animations above a shadow and steps them in its own
 * scheduled update, each at its own rate. init() picks the files from the skin, or the usual ones
 * where there is no skin, and sets the idle pose. Later poses go to bike, rider and accessory
 * together, while the smoke just runs on. A part that could not be made stays null in `parts`, and
 * update() and setQavVisiblity() pass over it.
 */
#include "game/battle/hud/BikeDisplayNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;
using Animation = Resources::QAV;

namespace {

// The riders that getRequiredAssets() lists. The first stands in when the quest names none of
// them.
constexpr Animation HEROINES[] = { Animation::GirlRiding01, Animation::GirlRiding02, Animation::GirlRidingNeko,
    Animation::GirlRidingSkateboard };
constexpr int FIRST_PART_Z = 1;

// A skateboard has its own rider. Any other bike has the one of the quest that is being played.
std::string chooseHeroine(const BikeDisplayNode::Skin& skin)
{
    // The skin is asked before the quest, so a skateboard keeps its rider whatever is being
    // played.
    if (skin && skin->getBikeQAVPath() == Resources::getPath(Animation::BikeBaseSke))
        return Resources::getPath(Animation::GirlRidingSkateboard);

    const auto quest = QuestMaster::get(BattleResultManager::getInstance()->getSelectedQuestId());
    const std::string rider = quest ? BikeNode::getCharacterQavPath(quest->getFbsQuest().character_type()) : "";
    // A rider outside the list is not used, since its file would not be among the required ones.
    for (const Animation known : HEROINES) {
        if (Resources::getPath(known) == rider)
            return rider;
    }
    return Resources::getPath(HEROINES[0]);
}

}

void BikeDisplayNode::getRequiredAssets(AssetNames& files)
{
    addAssets(
        files, Animation::BikeBase00, Animation::Smoke1, Resources::Image::BikeBase00, Resources::Image::BikeShadow);
    for (const Animation heroine : HEROINES)
        addAssets(files, heroine);
}

// Needs a skin, whereas init() also takes null.
void BikeDisplayNode::getRequiredContentAssets(AssetNames& files, const Skin& skin)
{
    for (const std::string& file : { skin->getBikeQAVPath(), skin->getBikeSkinPath(), skin->getBikeQAVAccessoryPath(),
             skin->getBikeQAVSmokePath1() }) {
        files.insert(file);
    }
}

bool BikeDisplayNode::init(const AssetToken& token, const Skin& skin)
{
    // Lets the whole bike fade when the opacity of this node is set.
    setCascadeOpacityEnabled(true);
    setContentSize({ BikeNode::BIKENODE_SIZE_WIDTH, BikeNode::BIKENODE_SIZE_HEIGHT });

    shadow = add(AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::BikeShadow)));
    shadow->setBlend(Blend::ERASE);
    visibleShadow(false, 1);

    // An empty path means that the skin has no smoke of its own, and the common one is used.
    const std::string ownSmoke = skin ? skin->getBikeQAVSmokePath1() : "";
    addPart(BIKE, BikeNode::createBikeQav(token, skin));
    addPart(HEROINE, createEffect(token, chooseHeroine(skin)), skin ? skin->getMiruPosition() : Point());
    addPart(ACCESSORY, BikeNode::createBikeQavAccessory(token, skin));
    addPart(SMOKE, createEffect(token, ownSmoke.empty() ? Resources::getPath(Animation::Smoke1) : ownSmoke),
        skin ? skin->getBikeSmokePosition() : Point());

    playPose("idle");
    stopAtLabel(parts[BIKE].animation, "man", "idle");
    stopAtLabel(parts[HEROINE].animation, "girl", "idle");
    // A step of no length applies the idle pose before the node is first drawn.
    update(0);
    scheduleUpdate();
    return true;
}

void BikeDisplayNode::addPart(Kind kind, Ref<QAVNode> animation, Point place)
{
    if (!animation)
        return;
    animation->setPosition(place);
    animation->setCascadeOpacityEnabled(true);
    // The enum's order becomes the drawing order: BIKE gets 1, HEROINE 2, ACCESSORY 3 and SMOKE 4.
    parts[kind].animation = add(animation, FIRST_PART_Z + kind);
}

// Smoke comes before accessory in the arguments but after it in Kind, so each is assigned by name.
void BikeDisplayNode::setUpdateRate(float bike, float heroine, float smoke, float accessory)
{
    parts[BIKE].rate = bike;
    parts[HEROINE].rate = heroine;
    parts[SMOKE].rate = smoke;
    parts[ACCESSORY].rate = accessory;
}

void BikeDisplayNode::setQavVisiblity(bool bike, bool heroine, bool smoke, bool accessory)
{
    const std::pair<Kind, bool> wanted[] = { { BIKE, bike }, { HEROINE, heroine }, { SMOKE, smoke },
        { ACCESSORY, accessory } };
    // Parts that the skin lacks are skipped, so callers need not know which ones there are.
    for (const auto& [kind, visible] : wanted) {
        if (parts[kind].animation)
            parts[kind].animation->setVisible(visible);
    }
}

void BikeDisplayNode::visibleShadow(bool visible, float scale)
{
    shadow->setVisible(visible);
    shadow->setScale(scale);
}

void BikeDisplayNode::playPose(std::string_view label)
{
    // The smoke has no part in the poses.
    for (const Kind kind : { BIKE, HEROINE, ACCESSORY })
        playLabel(parts[kind].animation, "bike", label);
}

void BikeDisplayNode::update(float seconds)
{
    for (const Part& part : parts) {
        // With a rate of 2 a step of 0.1 seconds counts as 0.2, and a rate of 0 holds that part
        // still while the others play.
        if (part.animation && doUpdate)
            part.animation->update(seconds * part.rate);
    }
}

}
