/*
 * Shows a room's state with the client's own changes on top. Each is sent, applied at once and
 * queued in `unconfirmed` until the relay confirms it.
 */
#include "engine/relay/Room.h"

#include "engine/relay/wire/Message.h"

namespace relay {

using namespace wire;

Room::Room(const Hashtable& description, Send send)
    : send(std::move(send))
    , name(description.getText(NAME))
    , localPlayerNr(description.getInt(PLAYER))
    , players{ localPlayerNr }
{
    for (const auto& player : description.getTable(PLAYERS).getEntries())
        players.insert(player.value.asInt());
    apply(description);
}

bool Room::getIsOpen() const
{
    return open;
}

void Room::setIsOpen(bool isOpen)
{
    change({ { IS_OPEN, isOpen } });
}

bool Room::getIsVisible() const
{
    return visible;
}

void Room::setIsVisible(bool isVisible)
{
    change({ { IS_VISIBLE, isVisible } });
}

void Room::mergeCustomProperties(const Hashtable& changes)
{
    change({ { PROPERTIES, changes } });
}

void Room::change(Hashtable change)
{
    // An unsent change must not be queued: no confirmation would ever remove it.
    if (!send(change))
        return;
    apply(change);
    unconfirmed.push_back(std::move(change));
}

void Room::takeChangeOfAnother(const Hashtable& change)
{
    // The relay took it before those of ours that it hasn't confirmed, so ours go on top.
    apply(change);
    // If we closed the room and another's opening arrives first, `open` turns true, then false
    // again.
    for (const Hashtable& own : unconfirmed)
        apply(own);
}

void Room::confirmOwnChange()
{
    // Confirmations name no change, so they must come in sending order.
    if (!unconfirmed.empty())
        unconfirmed.pop_front();
}

void Room::apply(const Hashtable& change)
{
    applyChange(change, open, visible, properties);
}

}
