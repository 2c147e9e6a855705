/*
 * Tests the letter by which a rival's challenge reaches the player. The fixture has the rival
 * challenge the player, receive() lets the letter appear, and a drag or tap answers it: upwards
 * accepts, downwards refuses. The outcome shows in three places that the tests read together: the
 * duel status on the device, the layer that is or is no longer there, and closed, which counts the
 * calls of the callback.
 */
#include "game/base/StringResource.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/screens/duel/DeathPartyManager.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/screens/duel/profile/DeathPartyLimitScene.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/duel/DuelScreen.h"

using namespace korvan;
using support::fault::error;

namespace {

constexpr engine::Point LETTER{ 270, 315 };

class Letters : public testing::Test {
protected:
    Letters()
    {
        UserSettings::setReadDeathPartyReceiveLetterNovel("400001");
        screen.beChallenged();
    }

    // Returns once the letter has had time to come and open, since the tests drag it right
    // afterwards.
    void receive()
    {
        DeathPartyManager::getInstance()->showReceiveInvitationCard([this] { ++closed; });
        screen.wait(1.2f);
        screen.settle();
        screen.wait(3.2f);
    }
    bool isShown() { return screen.findFront<DeathPartyReceiveInviteLayer>() != nullptr; }

    support::DuelScreen screen;
    int closed = 0;
};

}

TEST_F(Letters, AreAnsweredByPushingOrTapping)
{
    using Status = DeathPartyCurrent;
    // The ways build on one another. The push that is too short leaves the letter where it is, and
    // the second way answers that same letter; the last two each need a new one. That makes three
    // letters, and closed is 3 at the end.
    const struct {
        const char* name;
        std::function<void()> answer;
        int status;
    } ways[] = {
        { "pushed too little",
            [&] {
                // A drag of 95 in either direction is not yet an answer, while one of 130 is.
                screen.drag(LETTER, LETTER + engine::Point(0, 95));
                screen.drag(LETTER, LETTER - engine::Point(0, 95));
            },
            Status::INVITATION_PENDING },
        { "pulled down", [&] { screen.drag(LETTER, LETTER - engine::Point(0, 130)); }, Status::NOBODY_ENGAGED },
        { "tapped below", [&] { screen.tap({ 270, 60 }); }, Status::NOBODY_ENGAGED },
        { "tapped above", [&] { screen.tap({ 270, 560 }); }, Status::RUNNING },
    };
    for (const auto& way : ways) {
        SCOPED_TRACE(way.name);
        if (support::DuelScreen::getStatus() != Status::INVITATION_PENDING) {
            screen.freeRival();
            screen.beChallenged();
        }
        if (!isShown())
            receive();
        ASSERT_TRUE(isShown());
        way.answer();
        // The back key must not answer a letter: after the first way the letter is still there.
        screen.back();
        screen.wait(1.5f);
        screen.settle();
        screen.wait(1);
        EXPECT_EQ(support::DuelScreen::getStatus(), way.status);
        EXPECT_EQ(isShown(), way.status == Status::INVITATION_PENDING);
    }

    // An accepted duel shows the rival, and then how long it may take.
    ASSERT_TRUE(engine::runningSceneAs<DeathPartyProfileScene>());
    screen.back();
    screen.wait(0.5f);
    ASSERT_TRUE(engine::runningSceneAs<DeathPartyLimitScene>());
    screen.back();
    screen.wait(2.5f);
    EXPECT_FALSE(engine::runningSceneAs<DeathPartyLimitScene>());
    EXPECT_FLOAT_EQ(BgmEngine::getInstance()->getVolume(), 1);
    EXPECT_EQ(closed, 3);
}

TEST_F(Letters, OpenOrBurnBeforeThePlayersEyesUntilATapCutsThatShort)
{
    // Looks the movie up anew at each call, so it reads the letter that is there now, also after
    // the second one has come.
    const auto playing = [&] { return screen.findFront<engine::QAVNode>()->findMovie("scene")->GetLabel(); };
    receive();
    screen.drag(LETTER, LETTER - engine::Point(0, 130));
    EXPECT_EQ(playing(), "refuse");
    screen.tap(LETTER);
    EXPECT_EQ(playing(), "refuseEnd");
    ASSERT_TRUE(screen.waitUntil([&] { return !isShown(); }));

    screen.freeRival();
    screen.beChallenged();
    receive();
    screen.drag(LETTER, LETTER + engine::Point(0, 130));
    EXPECT_EQ(playing(), "accept");
    screen.tap(LETTER);
    EXPECT_EQ(playing(), "acceptEnd");
}

TEST_F(Letters, ComeBackWhenTheAnswerIsLostAndCloseWhenItIsRefused)
{
    receive();
    // One failing answer loses the refusal, so the letter has to stay for another try.
    screen.server.script("death_party/reject_invitation", support::fault::status(500), 1);
    screen.drag(LETTER, LETTER - engine::Point(0, 130));
    screen.wait(1.5f);
    screen.settle();
    screen.savePicture("duel-letter-refused");
    EXPECT_TRUE(isShown());
}

TEST_F(Letters, CloseWhenTheirTimeIsUpAndSaySo)
{
    receive();
    screen.server.game.advanceTime(301);
    support::call("quest/supporter");
    screen.wait(2);
    screen.savePicture("duel-letter-over");
    EXPECT_TRUE(screen.answer("death_Death_Party_Invite_Over"));
    EXPECT_FALSE(isShown());
    EXPECT_EQ(closed, 1);
}

// The device learns from the refusal that the time is up.
TEST_F(Letters, TellOnceThatAnAnswerComesTooLate)
{
    receive();
    screen.server.game.advanceTime(301);
    // No call has come between, so the device still takes the letter for open and sends the
    // answer.
    screen.drag(LETTER, LETTER + engine::Point(0, 130));
    screen.wait(1.5f);
    screen.settle();
    screen.wait(2);
    screen.savePicture("duel-letter-too-late");
    EXPECT_TRUE(screen.answer("api_death_party_already_matching_timeout"));
    screen.settle();
    screen.wait(2);
    EXPECT_FALSE(screen.shows(tableText("death_Death_Party_Invite_Over")));
    EXPECT_FALSE(isShown());
    EXPECT_EQ(closed, 1);
}

TEST_F(Letters, ThatRunOutBehindOtherScreensAreToldOfOnce)
{
    const auto* letters = DeathPartyManager::getInstance();
    EXPECT_TRUE(letters->hasLetter());
    screen.wait(1.1f);
    screen.server.game.advanceTime(301);
    support::call("quest/supporter"); // which also takes the letter away
    screen.wait(1.1f);
    EXPECT_EQ(support::DuelScreen::getStatus(), DeathPartyCurrent::NOBODY_ENGAGED);
    // The status is back to nobody, yet the letter still counts until the player has been told;
    // receive() then brings the notice instead of a letter.
    ASSERT_TRUE(letters->hasLetter());
    receive();
    EXPECT_TRUE(screen.answer("death_Death_Party_Invite_Over"));
    screen.wait(0.5f);
    EXPECT_EQ(closed, 1);
    EXPECT_FALSE(letters->hasLetter());
}

TEST_F(Letters, ComeOneAtATimeAndNotWithoutADuel)
{
    // Both requests come before the first letter is there, and must end in one letter. Of the
    // three callbacks handed over in this test, one has run at the end.
    for (int request = 0; request < 2; ++request)
        DeathPartyManager::getInstance()->showReceiveInvitationCard([this] { ++closed; });
    screen.wait(1.2f);
    screen.settle();
    screen.wait(3.2f);
    EXPECT_TRUE(isShown());
    screen.findFront<DeathPartyReceiveInviteLayer>()->removeFromParent(); // as with its scene
    screen.wait(0.1f);

    screen.device.put(UserData::TYPE_DEATH_PARTY_CURRENT, UserData::getInstance()->getID(),
        R"({ "death_party_master_id": "gone", "matching_status": 2 })");
    receive();
    EXPECT_FALSE(isShown());
    EXPECT_EQ(closed, 1);
}
