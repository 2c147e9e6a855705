/*
 * Shows the HUD to a player who shares a room. Simulated peers join a SharedRoom and send their
 * party's state, while balloons, stamps and notices are fed straight into the room's callbacks;
 * the tests then read the panels of the other players. Peers join before the HUD opens, and what
 * they send needs room.settle() before it can be seen. The last test does without the HUD and
 * checks the plain list of players alone.
 */
#include "tests/support/HudStage.h"

#include "game/battle/hud/BikeMultiplayLayer.h"
#include "game/battle/hud/BikeRemotePlayerNode.h"
#include "game/battle/room/PhotonRemotePlayer.h"
#include "game/master/skills/SkillMaster.h"
#include "tests/support/SharedRoom.h"

using namespace engine;
using namespace korvan;

namespace {

enum Tag { LOWER_PANEL = 111, UPPER_PANEL = 112, FIRST_STAMP = 122, STAMP_BUTTON = 126, SKILLS = 187 };

class HudInARoom : public testing::TestWithParam<Size>, public support::HudStage {
protected:
    HudInARoom()
        : HudStage(GetParam())
    {
    }

    support::SharedRoom room;
};

RemotePlayerBuffInfo buffOf(SkillComponentType type)
{
    return { .enemySkillType = 9999, .skillComponentType = static_cast<int>(type), .isAvailable = true };
}

}

INSTANTIATE_TEST_SUITE_P(Displays, HudInARoom, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

TEST_P(HudInARoom, ShowsTwoOthersUntilTheyLeave)
{
    room.host();
    support::RelayPeer& ann = room.addPeer("Ann");
    // Both peers are in the room before open(), so the HUD finds them when it is built.
    support::RelayPeer& bo = room.addPeer("Bo", { "11", "12", "13" });
    open({ .isMultiplay = true });
    room.sendParty(ann,
        { .hp = 1800,
            .maxHp = 4000,
            .limitedMaxHp = 4000,
            .chainCount = 24,
            .totalDamage = 73310,
            .buffs = { buffOf(SkillComponentType::BUFF_ATTACK), buffOf(SkillComponentType::BUFF_AGILITY) } });
    room.sendParty(bo, { .hp = 2100, .maxHp = 3000, .limitedMaxHp = 2400, .chainCount = 7 });
    room.settle();
    wait(1.2f);
    EXPECT_TRUE(shows("1800"));
    ASSERT_EQ(hud->getRemotePlayerNodes().size(), 2u);
    BikeRemotePlayerNode* annsPanel = hud->getRemotePlayerNodes()[0];
    // The panels follow the order of joining: Ann came first and gets the upper one.
    EXPECT_EQ(annsPanel->getParent(), part(UPPER_PANEL));
    EXPECT_EQ(hud->getRemotePlayerNodes()[1]->getParent(), part(LOWER_PANEL));

    const int annsNr = annsPanel->getPlayerNr();
    const auto skill = room.game.getRemotePlayer(annsNr)->getBikeUnit(1)->getSkill();
    const std::string skillName = skill->getName();
    room.game.callbacks.onBaloonInfo(annsNr, -1, 2, "", false, true, false, false); // she has no artifact
    room.game.callbacks.onBaloonInfo(annsNr, 1, -1, skill->getID(), false, true, false, false);
    room.game.callbacks.onStampOnBikeScene("2", 3, hud->getRemotePlayerNodes()[1]->getPlayerNr());
    room.game.callbacks.onTopInfo(annsNr, TopInfoType::CONTINUE);
    hit({ .position = hud->getMultiplayRemotePlayerDamagePoint(2), .damage = 4120, .playerIndex = 2, .unitIndex = 0 });
    effects->playRecoverLabel({ 620, 330 }, 480, "安妮", annsNr, 1);
    tap(part(STAMP_BUTTON));
    wait(0.45f);
    EXPECT_TRUE(shows(skillName));
    EXPECT_TRUE(shows("Ann rides on"));
    savePicture("hud-room");

    // A stamp tapped here has to travel through the room and reach Ann exactly once.
    tap(part(FIRST_STAMP));
    room.settle();
    EXPECT_EQ(ann.received(RoomEvent::STAMP_ON_BIKE_SCENE).size(), 1u);
    wait(5);
    EXPECT_FALSE(shows(skillName));

    // The damage totals show only while the button is held. 73310 is what Ann sent with her party.
    press(centerOf(*part(SKILLS)));
    step();
    EXPECT_TRUE(shows("73310"));
    savePicture("hud-room-skills");
    release();
    EXPECT_FALSE(shows("73310"));
    EXPECT_EQ(touchesOnTheRoad, 0);

    ann.client.disconnect();
    bo.client.disconnect();
    ASSERT_TRUE(room.waitUntil([this] { return room.game.getRemotePlayers().empty(); }));
    step();
    // The panel is hidden and not removed, which is why the pointer taken at the start can still
    // be asked.
    EXPECT_FALSE(annsPanel->isVisible());
    EXPECT_FALSE(part(STAMP_BUTTON)->isVisible());
}

TEST_P(HudInARoom, ALockLeavesTheChainItsIcon)
{
    enum { CHAIN_ICON = 149, CHAIN_LOCK = 208, CHAIN = 218 };
    open({ .units = { "1", "2" }, .isMultiplay = true }); // a soul gauge would take the icon's place
    state.addBuff(makeBuff(EnemySkillType::CHAIN_LOCK));
    step();
    // The lock must come on top of the icon and not replace it.
    for (const int tag : { CHAIN_LOCK, CHAIN_ICON })
        EXPECT_TRUE(part(CHAIN)->getChildByTag(tag)->isVisible()) << tag;
}

// The partner has no peer behind it: its chain copies the player's own after a delay. It still
// reads 0 after 0.9 seconds and has become 8 by 2.1 seconds.
TEST_P(HudInARoom, TheTutorialsPartnerEchoesTheChainALittleLater)
{
    open({ .questId = "70001", .isMultiplay = true });
    ASSERT_EQ(hud->getRemotePlayerNodes().size(), 1u);
    const auto partnersChain = [this] { return find({ 35, 2 }, hud->getRemotePlayerNodes()[0])->getReadableText(); };
    state.setChain(8);
    wait(0.9f);
    EXPECT_EQ(partnersChain(), "0");
    wait(1.2f);
    EXPECT_EQ(partnersChain(), "8");

    constexpr int GREY_COVER = 11;
    // Far below zero whatever the maximum is. The wait is as long as the chain's echo needed, so a
    // copied defeat would have shown by then.
    state.setHp(-1e6f);
    wait(2.1f);
    EXPECT_FALSE(find({ GREY_COVER }, hud->getRemotePlayerNodes()[0])->isVisible()) << "the player's own loss";
}

TEST_P(HudInARoom, ARaidCountsItsTimeAndOutlivesNoNotice)
{
    startRun({ .isRaid = true });
    // open() is split up here because the room needs the run's quest before the HUD is built.
    room.hostRaid(state.getQuest());
    showHud();
    state.setRaidScore(128400);
    room.game.callbacks.onRaidTopInfo("Ann has joined the fight", TopInfoTypeRaid::ACTIVITY);
    wait(0.3f);
    EXPECT_TRUE(shows("128400"));
    EXPECT_TRUE(shows("Ann has joined"));
    savePicture("hud-raid");
    // Far more time than the raid allows, so the clock must stop at zero and not run negative.
    state.setTotalPlayRaidLimitTime(1e6);
    step();
    EXPECT_TRUE(shows("00:00"));

    // With the HUD gone, a late notice must find no listener that still points at it. There is
    // nothing to expect afterwards; getting through the call is the test.
    runningScene()->removeAllChildren();
    step();
    room.game.callbacks.onRaidTopInfo("Too late", TopInfoTypeRaid::DEBUFF);
}

TEST(BikeMultiplayLayer, KeepsEachRowWithItsPlayer)
{
    support::Screen screen;
    support::SharedRoom room;
    room.host();
    support::RelayPeer& ann = room.addPeer("Ann");
    support::RelayPeer& bo = room.addPeer("Bo");
    const auto layer = screen.add(BikeMultiplayLayer::create(screen.token()));
    // Ann leaves after the layer was made with both peers, which leaves a gap in front of Bo.
    ann.client.disconnect();
    room.sendParty(bo, { .hp = 2100, .maxHp = 3000, .limitedMaxHp = 3000, .chainCount = 7 });
    room.settle();
    room.addPeer("Cy");
    layer->updateLayer(0);

    ASSERT_TRUE(screen.shows("HP : 2100"));
    // Bo keeps his own row and doesn't move up into Ann's. Cy joined later and has sent no party,
    // and his name must not turn up.
    EXPECT_EQ(screen.findText("HP : 2100")->getPositionY(), 255);
    EXPECT_TRUE(screen.shows("Chain : 7"));
    EXPECT_FALSE(screen.shows("Cy"));
}
