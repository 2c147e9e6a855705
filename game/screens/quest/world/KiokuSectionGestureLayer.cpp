/*
 * Supplies the movements for a horizontal pager whose pages come from a maker function. A turn
 * takes the old page out with hide() and brings the new one in with show(), both over the same
 * time and along the same diagonal. `moving` is cleared here when a movement ends, and until then
 * the arrows of the page are deaf.
 */
#include "game/screens/quest/world/KiokuSectionGestureLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "game/platform/sound/MenuSound.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr Point MOVE{ 131, 80 };
constexpr float SLIDE_SECONDS = 0.3f;
constexpr float FAR = 0.8114286f;
constexpr float EASING = 2.5f;
constexpr int PAGE_Z = 1;
constexpr int BLACK_Z = 2;

}

KiokuSectionListLayer* KiokuSectionGestureLayer::addPage(int page)
{
    const auto layer = makePage(page);
    layer->setPosition(layer->getRestingPlace());
    layer->setOnSelectedArrow([this](bool toPrevious) {
        if (isMoving())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        moveTo(toPrevious);
    });
    addChild(layer, PAGE_Z, page);
    currentPage = page;
    return layer.get();
}

// The map comes nearer.
void KiokuSectionGestureLayer::showFirstView(int page)
{
    // Holds off page turns until the map has grown from FAR to full size, 1.2 seconds later.
    moving = true;
    Node* map = addPage(page)->getBgSprite();
    map->setScale(FAR);
    map->runAction(sequence({ easeOut(scaleTo(1.2f, 1), EASING), call([this] { moving = false; }) }));
    flashBlack(false, 0.5f);
}

void KiokuSectionGestureLayer::show(int page, bool isForward)
{
    // Going forward, `way` is (-131, -80): the page starts at (131, 80) from its resting place and
    // slides back onto it.
    const Point way = isForward ? -MOVE : MOVE;
    auto* layer = addPage(page);
    layer->setPosition(layer->getPosition() - way);
    layer->slide(way, false);
    runAction(after(SLIDE_SECONDS, [this] { moving = false; }));
    flashBlack(false, SLIDE_SECONDS);
}

void KiokuSectionGestureLayer::hide(int, bool isForward)
{
    // The page number isn't used: the page to leave is the one that getPage() still returns, so
    // this has to run before show() makes another one current.
    auto* layer = getPage();
    layer->setListenersPausedInSubtree(true); // what a section opens would go with it
    layer->slide(isForward ? -MOVE : MOVE, true);
    layer->runAction(sequence({ delay(SLIDE_SECONDS), removeSelf() }));
    flashBlack(true, SLIDE_SECONDS);
}

void KiokuSectionGestureLayer::exitAnimation(std::function<void()> onDone)
{
    getPage()->getBgSprite()->runAction(sequence({ easeOut(scaleTo(0.5f, FAR), EASING), call(std::move(onDone)) }));
    flashBlack(true, 0.5f);
}

void KiokuSectionGestureLayer::flashBlack(bool comes, float seconds)
{
    if (!isAddedBlackLayer)
        return;
    auto black = ColorLayer::create({ 0, 0, 0, 255 });
    // Black that comes starts clear and fades in; black that goes starts full and fades out.
    // Either way the layer removes itself.
    black->setOpacity(comes ? 0 : 255);
    black->runAction(sequence({ comes ? fadeIn(seconds) : fadeOut(seconds), removeSelf() }));
    addChild(black, BLACK_Z);
}

}
