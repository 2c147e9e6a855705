/*
 * Fills a fixed set of places with the stamps from StampMaster and turns a completed tap on one
 * into a call of the pressed callback. What is visible and what can be hit both follow isOpen,
 * which setOpen() changes along with the children's visibility. While the tray is closed
 * findStamp() finds nothing, so the listener lets touches pass. A tap runs from beginTouch() to
 * endTouch(), with the index of the stamp kept in pressed between them.
 */
#include "game/screens/multiplayer/StampSelectNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/rooms/StampMaster.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { TRAY = 8, CLOSE = 10, OPEN };
// Pairs by position with the stamps vector: stamps[1] lies in child 6 and stamps[2] in child 7.
constexpr int STAMP_TAGS[] = { 1, 6, 7, 5, 4, 3, 2 };
constexpr int NONE = -1;

}

void StampSelectNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::MultiStamp);
    for (const auto& stamp : StampMaster::getAll())
        stamp->getRequiredAssets(files);
}

bool StampSelectNode::init(const AssetToken& granted)
{
    token = granted;
    layout = addLayout(*this, token, Resources::Layout::MultiStamp);
    addStamps();
    addSwitch(CLOSE);
    addSwitch(OPEN);
    setOpen(false);
    // Sliding off a stamp drops it for the rest of the touch, because once pressed is NONE no
    // later move can restore it.
    addListener({ .swallows = true,
        .onBegan = [this](const Touch& touch) { return beginTouch(touch); },
        .onMoved = [this](const Touch& touch) { pressed = findStamp(touch.location) == pressed ? pressed : NONE; },
        .onEnded = [this](const Touch& touch) { endTouch(touch); },
        .onCancelled = [this](const Touch&) { pressed = NONE; } });
    return true;
}

void StampSelectNode::addStamps()
{
    for (const auto& stamp : StampMaster::getAll()) {
        // Stamps beyond the seven places are left out, which keeps the index into STAMP_TAGS in
        // range.
        if (stamps.size() == std::size(STAMP_TAGS))
            break;
        fitPictureIn(layout->child(STAMP_TAGS[stamps.size()]), token, stamp->getThumbnailImagePath());
        stamps.push_back(stamp);
    }
}

void StampSelectNode::addSwitch(int tag)
{
    auto* button = layout->child<Button>(tag);
    button->enableDoubleTapPrevension(false);
    button->addTapHandler([this] { setOpen(!isOpen); });
}

void StampSelectNode::setOpen(bool open)
{
    isOpen = open;
    pressed = NONE;
    layout->setChildrenVisible({ TRAY, CLOSE }, open);
    layout->child(OPEN)->setVisible(!open);
    for (int tag : STAMP_TAGS)
        layout->child(tag)->setVisible(open);
}

Rect StampSelectNode::getTouchedArea() const
{
    return (isOpen ? static_cast<Node*>(layout) : layout->child(OPEN))->getWorldBoundingBox();
}

int StampSelectNode::findStamp(Point place) const
{
    for (int index = 0; isOpen && index < std::ssize(stamps); ++index) {
        if (layout->child(STAMP_TAGS[index])->getWorldBoundingBox().contains(place))
            return index;
    }
    return NONE;
}

bool StampSelectNode::beginTouch(const Touch& touch)
{
    pressed = findStamp(touch.location);
    return pressed != NONE;
}

void StampSelectNode::endTouch(const Touch& touch)
{
    // Cleared before the callback runs, so the press is already over whatever the callback does.
    const int index = std::exchange(pressed, NONE);
    if (index != NONE && index == findStamp(touch.location))
        callIfSet(pressedCallback, stamps[index]);
}

}
