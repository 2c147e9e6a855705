/*
 * Offers the player a tray of stamps and plays stamps over the seats of the room. The constructor
 * fills the layout's slots from the master list and remembers the ids in the same order, so a
 * slot's number leads from a touched picture to its id. A touch in the open tray goes to press,
 * which plays the stamp at the player's own seat, sends it to the others and closes the tray.
 * update has to be called regularly, since it moves the animations of the seats on.
 */
#include "game/screens/multiplayer/room/RoomStamps.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/battle/room/PhotonManager.h"
#include "game/master/rooms/StampMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TRAY = 7, OPEN, THIRD_SEAT = 40, SECOND_SEAT, OWN_SEAT, CLOSE = 47 };
constexpr int STAMP_TAGS[] = { 117, 122, 123, 121, 120, 119, 118 };

// Beside the point that the layout gives, half its own width to the right.
StampPlace placeAtSeat(Node* holder)
{
    holder->setAnchorPoint({ -0.5f, 0.5f });
    return StampPlace(holder);
}

}

void RoomStamps::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Sound::StampMulti);
    for (const auto& stamp : StampMaster::getAll())
        stamp->getRequiredAssets(files);
}

RoomStamps::RoomStamps(const AssetToken& token, LayoutLoaderNode& layout)
    : token(token)
    , layout(layout)
    , seats{ placeAtSeat(layout.child(OWN_SEAT)), placeAtSeat(layout.child(SECOND_SEAT)),
        placeAtSeat(layout.child(THIRD_SEAT)) }
{
    for (const auto& stamp : StampMaster::getAll()) {
        // The layout has seven slots, so an eighth stamp and those after it are not offered. With
        // fewer stamps the last slots stay without a picture.
        if (offered.size() == std::size(STAMP_TAGS))
            break;
        fitPictureIn(layout.child(STAMP_TAGS[offered.size()]), token, stamp->getThumbnailImagePath());
        offered.push_back(stamp->getId());
    }
    for (int tag : { OPEN, CLOSE }) {
        auto* button = layout.child<Button>(tag);
        // The tray may be opened and closed again in quick succession.
        button->enableDoubleTapPrevension(false);
        button->addTapHandler([this] {
            MenuSound::play(MenuSound::DECIDE01);
            setOpen(!isOpen);
        });
    }
    setOpen(false);

    // The open tray lies over the buttons of the cards.
    const auto begin = [this](const Touch& touch) {
        const bool isMeant = isOpen && UIUtil::containLocation(this->layout.child(TRAY), touch.location);
        if (isMeant)
            press(touch.location);
        // A touch inside the open tray is taken even if it hits no stamp. With the tray closed,
        // false lets it through to what lies below.
        return isMeant;
    };
    layout.child(TRAY)->addListener({ .swallows = true, .onBegan = begin });
}

void RoomStamps::update(float seconds)
{
    for (StampPlace& seat : seats)
        seat.step(seconds);
}

void RoomStamps::setOpen(bool open)
{
    isOpen = open;
    layout.setChildrenVisible({ TRAY, CLOSE }, open);
    layout.child(OPEN)->setVisible(!open);
    for (int tag : STAMP_TAGS)
        layout.child(tag)->setVisible(open);
}

void RoomStamps::press(Point location)
{
    const auto isTouched = [&](int tag) { return UIUtil::containLocation(layout.child(tag), location); };
    // If no slot is touched this gives 7, the length of the array, which is never below the number
    // of offered stamps. With three stamps, a touch on the fourth slot gives 3 and is refused as
    // well.
    const auto slot = std::ranges::find_if(STAMP_TAGS, isTouched) - STAMP_TAGS;
    // The stamp is sent only if it could start here. Otherwise the tray stays open for another
    // try.
    if (slot >= std::ssize(offered) || !seats[0].play(token, offered[slot]))
        return;
    PhotonManager::getInstance()->sendStampOnRoom(offered[slot]);
    setOpen(false);
}

void RoomStamps::show(const std::string& stampId, int seat)
{
    // A room that a stranger opened may hold more riders than this screen has seats.
    if (seat <= std::ssize(seats))
        seats[seat - 1].play(token, stampId);
}

}
