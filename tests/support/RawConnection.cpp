/*
 * Speaks the relay's wire protocol directly over a socket, without the client class. The
 * constructor waits for the connection, greets the relay, picks a region and joins the room.
 * Incoming packets are handled only inside await, which updates the two fields that the waits look
 * at.
 */
#include "tests/support/RawConnection.h"

namespace support {

using namespace relay::wire;

RawConnection::RawConnection(
    int port, const std::string& applicationId, const std::string& roomName, const std::string& version)
    : socket(Socket::open({ .mostPacketBytes = ANSWER_LIMITS.bytes }))
    , relay(socket->dial("127.0.0.1", port).value())
    , roomName(roomName)
{
    await([this] { return isConnected; });
    send({ Kind::HELLO, { { APPLICATION, applicationId }, { VERSION, version } } });
    send({ Kind::SELECT_REGION, { { NAME, "cn" } } });
    catchUp();
}

void RawConnection::catchUp()
{
    // A join is always answered, and from inside the room it changes nothing.
    joinAnswers = 0;
    // Sent last, so its answer shows that the relay has dealt with what went before. The count was
    // reset first, or an earlier answer would end the wait at once.
    send({ Kind::JOIN_ROOM, { { NAME, roomName } } });
    await([this] { return joinAnswers > 0; });
}

void RawConnection::await(const std::function<bool()>& holds)
{
    EXPECT_TRUE(RelayPeer::waitFor([&] {
        socket->pump([this](Socket::News news, Socket::Peer, std::string_view packet) {
            isConnected = news != Socket::News::GONE;
            const auto message = decode(packet, ANSWER_LIMITS);
            // Adds 1 for a join answer and 0 for anything else, including packets that can't be
            // decoded.
            joinAnswers += message && message->kind == Kind::JOINED;
        });
        return holds();
    }));
}

std::string RawConnection::encodeEvent(int code, relay::Object content)
{
    return encode({ Kind::RAISE_EVENT, { { CODE, code }, { IS_RELIABLE, true }, { CONTENT, std::move(content) } } });
}

std::string RawConnection::mutate(std::string packet, std::mt19937& chance)
{
    // The packet must not be empty, as its size is the divisor here.
    const auto anyPlace = [&] { return chance() % packet.size(); };
    // One draw in ten gives noise of the same length, one a cut and one a repeat of up to 8 bytes.
    // The other seven overwrite one to three places, which may coincide.
    switch (chance() % 10) {
    case 0: std::ranges::generate(packet, [&] { return static_cast<char>(chance()); }); return packet;
    // The added 1 keeps at least one byte: a packet of 10 is cut to between 1 and 10.
    case 1: return packet.substr(0, anyPlace() + 1);
    case 2: return packet.insert(anyPlace(), packet.substr(anyPlace(), 8));
    default:
        for (unsigned left = 1 + chance() % 3; left > 0; --left)
            packet[anyPlace()] = static_cast<char>(chance());
        return packet;
    }
}

}
