#pragma once

#include "server/game/state/Player.h"
#include "server/game/state/Store.h"
#include "server/http/Exchange.h"

namespace server {

// How a player's calls follow one another. Each names the signature of the last one that the device has heard the
// answer to while it missed no other. So of two that name the same one, the second was sent before the device knew what
// had become of the first. When they ask for the same too, it is the first once more, and gets its answer. All of it is
// saved along with what the calls change.
class CallChain {
public:
    CallChain(Store& store, const Player& player);

    // False for a call that names a signature which the device can't have.
    bool isContinuedBy(const Request& call) const;

    // The same text for all calls between two answers that the device has heard for sure.
    std::string getStretch(const Request& call) const;

    // From here on a call may name this one.
    void add(const Request& call) const;

    // Keeps what the call that was added last is to hear if it comes again.
    void keepAnswer(const Request& call, const std::string& answer) const;

    // Nothing for a call that is to be carried out.
    Row findAnswer(const Request& call) const;

private:
    Row find() const;

    Store& store;
    const std::string playerId;
    const std::string publicKey; // with another device the player begins a new chain
};

}
