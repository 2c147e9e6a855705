#pragma once

#include "server/game/GameDay.h"
#include "server/game/state/Player.h"
#include "server/game/state/Store.h"
#include "server/http/Exchange.h"

namespace server {

// How a player's calls follow one another. Each names the signature of the last one whose answer the device has heard,
// so two that name the same one were sent without an answer in between. When they ask for the same too, the second is
// the first once more, and gets its answer. All of it is saved along with what the calls change.
//
// A device that has lost an answer looks around before it asks again. Calls that have changed nothing are therefore
// left out of the chain meanwhile, until the day is over.
class CallChain {
public:
    CallChain(Store& store, const Player& player);

    // False for a call that names a signature which the device can't have.
    bool isContinuedBy(const Request& call) const;

    // Whether the device may still ask once more for an earlier call of this day.
    bool awaitsRepeat(const Request& call, const GameDay& today) const;

    // The same text for all calls between two answers that the device has heard for sure.
    std::string getStretch(const Request& call) const;

    // From here on a call may name this one.
    void add(const Request& call, const GameDay& today) const;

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
