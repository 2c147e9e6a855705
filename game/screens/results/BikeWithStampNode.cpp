/*
 * Stands one bike on a layout that also holds its stamp, and lets it jump or show a stamp. The
 * stamp is stepped from `update`, while the jump is an action on the whole node, so the two can
 * overlap. `init` must come first, because the stamp methods use what it builds. A node without a
 * skin has no bike, but its stamps still work.
 */
#include "game/screens/results/BikeWithStampNode.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/rooms/StampMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { STAMP = 1, BIKE };

constexpr float STAMP_TEXT_RAISED_BY = 30;
constexpr float JUMP_HEIGHT = 150;
constexpr float JUMP_SECONDS = 0.13f;
constexpr float LANDING_SECONDS = 0.234f;

}

void BikeWithStampNode::getRequiredAssets(AssetNames& files)
{
    BikeDisplayNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::BikeWithStamp, Resources::Sound::StampMulti);
    for (const auto& stamp : StampMaster::getAll())
        stamp->getRequiredAssets(files);
}

// Of every bike, since nobody knows who will come.
void BikeWithStampNode::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& skin : BikeSkinMaster::getAll())
        BikeDisplayNode::getRequiredContentAssets(files, skin);
}

bool BikeWithStampNode::init(const AssetToken& granted, const Skin& skin)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::BikeWithStamp);
    layout->child(STAMP)->setAnchorPoint({ 0, 1 });
    stamp.emplace(layout->child(STAMP), STAMP_TEXT_RAISED_BY);
    if (skin) {
        bike = layout->child(BIKE)->add(BikeDisplayNode::create(token, skin));
        bike->visibleShadow(true, 1);
        bike->setQavVisiblity(true, true, false, true);
        bike->setPositionX(layout->child(BIKE)->getContentSize().width / 2);
    }
    scheduleUpdate();
    return true;
}

void BikeWithStampNode::showStamp(const std::string& stampId)
{
    stamp->play(token, stampId);
}

void BikeWithStampNode::hideStamp()
{
    stamp->clear();
}

void BikeWithStampNode::update(float seconds)
{
    stamp->step(seconds);
}

void BikeWithStampNode::jump(std::function<void(Point)> onTop)
{
    // Both refusals still call `onTop`, with 0, 0, so a caller that waits for it isn't left
    // hanging.
    if (isJumping || !bike)
        return callIfSet(onTop, Point());
    isJumping = true;
    bike->jump();
    // Runs between the two moves, so the measured place is the raised one: the node's corner in
    // the world plus half the holder's size.
    const auto reportPlace = [this, onTop = std::move(onTop)] {
        const Size holder = layout->child(BIKE)->getContentSize();
        callIfSet(onTop, UIUtil::getGlobalBoundingRect(this).origin + Point(holder.width / 2, holder.height / 2));
    };
    const auto land = [this] { bike->landing(); };
    // `getPosition()` is read while the sequence is built, before anything moves, so `place` puts
    // the node back exactly where it started. A jump takes 0.13 + 0.13 + 0.234 = 0.494 seconds,
    // and `isJumping` falls only after the landing.
    runAction(sequence(
        { moveBy(JUMP_SECONDS, { 0, JUMP_HEIGHT }), call(reportPlace), moveBy(JUMP_SECONDS, { 0, -JUMP_HEIGHT }),
            call(land), place(getPosition()), delay(LANDING_SECONDS), call([this] { isJumping = false; }) }));
}

}
