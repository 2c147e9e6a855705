/*
 * Gathers what a card of the room shows into one plain value, whatever the source. The local
 * player comes from the user data, the deck for the quest and the state of the room, another
 * player from what the network brought, and the two of the practice room from fixed parties. All
 * four leave empty places null, and addAssets, which names the files that the card's pictures
 * need, relies on that.
 */
#include "game/screens/multiplayer/room/SeatedPlayer.h"

#include "game/base/translated.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeNode.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/owned/Unit2.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

namespace {

using Party = std::array<const char*, 5>;
constexpr Party LEARNERS_UNITS = { "89", "6", "16", "26", "31" };
constexpr Party TEACHERS_UNITS = { "2077", "1941", "7", "1951", "42" };
constexpr char TEACHERS_NAME[] = "協力者";
constexpr int TEACHERS_LEVEL = 15;

// Both players of the lesson start with the local player's name, level and bike. The teacher then
// gets a name and a level of its own, but keeps the bike.
SeatedPlayer makeForLesson(const Party& party, const QuestMaster& quest)
{
    SeatedPlayer player{ .name = UserData::getInstance()->getName(),
        .level = static_cast<int>(UserData::getInstance()->getLevel()),
        .bike = BikeNode::chooseSkin(&quest),
        .canBeLookedAt = false };
    for (size_t place = 0; place < party.size(); ++place)
        player.units[place] = std::make_shared<Unit2>(party[place], 1, 1, 0);
    return player;
}

}

SeatedPlayer SeatedPlayer::local(const QuestMaster& quest)
{
    const auto* room = PhotonManager::getInstance();
    // The master of the room never appears as ready here. A guest who is ready can't edit the deck
    // until that is taken back, so the others don't wait for a party that still changes.
    const bool isReadyGuest = room->getIsReadyOnRoom() && !room->isRoomMaster();
    const Deck deck = DeckInfoUtil::getDeckForQuest(quest, UserData::getInstance()->getCurrentDeck());
    SeatedPlayer player{ .name = UserData::getInstance()->getName(),
        .level = static_cast<int>(UserData::getInstance()->getLevel()),
        .bike = BikeNode::chooseSkin(&quest),
        .isReady = isReadyGuest,
        .canEditDeck = !isReadyGuest && !quest.hasFixedParty() };
    // Units and artifacts are copied slot by slot, so the card keeps the order of the deck.
    for (int slot = 0; slot < std::ssize(player.units); ++slot)
        player.units[slot] = deck.getUnit(slot);
    for (int slot = 0; slot < std::ssize(player.artifacts); ++slot)
        player.artifacts[slot] = deck.getArtifact(slot);
    return player;
}

SeatedPlayer SeatedPlayer::remote(const PhotonRemotePlayer& other, const QuestMaster& quest)
{
    const std::string fixedBike = quest.getFixedBikeSkinMasterId(); // for everybody
    // A bike that the quest prescribes wins over the rider's own. If both ids are empty, the bike
    // stays null and the master isn't asked.
    const std::string bike = fixedBike.empty() ? other.bikeSkinId : fixedBike;
    // A player who is still organizing doesn't count as ready, even if the ready flag is set, so
    // the card never has to show both.
    SeatedPlayer player{ .name = other.name,
        .level = other.level,
        .bike = bike.empty() ? nullptr : BikeSkinMaster::get(bike),
        .isRemote = true,
        .isReady = other.isReadyOnRoom && !other.isOrganizationOnRoom,
        .isOrganizing = other.isOrganizationOnRoom };
    // A unit says itself where it belongs, so its place in the list doesn't matter: one with index
    // 3 goes to units[3] even if it comes first. An index of -1 or 5 lies outside the five places
    // and is skipped.
    for (const auto& unit : other.units) {
        if (unit && unit->getDeckPosIndex() >= 0 && unit->getDeckPosIndex() < std::ssize(player.units))
            player.units[unit->getDeckPosIndex()] = unit->getUnit();
    }
    // Artifacts carry no index that is used here. Their slot in the list is their slot on the
    // card.
    for (int slot = 0; slot < std::ssize(player.artifacts); ++slot)
        player.artifacts[slot] = other.afs[slot] ? other.afs[slot]->getAf() : nullptr;
    return player;
}

SeatedPlayer SeatedPlayer::learner(const QuestMaster& quest)
{
    SeatedPlayer player = makeForLesson(LEARNERS_UNITS, quest);
    player.canEditDeck = true;
    return player;
}

SeatedPlayer SeatedPlayer::teacher(const QuestMaster& quest)
{
    SeatedPlayer player = makeForLesson(TEACHERS_UNITS, quest);
    player.name = translated(TEACHERS_NAME);
    player.level = TEACHERS_LEVEL;
    // Nobody sits behind the teacher to press a button, so it is ready from the start.
    player.isRemote = player.isReady = true;
    return player;
}

void SeatedPlayer::addAssets(AssetNames& files) const
{
    for (const auto& unit : units) {
        if (unit)
            UnitNode::getRequiredContentAssets(files, unit);
    }
    for (const auto& artifact : artifacts) {
        if (artifact)
            ArtifactNode::getRequiredContentAssets(files, artifact);
    }
    // The plain bike is null and has no files to add here.
    if (bike)
        BikeDisplayNode::getRequiredContentAssets(files, bike);
}

}
