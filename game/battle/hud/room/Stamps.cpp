/*
 * Lets the player open a tray of stamps, and plays stamps in three places, one for each player of
 * the room. A press on a visible stamp plays it in the player's own place and, if that succeeds,
 * sends its id to the room and closes the tray. The position of a node in `stampNodes` is what
 * gives the id. The open and close buttons are never visible together; setOpen() keeps them, the
 * tray and the stamps in step.
 */
#include "game/battle/hud/room/Stamps.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/rooms/StampMaster.h"
#include "game/ui/framedPictures.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TRAY = 124, CLOSE = 125, OPEN = 126, LOWER_ANCHOR = 128, UPPER_ANCHOR, OWN_ANCHOR, BUTTON_FRAME = 212 };
// The first tag belongs to the first stamp of the master, and so on. The order decides which id
// press() sends.
constexpr int STAMP_TAGS[] = { 122, 123, 121, 120, 119, 118, 117 };
}

void Stamps::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Sound::StampMulti);
    for (const auto& stamp : StampMaster::getAll())
        stamp->getRequiredAssets(names);
}

Stamps::Stamps(const AssetToken& token, LayoutLoaderNode& root)
    : token(token)
    , tray(root.child(TRAY))
    , buttonFrame(root.child(BUTTON_FRAME))
    , openButton(root.child<Button>(OPEN))
    , closeButton(root.child<Button>(CLOSE))
    , places{ StampPlace(root.child(OWN_ANCHOR)), StampPlace(root.child(UPPER_ANCHOR)),
        StampPlace(root.child(LOWER_ANCHOR)) }
{
    for (const auto& stamp : StampMaster::getAll()) {
        // The number of nodes made so far is also the index of the next tag, so stamps beyond the
        // seventh get no node.
        if (stampNodes.size() == std::size(STAMP_TAGS))
            break;
        stampNodes.push_back(root.child(STAMP_TAGS[stampNodes.size()]));
        fitPictureIn(stampNodes.back(), token, stamp->getThumbnailImagePath());
    }
    for (Button* button : { openButton, closeButton }) {
        button->enableDoubleTapPrevension(false);
        // `isBlocked` must be set before the first tap, as calling an empty std::function throws.
        button->addTapHandler([this] {
            if (!isBlocked())
                setOpen(!tray->isVisible());
        });
    }
    for (int anchor : { OWN_ANCHOR, UPPER_ANCHOR, LOWER_ANCHOR })
        root.child(anchor)->setAnchorPoint({ -0.5f, 0.5f });
    buttonFrame->setVisible(true);
    setOpen(false);
}

void Stamps::update(float seconds)
{
    // The nodes are walked through only in the frame in which the flag changes.
    const bool isForced = BikeState::getInstance()->getIsForceEnableStampButton();
    if (std::exchange(wasForced, isForced) != isForced)
        forceEnableStampButton(isForced);

    for (StampPlace& place : places)
        place.step(seconds);
}

bool Stamps::createStampQav(const std::string& stampId, Place place)
{
    // The enum value is the index, so the constructor has to fill `places` in the order OWN,
    // UPPER, LOWER.
    return places[static_cast<int>(place)].play(token, stampId);
}

void Stamps::hideTray()
{
    // This has to come first, since closing the tray shows the open button again.
    setOpen(false);
    openButton->setVisible(false);
    buttonFrame->setVisible(false);
}

bool Stamps::press(Point point)
{
    const auto stamp = std::ranges::find_if(
        stampNodes, [point](Node* node) { return node->isVisible() && node->getBoundingBox().contains(point); });
    if (stamp == stampNodes.end())
        return false;

    // Ids count from 1: the third node sends "3". While the own place is still busy nothing is
    // sent and the tray stays open, yet the press counts as used.
    if (const std::string id = std::to_string(stamp - stampNodes.begin() + 1); createStampQav(id, Place::OWN)) {
        PhotonManager::getInstance()->sendStampOnBikeScene(id);
        setOpen(false);
    }
    return true;
}

bool Stamps::isOnButton(Point point) const
{
    return buttonFrame->isVisible() && openButton->getBoundingBox().contains(point);
}

void Stamps::setOpen(bool open)
{
    tray->setVisible(open);
    for (Node* stamp : stampNodes)
        stamp->setVisible(open);
    openButton->setVisible(!open);
    closeButton->setVisible(open);
}

// A player who has lost can still send stamps, through the dialog that lies over the battle.
void Stamps::forceEnableStampButton(bool isForced)
{
    const float z = isForced ? 1 : 0;
    const auto raise = [z](Node* top) { top->forEachInSubtree([z](Node& node) { node.setGlobalZOrder(z); }); };
    std::ranges::for_each(std::initializer_list<Node*>{ tray, buttonFrame, openButton, closeButton }, raise);
    std::ranges::for_each(stampNodes, raise);
    // The tray has to stay exactly two levels below the node that is raised with it.
    Node* hud = tray->getParent()->getParent();
    hud->setGlobalZOrder(z);
}

}
