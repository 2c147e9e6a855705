/*
 * Recognises a call that comes again, by one record for each player in the store. `isContinuedBy`,
 * `getStretch` and `findAnswer` read that record; `add` and `keepAnswer` change it. `add` has to
 * come before `keepAnswer`, since it drops the record with its answers when a call names another
 * signature than the one before.
 */
#include "server/game/state/CallChain.h"

#include "game/net/Digest.h"

namespace server {

namespace {

constexpr char CHAIN[] = "signature_chain";
constexpr char BLANK_SIGNATURE[] = "BLANK_SIGNATURE";
constexpr size_t MOST_UNHEARD = 10; // calls of which the device may still hear any

std::string getOwn(const Request& call)
{
    return call.header("X-KORVAN-SIGNATURE");
}

std::string getNamed(const Request& call)
{
    return call.header("X-KORVAN-LAST-SIGNATURE");
}

// The body may hold a password.
std::string digestOf(const Request& call)
{
    return korvan::sha512Hex(call.path + '\n' + call.body);
}

}

CallChain::CallChain(Store& store, const Player& player)
    : store(store)
    , playerId(player.id)
    , publicKey(player.getPublicKey())
{
}

bool CallChain::isContinuedBy(const Request& call) const
{
    const Row chain = find();
    const std::string named = getNamed(call);
    if (named.empty() || chain.texts("last").empty())
        return !named.empty();

    // A client may always start afresh: it does so at each start, and stays blank when that call fails.
    return named == BLANK_SIGNATURE || named == chain.text("earlier") || chain.lists("last", named);
}

std::string CallChain::getStretch(const Request& call) const
{
    const Row chain = find();
    // Say A and B both name X: A was stored as "first" and X as "earlier", so both get A. C, which
    // names B, gets its own signature.
    return chain.text("earlier") == getNamed(call) ? chain.text("first") : getOwn(call);
}

void CallChain::add(const Request& call) const
{
    const std::string first = getStretch(call);
    // `first` is worked out before this, because the removal loses the old one.
    if (find().text("earlier") != getNamed(call))
        store.remove(CHAIN, playerId);

    const Row chain = store.open(CHAIN, playerId);
    chain.set("first", first);
    chain.set("public_key", publicKey);
    chain.set("earlier", getNamed(call));
    chain.append("last", getOwn(call));
    // The 11th signature pushes out the oldest; "first" is kept apart and stays.
    if (json_array_size(chain.value("last")) > MOST_UNHEARD)
        json_array_remove(chain.value("last"), 0);
}

void CallChain::keepAnswer(const Request& call, const std::string& answer) const
{
    const Row answers = store.open(CHAIN, playerId).open("answers");
    answers.set(digestOf(call), answer);
    if (json_object_size(answers) > MOST_UNHEARD)
        answers.erase(json_object_iter_key(json_object_iter(answers)));
}

Row CallChain::findAnswer(const Request& call) const
{
    const Row chain = find();
    // The digest covers path and body but no signature, so a repeat that is signed anew still
    // matches.
    return chain.text("earlier") == getNamed(call) ? json::parse(chain.object("answers").text(digestOf(call))) : Row();
}

Row CallChain::find() const
{
    const Row chain = store.find(CHAIN, playerId);
    return chain.text("public_key") == publicKey ? chain : Row();
}

}
