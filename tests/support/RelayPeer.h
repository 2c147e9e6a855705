#pragma once

#include "engine/relay/Client.h"

#include <functional>

namespace support {

// A real client of a relay that a test plays, and that notes all it hears. Whoever waits through `waitFor` services
// every peer there is.
class RelayPeer : private relay::Listener {
public:
    static constexpr char APPLICATION[] = "a-game";

    struct Event {
        int senderNr;
        int code;
        relay::Hashtable payload;
    };

    // Returns when the relay has answered; if it is welcome, with the first list of rooms.
    RelayPeer(int port, const std::string& applicationId = APPLICATION, const std::string& version = "");
    ~RelayPeer() override;

    // False when `holds` hasn't come true within half a minute.
    [[nodiscard]] static bool waitFor(const std::function<bool()>& holds);

    // Each waits for the answer, and returns its code.
    int create(const std::string& name, const relay::RoomOptions& options = {});
    int join(const std::string& name);

    // Takes a number or a korvan::RoomEvent.
    void send(auto code, relay::Hashtable payload = {}, int target = relay::Client::OTHERS)
    {
        client.opRaiseEvent(true, std::move(payload), static_cast<unsigned char>(code), target);
    }

    std::vector<relay::Hashtable> received(auto code) const { return payloadsOf(static_cast<int>(code)); }
    int getNumber() const { return client.getLocalPlayerNr(); }
    relay::Room& getRoom() const { return *client.getCurrentlyJoinedRoom(); }

    relay::Client client;
    std::vector<Event> events;
    // Such as "joined 2", "left 1, master 2", "event 7 from 2", "lost"
    std::vector<std::string> trail;
    std::optional<int> answer; // the code of the last connect, creation or join
    bool isServiced = true;

private:
    std::vector<relay::Hashtable> payloadsOf(int code) const;
    int awaitAnswer();

    void onAvailableRegions(const std::vector<std::string>& regions) override { client.selectRegion(regions.at(0)); }
    void connectReturn(int errorCode) override { answer = errorCode; }
    void onRoomListUpdate() override { hasRoomList = true; }
    void createRoomReturn(int errorCode) override { answer = errorCode; }
    void joinRoomReturn(int errorCode) override { answer = errorCode; }
    void joinRoomEventAction(int playerNr) override;
    void leaveRoomEventAction(int playerNr, bool isInactive) override;
    void customEventAction(int playerNr, unsigned char eventCode, const relay::Object& content) override;
    void leaveLobbyReturn() override { trail.push_back("lobby closed"); }
    void warningReturn(int) override { trail.push_back("warned"); }
    void serverErrorReturn(int) override { trail.push_back("refused"); }
    void connectionErrorReturn(int) override { trail.push_back("lost"); }
    void clientErrorReturn(int) override { trail.push_back("overrun"); }

    bool hasRoomList = false;
};

}
