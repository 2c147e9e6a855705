/*
 * Carries out the signed notices of the payment service, about tickets and about tokens that move
 * a player to another device. answerPaymentService checks the signature, finds the work by its
 * path and runs it inside game.act; a Refusal thrown there gives its code as the HTTP status. An
 * offer is kept in two places, by token in the store and by kind in the player's notes, and the
 * two must change together.
 */
#include "server/PaymentNotices.h"

#include "server/game/Signatures.h"
#include "server/game/goods/Goods.h"

namespace server {

namespace {

constexpr int MALFORMED = 400;
constexpr int NOT_SIGNED = 403;
constexpr int NOT_FOUND = 404;
constexpr int TAKEN = 409;

constexpr char OFFERS[] = "migration_offer"; // by the token that another device must show

// A notice may come again, or late: it never shortens a ticket.
void takeTickets(Call& call, const Row& notice)
{
    require(bool(call.player), NOT_FOUND, "no such player");
    for (const Row& ticket : notice.list("tickets")) {
        const Row held = call.player.find("monthly_ticket", "amenity_label", ticket.text("amenity_label"));
        // A notice with the same end as the ticket held writes nothing.
        if (held.time("ticket_end_datetime") < ticket.time("ticket_end_datetime"))
            call.player.put("monthly_ticket", "amenity_label", ticket);
    }
}

// A player has one token of each kind.
void offerPlayer(Call& call, const Row& notice)
{
    const std::string token = notice.text("token");
    require(bool(call.player), NOT_FOUND, "no such player");
    require(!token.empty(), MALFORMED, "no token");

    const Row tokens = call.player.notes.open("migration_tokens");
    const std::string kind = notice.text("kind");
    // The earlier token of this kind stops working here. Removing it first also lets the same
    // token be offered again: its entry is opened afresh, and the check below doesn't take the
    // player for another.
    if (const std::string earlier = tokens.text(kind); !earlier.empty())
        call.store.remove(OFFERS, earlier);
    const Row offer = call.store.open(OFFERS, token);
    require(!offer.has("user_id"), TAKEN, "another player has this token");
    // This field marks the token as taken, and findOffered goes by it to reach the player.
    offer.set("user_id", call.player.id);
    offer.set("device_id", notice.text("device_id"));
    tokens.set(kind, token);
}

Player findOffered(Call& call, const Row& notice)
{
    const Player player = call.findPlayer(call.store.find(OFFERS, notice.text("token")).text("user_id"));
    require(bool(player), NOT_FOUND, "nobody has this token");
    return player;
}

void describeOffered(Call& call, const Row& notice)
{
    // The gems are counted in the name of the token's owner, but the answer goes into the outer
    // call, since that is the one sent back.
    Call own = call.onBehalfOf(findOffered(call, notice));
    call.answer.set("user_id", own.player.id);
    call.answer.set("device_id", call.store.find(OFFERS, notice.text("token")).text("device_id"));
    call.answer.set("gems", countHeld(own, Good::Hc));
}

void moveOffered(Call& call, const Row& notice)
{
    const std::string publicKey = notice.text("public_key");
    // Checked before the token is looked up, so a bad key gives 400 even when nobody has the
    // token.
    require(isPublicKey(publicKey), MALFORMED, "no public key");
    call.world.players.move(call, findOffered(call, notice), publicKey);
}

constexpr std::pair<std::string_view, void (*)(Call& call, const Row& notice)> NOTICES[] = {
    { "payment/tickets", takeTickets },
    { "payment/migration/offer", offerPlayer },
    { "payment/migration/find", describeOffered },
    { "payment/migration/move", moveOffered },
};

}

Response answerPaymentService(GameService& game, const std::string& secret, const Request& request)
{
    const Row notice = json::parse(request.body);
    // The signature covers the body's bytes as they came, so it is worked out from them and not
    // from the parsed notice. A body that can't be parsed gets 403 as well.
    if (!notice || request.header("X-PAYMENT-SIGNATURE") != responseSignature(request.body, secret))
        return { .status = NOT_SIGNED };

    // This stands when no path in the table matches.
    Response response{ .status = NOT_FOUND };
    for (const auto& [path, work] : NOTICES) {
        if (path != request.path)
            continue;
        try {
            game.act(notice.text("user_id"), [&](Call& call) {
                work(call, notice);
                // Taken only after the work has returned, so a refusal never sends a half-filled
                // answer.
                response = { .body = json::dump(call.answer) };
            });
        } catch (const Refusal& refused) {
            response = { .status = refused.code };
        }
    }
    return response;
}

}
