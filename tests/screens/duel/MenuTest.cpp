/*
 * Tests the duel menu and what opens from it: the rival's profile, the list of rivals and the
 * result. A test puts the server into some state, through the rival, a scripted answer or a moved
 * clock, and the device learns of it by its next call; that is why so many steps are followed by a
 * support::call. The menu then has to change by itself, and the counted requests for
 * death_party/result show that it asks neither too early nor twice.
 */
#include "game/app/web/WebViewLayer.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/duel/DeathPartyProfileScene.h"
#include "game/screens/duel/DeathPartySectionMenuLayer.h"
#include "game/screens/duel/DeathPartyTargetSelectLayer.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/screens/duel/opponents/DeathPartyInviteDialog.h"
#include "game/screens/duel/profile/DuelProfile.h"
#include "game/screens/duel/standing/SimpleDeathPartyLayer.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/screens/results/BikeDeathPartyResultScene.h"
#include "game/screens/results/requestDuelResult.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/decks/Deck.h"
#include "game/userdata/duels/DeathPartyUnits.h"
#include "game/userdata/settings/UserSettings.h"
#include "server/game/goods/Units.h"
#include "tests/screens/duel/DuelScreen.h"
#include "tests/support/HeldAnswer.h"

#include <gmock/gmock.h>

using namespace korvan;

namespace {

// Two rows of the list of rivals, far enough apart that a drag between them begins and ends on
// different ones.
constexpr engine::Point FIRST_RIVAL{ 750, 380 };
constexpr engine::Point SECOND_RIVAL{ 750, 240 };

// As the deck editor does it, beside the screen that shows. The new leader also has an ability that adds HP.
void changeLeader(const support::Rider& player)
{
    // Changes the server's rows alone; the device learns of it by a later answer, for which the
    // caller has to ask.
    player.act([](server::Call& call) {
        const server::Row deck = server::getCurrentDeck(call.player);
        // Keeps the old leader's id, which is overwritten next, so that the two units change
        // places and neither is in the deck twice.
        const std::string leader = deck.text("leader");
        deck.set("leader", deck.text("unit2"));
        deck.set("unit2", leader);
        // The row reads the new leader by now, so the ability goes to the unit that has moved up.
        server::findUnit(call.player, deck.text("leader"))
            .set(server::unit::ABILITIES, json::parse(R"([{ "k": "1", "l": 3 }])"));
    });
}

}

TEST(DuelMenu, ListsTheSectionsThatTheDuelAllows)
{
    support::DuelScreen screen;
    // Builds a new menu for each count, so it shows what the device knows at that moment and not
    // what an older menu has kept.
    const auto countSections = [&] { return DeathPartySectionMenuLayer::create(screen.token())->getItemCount(); };
    EXPECT_EQ(countSections(), 1);
    screen.challengeRival();
    EXPECT_EQ(countSections(), 0) << "the rival is to answer";
    screen.rival.call("death_party/accept_invitation");
    support::call("user_data");
    EXPECT_EQ(countSections(), 0) << "and to ride";
}

TEST(DuelMenu, ADuelWhoseEventHasLeftTheTablesIsOverForThePlayer)
{
    support::DuelScreen screen;
    const auto specials = SpecialSectionMenuLayer::create(screen.token(), false);
    specials->show();
    screen.wait(1);
    UserSettings::setReadDeathPartySectionOpenNovel("400005");
    screen.drag({ 860, 120 }, { 860, 620 });
    screen.wait(1.5f);
    // Each text completes a record whose event is gone: first the duel of a host, then a letter to
    // a guest.
    for (const std::string standing : { R"("host": 1, "matching_status": 3)",
             R"("host": 0, "matching_status": 2, "matching_timeout": "2000000000")" }) { // a letter is no way in either
        screen.server.script("death_party/result",
            support::fault::answer(R"({ "dp_current": [{ "operation": "update", "data": { "id": ")"
                + UserData::getInstance()->getID() + R"(", "death_party_master_id": "gone", )" + standing + " } }] }"));
        EXPECT_TRUE(screen.tapText("The Couriers' Duel"));
        screen.settle();
        EXPECT_TRUE(screen.answer("api_death_party_not_found"));
        screen.wait(1);
    }
}

TEST(DuelMenu, AsksOnceForTheResultWhenTheTimeIsUp)
{
    // The $ stands where the player's id goes in. The answer calls the duel off, so there is no
    // result to tell and the menu stays to be watched.
    constexpr char CALLED_OFF[] = R"({ "dp_current": [{ "operation": "update",
        "data": { "id": "$", "death_party_master_id": "1", "host": 1, "matching_status": 0 } }] })";
    support::DuelScreen screen;
    screen.challengeRival();
    std::string answer = CALLED_OFF;
    answer.replace(answer.find('$'), 1, UserData::getInstance()->getID());
    screen.server.script("death_party/result", support::fault::answer(answer));
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    EXPECT_TRUE(screen.shows("left to answer"));

    screen.server.game.advanceTime(302);
    support::call("quest/supporter"); // which tells the time
    screen.wait(1.1f);
    screen.settle();
    EXPECT_FALSE(screen.shows("left to answer"));
    // Four more seconds give the menu the chance to ask again; the one arrival counted below shows
    // that it does not.
    for (int second = 0; second < 4; ++second) {
        screen.wait(1);
        screen.settle();
    }
    EXPECT_EQ(screen.server.arrivals("death_party/result").size(), 1u);
}

TEST(DuelMenu, TellsTheResultOfADuelThatEndsBesideIt)
{
    support::DuelScreen screen;
    screen.challengeRival();
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    screen.server.game.advanceTime(302);
    support::call("quest/supporter"); // which tells the time
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<BikeDeathPartyResultScene>));
}

TEST(DuelMenu, ADuelThatEndsBehindItsRulesTellsItsResultOnceTheyAreRead)
{
    support::DuelScreen screen;
    screen.challengeRival();
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    constexpr int HELP = 1;
    ASSERT_TRUE(screen.tap(screen.findFront<SimpleDeathPartyLayer>()->getChildren().front()->getChildByTag(HELP)));
    // Held by a Ref, as the layer is dismissed through it only after several waits.
    const engine::Ref<WebViewLayer> rules = screen.findFront<WebViewLayer>();
    ASSERT_TRUE(rules);
    screen.server.game.advanceTime(302);
    support::call("quest/supporter"); // which tells the time
    screen.wait(2);
    screen.settle();
    // Nothing is asked while the rules lie over the menu; the duel's end waits until they are
    // closed.
    EXPECT_EQ(screen.server.arrivals("death_party/result").size(), 0u);
    rules->dismiss();
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<BikeDeathPartyResultScene>));
}

TEST(DuelMenu, HearsByAnyAnswerWhatTheRivalHasDone)
{
    support::DuelScreen screen;
    screen.challengeRival();
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    screen.rival.call("death_party/accept_invitation");
    // The rival's own call changes the server alone. This unrelated one carries the news to the
    // device, first that the rival has accepted and later, in the same way, that the rival gave
    // up.
    support::call("quest/supporter");
    EXPECT_TRUE(screen.waitUntil([&] { return !screen.shows("left to answer"); }));
    EXPECT_EQ(screen.server.arrivals("death_party/result").size(), 0u) << "there is none yet";
    screen.rival.call("death_party/give_up");
    support::call("quest/supporter");
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<BikeDeathPartyResultScene>));
}

TEST(DuelMenu, WhoeverIsChallengedThereWaitsAndThenMayRideOrGetsTheInvitationOnce)
{
    constexpr char REASON[] = "when this duel is over";
    constexpr char LOST[] = R"({ "result_type": "lose" })";
    constexpr char WON[] = R"({ "score": { "total_damage": 9, "clear_time": 100 } })";
    // After a lost ride the player may simply ride again, while a score turns into an invitation,
    // so only the second pass goes on past the continue.
    for (const char* ending : { LOST, WON }) {
        support::DuelScreen screen;
        const auto start =
            riding::with(riding::startOf("440101", R"({ "section_id": "4401", "difficulty": 1, "deck_id": "deck1" })"),
                fmt::format(R"({{ "matching_user_id": "{}" }})", screen.getPlayer().id));
        // Only the start is sent, so the rival is still on the road while the menu is looked at.
        EXPECT_EQ(screen.rival.call("quest/start", start).getErrorCode(), 0);
        support::call("user_data");
        const auto menu = DeathPartySectionMenuLayer::create(screen.token());
        menu->show();
        screen.wait(0.5f);
        EXPECT_TRUE(screen.shows(REASON));
        EXPECT_FALSE(screen.shows("Last seen")) << "it would lie over who is riding";
        screen.savePicture("duel-menu-waiting");

        EXPECT_EQ(screen.rival.call("quest/end", riding::endOf(screen.rival, start, ending)).getErrorCode(), 0);
        support::call("quest/supporter"); // which tells of it
        EXPECT_TRUE(screen.waitUntil([&] { return menu->getItemCount() == 1; }));
        EXPECT_FALSE(screen.shows(REASON));
        // Compares addresses, not texts: ending points at the very array that the list was made
        // from.
        if (ending == LOST)
            continue;

        UserSettings::setReadDeathPartyReceiveLetterNovel("400001");
        const auto isInvited = [&] { return screen.findFront<DeathPartyReceiveInviteLayer>() != nullptr; };
        ASSERT_TRUE(screen.waitUntil(isInvited));
        // The letter needs its time to open before the tap below it can refuse it.
        screen.wait(5);
        // The refusal itself fails here with the error that there is no such duel; the letter must
        // go all the same.
        screen.server.script("death_party/reject_invitation", support::fault::error(10520101));
        screen.tap({ 270, 60 });
        EXPECT_TRUE(screen.answer("api_death_party_not_found"));
        screen.wait(4);
        screen.settle();
        EXPECT_FALSE(isInvited()) << "it would be refused for ever";
    }
}

TEST(DuelMenu, ShowsTheLeaderThatTheDeckWasGivenOverIt)
{
    support::DuelScreen screen;
    const auto menu = DeathPartySectionMenuLayer::create(screen.token());
    menu->show();
    screen.wait(0.5f);
    // Opens what lies behind the first section, so that the menu is covered while the deck changes
    // and has to catch up on the way back.
    screen.tap(menu->getBoundingBoxByIndex(0).center());
    screen.settle();
    changeLeader(screen.getPlayer());
    support::call("user_data");
    screen.back();
    screen.settle();
    const auto leader = UserData::getInstance()->getCurrentDeck().getUnit(Deck::LEADER);
    EXPECT_EQ(screen.findFront<UnitNode>()->getUnit()->getID(), leader->getID());
}

TEST(DuelMenu, TellsAResultAlsoWhenItsOwnAnswerWasLost)
{
    support::DuelScreen screen;
    screen.challengeRival();
    // The server carries out the request, but the device gets no answer; the result must then
    // reach it by another call.
    screen.server.script("death_party/result", support::fault::lostAnswer(), 1);
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    screen.server.game.advanceTime(302);
    support::call("quest/supporter"); // which tells the time
    EXPECT_TRUE(screen.waitForText("The server couldn't be reached."));
    support::call("quest/supporter"); // and now also what the lost answer has changed
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<BikeDeathPartyResultScene>));
}

TEST(DuelMenu, AsksOnceForTheResultWhenTheDataIsFetchedAnewMeanwhile)
{
    support::DuelScreen screen;
    screen.challengeRival();
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    screen.allowInLog("");
    // Losing this answer makes the device fetch the player's data anew, which must not lead to a
    // second request for the result.
    screen.server.script("quest/supporter", support::fault::lostAnswer(), 1);
    support::call("quest/supporter");
    {
        // Holds the answer back until the block ends, so the steps inside it run while the request
        // is still open. A menu that had forgotten its request would ask again there.
        const support::HeldAnswer held(screen.server, "death_party/result");
        screen.server.game.advanceTime(302);
        support::call("time"); // fetches nothing anew
        ASSERT_TRUE(screen.waitUntil([&] { return held.isAsked(); }));
        screen.step(2);
    }
    EXPECT_TRUE(screen.waitUntil(engine::runningSceneAs<BikeDeathPartyResultScene>));
    screen.settle();
    EXPECT_EQ(screen.server.arrivals("death_party/result").size(), 1u);
}

TEST(DuelMenu, AResultThatNothingHasShownIsThereAtTheNextVisit)
{
    support::DuelScreen screen;
    screen.challengeRival();
    screen.server.game.advanceTime(302);
    requestDuelResult([] {}); // as when a notice has come to lie over the menu
    screen.settle();
    int status = 0;
    // The status is read within the callback, while the result is being told. The first request
    // did nothing with its result, so the second still finds it; the third does not.
    requestDuelResult([&] { status = support::DuelScreen::getStatus(); });
    screen.settle();
    EXPECT_EQ(status, DeathPartyCurrent::RESULT_FETCHED);
    requestDuelResult([&] { status = support::DuelScreen::getStatus(); });
    screen.settle();
    EXPECT_NE(status, DeathPartyCurrent::RESULT_FETCHED) << "it is told once";
}

TEST(DuelMenu, AGuestMayGiveUpAfterAQuestion)
{
    support::DuelScreen screen;
    screen.beChallenged();
    support::call("death_party/accept_invitation");
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    // The answer No is checked by the second pass, which expects the duel to be running still;
    // only then does Yes end it.
    for (const char* button : { "No", "Yes" }) {
        EXPECT_EQ(support::DuelScreen::getStatus(), DeathPartyCurrent::RUNNING);
        screen.tap({ 466, 98 });
        EXPECT_TRUE(screen.answer("dialog_give_up_death_party", button));
        screen.wait(1.1f); // a button ignores a quick second tap
    }
    screen.settle();
    EXPECT_EQ(support::DuelScreen::getStatus(), DeathPartyCurrent::RESULT_READY);
    EXPECT_FALSE(screen.findFront<DeathPartySectionMenuLayer>()) << "the home is new";
}

TEST(DuelMenu, TheRivalsMarkLeadsToThePartnersAppByATapOfItsOwn)
{
    // Both points have the same height, so the two drags cross the border between the mark and the
    // rest in either direction.
    constexpr engine::Point MARK{ 527, 497 };
    constexpr engine::Point NAME{ 240, 497 };
    support::DuelScreen screen;
    for (const auto& rider : { screen.getPlayer(), screen.rival })
        rider.act([](server::Call& call) { call.player.row("davozi").set("is_connected_davozi", true); });
    screen.challengeRival();
    DeathPartySectionMenuLayer::create(screen.token())->show();
    screen.wait(0.5f);
    // A finger that leaves the mark opens nothing; one that ends on the mark but came from the
    // name counts for the profile.
    screen.drag(MARK, NAME);
    screen.settle();
    EXPECT_FALSE(engine::runningSceneAs<DeathPartyProfileScene>());
    screen.drag(NAME, MARK);
    screen.settle();
    EXPECT_TRUE(engine::runningSceneAs<DeathPartyProfileScene>());
}

TEST(DuelMenu, TellsAHostWhyTheRivalHasNoScore)
{
    support::DuelScreen screen;
    screen.challengeRival();
    DeathPartyProfileScene::open({});
    screen.settle();
    EXPECT_TRUE(screen.shows("has yet to ride"));
}

TEST(DuelProfile, ACallThatComesWhileAFingerRestsOnAUnitOpensNothing)
{
    support::DuelScreen screen;
    DeathPartyProfileScene::open({ .isCurrentDeck = true });
    screen.settle();
    const engine::Node* leader = screen.find({ 36 });
    screen.press(screen.centerOf(*leader));
    screen.cancelTouch();
    // A long press that had outlived the cancelled touch would have time to open the unit during
    // this second.
    screen.wait(1);
    EXPECT_TRUE(engine::runningSceneAs<DeathPartyProfileScene>());
}

TEST(DuelProfile, ShowsAGuestTheDeckThatWillRide)
{
    support::DuelScreen screen;
    screen.beChallenged();
    support::call("death_party/accept_invitation");
    changeLeader(screen.getPlayer());
    support::call("quest/supporter"); // any answer tells of it
    // Taken from the duel's record before user_data brings the changed deck itself, so the two
    // profiles come from different sources. Comparing the HP also covers the ability that the new
    // leader was given.
    const auto shown = DuelProfile::ofRecord(UserData::getInstance()->getDeathPartyCurrent()->getMyUnits());
    support::call("user_data");
    const auto own = DuelProfile::ofCurrentDeck();
    EXPECT_EQ(shown.units.front()->getUnitMasterId(), own.units.front()->getUnitMasterId());
    EXPECT_EQ(shown.hp, own.hp);
}

TEST(DuelProfile, HidesThePlaceOfAnArtifactThatTheTablesDoNotKnow)
{
    support::DuelScreen screen;
    // The first artifact is known, the second is not, and the third place has none. Only the
    // second is hidden: an empty place is not an unknown one, hence false, true, false.
    const auto record = json::parse(R"({ "deck_artifact_ids": ["5", "unknown"] })");
    const auto shown = DuelProfile::ofRecord(std::make_shared<DeathPartyUnits>(record.get()));
    EXPECT_TRUE(shown.artifacts[0]);
    EXPECT_THAT(shown.hidesArtifactPlace, testing::ElementsAre(false, true, false));
}

TEST(DuelRivals, AreChosenByATapThatEndsWhereItBegan)
{
    support::DuelScreen screen;
    // The id is appended, so a second call would double it and the comparison with the rival's id
    // would fail.
    std::string chosen;
    const auto list = DeathPartyTargetSelectLayer::create(
        screen.token(), "1", "440101", "deck1", [&](const std::string& userId) { chosen += userId; });
    list->show();
    // The list stays invisible until its rivals have been fetched.
    EXPECT_FALSE(list->isVisible());
    screen.settle();
    EXPECT_TRUE(list->isVisible());

    screen.drag(FIRST_RIVAL, SECOND_RIVAL);
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<DeathPartyInviteDialog>());
    screen.tap(FIRST_RIVAL);
    screen.wait(0.5f);
    screen.tapText("Yes");
    EXPECT_EQ(chosen, screen.rival.id);
    // The first back key is for the dialog, the second for the list.
    screen.back();
    screen.wait(0.5f);
    screen.back();
    screen.wait(0.2f);
    EXPECT_FALSE(list->getParent());
}

TEST(DuelRivals, AnEmptyListSaysSoAndALostOneCloses)
{
    support::DuelScreen screen;
    const auto open = [&] {
        const auto list = DeathPartyTargetSelectLayer::create(screen.token(), "1", "440101", "deck1", {});
        list->show();
        screen.settle();
        return list;
    };
    screen.server.script("death_party/matching_list", support::fault::answer(R"({ "matching_list": [] })"), 1);
    const auto list = open();
    EXPECT_TRUE(screen.shows("Nobody of your grade is free"));
    // Taps where the first rival would be, to see that no row is there to react.
    screen.tap(FIRST_RIVAL);
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<DeathPartyInviteDialog>());
    list->dismiss();
    screen.wait(0.1f);

    screen.server.script("death_party/matching_list", support::fault::error(10520101), 1);
    const auto lost = open();
    EXPECT_TRUE(screen.answer("api_death_party_not_found"));
    screen.wait(0.5f);
    EXPECT_FALSE(lost->getParent());
}

TEST(DuelRivals, IgnoreTheBackKeyUntilTheyAreThereAndADoubleTap)
{
    support::DuelScreen screen;
    int chosen = 0;
    const auto list = DeathPartyTargetSelectLayer::create(
        screen.token(), "1", "440101", "deck1", [&](const std::string&) { ++chosen; });
    list->show();
    screen.back();
    screen.settle();
    EXPECT_TRUE(list->getParent()) << "it is being fetched";
    for (int tap = 0; tap < 2; ++tap)
        screen.tap(FIRST_RIVAL);
    screen.wait(0.5f);
    for (int tap = 0; tap < 2; ++tap)
        screen.tapText("Yes");
    EXPECT_EQ(chosen, 1);
    // One back key closes one dialog. Had the double tap opened two, the second would still be
    // found here.
    screen.back();
    screen.wait(0.5f);
    EXPECT_FALSE(screen.findFront<DeathPartyInviteDialog>()) << "there is one";
}
