/*
 * Drives the confirmation of a quest against the test server, from its opening to the ride or to
 * the dialog that bars it. A test opens a choice, pushes buttons by their tags and then looks at
 * the screens, at the player's data and at the "quest/start" calls that arrived. Failures are
 * scripted on the server before the push that is to meet them. Steps are separated by settle or
 * waitUntil, because scenes, dialogs and answers need time to arrive.
 */
#include "game/base/StringResource.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/quest/world/KiokuSectionListScene.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/friends/StrongSupporter.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/settings/UserSettings.h"
#include "server/game/quests/Run.h"
#include "tests/screens/quest/confirm/Confirmation.h"
#include "tests/support/Masters.h"

#include <gmock/gmock.h>

namespace {

using namespace korvan;
using namespace support;

// A point on the screen and not a node, so it fits the normal display that Confirm uses.
constexpr engine::Point LEADER{ 144, 432 };

class Confirm : public Confirmation {};

class WideConfirm : public Confirmation {
protected:
    WideConfirm()
        : Confirmation(WIDE_DISPLAY)
    {
    }
};

QuestChoice withGuardian(const std::string& questId)
{
    // Works on a copy of the choice. The guardian is looked up by the ID in the quest itself, so
    // the quest has to name one.
    QuestChoice choice = *QuestStart::of(questId);
    choice.supporter =
        std::make_shared<QuestSupporter>(StrongSupporter::get(choice.quest->getStrongSupporterMasterId()));
    return choice;
}

// The notices share one place.
void watchNotices(Confirmation& player)
{
    player.open("20401");
    // The notices follow each other and start over after the third. The number in the file name
    // keeps the first and the fourth picture apart, which show the same text.
    for (int turn = 1;
        const char* notice : { "No continues", "Practice possible", "A guest rides along", "No continues" }) {
        EXPECT_TRUE(player.shows(notice)) << notice;
        player.savePicture("confirm-notice-" + std::to_string(turn++));
        // Long enough for the next notice to take the place, and short enough not to miss one.
        player.wait(1.6f);
    }
    player.back();
    player.settle();
}

void takePictures(Confirmation& player)
{
    watchNotices(player);
    const std::pair<const char*, QuestChoice> SCREENS[] = {
        { "confirm-alone", *QuestStart::of("20402") },
        { "confirm-fixed-party", *QuestStart::of("20404") },
        { "confirm-guardian", withGuardian("20405") },
        { "confirm-deck-rule", *QuestStart::of("20004") },
    };
    for (const auto& [name, choice] : SCREENS) {
        player.open(choice);
        player.savePicture(name);
        player.back();
        player.settle();
        // A confirmation left open would lie under the next one and spoil its picture, so the
        // helper stops here.
        ASSERT_FALSE(player.screen()) << name;
    }
}

}

TEST_F(Confirm, LooksAsItShould)
{
    takePictures(*this);
}

TEST_F(WideConfirm, LooksAsItShould)
{
    takePictures(*this);
}

TEST_F(Confirm, BackShowsTheScreenThatItHasReplacedAndTheStartRemovesIt)
{
    // Any modal layer can be replaced, so a bare one does for the list. The reference held here
    // keeps it alive after the start has taken it off the scene, and its parent can still be asked
    // for.
    const auto list = ModalLayer::create();
    list->show();
    const auto open = [&] {
        QuestConfirmLayer::openInPlaceOf(list.get(), *QuestStart::of("10102"));
        settle();
    };
    open();
    EXPECT_FALSE(list->isVisible());
    back();
    settle();
    EXPECT_FALSE(screen());
    EXPECT_TRUE(list->isVisible());

    open();
    push(START);
    ASSERT_TRUE(waitUntil(isRiding));
    EXPECT_FALSE(list->getParent());
}

// The light of that world takes the player home, and not the header.
TEST_F(Confirm, HomeFromAMemoryIsTheWayOutOfItsWorld)
{
    device.update("unlock_section", R"([{ "unlocked_section_master_ids": ["601"] }])");
    auto* entrance = engine::runningScene();
    KiokuSectionListScene::open();
    ASSERT_TRUE(waitUntil(engine::runningSceneAs<KiokuSectionListScene>));
    // The tap is repeated each second until the list of quests opens, as early ones may come to
    // nothing.
    ASSERT_TRUE(waitUntil([&] {
        wait(1); // the light that the player comes out of
        tapText("The Sneezing Parcel");
        return findFront<QuestMenuLayer>();
    }));
    settle();
    open("10102");
    tap(findFront<HeaderNode>()->getHomeButtonRect().center());
    EXPECT_TRUE(waitUntil([&] { return engine::runningScene() == entrance; }));
    // The trail holds this one word, so the confirmation reported its closing exactly once on the
    // way home.
    EXPECT_EQ(trail, "closed");
}

TEST_F(Confirm, AHeldUnitOpensItsPageAndTheScreenIsThereAfterwards)
{
    open("10102");
    // Holding the unit opens another scene over the confirmation. Coming back must find it still
    // open and its start button working.
    hold(LEADER, 0.7f);
    ASSERT_TRUE(waitUntil(engine::runningSceneAs<UnitStatusScene>));
    settle();
    back();
    settle();
    EXPECT_TRUE(screen());
    push(START);
    EXPECT_TRUE(waitUntil(isRiding));
}

TEST_F(Confirm, ADoubleTapStartsOneRun)
{
    open("10102");
    // Plain taps are used because push waits 1.1 seconds after each one, which would let the
    // second come too late to test anything.
    const auto start = centerOf(*part(START));
    tap(start);
    tap(start);
    ASSERT_TRUE(waitUntil(isRiding));
    ASSERT_EQ(starts().size(), 1u);
    // The dump is JSON text, hence the quotes around the ID.
    EXPECT_EQ(json::dump(json::share(json_object_get(starts()[0].params().get(), "deck_id"))), "\"deck1\"");
}

TEST_F(Confirm, AFailedStartCanBeRepeatedAndIsPaidOnce)
{
    const long before = UserData::getInstance()->getStamina();
    // The first call loses its answer on the way, and the second is answered as usual.
    server.script("quest/start", fault::lostAnswer(), 1);
    open("10102");
    push(START);
    settle();
    EXPECT_FALSE(isRiding());
    tapText("OK");
    settle();
    push(START);
    ASSERT_TRUE(waitUntil(isRiding));
    // The quest costs 3. Two pushes take 3 and not 6, so the repeated start isn't charged again.
    EXPECT_EQ(UserData::getInstance()->getStamina(), before - 3);
}

// As when a room was lost with the whole connection while its deck was being changed.
TEST_F(Confirm, AStartFirstSavesADeckThatCouldNotBeSavedAtHome)
{
    const std::string moved = DeckBox::get()->getDeckByIndex(0).getUnitId(2);
    // The unit from place 2 goes to place 1. The save of that change then meets the scripted
    // error, so the device knows the new deck and the server doesn't.
    DeckBox::get()->setUnitAndReplace(0, 1, moved);
    DeckManager::getInstance()->noteChange();
    server.script("deck", support::fault::status(500), 1);
    DeckManager::getInstance()->saveLeftChange();
    settle();
    open("20001");
    push(START);
    ASSERT_TRUE(waitUntil(isRiding));
    // The run stored on the server is asked, not the device. It can hold the moved unit only if
    // the deck was sent before the run began.
    server.editPlayer(
        [&](server::Player& player) { EXPECT_EQ(server::Run::findOpen(player).text("deck.unit1"), moved); });
}

// Each is told to the player, and the start button works again afterwards.
TEST_F(Confirm, WhateverBarsAStartIsExplained)
{
    // Caps stamina at 12 for level 28, so a quest for 30 is out of reach even with a full bar.
    // Holding 11 or 12 therefore brings the same message, with 12 and 30 in it.
    Masters::put(
        "user_info_master", R"([{ "id": "1", "level_table": { "28": { "max_stamina": 12, "max_cost": 999 } } }])");
    const auto holding = [](int stamina) { UserData::getInstance()->setStamina(stamina); };
    QuestChoice lateRaid = *QuestStart::of("450101");
    lateRaid.raid = RaidChoice{ .id = "r1", .enemy = RaidEnemyMaster::get("1"), .battleExpiredAt = "1000" };
    // Marks "r1" as a raid whose start has been paid for. "r2" has no such mark, so it is refused
    // for lack of stamina at 0.
    UserSettings::setIsFailedRaidQuestStart("r1");
    QuestChoice dearRaid = lateRaid;
    dearRaid.raid->id = "r2";
    QuestChoice dear = *QuestStart::of("10102");
    dear.stamina = 30;

    UserData::getInstance()->deleteByType(UserData::TYPE_DEATH_PARTY_CURRENT);
    const struct {
        QuestChoice choice;
        int stamina;
        std::string dialog;
        std::string button = "OK";
    } CASES[] = {
        { *QuestStart::of("10102"), 2, "dialog_error_stamina_shortage", "No" },
        { dear, 11, tableText("dialog_stamina_is_not_enough", 12, 30) },
        { dear, 12, tableText("dialog_stamina_is_not_enough", 12, 30) },
        { *QuestStart::of("20004"), 99, tableText("quest_quest_deck_rule_notification", "Only beasts may ride.") },
        { dearRaid, 0, "dialog_modal82.9.shortage", "Cancel" },
        { *QuestStart::of("440101"), 99, "quest_duel_without_rival" },
    };
    for (const auto& [choice, stamina, dialog, button] : CASES) {
        open(choice);
        // Set once the screen is open and just before the push, so the check meets exactly this
        // amount.
        holding(stamina);
        push(START);
        EXPECT_TRUE(answer(dialog, button)) << choice.quest->getID();
        // The second push must bring the explanation again; the back key then closes that dialog
        // and leaves the confirmation open.
        push(START);
        back();
        settle();
        EXPECT_TRUE(screen() && !findFront<AbsDialog>()) << choice.quest->getID();
        back();
        settle();
    }
    // None of these obstacles may cost a call, as the device knows them all.
    EXPECT_TRUE(starts().empty());

    open(lateRaid);
    push(START);
    EXPECT_TRUE(answer("raid_rescue_list_expired"));
    settle();
    EXPECT_FALSE(screen()) << "there is nothing left to join";
}

TEST_F(Confirm, TheStartWorksAgainHoweverTheCallForHelpWasClosed)
{
    QuestChoice raid = *QuestStart::of("450101");
    raid.raid = RaidChoice{ .id = "r1", .enemy = RaidEnemyMaster::get("1"), .isHost = true };
    UserSettings::setIsFailedRaidQuestStart("r1"); // which has been paid for
    open(raid);
    const std::function<void()> waysOut[] = {
        [&] { back(); },
        [&] { tap(findFront<RaidRescueDialog>()->getNoButton()); },
    };
    for (const auto& leave : waysOut) {
        // The second round gets its dialog only if the button was freed by the way out taken in
        // the first.
        push(START);
        ASSERT_TRUE(findFront<RaidRescueDialog>());
        leave();
        settle();
        EXPECT_FALSE(findFront<RaidRescueDialog>());
    }
    back();
    settle();
    EXPECT_FALSE(screen());
}

TEST_F(Confirm, TheLastDeckCanBeAskedForAgainAfterARefusalWasClosed)
{
    device.update("quest_book", R"({ "b": "430101", "a": "cleared" })");
    open("430101");
    // Each round scripts one refusal and closes it with the back key. Arrivals add up over the
    // test, so 1 and then 2 show that the second push was sent too.
    for (size_t asked = 1; asked <= 2; ++asked) {
        server.script("latest_quest_deck", fault::error(10380101), 1);
        push(LATEST_DECK);
        settle();
        back();
        settle();
        EXPECT_EQ(server.arrivals("latest_quest_deck").size(), asked);
    }
}

TEST_F(Confirm, PracticeAsksTheServerForNothingButTheDeck)
{
    open("20401");
    push(TRAINING);
    savePicture("confirm-practice");
    push(4); // the next deck
    push(TRAIN);
    ASSERT_TRUE(waitUntil(isRiding));
    EXPECT_TRUE(starts().empty());
    // Stepping to the next deck is kept although no run was started on the server.
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckId(), "deck2");
}

TEST_F(Confirm, ADifficultyIsChosenAndRemembered)
{
    open("20405");
    push(DIFFICULTY);
    savePicture("difficulty-of-quest");
    const int plus = 24;
    // Looked for inside the dialog, as tags are not unique over the whole screen. One step leads
    // to level 2.
    tap(find({ plus }, findFront<AbsDialog>()));
    settle();
    EXPECT_TRUE(tapText("OK"));
    settle();
    EXPECT_EQ(UserSettings::getQuestDifficulty("20405"), 2);
    push(START);
    ASSERT_TRUE(waitUntil(isRiding));
    // The chosen level must reach the server with the start, besides being stored for the quest.
    EXPECT_EQ(json_integer_value(json_object_get(starts()[0].params().get(), "difficulty")), 2);
}
