/*
 * Checks the dialogs around quests one by one: what they say, which buttons they offer and what a
 * choice leaves behind. They are created directly instead of through the confirmation, whose
 * fixture supplies the signed-in player and the tools for touch and pictures. Nodes are found by
 * tag inside the dialog at hand, and expected texts are mostly built from the same string table
 * that the game reads.
 */
#include "game/base/StringResource.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/missions/QuestMissionMaster.h"
#include "game/screens/quest/LatestQuestDeckDialog.h"
#include "game/screens/quest/QuestOpenConfirmDialog.h"
#include "game/screens/quest/confirm/DifficultySelectDialog.h"
#include "game/screens/quest/confirm/QuestDifficultySelectDialog.h"
#include "game/ui/dialogs/MissionCheckDialog.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/quests/MissionData.h"
#include "tests/screens/quest/confirm/Confirmation.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using namespace support;

enum Tag { LEVEL = 3, MINUS = 23, PLUS = 24, KEEP_OUT = 38 };

class Dialogs : public Confirmation {
protected:
    using Confirmation::Confirmation;

    std::string levelOf(AbsDialog* dialog) { return std::string(find({ LEVEL }, dialog)->getReadableText()); }

    // A remembered deck of two, whose leader may be gone.
    engine::Ref<LatestQuestDeckDialog> offerDeck(const char* leader)
    {
        const auto remembered = parseJson(fmt::format(R"({{ "quest_id": 1, "leader": "{}", "unit1": "2" }})", leader));
        engine::Ref<LatestQuestDeckDialog> offered;
        // The result is a local captured by reference, so the callback has to run before this
        // method returns. The 4 is the index of the deck that would be overwritten.
        LatestQuestDeckDialog::createAfterPrepareAssets(
            LatestQuestDeck(remembered.get()), 4, [&](const auto& dialog) { offered = dialog; });
        return offered;
    }

    void keepPicture(const engine::Ref<AbsDialog>& dialog, const std::string& name)
    {
        // The caller's reference keeps the dialog alive, so its texts can still be read after it
        // has been dismissed.
        dialog->show();
        settle();
        savePicture(name);
        dialog->dismiss();
        settle();
    }
};

class WideDialogs : public Dialogs {
protected:
    WideDialogs()
        : Dialogs(WIDE_DISPLAY)
    {
    }
};

}

TEST_F(WideDialogs, LookAsTheyShould)
{
    const auto quest = QuestMaster::get("430601");
    const auto ofRanking = DifficultySelectDialog::create(token());
    ofRanking->setDefaultDifficulty(RankingMaster::get("1")->getRankingDifficulty(), 3);
    const auto ofQuest = QuestDifficultySelectDialog::create(token());
    ofQuest->setDefaultDifficulty(QuestMaster::get("20007")->getQuestDifficultyMaster(), 2);
    keepPicture(ofRanking, "difficulty-of-ranking");
    keepPicture(ofQuest, "difficulty-of-quest");
    keepPicture(QuestOpenKeyConfirmDialog::create(token(), quest), "open-with-key");
    keepPicture(QuestOpenHcConfirmDialog::create(token(), quest), "open-with-gems");
    keepPicture(offerDeck("1"), "last-deck");
}

TEST_F(Dialogs, OpeningAQuestTellsItsPriceAndWhatIsLeftOfTodayAndOfTheStock)
{
    const auto quest = QuestMaster::get("430601");
    const long yesterday = Time::now() - 24 * 3600;
    // One opening is on record, stamped exactly 24 hours ago. The label must therefore show the
    // full daily limit and not one less.
    device.update("quest_book", fmt::format(R"([{{ "a": "cleared", "b": "430601", "g": 1, "h": "{}" }}])", yesterday));
    const std::string full = tableText("dialog_quest_open_count_label", quest->getQuestOpenMaster()->getDailyLimit());

    const auto withKey = QuestOpenKeyConfirmDialog::create(token(), quest);
    keepPicture(withKey, "open-with-key");
    EXPECT_EQ(find({ 3 }, withKey)->getReadableText(), full) << "yesterday's opening doesn't count";
    EXPECT_EQ(find({ 11 }, withKey)->getReadableText(), "13");

    const auto withGems = QuestOpenHcConfirmDialog::create(token(), QuestMaster::get("430601"));
    withGems->show();
    settle();
    savePicture("open-with-gems");
    EXPECT_TRUE(shows("5")) << "the price";
    // The gems change while the dialog is open, and the label has to follow within two steps, with
    // a separator for thousands.
    UserData::getInstance()->setHC(1234);
    step(2);
    EXPECT_TRUE(shows("1,234"));
    back();
    settle();
    EXPECT_TRUE(withGems->isShown()) << "only its buttons answer";
}

TEST_F(Dialogs, AMissionListsItsTicketsAndCountsAllButTheFirst)
{
    // The first ticket stands without a number, and the second is followed by its count.
    EXPECT_EQ(MissionCheckDialog::getMissionRewardContent(*QuestMissionMaster::get("20403")),
        "Silver Ticket, Bronze Ticket x2");
}

TEST_F(Dialogs, MoreMissionsThanFitCanBeScrolled)
{
    MissionCheckDialog::Missions missions;
    for (const char* id : { "1", "2", "3", "4" })
        missions.push_back(MissionData::create(EventPointMissionMaster::get(id)));
    // One of the four has been achieved before, so the picture shows both kinds of row.
    missions[0]->setMissionState(MissionData::ACHIEVED_BEFORE);
    const auto dialog = MissionCheckDialog::create(token(), missions, "420101");
    keepPicture(dialog, "missions-for-points");
    // The cast gives null if the path leads nowhere or to another kind of node, so the next line
    // checks both.
    const auto* bar = dynamic_cast<VerticalScrollBar*>(find({ 3, 2 }, dialog));
    ASSERT_TRUE(bar);
    EXPECT_TRUE(bar->isVisible());
}

TEST_F(Dialogs, AHeldButtonStepsQuicklyToTheEndOfTheLevels)
{
    const auto dialog = DifficultySelectDialog::create(token());
    int chosen = 0;
    dialog->setOnDifficultySelected([&](int level) { chosen = level; });
    dialog->setDefaultDifficulty(RankingMaster::get("1")->getRankingDifficulty(), 1);
    dialog->show();
    settle();
    savePicture("difficulty-of-ranking");

    // The finger stays down. The press itself steps from 1 to 2, nothing more happens in the first
    // 0.4 seconds, and by 0.6 seconds the held button has stepped to 3.
    press(centerOf(*find({ PLUS }, dialog)));
    EXPECT_EQ(levelOf(dialog), tableText("dialog_modal38.3", 2));
    wait(0.4f);
    EXPECT_EQ(levelOf(dialog), tableText("dialog_modal38.3", 2));
    wait(0.2f);
    EXPECT_EQ(levelOf(dialog), tableText("dialog_modal38.3", 3));
    // The finger has to be lifted before the tap on OK, which then reports the level reached.
    release();
    EXPECT_TRUE(tapText("OK"));
    EXPECT_EQ(chosen, 3);
}

TEST_F(Dialogs, ALevelBeyondTheNextOneCanBeSeenButNotChosen)
{
    // Level 1 is cleared, so 2 is the highest that may be chosen. The dialog opens at 3, where OK
    // is barred and there is no button to go higher; one step down to 2 lifts the bar.
    device.update("quest_difficulty_achievement", R"([{ "quest_id": "20003", "cleared_difficulty": 1 }])");
    const auto dialog = QuestDifficultySelectDialog::create(token());
    dialog->setQuestId("20003");
    dialog->setDefaultDifficulty(QuestMaster::get("20003")->getQuestDifficultyMaster(), 3);
    dialog->show();
    settle();
    savePicture("difficulty-locked");
    EXPECT_TRUE(dialog->getOkButtonKeepOut()->isVisible());
    EXPECT_FALSE(find({ PLUS }, dialog)->isVisible());
    tap(find({ MINUS }, dialog));
    EXPECT_FALSE(dialog->getOkButtonKeepOut()->isVisible());
}

TEST_F(Dialogs, TheLastDeckGoesIntoTheShownOneUnlessItHasLostItsLeader)
{
    // The player has no unit "sold", so the dialog tells of the missing leader and has no "Yes" to
    // tap.
    offerDeck("sold")->show();
    settle();
    savePicture("last-deck-refused");
    EXPECT_TRUE(shows(tableText("dialog_modal81.absent_leader")));
    EXPECT_FALSE(tapText("Yes"));
    back();
    settle();

    offerDeck("1")->show();
    settle();
    savePicture("last-deck");
    EXPECT_TRUE(tapText("Yes"));
    settle();
    // The remembered "unit1" lands in the first place of the deck at index 4. The current deck
    // stays "deck1", as filling a deck doesn't select it.
    EXPECT_EQ(DeckBox::get()->getDeckByIndex(4).getUnitId(1), "2");
    EXPECT_EQ(UserData::getInstance()->getCurrentDeckId(), "deck1");
}
