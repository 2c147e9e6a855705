/*
 * Puts the riders' bikes and names into a layout and moves the bikes through the result. The
 * constructor chooses the places by the number of riders and parks each bike a screen's width to
 * the left of its place. driveIn() brings them there, drift() keeps them swaying, and driveOff()
 * ends the swaying and sends them out to the right. Stamps and jumps find their bike by player
 * number, and a number that isn't there shows no stamp.
 */
#include "game/screens/results/together/ResultRiders.h"

#include "engine/actions/Actions.h"
#include "engine/scene/View.h"
#include "game/base/Random.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/screens/results/BikeWithStampNode.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/shownName.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

// Child tags in the layout: the holder of the bike, the name label and the plate that is shown and
// hidden with it.
struct Place {
    int bike;
    int name;
    int plate;
};

// By the number of riders, and in their order.
const std::vector<Place> PLACES[] = {
    { { 17, 3, 4 } },
    { { 19, 5, 6 }, { 18, 9, 10 } },
    { { 22, 11, 12 }, { 21, 13, 14 }, { 20, 15, 16 } },
};

constexpr float ROAD_Y = 85;

// Whole numbers only; drift() divides by 100 to get fractions of a second.
float pick(int least, int most)
{
    return static_cast<float>(Random::getInstance()->getRandomInt(least, most));
}

}

void ResultRiders::getRequiredAssets(AssetNames& files)
{
    BikeWithStampNode::getRequiredAssets(files);
}

void ResultRiders::getRequiredContentAssets(AssetNames& files, const BattleResultParams& params)
{
    for (const auto& rider : params.riders)
        BikeDisplayNode::getRequiredContentAssets(files, params.getSkin(*rider));
}

ResultRiders::ResultRiders(LayoutLoaderNode& layout, const AssetToken& token, const BattleResultParams& params)
    : layout(layout)
{
    // The layout has places for one, two and three riders at the same time, so all are hidden
    // before the ones in use are shown again.
    for (const auto& places : PLACES) {
        for (const Place& place : places) {
            layout.hideChildren({ place.bike, place.name, place.plate });
            layout.child(place.bike)->setPositionY(ROAD_Y);
        }
    }
    // Two riders take PLACES[1]. Four would take PLACES[2], and only the first three of them would
    // be shown. There has to be at least one rider, because the index is the count less one.
    const auto& places = PLACES[std::min(params.riders.size(), std::size(PLACES)) - 1];
    for (size_t i = 0; i < places.size(); ++i) {
        const BattleResultUser& rider = *params.riders[i];
        const auto bike = BikeWithStampNode::create(token, params.getSkin(rider));
        bike->setPositionX(-visibleSize().width);
        layout.child(places[i].bike)->addChild(bike);
        layout.write(places[i].name, shownName(rider.getUserName()));
        layout.setChildrenVisible({ places[i].bike, places[i].name, places[i].plate }, true);
        // Only a plain pointer is kept. The bike belongs to its holder in the layout, which
        // therefore has to outlive this object.
        riders.push_back({ rider.getPlayerNr(), bike });
    }
}

// Each shoots a little past its place.
void ResultRiders::driveIn() const
{
    for (const Rider& rider : riders) {
        // For a bike 200 wide and a pick of 50 this is 250. On a screen 1000 wide the bike goes
        // from -1000 to 250 and then back to 0, its place, in 1.5 seconds altogether.
        const float beyond = rider.bike->getContentSize().width + pick(20, 100);
        rider.bike->runAction(
            sequence({ moveBy(1.05f, { visibleSize().width + beyond, 0 }), moveBy(0.45f, { -beyond, 0 }) }));
        if (BikeDisplayNode* picture = rider.bike->getBike())
            picture->setQavVisiblity(true, true, true, true);
    }
}

void ResultRiders::drift() const
{
    for (const Rider& rider : riders) {
        const Point ahead{ pick(10, 20), 0 };
        const float there = pick(100, 300) / 100;
        const float back = pick(100, 300) / 100;
        // The four moves add up to nothing, so the bike doesn't wander off: with 15 it goes to 15,
        // 0, -15 and back to 0. Each bike draws its own distance and its own times of 1 to 3
        // seconds, so that they don't sway in step.
        rider.bike->runAction(forever(
            sequence({ moveBy(there, ahead), moveBy(back, -ahead), moveBy(back, -ahead), moveBy(there, ahead) })));
        if (BikeDisplayNode* picture = rider.bike->getBike())
            picture->setQavVisiblity(true, true, false, true);
    }
}

void ResultRiders::driveOff() const
{
    for (const Rider& rider : riders) {
        // The swaying repeats forever and would otherwise go on during the drive-off.
        rider.bike->stopAllActions();
        rider.bike->hideStamp();
        if (BikeDisplayNode* picture = rider.bike->getBike())
            picture->setQavVisiblity(true, true, true, true);
        // Falls back by 50 first, as if to take a run-up, and then crosses a whole screen's width.
        rider.bike->runAction(
            sequence({ moveBy(0.3f, { -50, 0 }), easeOut(moveBy(0.5f, { visibleSize().width, 0 }), 2) }));
    }
}

void ResultRiders::hideNames() const
{
    for (const auto& places : PLACES) {
        for (const Place& place : places)
            layout.hideChildren({ place.name, place.plate });
    }
}

BikeWithStampNode* ResultRiders::findBike(int playerNr) const
{
    const auto rider = std::ranges::find(riders, playerNr, &Rider::playerNr);
    return rider == riders.end() ? nullptr : rider->bike;
}

void ResultRiders::showStamp(int playerNr, const std::string& stampId) const
{
    if (BikeWithStampNode* bike = findBike(playerNr))
        bike->showStamp(stampId);
}

void ResultRiders::jump(int playerNr, std::function<void(Point)> onTop) const
{
    // The report comes even without a bike, so a caller that waits for it can go on.
    if (BikeWithStampNode* bike = findBike(playerNr))
        bike->jump(std::move(onTop));
    else
        onTop({});
}

}
