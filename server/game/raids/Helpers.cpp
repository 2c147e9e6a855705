/*
 * Lets sample riders take part in raids: they join when a host calls, strike while the players
 * rest, and host the offers that each player is shown. No timer runs for this. The strikes due are
 * worked out from the time since "struck_at" whenever letHelpersStrike is called, and that mark
 * then moves on. Called raids are listed by id in one record shared by all players, which
 * findCalls clears of ended ones as it reads.
 */
#include "server/game/raids/Helpers.h"

#include "server/game/raids/Spots.h"
#include "server/game/state/Friendships.h"

#include <algorithm>

namespace server {

namespace {

constexpr size_t HELPER_COUNT = 3;
// Three helpers take 2 percent each, so 6 percent in 10 seconds; about 17 rounds, or 170 seconds,
// beat an untouched boss.
constexpr std::time_t STRIKE_SECONDS = 10;
constexpr int PERCENT_OF_A_STRIKE = 2; // so that a call alone wins within three minutes

// A raid of a sample rider, as it is offered.
constexpr struct Offer {
    // Also the key in the player's notes under which the id of the current offer is kept.
    const char* name;
    int percentOfHp;
    size_t members; // 0: as many as may ride
} OFFERS[] = { { "fresh", 100, 1 }, { "nearly_won", 8, 4 }, { "full", 60, 0 } };

// An offer with less than this many seconds left is replaced.
constexpr std::time_t SHORTEST_OFFER = 600;

// The ids of all raids whose hosts have called.
Row openCalls(const Call& call)
{
    return call.store.open("raid_calls", "all");
}

// A raid whose host hasn't called has no target, and so is meant for nobody.
bool isMeant(const std::string& target, bool isFriend)
{
    return target == "both" || target == (isFriend ? "friend" : "not_friend");
}

bool isSampleRider(const Call& call, const std::string& id)
{
    return std::ranges::count(call.world.players.getRiderIds(), id) > 0;
}

// Takes riders in the order of the list until three have joined or the raid is full. Friendship is
// judged from the host's side, and those already in the raid are passed over without being
// counted.
void enlistHelpers(Call& call, const Raid& raid)
{
    const std::string target = raid.record.text("rescue_target");
    const Player host = call.findPlayer(raid.getHost());
    size_t found = 0;
    for (const std::string& id : call.world.players.getRiderIds()) {
        if (found == HELPER_COUNT || raid.isFull())
            return;
        if (id != host.id && isMeant(target, areFriends(host, id)) && !raid.findMember(id)) {
            raid.join(call.findPlayer(id));
            ++found;
        }
    }
}

// When the last player's ride ends.
std::time_t getQuietTime(const Raid& raid)
{
    std::time_t quiet = raid.record.time("struck_at");
    for (const Row& member : raid.getMembers())
        quiet = std::max(quiet, member.time("ride_ends_at"));
    return quiet;
}

Raid makeOffer(Call& call, const Offer& offer, const Row& event, const Row& spot, size_t firstRider)
{
    const std::vector<std::string> riders = call.world.players.getRiderIds();
    const Raid raid = Raid::create(call, riders[firstRider], event, spot);
    raid.begin(call.now);
    // At least 1, since the damage is divided by this count below.
    const size_t memberCount =
        offer.members != 0 ? offer.members : std::max(raid.boss.integer("battle_member_limit"), 1);
    // Starts at the host and wraps round the list: with five riders and the first at 3, four
    // members are 3, 4, 0 and 1.
    for (size_t place = 0; place < std::min(memberCount, riders.size()); ++place)
        raid.join(call.findPlayer(riders[(firstRider + place) % riders.size()]));

    // With 1000 HP and 8 percent to be left, 10 * 92 = 920 are lost, 230 by each of four members.
    // Dividing by 100 first keeps the product within an int.
    const int lost = raid.getFullHp() / 100 * (100 - offer.percentOfHp);
    for (const Row& member : raid.getMembers())
        raid.strike(member, lost / static_cast<int>(memberCount));
    raid.record.set("rescue_target", "both");
    raid.record.setTime("struck_at", call.now);
    return raid;
}

// The player's own three. One that was joined, or runs out, makes room for a new one.
std::vector<Raid> renewOffers(Call& call)
{
    std::vector<Raid> offers;
    const Row ids = getRaidNotes(call.player).open("offers");
    const std::vector<SpotPlace> places = listOpenSpots(call);
    const auto riderCount = static_cast<int>(call.world.players.getRiderIds().size());
    // Without a spot or a rider no offer can be made, and the remainder and the random range below
    // need at least one of each.
    if (places.empty() || riderCount == 0)
        return offers;
    for (size_t index = 0; index < std::size(OFFERS); ++index) {
        const char* name = OFFERS[index].name;
        Raid raid = Raid::find(call, ids.text(name));
        const bool isJoined = raid && raid.findMember(call.player.id);
        if (raid && !isJoined && !raid.isOver(call.now + SHORTEST_OFFER) && isRaidOpen(call, raid.event)) {
            offers.push_back(raid);
            continue;
        }
        // An offer that nobody but sample riders saw is deleted. A joined one stays in the store
        // as the player's raid and just leaves its place among the offers.
        if (raid && !isJoined)
            call.store.remove("raid", raid.getId());
        // With two open spots the third offer goes to the first spot again.
        const SpotPlace& place = places[index % places.size()];
        const auto firstRider = static_cast<size_t>(call.random.getRandomInt(0, riderCount - 1));
        offers.push_back(makeOffer(call, OFFERS[index], place.event, place.spot, firstRider));
        ids.set(name, offers.back().getId());
    }
    return offers;
}

}

void callForRescue(Call& call, const Raid& raid, const std::string& target)
{
    require(std::ranges::count(RESCUE_TARGETS, target) > 0, BAD_REQUEST, "no such target");
    require(raid.getHost() == call.player.id, BAD_REQUEST, "only the host calls for rescue");
    raid.requireRunning(call.now);
    // Only the first call starts the clock; a later one, perhaps with another target, must not
    // discard the time already waited. The test therefore has to come before the target is set.
    if (!raid.record.has("rescue_target"))
        raid.record.setTime("struck_at", call.now);
    raid.record.set("rescue_target", target);
    enlistHelpers(call, raid);
    if (!openCalls(call).lists("ids", raid.getId()))
        openCalls(call).append("ids", raid.getId());
}

bool isCalledTo(const Call& call, const Raid& raid)
{
    const auto tellsOfIt = [&](const Row& shown) { return shown.text("raid_id") == raid.getId(); };
    // A raid that the player's rescue list already shows stays open to them, even if the target
    // doesn't include them.
    return isMeant(raid.record.text("rescue_target"), areFriends(call.player, raid.getHost()))
        || std::ranges::any_of(call.player.row("raid_rescue").list("rescue_list"), tellsOfIt);
}

void letHelpersStrike(Call& call, const Raid& raid)
{
    if (!raid.record.has("rescue_target") || raid.isBeaten())
        return;
    const std::time_t since = getQuietTime(raid);
    // Whole strikes only: 45 seconds make 4. While a ride still lasts, the quiet time lies ahead
    // and this falls below 1. Time after the raid's end doesn't count.
    const std::time_t strikes = (std::min(call.now, raid.getEnd()) - since) / STRIKE_SECONDS;
    std::vector<Row> helpers = raid.getMembers();
    // erase_if returns how many it removed, here the real players, and leaves the sample riders as
    // helpers.
    const auto players =
        std::erase_if(helpers, [&](const Row& member) { return !isSampleRider(call, member.text("user_id")); });
    // Among themselves the sample riders keep their raids as they are offered.
    if (strikes < 1 || players == 0)
        return;

    // Moves on by the strikes made and not to the present: after 45 seconds the mark advances by
    // 40, and the other 5 count next time.
    raid.record.setTime("struck_at", since + strikes * STRIKE_SECONDS);
    // At 50000 HP a strike takes 1000, so 4 take 4000. A boss below 100 HP would round to 0, hence
    // at least 1. The product is 64 bits wide, as a long absence can make many strikes.
    const int64_t damage = strikes * std::max(raid.getFullHp() / 100 * PERCENT_OF_A_STRIKE, 1);
    // The HP are read anew for each helper, so none takes more than the one before has left, and
    // the result fits an int.
    for (size_t index = 0; index < std::min(helpers.size(), HELPER_COUNT); ++index)
        raid.strike(helpers[index], static_cast<int>(std::min<int64_t>(damage, raid.getHp())));
}

std::vector<Raid> findCalls(Call& call)
{
    // Offers aren't entered among the open calls, so the loop below doesn't add them a second
    // time.
    std::vector<Raid> calls = renewOffers(call);
    auto living = json::array();
    for (const std::string& id : openCalls(call).texts("ids")) {
        const Raid raid = Raid::find(call, id);
        if (!raid || raid.isOver(call.now))
            continue;
        // Kept before asking whether this player is called, since the list serves the others too.
        json::append(living, id);
        if (!raid.findMember(call.player.id) && isRaidOpen(call, raid.event) && isCalledTo(call, raid))
            calls.push_back(raid);
    }
    openCalls(call).set("ids", living);
    return calls;
}

}
