/*
 * Opens rooms on the relay as other players and takes the game's player through the lobby into
 * them. open creates a room with peers of its own, enterLobby brings up the matching scene, and
 * join or openRoom leads into a room. Each step waits for a sign of the next screen and then
 * settles, so that the next tap finds it ready.
 */
#include "tests/support/LobbyScreen.h"

#include "game/battle/rules/QuestStart.h"
#include "game/screens/decks/UnitOrganizationTopScene.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"

namespace support {

using namespace korvan;
using Key = RoomKeys;

LobbyScreen::LobbyScreen(engine::Size display)
    : OnlineScreen(display, "veteran")
{
    // With the lobby's tutorial story marked as read, it doesn't come up in front of the rooms.
    UserSettings::setReadMultiPlayLobbyTutorialNovel("t_multi_roomselect_00");
}

// The name's first line carries the number, so that a test can tell the rows apart: offer "7"
// reads "Host 7".
relay::Hashtable LobbyScreen::describe(const Offer& offer)
{
    return {
        { Key::pRoomUserIdKey, offer.hostId },
        { Key::pRoomMasterNameKey, "Host " + offer.number + "\nand much more" },
        { Key::pRoomUserRankKey, 12 },
        { Key::pRoomScenarioKey, "2" },
        { Key::pRoomChapterKey, "2" },
        { Key::pRoomSectionKey, "2001" },
        { Key::pRoomQuestKey, offer.questId },
        { Key::pRoomDifficultyKey, offer.difficulty },
        { Key::pRoomMessageIdKey, offer.messageId },
        { Key::pRoomIsPublicKey, offer.isPublic },
        { Key::pRoomIsAssistBonusKey, offer.hasBonus },
        { Key::pRoomUnitMasterIdKey, offer.leader },
        { Key::pRoomUnitLevelKey, 20 },
        { Key::pRoomUnitSkillLevelKey, 1 },
    };
}

RelayPeer& LobbyScreen::open(const Offer& offer)
{
    relay::RoomOptions options{ .maxPlayers = offer.seats, .properties = describe(offer) };
    // Lists every property, so that the lobby can see them without joining. The keys must be
    // strings, or std::get throws.
    for (const auto& property : options.properties.getEntries())
        options.listedKeys.push_back(std::get<std::string>(property.key));
    RelayPeer& host = room.connectPeer();
    EXPECT_EQ(host.create(offer.number, options), relay::code::OK);
    // The host is the first rider, so the count starts at 1: three riders mean two more peers, and
    // one means none.
    for (int rider = 1; rider < offer.riders; ++rider)
        EXPECT_EQ(room.connectPeer().join(offer.number), relay::code::OK);
    return host;
}

void LobbyScreen::enterLobby(const RoomWish& wish)
{
    engine::Director::getInstance().pushScene(MultiplayMatchingScene::create(token(), wish));
    EXPECT_TRUE(waitUntil([this] { return room.game.getState() == PhotonState::IN_LOBBY; }));
    settle();
}

// The id must belong to a quest that QuestStart knows, because the result is dereferenced.
QuestChoice LobbyScreen::chooseQuest(const std::string& id)
{
    return *QuestStart::of(id);
}

void LobbyScreen::openRoom()
{
    tapText("Open a room");
    EXPECT_TRUE(waitForText("Call for riders"));
    settle();
    tapText("Call for riders");
    EXPECT_TRUE(waitForText("Leave"));
    settle();
}

void LobbyScreen::join(const std::string& rowText, RelayPeer& host)
{
    EXPECT_TRUE(tapText(rowText));
    // The host's peer takes in its events through service, so the wait calls it on each check. The
    // host answers only once the player's own data has come, which shows that the player is in the
    // room.
    EXPECT_TRUE(waitUntil([&] {
        host.client.service();
        return !host.received(RoomEvent::USER_DATA).empty();
    }));
    host.send(RoomEvent::USER_DATA, SharedRoom::describePlayer("Host"));
    EXPECT_TRUE(waitForText("Leave"));
    settle();
}

void LobbyScreen::openDeckEditor()
{
    tapText("Edit decks");
    EXPECT_TRUE(waitUntil(engine::runningSceneAs<UnitOrganizationTopScene>));
    settle();
}

}
