#pragma once

#include "engine/relay/wire/Message.h"
#include "engine/relay/wire/Socket.h"
#include "tests/support/RelayPeer.h"

#include <random>

namespace support {

// A connection to a relay that sends whatever bytes a test likes. It is alive only while it is pumped, so one that is
// left alone is a game that has frozen or was killed.
class RawConnection {
public:
    // Returns as a member of that room.
    RawConnection(
        int port, const std::string& applicationId, const std::string& roomName, const std::string& version = "");

    void send(std::string_view packet) { socket->send(relay, packet); }
    void send(const relay::wire::Message& message) { send(relay::wire::encode(message)); }

    // Returns when the relay has taken all that was sent, and this connection is in the room (again).
    void catchUp();

    static std::string encodeEvent(int code, relay::Object content);

    // The packet with a few bytes changed, cut off or repeated; now and then nothing but noise.
    static std::string mutate(std::string packet, std::mt19937& chance);

private:
    void await(const std::function<bool()>& holds);

    std::unique_ptr<relay::wire::Socket> socket;
    relay::wire::Socket::Peer relay;
    std::string roomName;
    bool isConnected = false;
    int joinAnswers = 0;
};

}
