/*
 * Twelve rounds of hits from the game, as room master, and from two guests behind a disturbed line
 * must leave one shared total. In each round all three report the same damage, and each guest must
 * then hear 3 * 12 = 36 DAMAGE events, its own hits among them.
 */
#include "tests/battle/room/RoomGame.h"

#include "game/battle/room/events/DamageReport.h"
#include "tests/support/BadLine.h"

using namespace korvan;
using namespace std::chrono_literals;
using support::RelayPeer;
using support::SharedRoom;

class BadLine : public RoomGame {};

TEST_F(BadLine, TakesTheSameHpFromTheEnemyOfEachRider)
{
    constexpr int HITS = 12;
    constexpr int HP = 1'000'000;
    startBattle();
    enemy().setHp(HP);
    room.host();
    // The closure keeps its own count and answers true on calls 10, 20, 30 and so on.
    support::BadLine line(room.getPort(), 100ms, [packets = 0](auto) mutable { return ++packets % 10 == 0; });
    std::deque<RelayPeer> guests;
    for (const char* name : { "Ann", "Bo" }) {
        RelayPeer& guest = guests.emplace_back(line.getPort(), RelayPeer::APPLICATION, SharedRoom::VERSION);
        ASSERT_EQ(guest.join(game.getCurrentRoom()->getName()), relay::code::OK);
        guest.send(RoomEvent::USER_DATA, SharedRoom::describePlayer(name));
    }
    ASSERT_TRUE(room.waitUntil([&] { return game.getRemotePlayers().size() == guests.size(); }));

    int total = 0;
    for (int damage = 1; damage <= HITS; ++damage) {
        battle.dealsDamageToEnemy(damage, false, 0);
        battle.reportDamageToRoom({ .damage = damage });
        for (RelayPeer& guest : guests)
            guest.send(RoomEvent::DAMAGE_REQUEST, DamageReport{ .damage = damage }.write());
        // The game and two guests make three hits a round, so the total ends at 3 * (1 + ... + 12)
        // = 234.
        total += 3 * damage;
    }
    for (RelayPeer& guest : guests) {
        // The count must be met exactly: a hit lost or told twice fails here, before the sums are
        // compared.
        ASSERT_TRUE(room.waitUntil([&] { return guest.received(RoomEvent::DAMAGE).size() == 3 * HITS; }));
        int heard = 0;
        for (const auto& hit : guest.received(RoomEvent::DAMAGE))
            heard += DamageReport::read(hit).damage;
        EXPECT_EQ(heard, total);
    }
    EXPECT_EQ(enemy().getHp(), HP - total);
}
