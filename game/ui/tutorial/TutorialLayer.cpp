/*
 * Covers the screen with shade around a hole and waits for one tap on the target. `init` first
 * fixes the touch rectangle, from which the hole, the finger's place and the test for a hit all
 * follow. A good tap is queued, and `countTap` then turns the page, runs the callback and removes
 * the layer.
 */
#include "game/ui/tutorial/TutorialLayer.h"

#include "engine/dispatch/Queue.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/NineSliceSprite.h"
#include "engine/scene/View.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"
#include "game/base/callIfSet.h"
#include "game/ui/tutorial/TutorialFingerNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float SMALLEST_SIDE = 100;
constexpr float HOLE_MARGIN = 30;
constexpr float LOW_TARGET_Y = 150; // up to here a finger from below would be off the screen
constexpr int FINGER_Z = 2;

constexpr Resources::Image SOFT_EDGE = Resources::Image::NewTutorialShadow01;
const Rect SOFT_EDGE_MIDDLE({ 80, 80 }, { 1, 1 });

// Changes the size about the centre, so the target stays in the middle of both its touch area and
// the hole.
Rect resized(const Rect& rect, float width, float height)
{
    return { rect.center() - Point(width / 2, height / 2), { width, height } };
}

}

void TutorialLayer::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(SOFT_EDGE));
    TutorialFingerNode::getRequiredAssets(files);
}

bool TutorialLayer::init(const Rect& target)
{
    // A target of 60 by 120 gets a touch area of 100 by 120 and, with the margin on both sides, a
    // hole of 160 by 180.
    touchRect =
        resized(target, std::max(target.size.width, SMALLEST_SIDE), std::max(target.size.height, SMALLEST_SIDE));
    shadeAround(resized(touchRect, touchRect.size.width + 2 * HOLE_MARGIN, touchRect.size.height + 2 * HOLE_MARGIN));
    addFinger();
    listenForTap();
    return true;
}

void TutorialLayer::shadeAround(const Rect& hole)
{
    // On a screen of 640 by 960, a hole from (200, 300) to (360, 480) has the left strip run from
    // (0, 300) to (200, 960) and the top one from (200, 480) to (640, 960). Overlapping strips
    // would look darker, as their black is translucent.
    const auto [width, height] = visibleSize();
    const auto [left, bottom] = hole.origin;
    const float right = left + hole.size.width;
    const float top = bottom + hole.size.height;

    // A pinwheel, so that no two strips overlap.
    const std::pair<Point, Point> strips[] = {
        { { 0, bottom }, { left, height } },
        { { left, top }, { width, height } },
        { { right, 0 }, { width, top } },
        { { 0, 0 }, { right, bottom } },
    };
    for (const auto& [from, to] : strips) {
        // A hole can reach past the screen's edge: with its left side at -20, the left strip would
        // be 20 points less than nothing wide, so it gets width 0.
        const Size size(std::max(to.x - from.x, 0.f), std::max(to.y - from.y, 0.f));
        auto strip = ColorLayer::create({ 0, 0, 0, SHADE }, size);
        strip->setPosition(from);
        addChild(strip);
    }

    const std::string path = autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, Resources::getPath(SOFT_EDGE));
    if (auto edge = NineSliceSprite::create(path, SOFT_EDGE_MIDDLE)) {
        edge->setPosition(hole.center());
        edge->setPreferredSize(hole.size);
        edge->setOpacity(SHADE);
        addChild(edge);
    }
}

void TutorialLayer::addFinger()
{
    fingerNode = add(TutorialFingerNode::create(), FINGER_Z);
    fingerNode->setPosition(touchRect.center());
    // Reads the position set just above, so the order matters. Moving the finger later doesn't
    // choose again.
    fingerNode->setType(fingerNode->getPositionY() <= LOW_TARGET_Y ? TutorialFingerNode::DOWN : TutorialFingerNode::UP);
}

void TutorialLayer::addFingerPoint(float dx, float dy)
{
    fingerNode->setPosition(fingerNode->getPosition() + Point(dx, dy));
}

// The tap counts once its frame has been drawn: what it opens shows in the next one, and without the shade until then
// the screen would flash.
void TutorialLayer::listenForTap()
{
    auto onBegan = [this](const Touch& touch) {
        pressedInside = touchRect.contains(touch.location);
        // Claims touches outside the target too, which keeps them from what lies below.
        return true;
    };
    auto onEnded = [this](const Touch& touch) {
        // The exchange comes last, so a miss doesn't spend the one tap. A second tap before the
        // queued call has run finds `tapped` set and does nothing.
        if (pressedInside && touchRect.contains(touch.location) && !std::exchange(tapped, true))
            mainQueue().async(whileAlive(this, [this] { countTap(); }));
    };
    addListener({ .swallows = true, .onBegan = onBegan, .onEnded = onEnded });
}

void TutorialLayer::countTap()
{
    // Keeps the layer alive to the end of this method, even if the callback removes it.
    Ref<Node> self(this);
    UserData* player = UserData::getInstance();
    // The page turns before the callback, so whatever that opens already reads the new number.
    player->setTutorialPage(player->getTutorialPage() + 1);
    callIfSet(callback);
    removeFromParent();
}

}
