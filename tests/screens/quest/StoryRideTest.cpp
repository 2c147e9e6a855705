// The whole sample story, played in order through the server, with the rides cut short.
#include "desktop/pilot/shortcuts.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/QuestBook.h"
#include "game/userdata/quests/SectionUtil.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

namespace {

using namespace korvan;

// The one that the player hasn't cleared yet in the section where the map stands; "" when there is none.
std::string findNextQuest()
{
    const auto section = SectionMaster::get(MainStoryManager::getInstance()->getSelectSectionId());
    for (const auto& quest : section->getQuests()) {
        // A quest without a book isn't open yet and is passed over, so the result is one that can
        // be ridden now.
        if (QuestBook::get(quest->getID()) && !QuestBook::isCleared(quest->getID()))
            return quest->getID();
    }
    return "";
}

}

// Each ride changes the server's player, and the next quest is read from where the map then
// stands. A wrong step of the map therefore shows up as a wrong or absent quest later on.
TEST(StoryRide, LeadsOnTheMapFromQuestToQuestAndEachChaptersEndOpensWhatItShould)
{
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "settled");
    support::call("user_data");
    screen.settle();
    // One won ride: it is started at the server, set up in BikeState and ended at once. The end
    // sends back the signature and the qsid that came with the start, so these steps can't change
    // places.
    const auto win = [&](const std::string& questId) {
        screen.server.game.advanceTime(24 * 3600);
        screen.server.editPlayer([](server::Player& player) { player.info().set("max_number_of_units", 500); });
        const auto run = desktop::requestQuest(screen, questId);
        ASSERT_TRUE(run) << questId;
        BikeState::getInstance()->initializeQuest(run, false);
        support::call("quest/end",
            fmt::format(R"({{ "quest_id": "{}", "result_type": "win", "quest_reward_signature": "{}",
                "app_log": {{ "qsid": "{}" }} }})",
                questId, UserData::getInstance()->getQuestRewardSignature(), run->getQsid()));
        screen.settle();
    };

    // Along the map, as it moves on after each ride.
    const auto rideTo = [&](const std::string& lastQuest) {
        std::string ridden;
        // Twelve rides are the limit, so a map that goes round in circles fails at the check below
        // instead of running on.
        for (int rides = 0; ridden != lastQuest && rides < 12; ++rides) {
            const auto section = SectionMaster::get(MainStoryManager::getInstance()->getSelectSectionId());
            // Such a section has to be unlocked at the server before its next quest is looked for.
            if (SectionUtil::isWaitingForKioku(section, {}))
                EXPECT_TRUE(support::call(
                    "kioku/unlock_section", fmt::format(R"({{ "section_master_id": "{}" }})", section->getID()))
                        ->getErrors()
                        .empty())
                    << "the quests before it bring enough memories";
            ridden = findNextQuest();
            // A failed ASSERT leaves just this lambda. The callers wrap it in
            // ASSERT_NO_FATAL_FAILURE to stop the whole test.
            ASSERT_NE(ridden, "") << "after " << section->getID();
            win(ridden);
        }
        EXPECT_EQ(ridden, lastQuest);
    };

    const UserData& player = *UserData::getInstance();
    // Pairs the last quest of a chapter with the member function that tells whether its reward is
    // open, called below through the pointer.
    const struct {
        const char* lastQuest;
        bool (UserData::*isOpened)() const;
    } CHAPTERS[] = {
        { "10604", &UserData::isInvasionQuestUnlocked },
        { "20605", &UserData::isRaidQuestUnlocked },
        { "30605", &UserData::isWorldAUnlocked },
        { "40605", &UserData::isWorldDUnlocked },
    };
    auto* story = MainStoryManager::getInstance();
    story->showMainStory(false);
    for (const auto& chapter : CHAPTERS) {
        // Checked before the chapter is ridden as well, so the opening can be put down to this
        // chapter and not to an earlier one.
        EXPECT_FALSE((player.*chapter.isOpened)()) << chapter.lastQuest;
        ASSERT_NO_FATAL_FAILURE(rideTo(chapter.lastQuest));
        EXPECT_TRUE((player.*chapter.isOpened)()) << chapter.lastQuest;
    }

    const struct {
        const char* world;
        const char* lastQuest;
    } LATER_WORLDS[] = { { "12", "120202" }, { "13", "801804" }, { "16", "160102" } };
    for (const auto& later : LATER_WORLDS) {
        const auto chapter = ChapterMaster::getChapterBy(ScenarioMaster::get(later.world));
        EXPECT_FALSE(ChapterUtil::isLocked(chapter)) << later.world;
        // The later worlds are entered by hand at their first section; from there the map has to
        // lead on by itself again.
        story->setSelectScenarioId(later.world);
        story->setSelectChapterId(chapter->getID());
        story->setSelectSectionId(chapter->getSections().front()->getID());
        ASSERT_NO_FATAL_FAILURE(rideTo(later.lastQuest));
    }
}
