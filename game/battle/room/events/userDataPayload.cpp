/*
 * Packs the local player's name, level, bike, deck units and artifacts into one flat table, and
 * turns such a table back into a PhotonRemotePlayer. Writer and reader share the key constants and
 * the helpers that number keys, so a key changed there changes on both sides. Reading looks ids up
 * in the masters and skips what isn't found without giving up the rest. Units and artifacts are
 * packed from index 0, so their index may differ from the slot they were sent for.
 */
#include "game/battle/room/events/userDataPayload.h"

#include "game/battle/room/PhotonManager.h"
#include "game/battle/room/events/peerValues.h"
#include "game/battle/room/events/unitFields.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeParts.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/units/Artifact.h"

namespace korvan::userDataPayload {

using relay::Hashtable;

namespace {

constexpr char SKIN[] = "bikeSkinMasterId";

struct PartKeys {
    const char* masterId;
    const char* level;
};
constexpr PartKeys MAIN_PART{ "bikeMainPartsMasterId", "bikeMainPartsLevel" };
constexpr PartKeys SUB_PARTS[] = {
    { "bikeSubParts1MasterId", "bikeSubParts1Level" },
    { "bikeSubParts2MasterId", "bikeSubParts2Level" },
};

// The number is the deck position: position 2 gives unit_master_2, unit_level_2 and so on.
UnitKeys unitKeysAt(int position)
{
    const std::string number = std::to_string(position);
    return { .masterId = "unit_master_" + number,
        .level = "unit_level_" + number,
        .skillLevel = "unit_skill_level_" + number,
        .limitBreakRank = "unit_limit_break_rank_" + number,
        .abilityIds = "unit_ability_id_table_" + number,
        .abilityLevels = "unit_ability_level_table_" + number };
}

std::string deckPositionKeyAt(int position)
{
    return "unit_deck_pos_" + std::to_string(position);
}

std::string artifactKeyAt(int slot)
{
    return "af_master_" + std::to_string(slot);
}

// Both keys are put either way. Without a master the id goes out empty and the level as 0,
// whatever level was passed.
void putPart(Hashtable& payload, PartKeys keys, const auto& master, int level)
{
    payload.put(keys.masterId, master ? master->getId() : "");
    payload.put(keys.level, master ? level : 0);
}

void putBike(Hashtable& payload, const BikeBox* bike)
{
    const auto skin = bike ? bike->getBikeSkinMaster() : nullptr;
    payload.put(SKIN, skin ? skin->getId() : "");

    // A default-constructed part stands in for a missing one, so putPart needs no case for a null
    // bike or part.
    const BikeMainParts main = bike && bike->getBikeMainParts() ? *bike->getBikeMainParts() : BikeMainParts();
    putPart(payload, MAIN_PART, main.getBikeMainPartsMaster(), main.getLevel());

    for (size_t at = 0; at < std::size(SUB_PARTS); ++at) {
        // The list may be shorter than SUB_PARTS or hold a null, so both are checked before the
        // part is copied.
        const bool isFitted = bike && at < bike->getBikeSubPartsList().size() && bike->getBikeSubPartsList()[at];
        const BikeSubParts sub = isFitted ? *bike->getBikeSubPartsList()[at] : BikeSubParts();
        putPart(payload, SUB_PARTS[at], sub.getBikeSubPartsMaster(), sub.getLevel());
    }
}

void putDeck(Hashtable& payload, const Deck& deck)
{
    for (int position = 0; position < PhotonRemotePlayer::UNIT_SLOTS; ++position) {
        if (const auto unit = deck.getUnit(position)) {
            // The value repeats the number in the key because readUnits takes the position from
            // here. An empty position puts no keys at all.
            payload.put(deckPositionKeyAt(position), position);
            putUnit(payload, unitKeysAt(position), *unit);
        }
    }
    for (int slot = 0; slot < PhotonRemotePlayer::AF_SLOTS; ++slot) {
        if (const auto artifact = deck.getArtifact(slot))
            payload.put(artifactKeyAt(slot), artifact->getArtifactMasterId());
    }
}

// Null when Master lacks the id. The sent level is settled against the part's own maximum, so the
// master must be found first.
template <class Part, class Master>
std::shared_ptr<Part> readPart(const Hashtable& payload, PartKeys keys)
{
    const std::string& id = payload.getText(keys.masterId);
    const auto master = Master::get(id);
    return master ? Part::create(id, peer::level(payload.getInt(keys.level), master->getMaxLevel()), 1) : nullptr;
}

void readBike(PhotonRemotePlayer& player, const Hashtable& payload)
{
    // Without a known skin the player gets neither a skin id nor a bike, whatever parts were sent.
    const auto skin = BikeSkinMaster::get(payload.getText(SKIN));
    if (!skin)
        return;
    player.bikeSkinId = payload.getText(SKIN);

    std::vector<std::shared_ptr<BikeSubParts>> subParts;
    for (PartKeys keys : SUB_PARTS) {
        // An unknown sub part leaves no gap: if only the second is found, it becomes the first in
        // the list.
        if (auto part = readPart<BikeSubParts, BikeSubPartsMaster>(payload, keys))
            subParts.push_back(std::move(part));
    }
    // A bike needs its main part as well. Without one, bikeSkinId stays set but no bikeBox is
    // made.
    if (const auto main = readPart<BikeMainParts, BikeMainPartsMaster>(payload, MAIN_PART))
        player.bikeBox = BikeBox::create(skin, main, subParts);
}

void readUnits(PhotonRemotePlayer& player, const Hashtable& payload)
{
    int count = 0;
    // Three numbers are kept apart: at picks the keys, position is the place in the deck and count
    // the index in units. With units sent at 0 and 2 only, the second gets index 1 and keeps
    // position 2.
    for (int at = 0; at < PhotonRemotePlayer::UNIT_SLOTS; ++at) {
        const auto owned = readUnit(payload, unitKeysAt(at));
        const int position = peer::slot(payload.getInt(deckPositionKeyAt(at)), PhotonRemotePlayer::UNIT_SLOTS);
        if (!owned || position < 0)
            continue;

        const auto unit = std::make_shared<BikeUnit>(owned, count, position, false, true);
        unit->setPlayerNr(player.playerNr);
        player.units[count++] = unit;
        // The transformed form goes into a list of its own and uses up no index in units.
        if (const auto form = BikeUnit::createAfterTransformUnit(unit, true)) {
            form->setPlayerNr(player.playerNr);
            player.afterTransformationUnits.push_back(form);
            player.hasTransformableUnit = true;
        }
    }
}

// Without gaps, as the player's own battle counts them in all that it tells of them.
void readArtifacts(PhotonRemotePlayer& player, const Hashtable& payload)
{
    int count = 0;
    // A true from equip adds 1 and a false adds 0, so the next artifact goes right behind the last
    // one found. Known artifacts sent in slots 0 and 2 end up in 0 and 1. As count can't pass
    // slot, it stays below AF_SLOTS.
    for (int slot = 0; slot < PhotonRemotePlayer::AF_SLOTS; ++slot)
        count += equip(player, count, payload.getText(artifactKeyAt(slot)), false);
}

}

// The new artifact copies the player's number, so playerNr must be set before the call. It
// replaces what the slot held, and a slot out of range makes at() throw.
bool equip(PhotonRemotePlayer& player, int slot, const std::string& artifactMasterId, bool isGenerated)
{
    if (!ArtifactMaster::get(artifactMasterId))
        return false;
    const auto af = std::make_shared<BikeAf>(Artifact::create(artifactMasterId), slot);
    af->setPlayerNr(player.playerNr);
    af->setIsGenerateAf(isGenerated);
    player.afs.at(slot) = af;
    return true;
}

Hashtable write(bool isReadyOnRoom, bool isOrganizationOnRoom)
{
    const UserData& user = *UserData::getInstance();
    Hashtable payload{
        { "id", user.getID() }, { "name", user.getName() }, { "level", static_cast<int>(user.getLevel()) },
        { "isReadyOnRoom", isReadyOnRoom }, { "isOrganizationOnRoom", isOrganizationOnRoom },
        { "playerIndex", 0 }, // each receiver works it out
    };
    putBike(payload, user.getCurrentBikeBox().get());
    // The room's quest can decide which deck is sent. If the offer names no known quest, the
    // current deck goes out as it is.
    const auto quest = QuestMaster::get(PhotonManager::getInstance()->getRoomOffer().getText(RoomKeys::pRoomQuestKey));
    putDeck(payload, quest ? DeckInfoUtil::getDeckForQuest(*quest, user.getCurrentDeck()) : user.getCurrentDeck());
    return payload;
}

std::shared_ptr<PhotonRemotePlayer> read(int playerNr, const Hashtable& payload)
{
    auto player = std::make_shared<PhotonRemotePlayer>();
    // The number comes from the caller, not from the payload, and must be set before readUnits and
    // readArtifacts copy it into what they make.
    player->playerNr = playerNr;
    player->userId = peer::text(payload.getText("id"));
    player->name = peer::playerName(payload.getText("name"));
    // Zero or a negative level becomes 1.
    player->level = std::max(payload.getInt("level"), 1);
    player->isReadyOnRoom = payload.getBool("isReadyOnRoom");
    player->isOrganizationOnRoom = payload.getBool("isOrganizationOnRoom");
    readBike(*player, payload);
    readUnits(*player, payload);
    readArtifacts(*player, payload);
    return player;
}

}
