/*
 * Opens quests on a running game and checks which screen asks for what is still to be chosen,
 * chiefly the list of supporters who lend a unit. The fixture is the screen itself: pick() brings
 * up a quest's next layer, and list() and confirmation() look for theirs anew at each call and
 * give null when it isn't there. Tests then tap texts, go back with back() and wait between the
 * steps. Table rows and scripted answers are put in place before the pick() that is to meet them.
 */
#include "game/battle/rules/QuestStart.h"
#include "game/flow/SceneManager.h"
#include "game/master/quests/QuestMaster.h"
#include "game/screens/quest/PlayModeSelectLayer.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/QuestSupporterLayer.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/quests/QuestSupporter.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using namespace support;

// A quest that offers to ride without a supporter, and one that can be ridden alone or in company.
constexpr char QUEST[] = "20403";
constexpr char SHARED_QUEST[] = "20001";
constexpr int FILTER_TAB = 8;

class Lenders : public testing::Test, public OnlineScreen {
protected:
    explicit Lenders(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
        settle();
    }

    // Which layer comes up depends on the quest, so a test asserts list() or confirmation() before
    // it reaches through them. QuestStart::of() is dereferenced unchecked, so the id must be one
    // it knows.
    void pick(const std::string& questId)
    {
        openPickedQuest(*engine::runningScene(), *QuestStart::of(questId));
        settle();
        wait(1);
    }

    QuestSupporterLayer* list() const { return findFront<QuestSupporterLayer>(); }
    QuestConfirmLayer* confirmation() const { return findFront<QuestConfirmLayer>(); }

    // The supporter at this place of the list.
    std::string nameAt(size_t index) const { return list()->getShownSupporters().at(index)->getName(); }

    // The pictures are taken in one run, and the back() calls between them close what was opened,
    // so that the next pick() doesn't start on top of the quest before. The row for 20405 goes in
    // ahead of its pick().
    void takePictures()
    {
        pick(QUEST);
        savePicture("lenders");
        list()->onRentalElementPressed(RentalUnitType::DARK);
        tapText("Arrange");
        settle();
        savePicture("lenders-order");
        tap(find({ FILTER_TAB }));
        settle();
        savePicture("lenders-filter");
        back();
        settle();
        list()->sortBy(FriendBoxSortType::ATTACK, false);
        wait(1.2f);
        savePicture("lenders-by-attack");
        back();
        wait(1);

        device.update("quest_book", R"([{ "b": "20405", "a": "played" }])");
        pick("20405");
        savePicture("lenders-guardian");
        back();
        wait(1);

        pick(SHARED_QUEST);
        savePicture("play-mode");
        tapText("Ride together");
        wait(1.5f);
        savePicture("play-mode-rooms");
    }
};

class WideLenders : public Lenders {
protected:
    WideLenders()
        : Lenders(WIDE_DISPLAY)
    {
    }
};

}

TEST_F(Lenders, LookAsTheyShould)
{
    takePictures();
}

TEST_F(WideLenders, LookAsTheyShould)
{
    takePictures();
}

TEST_F(Lenders, PromiseNoLeaderSkillWhereLeadersAreSilent)
{
    // One quest must not show the promise and the other must, so a text that is always missing or
    // always there can't pass.
    for (const auto& [quest, promises] : { std::pair(QUEST, false), { "10102", true } }) {
        pick(quest);
        ASSERT_TRUE(list()) << quest;
        EXPECT_EQ(shows("Leader skill counts"), promises) << quest;
        back();
        settle();
    }
}

TEST_F(Lenders, OneTapTakesASupporterAlongAndTheBackKeyReturnsStepByStep)
{
    pick(QUEST);
    ASSERT_TRUE(list());
    const std::string name = nameAt(0);
    EXPECT_TRUE(list()->getShownSupporters()[0]->isFavorite());
    EXPECT_TRUE(findFront([](engine::Node& node) {
        const auto* picture = dynamic_cast<const UnitNode*>(&node);
        return picture && picture->favoriteSpriteIsVisible();
    }));
    EXPECT_TRUE(tapText(name));
    // A second tap before anything has settled: had it opened another confirmation, one would
    // still be in front after the single back() below.
    tapText(name);
    settle();
    wait(0.5f);
    ASSERT_TRUE(confirmation());
    EXPECT_EQ(confirmation()->getChoice().supporter->getName(), name);

    back();
    wait(0.5f);
    EXPECT_FALSE(confirmation()) << "the second tap opened nothing";
    ASSERT_TRUE(list());
    EXPECT_TRUE(list()->isVisible());

    wait(1);
    EXPECT_TRUE(tapText("Ride without a supporter"));
    settle();
    wait(0.5f);
    ASSERT_TRUE(confirmation());
    EXPECT_FALSE(confirmation()->getChoice().supporter);
    back();
    wait(0.5f);
    back();
    wait(0.5f);
    EXPECT_FALSE(list());
}

TEST_F(Lenders, AQuestThatAsksForOneUnitIsRiddenWithWhoeverLendsIt)
{
    pick("20010");
    ASSERT_TRUE(list());
    ASSERT_FALSE(list()->getShownSupporters().empty());
    savePicture("lenders-of-one-unit");
    EXPECT_TRUE(tapText(nameAt(0)));
    settle();
    wait(1);
    EXPECT_TRUE(tapText("Start"));
    settle();
    // Counted at the server, so a change of screen alone doesn't pass for a start.
    EXPECT_EQ(server.arrivals("quest/start").size(), 1u);
}

TEST_F(Lenders, AGuardianWhoPaysNoTipHeadsTheListOfALostQuest)
{
    device.update("quest_book", R"([{ "b": "20405", "a": "played" }])");
    pick("20405");
    const auto& guardian = list()->getShownSupporters().at(0);
    ASSERT_TRUE(guardian->isStrongSupporter());
    EXPECT_TRUE(shows(guardian->getName()));
    EXPECT_TRUE(shows("0"));
}

TEST_F(Lenders, AFriendsTimeLeftRunsOnWhileTheListIsOpen)
{
    pick(QUEST);
    const auto& lenders = list()->getShownSupporters();
    const auto lender = std::ranges::find_if(lenders, [](const auto& each) { return each->getFriend() != nullptr; });
    ASSERT_NE(lender, lenders.end());
    ASSERT_FALSE(shows("2 min left"));
    // The clock is set to 150 seconds before this friend's deadline. After 1.2 more there are
    // nearly 149 left, which is two whole minutes. The text has to follow without the list being
    // opened anew.
    Time::getInstance()->setServerTime(std::to_string((*lender)->getFriend()->getDeadLineAsSupporter() - 150));
    wait(1.2f);
    EXPECT_TRUE(shows("2 min left"));
}

TEST_F(Lenders, ALostRenewalHoldsNobodyUpAndIsTriedAgain)
{
    auto* manager = QuestSupporterRequestManager::getInstance();
    // Asks twice in one go, so that the counts below also show that a request under way isn't
    // doubled.
    const auto renew = [&] {
        manager->refreshFriendAndSupporterIfRequired();
        manager->refreshFriendAndSupporterIfRequired();
    };
    const auto renewals = [&] { return server.arrivals("quest/supporter").size(); };
    // With the last update at 0 a renewal is due. The lost answer is scripted for one request
    // only, so the next try gets through.
    UserSettings::setLastFriendUpdatedAt(0);
    step();
    server.script("quest/supporter", fault::lostAnswer(), 1);
    renew();
    pick(QUEST);
    EXPECT_TRUE(list()) << "the old ones serve on";
    EXPECT_FALSE(manager->isRequesting());
    // The count so far is the base: the next renew() must add one request, and the one after it
    // none, as it falls within the hour.
    const size_t lost = renewals();

    renew();
    settle();
    EXPECT_EQ(renewals(), lost + 1);
    renew();
    settle();
    EXPECT_EQ(renewals(), lost + 1) << "that was enough for an hour";

    // Due again, yet while the confirmation is open renew() must send nothing, as it would replace
    // the row of the supporter just chosen. Once back() has closed it, the same call starts a
    // request.
    UserSettings::setLastFriendUpdatedAt(0);
    step();
    EXPECT_TRUE(tapText(nameAt(0)));
    settle();
    ASSERT_TRUE(confirmation());
    renew();
    EXPECT_FALSE(manager->isRequesting()) << "the chosen one's row must stay";
    back();
    settle();
    renew();
    EXPECT_TRUE(manager->isRequesting());
    settle();
}

TEST_F(Lenders, WhereOnlyRestingFriendsAreLeftTheirRestEnds)
{
    // A size of 0 leaves no supporters but friends, and the loop below marks those of the free
    // slot as having helped just now. With all of them resting, the list must still offer eight
    // and not come up empty.
    Masters::put("user_info_master",
        R"([{ "id": "1", "max_supporter_size": 0, "level_table": { "28": { "max_stamina": 99, "max_cost": 999 } } }])");
    SceneManager::getInstance()->checkRentalUnitData({});
    settle();
    for (const auto& each : SceneManager::getInstance()->getFriendList(RentalUnitType::FREE))
        UserSettings::setLastSupportedAt(each->getID(), Time::now());
    pick(QUEST);
    ASSERT_TRUE(list());
    EXPECT_EQ(list()->getShownSupporters().size(), 8u);
}

// Each opens the screen that asks for what is still open.
TEST_F(Lenders, AQuestLeadsToWhatIsStillToBeChosen)
{
    const struct {
        const char* quest;
        bool asksForMode, asksForSupporter;
    } CASES[] = {
        { QUEST, false, true }, { "20401", false, false }, // it brings its own guest
        { "20402", false, false }, // nobody may come along
        { "20404", false, false }, // its party is fixed
        { SHARED_QUEST, true, false }, { "440101", false, true }, // a duel, which no room knows
    };
    // Though the table says multi, this quest must lead to the supporters and not to the choice of
    // mode.
    Masters::put("quest", R"([{ "id": "440101", "play_type": "multi" }])");
    for (const auto& [quest, asksForMode, asksForSupporter] : CASES) {
        pick(quest);
        EXPECT_EQ(findFront<PlayModeSelectLayer>() != nullptr, asksForMode) << quest;
        EXPECT_EQ(list() != nullptr, asksForSupporter) << quest;
        // The confirmation is expected just when neither question is open, so 20401 with false,
        // false must land there at once.
        EXPECT_EQ(confirmation() != nullptr, !asksForMode && !asksForSupporter) << quest;
        back();
        wait(1);
    }

    pick(SHARED_QUEST);
    EXPECT_TRUE(tapText("Ride alone"));
    settle();
    wait(0.5f);
    ASSERT_TRUE(list());
    // The mode layer stays below, hidden and not removed, which is why it can be found here and
    // shown again by back().
    EXPECT_FALSE(findFront<PlayModeSelectLayer>()->isVisible());
    back();
    wait(0.5f);
    EXPECT_TRUE(findFront<PlayModeSelectLayer>()->isVisible());
}

TEST_F(Lenders, WhereNobodyIsOfferedOneRidesAlone)
{
    server.script("supporter/rental_frame", fault::answer("{}"));
    SceneManager::getInstance()->resetRentalUnitMap();
    pick("10101");
    ASSERT_TRUE(list());
    EXPECT_TRUE(tapText("Ride without a supporter"));
    settle();
    EXPECT_TRUE(confirmation());
}

TEST_F(Lenders, NobodyIsSentToAPracticeRideThatIsYetToCome)
{
    device.update("quest_book", R"([{ "b": "10604", "a": "played" }, { "b": "70001", "a": "not_played" }])");
    pick(SHARED_QUEST);
    EXPECT_TRUE(tapText("Ride together"));
    EXPECT_TRUE(answer("dialog_modal69.8"));
}
