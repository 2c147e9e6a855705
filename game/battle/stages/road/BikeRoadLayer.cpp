/*
 * Scrolls copies of one strip in a wrapping row and lets the light on each copy flicker. init
 * builds the copies and gives the row its period and left edge before the first slide. From then
 * on slide moves the strip, and updateRoad moves the flickers on in time.
 */
#include "game/battle/stages/road/BikeRoadLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/base/Random.h"
#include "game/battle/stages/field/FieldGeometry.h"

namespace korvan {

using namespace engine;

namespace {

constexpr Point LANTERN_PLACE{ 485, 272 };
constexpr float SECONDS_PER_CHANGE = 0.01f;
constexpr int DIMMEST = 160;

int roll(int lowest, int highest)
{
    return Random::getInstance()->getRandomInt(lowest, highest);
}

}

bool BikeRoadLayer::init(const Frame& strip, Blend stripBlend, const Frame& lantern)
{
    if (!strip)
        return false;

    for (Ref<Node>& copy : row.copies) {
        copy = Sprite::createWithFrame(strip);
        copy->setAnchorPoint({});
        copy->setBlend(stripBlend);
        addChild(copy);
        if (auto light = Sprite::createWithFrame(lantern)) {
            light->setPosition(LANTERN_PLACE);
            light->setBlend(Blend::ADDITIVE);
            copy->addChild(light);
            flickers.emplace_back(Flicker{ light }).start();
        }
    }
    row.period = row.copies[0]->getContentSize().width;
    row.leftEdge = field::leftEdge();
    slide(0);
    return true;
}

void BikeRoadLayer::slide(float dx)
{
    const Node* wrapped = row.slide(dx, 0);
    for (Flicker& flicker : flickers) {
        // A copy that wraps stands for a new stretch of road, so its light starts over with fresh
        // rolls and at full brightness.
        if (flicker.light->getParent() == wrapped)
            flicker.start();
    }
}

void BikeRoadLayer::updateRoad(float dt)
{
    for (Flicker& flicker : flickers)
        flicker.step(dt);
}

void BikeRoadLayer::Flicker::start()
{
    *this = { light, static_cast<float>(roll(0, 3000)) / 1000, roll(10, 50),
        static_cast<float>(roll(500, 1500)) / 100 };
    light->setOpacity(255);
}

void BikeRoadLayer::Flicker::step(float dt)
{
    const auto timeOfChange = [this](int number) { return wait + static_cast<float>(number) * SECONDS_PER_CHANGE; };
    // With a wait of 1.5 and 20 changes, the changes fall at 1.50 to 1.69 seconds. After a long
    // dt, the loop catches up on several at once.
    for (time += dt; changesMade < changes && time >= timeOfChange(changesMade); ++changesMade) {
        if (roll(0, 3) != 0)
            light->setOpacity(roll(DIMMEST, 255));
    }
    // Surplus time carries over, and the next round repeats the same wait, changes and rest, as
    // only start rolls new ones.
    if (const float round = timeOfChange(changes) + rest; time >= round) {
        time -= round;
        changesMade = 0;
    }
}

}
