#pragma once

#include "server/game/raids/Spots.h"
#include "tests/support/LocalServer.h"

namespace support {

// The sample's first boss as a raid of a player, who hasn't begun it yet.
inline void putRaid(LocalServer& server, const std::string& hostId, const std::string& raidId = "r1")
{
    server.game.act(hostId, [&](server::Call& call) {
        const server::Row record = call.store.open("raid", raidId);
        record.set("raid_id", raidId);
        record.set("host", hostId);
        record.set("raid_event_master_id", "10001");
        record.set("raid_spot_master_id", "1");
    });
}

// The same, won by its host alone, with the reward still to be collected.
inline void putWonRaid(LocalServer& server, const std::string& hostId, const std::string& raidId, int score)
{
    putRaid(server, hostId, raidId);
    server.game.act(hostId, [&](server::Call& call) {
        const server::Raid raid = server::Raid::get(call, raidId);
        raid.begin(call.now);
        raid.strike(raid.join(call.player), raid.getHp());
        raid.findMember(hostId).set("score", score);
        server::getRaidNotes(call.player).append("joined", raidId);
    });
}

}
