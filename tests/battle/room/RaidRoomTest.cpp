/*
 * Plays a raid battle over a shared room and checks that the boss, its debuffs and the scores
 * outlive the players who made them. What must last is kept in the room's properties, so a test
 * changes the battle and then reads those properties back, or lets a newcomer read them. The tests
 * of a lost connection begin with a cut relay, answer the dialogs that follow and check where the
 * ride goes on. Its state then comes from a room that another peer holds or from the scripted
 * answer of "raid/battle/status".
 */
#include "tests/battle/room/RoomGame.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/base/StringResource.h"
#include "game/battle/room/raid/raidProperties.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/hits/enemySkillRules.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/screens/raid/RaidEventScene.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/HeldAnswer.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using enum RoomEvent;
using relay::Hashtable;
using support::RelayPeer;
using testing::ElementsAre;

class RaidRoom : public RoomGame {
protected:
    RaidRoom()
    {
        // The quest member is initialised before this body runs, so the limit is laid over a
        // battle that has already been set up.
        battle.setRaidLimitUnixTime(now() + 100);
        UserSettings::setLastAccessedRaidEvent("10001");
    }

    // Reads the raw "bo" table, so debuffs that have run out still show here, while
    // getRoomPropertyEnemyData leaves them out.
    std::vector<std::string> listedDebuffs() const
    {
        std::vector<std::string> ids;
        for (const RaidDebuff& debuff : raidProperties::readDebuffs(game.getRoomProperty().getTable("bo")))
            ids.push_back(debuff.skillComponentId);
        return ids;
    }

    void loseRoom()
    {
        // Hosting connects, and a connect forgets the callbacks, so listen has to come after it.
        // The relay is started again at once, which gives the way back something to reach while
        // the battle is already waiting.
        room.hostRaid(quest);
        listen();
        room.loseRelay();
        room.restartRelay();
        EXPECT_TRUE(battle.getWaitingReconnect());
    }

    void setStatus(int hp)
    {
        // Doubled braces stand for single ones in fmt::format. The answer below is joined with
        // plus signs instead, so its braces are written once.
        const std::string debuff =
            fmt::format(R"({{ "skill_component_id": "9002", "skill_level": 1, "start_time": {} }})", now());
        screen.server.script("raid/battle/status",
            support::fault::answer(R"({ "raid": { "enemy_hp": )" + std::to_string(hp) + R"(, "enemy_debuff_list": [)"
                + debuff + R"(],
                "enemy_debuff_hit_count_list": { "x": { "debuff_skill_component_type": 4005, "debuff_hit_count": 2 } },
                "raid_score_list": [{ "user_id": ")"
                + ownId() + R"(", "user_name": "Rider", "score": 900 }] } })"));
    }

    bool comesToShow(const std::string& textKey) { return screen.waitForText(tableText(textKey)); }
    bool resumes()
    {
        return screen.waitUntil([&] { return !battle.getWaitingReconnect(); });
    }

    std::shared_ptr<BikeQuest> quest = startBattle(true);
};

}

TEST_F(RaidRoom, IsHiddenAndKeepsTheBossAndEveryScoreForLatecomers)
{
    game.setIsRaid(true);
    room.connectGame();
    // Nobody has made the raid room yet, so this join has to end in "notFound" and not in the
    // general failure.
    game.joinRaidRoom(noting("joined"), noting("failed"), noting("notFound"), RAID_ID);
    ASSERT_TRUE(room.waitUntil([&] { return heard() == "notFound"; }));

    room.hostRaid(quest);
    const int fullHp = enemy().getMaxHp();
    EXPECT_EQ(game.getRoomPropertyEnemyData().hp, fullHp);
    EXPECT_FALSE(game.getCurrentRoom()->getIsVisible());
    RelayPeer& bob = room.addPeer("Bob");
    listen();

    battle.dealsDamageToEnemy(10, false, 0);
    battle.setRaidScore(11);
    battle.reportDamageToRoom({ .damage = 10 });
    // Bob's 20 damage comes on top of the 10 dealt here, and the heal below gives 5 back: 10 + 20
    // - 5 leaves the boss 25 short of full.
    bob.send(DAMAGE_REQUEST,
        { { "ai", 20 }, { "ad", battle.getBattleCount() }, { "bx", "b" }, { "by", "Bob" }, { "bz", 22 } }, 1);
    bob.send(HEAL_REQUEST, { { "al", 5 }, { "cf", battle.getPhaseNum() } }, 1);
    room.settle();

    // Cat enters after all the blows, so what she sees comes from the room's properties and not
    // from events she has missed.
    const Hashtable& seen = room.addPeer("Cat").getRoom().getCustomProperties();
    EXPECT_EQ(seen.getInt("bn"), fullHp - 25);
    EXPECT_EQ(raidProperties::readPlayers(seen),
        (RaidScoreMap{ { "b", { "b", "Bob", 22 } }, { ownId(), { ownId(), "Rider", 11 } } }));
    EXPECT_EQ(heard(), "");
    EXPECT_TRUE(bob.received(USER_DATA).empty());

    // The enemy's own heal must reach the room as well: 25 missing less 15 healed leaves 10.
    support::Masters::put("enemy_skill", R"([{ "id": "9004", "type": "heal_fix", "value": 15 }])");
    enemySkillRules::healBySkill(*BikeBattleAction::createEnemyChangeHpPhase(battle.getCurrentEnemy(), "9004"));
    EXPECT_EQ(game.getRoomPropertyEnemyData().hp, fullHp - 10);
}

TEST_F(RaidRoom, ForgetsTimedDebuffsThatHaveRunOutButNeverPermanentOnes)
{
    room.hostRaid(quest);
    // A delay lasts 10 seconds at level 1, so the one begun 10 seconds ago is over and the one
    // begun 4 seconds ago has 6 left. Level 7 has no row in the level table, so that entry does
    // not count as running although it starts now. With the permanent one, two remain.
    const RaidDebuff old[] = { { FOR_EVER, 1, now() - 50 }, { DELAY, 1, now() - 10 }, { DELAY, 1, now() - 4 },
        { DELAY, 7, now() } };
    game.mergeRoomProperty({ { "bo", Hashtable::listOf(old, raidProperties::writeDebuff) } });
    const auto running = game.getRoomPropertyEnemyData().debuffs;
    ASSERT_EQ(running.size(), 2u);
    EXPECT_EQ(running[1]->getExpiration(), 6);

    // Each call sends the same component type whatever its id, so the three calls below add up to
    // a hit count of 3.
    const auto lay = [&](const char* id, SkillPeriodType period) {
        game.sendRaidDebuff(-1, -1, id, 1, SkillComponentType::DEBUFF_SLOW, period, 0, 0, "");
    };
    // A debuff counted in actions raises the hit count but is not listed.
    lay("105", SkillPeriodType::ACTION);
    lay(FOR_EVER, SkillPeriodType::FOREVER);
    EXPECT_THAT(listedDebuffs(), ElementsAre(FOR_EVER, DELAY, DELAY, DELAY, FOR_EVER));
    // Laying a timed debuff clears the list, which the permanent one before it did not do. The
    // run-out delay and the one of level 7 go, the delay with 6 seconds left stays, and the new
    // one is put at the end.
    lay(DELAY, SkillPeriodType::SECOND);
    EXPECT_THAT(listedDebuffs(), ElementsAre(FOR_EVER, DELAY, FOR_EVER, DELAY));
    EXPECT_EQ(game.getRoomPropertyEnemyData().debuffHitCounts.at(SkillComponentType::DEBUFF_SLOW).count, 3);
}

TEST_F(RaidRoom, IsJoinedAgainAfterALostConnection)
{
    // Bob's room below lists no debuffs, so this buff has to be gone after the return. It shows
    // that the room's word replaces the local state instead of being added to it.
    enemy().addBuff(RaidDebuff{ DELAY, 1 }.createBuff());
    loseRoom();
    RelayPeer& bob = room.connectPeer();
    // Bob holds a room of the same raid id, so the player can join it again and need not create
    // one. It carries an hp of 42 and this player's score of 7.
    bob.create(
        RAID_ID, { .properties = raidProperties::write({ .hp = 42 }, { { ownId(), { ownId(), "Rider", 7 } } }) });
    ASSERT_TRUE(comesToShow("dialog_reconnect_raid"));
    screen.settle();
    screen.savePicture("raid-reconnect");
    // The dialog has to outlast the back key, because it is answered further down.
    screen.back();
    const auto played = [&] {
        // The time limit less the seconds still left, so 100 seconds to go count as the limit
        // minus 100. The clock runs on during the test, so the result is held between one reading
        // before the return and one after it.
        return quest->getRaidEnemyMaster()->getBattleTimeLimit() + now() - battle.getRaidLimitUnixTime();
    };
    const int playedBefore = played();
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "Yes"));
    ASSERT_TRUE(resumes());

    EXPECT_EQ(enemy().getHp(), 42);
    EXPECT_FALSE(enemy().haveBuff(SkillComponentType::DEBUFF_DELAY));
    EXPECT_EQ(battle.getRaidScore(), 7);
    EXPECT_EQ(game.getState(), PhotonState::IN_BATTLE);
    EXPECT_THAT(battle.getTotalPlayRaidLimitTime(), testing::AllOf(testing::Ge(playedBefore), testing::Le(played())));
    screen.settle();
    EXPECT_FALSE(engine::runningScene()->getChildByTag(1046));

    // The callbacks that loseRoom installed still hear the peers after the return.
    bob.send(RAID_ACTIVITY, { { "ca", "hello" } });
    room.settle();
    EXPECT_EQ(heard(), "raid(hello,0)");
}

TEST_F(RaidRoom, IsCreatedAgainFromTheGameServersWordAfterARetry)
{
    loseRoom();
    // No peer holds the room this time, so the way back depends on this status. Its failure must
    // lead to the retry dialog, and a yes there leads back to the first question, which is then
    // answered again.
    screen.server.script("raid/battle/status", support::fault::error(10100102));
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "Yes"));
    ASSERT_TRUE(comesToShow("dialog_failed_reconnect_and_retry"));
    screen.server.behave();
    setStatus(64);
    ASSERT_TRUE(screen.answer("dialog_failed_reconnect_and_retry", "Yes"));
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "Yes"));
    ASSERT_TRUE(resumes());

    // Being master shows that the room was created anew and not joined.
    EXPECT_TRUE(game.isRoomMaster());
    EXPECT_EQ(enemy().getHp(), 64);
    EXPECT_EQ(enemy().getDebuffHitCount(SkillComponentType::DEBUFF_DELAY), 2);
    EXPECT_THAT(listedDebuffs(), ElementsAre(FOR_EVER));
    EXPECT_EQ(battle.getRaidScore(), 900);
}

TEST_F(RaidRoom, IsReachedAgainOnceNewDataIsThere)
{
    loseRoom();
    screen.server.script("raid/battle/status", support::fault::error(10100205));
    // Stands in for the update: it makes the two versions equal, lets the server answer properly
    // and puts a new scene on top. The finish is queued and not called on the spot, so it runs
    // after this function has returned.
    openers::pushMasterDataUpdate = [this](bool, std::function<void()> onFinished) {
        AppDataVersion::setResponseMasterDataVersion(AppDataVersion::getMasterDataVersion());
        screen.server.behave();
        setStatus(64);
        engine::Director::getInstance().pushScene(SceneBase::create());
        engine::mainQueue().async(onFinished);
    };
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "Yes"));
    ASSERT_TRUE(comesToShow("dialog_failed_reconnect_and_retry"));
    // The version is raised once the retry dialog is up, so that the yes below finds newer data
    // waiting. No second reconnect question is answered here, unlike after a plain retry: the ride
    // resumes once the update has finished.
    AppDataVersion::setResponseMasterDataVersion(AppDataVersion::getMasterDataVersion() + 1);
    ASSERT_TRUE(screen.answer("dialog_failed_reconnect_and_retry", "Yes"));
    EXPECT_TRUE(resumes());
}

TEST_F(RaidRoom, IsNoLongerMissedOnceThePlayerHasLeftTheRide)
{
    loseRoom();
    // The failing answer is held back until the player has opened another scene. Let go then, it
    // must not raise a dialog over that scene.
    support::HeldAnswer answer(screen.server, "raid/battle/status", support::fault::error(10100102));
    ASSERT_TRUE(comesToShow("dialog_reconnect_raid"));
    screen.settle();
    ASSERT_TRUE(screen.tapText("Yes"));
    ASSERT_TRUE(screen.waitUntil([&] { return answer.isAsked(); }));
    screen.open(SceneBase::create());
    answer.letGo();
    screen.settle();
    EXPECT_FALSE(screen.findFront<AbsDialog>());
}

TEST_F(RaidRoom, IsLeftBeforeItIsCreatedAgainWhenItHasNoProperties)
{
    loseRoom();
    RelayPeer& bob = room.connectPeer();
    // The room exists but holds no properties, so the state has to come from the game server,
    // whose hp of 0 says that the raid is over.
    bob.create(RAID_ID);
    setStatus(0);
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "Yes"));
    ASSERT_TRUE(comesToShow("dialog_already_finished_raid"));
    // The player had joined as number 2 and must leave again, with Bob still master. The news
    // travels over the relay, hence the wait.
    EXPECT_TRUE(room.waitUntil([&] { return bob.trail.back() == "left 2, master 1"; }));
    ASSERT_TRUE(screen.answer("dialog_already_finished_raid"));
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<RaidEventScene>));
}

TEST_F(RaidRoom, EndsAtTheEventWhenTheTimeIsOverAndAtHomeWhenGivenUp)
{
    // No time is left although the scripted boss still has 64 hp, so the clock alone must end the
    // ride.
    battle.setRaidLimitUnixTime(now());
    setStatus(64);
    loseRoom();
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "Yes"));
    ASSERT_TRUE(comesToShow("dialog_already_finished_battle_time"));
    ASSERT_TRUE(screen.answer("dialog_already_finished_battle_time"));
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<RaidEventScene>));

    loseRoom();
    ASSERT_TRUE(screen.answer("dialog_reconnect_raid", "No"));
    EXPECT_EQ(heard(), "returnToHome");
}
