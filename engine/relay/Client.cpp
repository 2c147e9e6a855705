/*
 * Encodes a player's operations into messages for a line, and turns what the line receives into
 * calls to the listener. `stage` decides what is allowed: `connect` leads to GREETING, a good
 * welcome to OUTSIDE, a request for a room to ENTERING, and its answer to INSIDE or back OUTSIDE.
 * Between calls `room` exists just while the stage is INSIDE, and `line` in every stage but
 * UNCONNECTED, so `send` uses it unchecked.
 */
#include "engine/relay/Client.h"

#include "engine/relay/wire/Line.h"

#include <utility>

namespace relay {

using namespace wire;

Client::Client(Listener& listener, std::string applicationId, std::string version)
    : listener(listener)
    , applicationId(std::move(applicationId))
    , version(std::move(version))
{
}

Client::~Client()
{
    // Dropping our pointer alone would not end the connection, as the line's thread holds a share
    // of its own.
    disconnect();
}

bool Client::connect(const std::string& address, const std::string& userId)
{
    if (line || !(line = Line::open(address)))
        return false;
    stage = Stage::GREETING;
    // This may go out while the thread is still dialling, since the line queues packets until it
    // is connected.
    return send({ Kind::HELLO, { { APPLICATION, applicationId }, { VERSION, version }, { NAME, userId } } });
}

bool Client::selectRegion(const std::string& region)
{
    // The lobby choice travels only with this request, so `setAutoJoinLobby` has to come before
    // it.
    return stage == Stage::GREETING && send({ Kind::SELECT_REGION, { { NAME, region }, { JOINS_LOBBY, joinsLobby } } });
}

void Client::disconnect()
{
    if (line)
        std::exchange(line, nullptr)->close();
    stage = Stage::UNCONNECTED;
    roomList.clear();
    room.reset();
}

bool Client::opCreateRoom(const std::string& name, const RoomOptions& options)
{
    // An Object's only whole number is an int, so a time to live must stay below 2^31 ms, about
    // 24.8 days.
    return askToEnter({ Kind::CREATE_ROOM,
        { { NAME, name }, { MAX_PLAYERS, options.maxPlayers }, { IS_OPEN, options.isOpen },
            { IS_VISIBLE, options.isVisible }, { PROPERTIES, options.properties },
            { LISTED_KEYS, Hashtable::listOf(options.listedKeys) },
            { PLAYER_TIME_TO_LIVE, static_cast<int>(options.playerTimeToLive.count()) },
            { ROOM_TIME_TO_LIVE, static_cast<int>(options.emptyRoomTimeToLive.count()) } } });
}

bool Client::opJoinRoom(const std::string& name)
{
    return askToEnter({ Kind::JOIN_ROOM, { { NAME, name } } });
}

bool Client::askToEnter(const Message& request)
{
    if (stage != Stage::OUTSIDE || !send(request))
        return false;
    // Comes after the send, so that a request which was too large leaves the client OUTSIDE and
    // free to ask again.
    stage = Stage::ENTERING;
    return true;
}

bool Client::opLeaveRoom()
{
    if (!room)
        return false;
    room.reset();
    stage = Stage::OUTSIDE;
    return send({ Kind::LEAVE_ROOM });
}

bool Client::opRaiseEvent(bool isReliable, Object content, unsigned char eventCode, int target)
{
    if (!room)
        return false;
    Message event{ Kind::RAISE_EVENT, { { CODE, eventCode }, { PLAYER, target }, { IS_RELIABLE, isReliable } } };
    // Put in afterwards because an initializer list can only be copied from, while this moves the
    // content.
    event.fields.put(CONTENT, std::move(content));
    return send(event, isReliable);
}

bool Client::send(const Message& message, bool isReliable)
{
    std::string bytes = encode(message);
    if (bytes.size() > REQUEST_LIMITS.bytes) {
        hasDroppedLargeMessage = true;
        return false;
    }
    line->send(std::move(bytes), isReliable);
    return true;
}

void Client::service()
{
    // Cleared before the callback, so that a message dropped inside it is reported by the next
    // call. Several drops between two calls make one warning.
    if (std::exchange(hasDroppedLargeMessage, false))
        listener.warningReturn(code::TOO_LARGE_TO_SEND);

    // `line` is looked at each time because a callback may have disconnected.
    for (int count = 0; line && count < MOST_MESSAGES_A_SERVICE; ++count) {
        const std::optional<Message> message = line->receive();
        if (!message)
            return;
        take(*message);
    }
}

void Client::setLongestPause(std::chrono::milliseconds longest)
{
    if (line)
        line->setLongestPause(longest);
}

void Client::take(const Message& message)
{
    const Hashtable& fields = message.fields;
    switch (message.kind) {
    case Kind::REGIONS: return takeRegions(fields);
    case Kind::WELCOME: return takeWelcome(fields.getInt(CODE));
    case Kind::ROOM_LIST: return takeRoomList(fields);
    case Kind::LOBBY_CLOSED: return listener.leaveLobbyReturn();
    case Kind::CREATED: return takeEntry(fields, &Listener::createRoomReturn);
    case Kind::JOINED: return takeEntry(fields, &Listener::joinRoomReturn);
    case Kind::REFUSED: return takeRefusal(fields.getInt(CODE));
    case Kind::LINE_ENDED: return takeEnd(fields.getInt(CODE));
    default:
        // A room that was left goes on talking until the relay has heard of it.
        if (room)
            takeInRoom(message);
    }
}

void Client::takeInRoom(const Message& message)
{
    const Hashtable& fields = message.fields;
    const int player = fields.getInt(PLAYER);
    switch (message.kind) {
    case Kind::PLAYER_JOINED: room->players.insert(player); return listener.joinRoomEventAction(player);
    case Kind::PLAYER_LEFT: return takeDeparture(player, fields.getBool(IS_INACTIVE));
    case Kind::EVENT:
        if (room->players.contains(player))
            listener.customEventAction(player, static_cast<unsigned char>(fields.getInt(CODE)), fields.get(CONTENT));
        return;
    case Kind::ROOM_CHANGED: return room->takeChangeOfAnother(fields);
    case Kind::CHANGE_CONFIRMED: return room->confirmOwnChange();
    default: return;
    }
}

void Client::takeDeparture(int playerNr, bool isInactive)
{
    // The local player is never erased, so `players` has a first entry to be master. With players
    // 2, 5 and 7, the departure of 2 makes 5 the master before the listener hears of it. After
    // `countAsGone`, the relay's own report finds nothing to erase and stays silent.
    if (room && playerNr != room->localPlayerNr && room->players.erase(playerNr))
        listener.leaveRoomEventAction(playerNr, isInactive);
}

void Client::countAsGone(int playerNr)
{
    takeDeparture(playerNr, false);
}

void Client::takeRegions(const Hashtable& fields)
{
    std::vector<std::string> regions;
    for (const auto& region : fields.getTable(CONTENT).getEntries())
        regions.push_back(region.value.asText());
    listener.onAvailableRegions(regions);
}

void Client::takeWelcome(int errorCode)
{
    if (stage != Stage::GREETING)
        return;
    // The stage is settled before the listener hears, so that its callback can enter a room after
    // a success or connect again after a failure.
    if (errorCode == code::OK)
        stage = Stage::OUTSIDE;
    else
        disconnect();
    listener.connectReturn(errorCode);
}

void Client::takeRoomList(const Hashtable& fields)
{
    roomList.clear();
    for (const auto& entry : fields.getTable(CONTENT).getEntries()) {
        const Hashtable& listed = entry.value.asTable();
        roomList.push_back({ listed.getText(NAME), listed.getInt(PLAYERS), listed.getTable(PROPERTIES) });
    }
    listener.onRoomListUpdate();
}

void Client::takeEntry(const Hashtable& fields, void (Listener::*report)(int))
{
    if (stage != Stage::ENTERING)
        return;

    const int errorCode = fields.getInt(CODE);
    stage = errorCode == code::OK ? Stage::INSIDE : Stage::OUTSIDE;
    // The constructor is private to Room and its friend Client, hence the plain `new`. The room
    // must exist before the report, whose callback may use it.
    if (errorCode == code::OK)
        room.reset(new Room(fields, [this](const Hashtable& change) { return send({ Kind::CHANGE_ROOM, change }); }));
    (listener.*report)(errorCode);
}

// What others have filled up is no failure of this client.
void Client::takeRefusal(int errorCode)
{
    if (errorCode == code::PROPERTIES_FULL)
        listener.warningReturn(errorCode);
    else
        listener.serverErrorReturn(errorCode);
}

void Client::takeEnd(int errorCode)
{
    // A line that ends before the welcome is a failed `connect`, so it is reported through
    // `connectReturn`, whatever code it ended with.
    if (stage == Stage::GREETING)
        return takeWelcome(code::UNREACHABLE);

    disconnect();
    if (errorCode == code::TOO_MUCH_UNREAD)
        listener.clientErrorReturn(errorCode);
    else
        listener.connectionErrorReturn(errorCode);
}

}
