/*
 * Stacks a closed box, an open one and the contents in one node, with the last two transparent at
 * first. createFor fills a box from a quest reward, and openAnimation then runs a separate
 * sequence on each layer, matched to the others only by their delays and durations. The sequences
 * start from the scales, opacities and positions that setBoxType and setContents have left, and
 * don't restore them afterwards.
 */
#include "game/screens/results/rewards/GeekBoxNode.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/results/rewards/wonPart.h"
#include "game/ui/UIUtil.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/quests/QuestReward.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Image = Resources::Image;

namespace {

constexpr Size SIZE{ 112, 112 };

struct Look {
    Image closed;
    Image open;
};
// Indexed by BoxType, so the rows have to follow the order of that enum.
constexpr Look LOOKS[] = {
    { Image::GeekboxNormalClose112, Image::GeekboxNormalOpen112 },
    { Image::GeekboxRedClose112, Image::GeekboxRedOpen112 },
    { Image::GeekboxBlueClose112, Image::GeekboxBlueOpen112 },
    { Image::GeekboxGreenClose112, Image::GeekboxGreenOpen112 },
    { Image::GeekboxPurpleClose112, Image::GeekboxPurpleOpen112 },
};

}

Ref<GeekBoxNode> GeekBoxNode::createFromJson(const AssetToken& token, json_t* json)
{
    QuestReward reward(0);
    reward.parseJson(json);
    return createFor(token, reward);
}

// A unit goes before a part. If the reward has neither in a form that the tables know, the box
// just made is dropped and the result is null.
Ref<GeekBoxNode> GeekBoxNode::createFor(const AssetToken& token, const QuestReward& reward)
{
    auto box = create(token);
    if (const auto& unit = reward.getUnit(); unit && unit->getUnitMaster())
        box->setContents(unit);
    else if (const auto part = findWonPart(reward))
        box->setContents(*part);
    else
        return nullptr;
    box->isMultiReward = reward.getIsMulti();
    box->isLuckReward = reward.getIsLuck();
    return box;
}

void GeekBoxNode::getRequiredAssets(AssetNames& files)
{
    UnitNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    for (const auto& part : BikeMainPartsMaster::getAll())
        BikePartsThumbnailNode::getRequiredContentAssets(files, part);
    for (const auto& part : BikeSubPartsMaster::getAll())
        BikePartsThumbnailNode::getRequiredContentAssets(files, part);
    addAssets(files, LOOKS[0].closed, LOOKS[0].open, Image::ResultBonus, Resources::Sound::GeekboxOpen);
}

void GeekBoxNode::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    UnitNode::getRequiredContentAssets(files, unit);
}

// Those of the parts are among the fixed ones.
void GeekBoxNode::getRequiredContentAssets(AssetNames& files, json_t* json)
{
    QuestReward reward(0);
    reward.parseJson(json);
    if (reward.getUnit())
        getRequiredContentAssets(files, reward.getUnit());
}

bool GeekBoxNode::init(const AssetToken& granted, BoxType type)
{
    // The token has to be stored before setBoxType, which loads its pictures with it.
    token = granted;
    setContentSize(SIZE);
    setBoxType(type);
    bonus = AssetFileUtils::getSprite(token, Resources::getPath(Image::ResultBonus));
    bonus->setAnchorPoint({ 0.5f, 0 });
    bonus->setPosition({ SIZE.width / 2, 0 });
    bonus->setVisible(false);
    addChild(bonus, BONUS, BONUS);
    setCascadeOpacityEnabled(true);
    return true;
}

void GeekBoxNode::setBoxType(BoxType type)
{
    const Look& look = LOOKS[static_cast<int>(type)];
    const auto replace = [this](Ref<Sprite>& sprite, Image image, Tag tag) {
        if (sprite)
            sprite->removeFromParent();
        sprite = AssetFileUtils::getSprite(token, Resources::getPath(image));
        sprite->setPosition(SIZE.center());
        // The tag serves as the z-order too: closed box, open box, contents, bonus. A box whose
        // type changes later thus still lies beneath its contents and the mark.
        addChild(sprite, tag, tag);
    };
    replace(closed, look.closed, CLOSED);
    replace(open, look.open, OPEN);
    // Starting values for openAnimation, which fades the open box in and lets it grow from 0.8 to
    // 1.2.
    open->setScale(0.8f);
    open->setOpacity(0);
}

void GeekBoxNode::setContents(const Unit& unit)
{
    const auto thumbnail = UnitNode::create(token);
    thumbnail->setUnit(unit);
    thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Hidden);
    // Naming the base type picks the private overload that frames a finished thumbnail.
    setContents(Ref<Node>(thumbnail));
}

void GeekBoxNode::setContents(const BikePartsThumbnailNode::Subject& part)
{
    const auto thumbnail = BikePartsThumbnailNode::create(token, part);
    thumbnail->setLevelVisiblity(false);
    setContents(Ref<Node>(thumbnail));
}

// A frame of the box's size lets the thumbnail grow to just that size.
void GeekBoxNode::setContents(Ref<Node> thumbnail)
{
    if (contents)
        contents->removeFromParent();
    contents = make<Node>();
    contents->setContentSize(SIZE);
    contents->setAnchorPoint(ANCHOR_CENTER);
    contents->setPosition(SIZE.center());
    contents->setCascadeOpacityEnabled(true);
    thumbnail->setCascadeOpacityEnabled(true);
    UIUtil::fixScaleToNode(contents, std::move(thumbnail));
    // The contents start tiny and unseen until openAnimation brings them out. The frame is scaled,
    // not the thumbnail, whose own scale fits it to the box.
    contents->setScale(0.1f);
    contents->setOpacity(0);
    addChild(contents, CONTENTS, CONTENTS);
}

void GeekBoxNode::openAnimation(std::function<void()> onOpened)
{
    playEffect(token, Resources::Sound::GeekboxOpen);
    // The closed box is squashed for 0.16 s and swells for 0.1 s, so the callback comes after 0.26
    // s, just before the box is hidden.
    closed->runAction(sequence({ scaleTo(0.16f, 0.9f, 0.7f), parallel({ scaleTo(0.1f, 1.2f), moveBy(0.1f, { 0, 10 }) }),
        call([onOpened = std::move(onOpened)] { callIfSet(onOpened); }), engine::actions::hide() }));
    // The delay of 0.25 s lets the open box appear as the closed one goes; it has faded out again
    // after 0.25 + 0.08 + 0.3 = 0.63 s.
    open->runAction(sequence({ delay(0.25f),
        parallel({ moveBy(0.08f, { 0, 20 }), fadeIn(0.08f), scaleTo(0.08f, 1.2f), rotateTo(0.08f, -15) }),
        fadeOut(0.3f) }));
    // A box without contents still opens and calls back, as both box sequences are already
    // running.
    if (!contents)
        return;
    // The moves add up to 20 + 10 - 30 + 10 - 10 = 0, so the contents land where they began, in
    // the centre. Changing one of them means balancing another. They come to rest after 0.3 + 0.16
    // + 3 * 0.16 = 0.94 s, well after the callback.
    contents->runAction(sequence(
        { moveBy(0, { 0, 20 }), delay(0.3f), fadeTo(0, 255), parallel({ scaleTo(0.16f, 1), moveBy(0.1f, { 0, 10 }) }),
            moveBy(0.16f, { 0, -30 }), moveBy(0.16f, { 0, 10 }), moveBy(0.16f, { 0, -10 }) }));
}

}
