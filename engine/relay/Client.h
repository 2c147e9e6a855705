#pragma once

#include "engine/relay/Listener.h"
#include "engine/relay/Room.h"
#include "engine/relay/RoomInfo.h"
#include "engine/relay/RoomOptions.h"

#include <memory>

namespace relay {

namespace wire {
class Line;
struct Message;
}

// One player's way to a relay: its lobby, and one room at a time. Use it from one thread. No call blocks: an operation
// says whether it could start, and the listener hears later, inside `service`, how it ended. What was sent before
// leaving, disconnecting or being destroyed still arrives.
class Client {
public:
    static constexpr int OTHERS = 0;
    static constexpr int MOST_MESSAGES_A_SERVICE = 256;

    // Only clients of one version see one another.
    Client(Listener& listener, std::string applicationId, std::string version);
    Client(const Client&) = delete;
    ~Client();

    // `address` is "host:port".
    bool connect(const std::string& address, const std::string& userId);
    void setAutoJoinLobby(bool joins) { joinsLobby = joins; }
    bool selectRegion(const std::string& region);
    // The listener hears nothing more.
    void disconnect();

    // Tells the listener what has arrived. The client must outlive this call. The line falls silent while nobody calls
    // it for longer than that, so that the others don't wait for a game which stands still.
    void service();
    void setLongestPause(std::chrono::milliseconds longest);

    const std::vector<RoomInfo>& getRoomList() const { return roomList; }

    bool opCreateRoom(const std::string& name, const RoomOptions& options);
    bool opJoinRoom(const std::string& name);
    bool opLeaveRoom();
    // To all others, or to the player of one number, which may be the local one.
    bool opRaiseEvent(bool isReliable, Object content, unsigned char eventCode, int target = OTHERS);

    // For a member who stays in the room but is of no more use. The listener hears of a departure at once, and nothing
    // of that player again. Whoever else does the same agrees on the next master.
    void countAsGone(int playerNr);

    bool getIsInRoom() const { return room != nullptr; }
    Room* getCurrentlyJoinedRoom() const { return room.get(); }
    int getLocalPlayerNr() const { return room ? room->localPlayerNr : 0; }

private:
    enum class Stage { UNCONNECTED, GREETING, OUTSIDE, ENTERING, INSIDE };

    bool send(const wire::Message& message, bool isReliable = true);
    bool askToEnter(const wire::Message& request);
    void take(const wire::Message& message);
    void takeInRoom(const wire::Message& message);
    void takeRegions(const Hashtable& fields);
    void takeWelcome(int errorCode);
    void takeRoomList(const Hashtable& fields);
    void takeEntry(const Hashtable& fields, void (Listener::*report)(int));
    void takeDeparture(int playerNr, bool isInactive);
    void takeRefusal(int errorCode);
    void takeEnd(int errorCode);

    Listener& listener;
    std::string applicationId;
    std::string version;
    bool joinsLobby = false;
    bool hasDroppedLargeMessage = false;
    Stage stage = Stage::UNCONNECTED;
    std::shared_ptr<wire::Line> line;
    std::vector<RoomInfo> roomList;
    std::unique_ptr<Room> room;
};

}
