/*
 * Drives relay clients from the test's own thread and turns their callbacks into events and a
 * readable trail. Callbacks arrive while waitFor services the peers, so a request is followed by a
 * wait until its callback has stored the answer. The peers share one list, which lets two of them
 * talk while the test waits on either.
 */
#include "tests/support/RelayPeer.h"

#include "tests/support/Pump.h"

namespace support {

namespace {
// Holds plain pointers: the constructor adds a peer and the destructor takes it out, so none
// outlives its object.
std::vector<RelayPeer*> allPeers;
}

RelayPeer::RelayPeer(int port, const std::string& applicationId, const std::string& version)
    : client(*this, applicationId, version)
{
    allPeers.push_back(this);
    client.setAutoJoinLobby(true);
    EXPECT_TRUE(client.connect("127.0.0.1:" + std::to_string(port), "peer"));
    client.setLongestPause(std::chrono::hours(1)); // a test may be busy elsewhere
    // A refusal ends the wait at once, since no room list would follow it; only a welcome waits
    // for the list as well.
    EXPECT_TRUE(waitFor([this] { return answer && (*answer != relay::code::OK || hasRoomList); }));
}

RelayPeer::~RelayPeer()
{
    std::erase(allPeers, this);
}

bool RelayPeer::waitFor(const std::function<bool()>& holds)
{
    return pumpUntil([&] {
        for (RelayPeer* peer : allPeers) {
            // A test can clear isServiced to let one peer fall silent while the others carry on.
            if (peer->isServiced)
                peer->client.service();
        }
        return holds();
    });
}

int RelayPeer::create(const std::string& name, const relay::RoomOptions& options)
{
    EXPECT_TRUE(client.opCreateRoom(name, options));
    return awaitAnswer();
}

int RelayPeer::join(const std::string& name)
{
    EXPECT_TRUE(client.opJoinRoom(name));
    return awaitAnswer();
}

int RelayPeer::awaitAnswer()
{
    // Clears the answer of the previous request, which would otherwise end the wait immediately.
    // The request is already sent by now, so this relies on its answer coming through servicing,
    // not from within the request.
    answer.reset();
    EXPECT_TRUE(waitFor([this] { return answer.has_value(); }));
    // Without an answer in time the expectation fails, and the caller gets UNREACHABLE instead of
    // reading an empty value.
    return answer.value_or(relay::code::UNREACHABLE);
}

std::vector<relay::Hashtable> RelayPeer::payloadsOf(int code) const
{
    std::vector<relay::Hashtable> payloads;
    for (const Event& event : events) {
        if (event.code == code)
            payloads.push_back(event.payload);
    }
    return payloads;
}

void RelayPeer::joinRoomEventAction(int playerNr)
{
    trail.push_back(fmt::format("joined {}", playerNr));
}

void RelayPeer::leaveRoomEventAction(int playerNr, bool)
{
    trail.push_back(fmt::format("left {}, master {}", playerNr, getRoom().getMasterClientID()));
}

void RelayPeer::customEventAction(int playerNr, unsigned char eventCode, const relay::Object& content)
{
    events.push_back({ playerNr, eventCode, content.asTable() });
    trail.push_back(fmt::format("event {} from {}", eventCode, playerNr));
}

}
