/*
 * Checks how stories behave around a ride: how loud the music is once one has ended, and what a
 * slow reader does to a shared room. The fixture joins a screen that plays stories with a quest
 * whose story ids each case supplies. A case sets up the run first and then plays "test", since
 * the volume at its end depends on the story that the run has next.
 */
#include "tests/screens/story/Reading.h"

#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/SharedRoom.h"

using namespace korvan;

namespace {

struct QuestStory : testing::Test, Reading {
    // A run of two battles with these stories, standing before its first enemy.
    void ride(const std::string& stories)
    {
        support::Masters::put("quest_novel", R"([{ "id": "10604", )" + stories + "}]");
        const JsonPtr answer =
            support::parseJson(R"({ "enemy_list": [{ "enemy_master_id": "6" }, { "enemy_master_id": "9" }] })");
        const auto quest = BikeQuest::create(
            { .questMaster = QuestMaster::get("10604"), .scenarioMaster = ScenarioMaster::get("11") }, answer.get());
        BikeState& battle = *BikeState::getInstance();
        ASSERT_TRUE(battle.initializeQuest(quest, false) && battle.prepareNextBattle(false));
    }
};

}

TEST_F(QuestStory, TheMusicStaysLowWhenTheNextOneIsVoicedToo)
{
    // A volume of 0.6 means that the music stays low for a voiced story to come. In the third case
    // the mute story of the first battle counts as the next one, although `novel_id_2` is voiced;
    // in the fifth nothing follows the story after the quest, so the music returns to 1.
    const struct {
        const char* stories;
        float volumeAfter;
    } CASES[] = {
        { R"("before_novel_id": "test", "novel_id_2": "mute")", 1 },
        { R"("before_novel_id": "test", "novel_id_2": "voiced")", 0.6f },
        { R"("before_novel_id": "test", "novel_id_2": "voiced",
             "battle_values": [{ "battle_number": 0, "after_enemy_appearance_novel_id": "mute" }])",
            1 },
        { R"("novel_id_2": "test",
             "battle_values": [{ "battle_number": 0, "after_enemy_appearance_novel_id": "voiced" }])",
            0.6f },
        { R"("after_novel_id": "test", "novel_id_2": "voiced")", 1 },
        { R"("battle_values": [{ "battle_number": 0, "after_battle_novel_id": "test" },
                               { "battle_number": 1, "after_enemy_appearance_novel_id": "voiced" }])",
            0.6f },
    };
    device.put(UserData::TYPE_UNIT, "u", R"({ "a": "u", "g": "1", "b": 1, "c": 1 })");
    device.put(UserData::TYPE_DECK, support::Device::PLAYER_ID, R"({ "deck1": { "leader": "u" } })");
    device.signIn(R"({ "current_deck_id": "deck1" })");
    write(" scene enemy voiced\n  music none 3");
    write(" scene enemy voiced\n  wait", "voiced");
    write(" scene enemy\n  wait", "mute");

    const BgmEngine& music = *BgmEngine::getInstance();
    // Played once before any ride, the story starts the music, and the wait for volume 1 gives the
    // first case a full level to start from.
    start();
    ASSERT_TRUE(waitUntil([&] { return runFrame(0.1f), isOver() && music.getVolume() == 1; }));
    for (const auto& [stories, volumeAfter] : CASES) {
        ride(stories);
        start();
        wait(4);
        EXPECT_TRUE(isOver());
        EXPECT_NEAR(music.getVolume(), volumeAfter, 0.01) << stories;
    }
}

TEST_F(QuestStory, AReaderWhoKeepsARoomWaitingForHalfAMinuteRidesOnAlone)
{
    support::SharedRoom room;
    room.host();
    room.addPeer("Ann");
    room.game.setState(PhotonState::QUEST_STARTING);
    std::vector<TopInfoType> notices;
    room.game.callbacks.onTopInfo = [&](int, TopInfoType type) { notices.push_back(type); };
    const auto idle = [this](int seconds) {
        while (seconds-- > 0)
            runFrame(1);
    };

    write(" scene enemy\n  left \"One\"\n  left \"Two\"");
    // Without fading buttons a tap goes straight to the line instead of waking them.
    start()->setEnableFadeoutButton(false);
    // The tap starts the half minute anew: 28 and 28 seconds make 56 in all, but only 28 since the
    // tap. Three more make 31, and the player leaves the room with one notice, while the story can
    // still be read to its end.
    idle(28);
    tap(ANYWHERE);
    idle(28);
    EXPECT_TRUE(shows("Two") && room.game.isInRoom());

    idle(3);
    EXPECT_FALSE(room.game.isInRoom());
    EXPECT_EQ(notices, std::vector{ TopInfoType::CONNECTION_ERROR });
    tap(ANYWHERE);
    idle(2);
    EXPECT_EQ(statuses, "CF");
}
