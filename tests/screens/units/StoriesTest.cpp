/*
 * Plays unit stories to their end and checks what follows from it: the reward, the stories newly
 * released, and the message when the server refuses. The fixture puts a player node on a bare
 * scene, and its two callbacks write "read" or "failed" into the trail of the screen, which the
 * tests wait for. The tests after the fixture's do without playing and check the announcement of
 * new stories, the dialog with the rewards and the sentences for release conditions.
 */
#include "game/app/SceneBase.h"
#include "game/master/profiles/UnitNovelMaster.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitNovelPlayer.h"
#include "game/screens/units/UnitNovelReleaseLineMessageNode.h"
#include "game/screens/units/UnitNovelRewardConfirmDialog.h"
#include "game/screens/units/book/UnitProfileNovelLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/stories/UnitNovelBook.h"
#include "game/userdata/stories/UnitNovelUtil.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

namespace {

using namespace korvan;
using support::Masters;
using support::OnlineScreen;

struct UnitStory : testing::Test {
    UnitStory()
    {
        screen.open(SceneBase::create());
        screen.step();
        const auto made = UnitNovelPlayer::create(screen.token());
        // The scene takes the node as its child and the tests reach it through the bare pointer,
        // so the scene has to stay for as long as a test plays stories.
        engine::runningScene()->addChild(player = made);

        // As after the arrival at the home: all that the player has released so far is known.
        UserData::getInstance()->setupUnitNovelReleaseStatus();
        UserData::getInstance()->setUnitNovelReleaseStatusByReleaseConditionQueue();
        UserData::getInstance()->processNewReleaseUnitNovelMasters(nullptr);
    }

    // Returns before the story is read. The outcome shows later in the trail, except where the
    // story can't start at all.
    void play(const char* id)
    {
        player->play(UnitNovelMaster::get(id), [this] { screen.note("read"); }, [this] { screen.note("failed"); });
    }

    bool isPlaying() const { return screen.findFront<NovelLayer>(); }

    // Taps only while the story is in front, so that messages shown after it are not tapped away.
    // The trail has to be empty before the call, or it returns true at once without reading
    // anything. A failure ends the waiting too, as it also writes to the trail.
    bool readToTheEnd()
    {
        return screen.waitUntil([&] {
            if (isPlaying())
                screen.tap(engine::visibleSize().center());
            return !screen.trail.empty();
        });
    }

    OnlineScreen screen{ support::NORMAL_DISPLAY, "veteran" };
    UnitNovelPlayer* player = nullptr;
};

TEST_F(UnitStory, IsPaidAtItsFirstReadingAndAnnouncesWhatItHasReleased)
{
    const auto hc = UserData::getInstance()->getHC();
    play("1");
    screen.step();
    ASSERT_TRUE(isPlaying());
    // Gathers the messages in the order of their appearance. A message stays for many rounds of
    // the waiting, and the test with ends_with keeps it from being added again in each of them.
    std::string told;
    EXPECT_TRUE(screen.waitUntil([&] {
        if (isPlaying())
            screen.tap(engine::visibleSize().center());
        for (const char* line : { "You received Gems x1!", "A new unit story: \"The Long Way Home\"" }) {
            if (screen.shows(line) && !told.ends_with(line))
                told += line;
        }
        return !screen.trail.empty();
    }));
    EXPECT_EQ(screen.trail, "read");
    EXPECT_EQ(told, "You received Gems x1!A new unit story: \"The Long Way Home\"");
    EXPECT_EQ(UserData::getInstance()->getHC(), hc + 1);
    EXPECT_TRUE(UnitNovelBook::isRead("1"));
    // Reading "1" has released "2", which is "The Long Way Home" of the announcement. The list
    // takes up the new one but not "1", although that has been read.
    EXPECT_FALSE(UnitNovelUtil::isDisplayInMuseumUnitNovelList(UnitNovelMaster::get("1")));
    EXPECT_TRUE(UnitNovelUtil::isDisplayInMuseumUnitNovelList(UnitNovelMaster::get("2")));
    // Whatever held back the touches of the scene during the story has to be undone by its end.
    EXPECT_FALSE(engine::runningScene()->areListenersPaused());

    // Without this, the "read" of the first time would end the waiting of readToTheEnd at once.
    screen.trail.clear();
    play("1");
    screen.step();
    EXPECT_TRUE(isPlaying()) << "it can be read again";
    EXPECT_TRUE(readToTheEnd());
    // Still one more than at the start: the second reading pays nothing.
    EXPECT_EQ(UserData::getInstance()->getHC(), hc + 1);
}

TEST_F(UnitStory, KeepsTheBackKeyFromTheScreenBelow)
{
    const auto* scene = engine::runningScene();
    play("1");
    screen.step();
    SceneBase::getRunning()->setIsAndroidBackKeyEnabled(true); // as the home does when the application is left
    screen.back();
    screen.wait(0.5f);
    EXPECT_EQ(engine::runningScene(), scene);
    EXPECT_TRUE(isPlaying());
}

TEST_F(UnitStory, StaysUnreadWhenTheServerRefuses)
{
    // Refuses one request, the one that reports the story as read.
    screen.server.script("unit_novel/read", support::fault::error(10100211), 1);
    play("1");
    // Waits for the dialog and not for the trail, as "failed" may come only after its "OK" has
    // been tapped.
    EXPECT_TRUE(screen.waitUntil([&] {
        if (isPlaying())
            screen.tap(engine::visibleSize().center());
        return screen.shows("OK");
    }));
    screen.settle();
    EXPECT_FALSE(isPlaying());
    EXPECT_TRUE(screen.tapText("OK"));
    EXPECT_TRUE(screen.waitUntil([&] { return !screen.trail.empty(); }));
    EXPECT_NE(screen.trail.find("failed"), std::string::npos);
    EXPECT_FALSE(UnitNovelBook::isRead("1"));
}

TEST_F(UnitStory, FailsWithoutAScript)
{
    // The story names a novel that has no script. The trail is checked without a step in between,
    // so play has to call the second callback before it returns.
    Masters::put("unit_novel", R"([{ "id": "77", "novel_id": "none" }])");
    play("77");
    EXPECT_EQ(screen.trail, "failed");
}

TEST(UnitStoryNews, CountsWhatWasReleasedAndIsSilentWithoutAny)
{
    support::Screen screen;
    int ended = 0;
    screen.open(SceneBase::create());
    screen.step();
    // Nothing is new yet, so the callback is called at once and no message appears. Whoever waits
    // for it can go on in either case.
    UnitNovelReleaseLineMessageNode::announce([&] { ++ended; });
    EXPECT_EQ(ended, 1);

    // A cleared quest and a gained unit release one story each, and the two are told in one
    // message with their number. The callback waits until that message has gone: it has not come
    // after 1.5 seconds, but has after 2 more.
    screen.device.update("quest_book", R"([{ "a": "cleared", "b": "10103" }])");
    screen.device.update("unit_book", R"([{ "unit_master_id": "3", "status": "gained" }])");
    UserData::getInstance()->setUnitNovelReleaseStatusByReleaseConditionQueue();
    UnitNovelReleaseLineMessageNode::announce([&] { ++ended; });
    screen.wait(1.5f);
    EXPECT_TRUE(screen.shows("2 new unit stories!"));
    EXPECT_EQ(ended, 1);
    screen.wait(2);
    EXPECT_EQ(ended, 2);
}

TEST(UnitStoryReward, IsListedWithWhetherItWasReceived)
{
    support::Screen screen;
    // Gives a status to "8" alone, the one story below that is expected to bear the mark.
    screen.device.update("unit_novel_book", R"([{ "unit_novel_master_id": "8", "status": 2 }])");
    constexpr int LIST = 12, RECEIVED_MARK = 1;
    const struct {
        const char* id;
        std::vector<const char*> lines;
        bool isReceived = false;
    } stories[] = {
        { "2", { "Drops x2,000", "Warm Honey Bun\nLv 1, x2" } },
        { "4", { "Gold Ticket x1" } },
        { "6", { "This story is its own reward." } },
        { "8", { "Gems x3", "Drops x5,000", "Memories x1" }, true },
    };
    for (const auto& [id, lines, isReceived] : stories) {
        bool isClosed = false;
        const auto dialog = UnitNovelRewardConfirmDialog::create(screen.token(), UnitNovelMaster::get(id));
        dialog->show([&] { isClosed = true; });
        screen.wait(0.4f);
        screen.savePicture(std::string("story-reward-") + id);
        for (const char* line : lines)
            EXPECT_TRUE(screen.shows(line)) << line;
        // The mark is a direct child of the node that holds the list. It exists for every story
        // and is merely hidden where nothing was received.
        const auto* content = screen.find({ LIST }, dialog)->getParent();
        EXPECT_EQ(content->getChildByTag(RECEIVED_MARK)->isVisible(), isReceived) << id;
        screen.back();
        screen.wait(0.4f);
        EXPECT_TRUE(isClosed);
    }
}

TEST(UnitStoryCondition, IsToldInOneSentenceForEachMixture)
{
    support::Screen screen;
    // Each text is compared from its start alone, so an expectation may stop before a name, as
    // after "Clear first:". The id "404" belongs to no story and is passed over. Units and stories
    // together have to be fulfilled both, so "and" joins them, while for a unit and an artifact
    // one of them is enough.
    const std::pair<const char*, const char*> conditions[] = {
        { "{}", "Read first:\n" },
        { R"({ "unit_novel_master_ids": ["1", "404", "2"] })", "Read first:\n“Never Late”\n“The Long Way Home”" },
        { R"({ "quest_master_ids": ["10101"] })", "Clear first:\n“" },
        { R"({ "unit_master_ids": ["1"] })", "Opens when you have\n“Ember the Courier”" },
        { R"({ "unit_master_ids": ["1"], "unit_novel_master_ids": ["1"] })",
            "Opens when you have\n“Ember the Courier”\nand have read\n“Never Late”" },
        { R"({ "unit_master_ids": ["1"], "artifact_master_ids": ["1"] })",
            "Opens when you have one of these:\n“Ember the Courier”\n“" },
    };
    for (const auto& [condition, message] : conditions) {
        // The doubled braces are how fmt writes single ones; the lone pair takes the condition.
        // For "{}" the result is [{ "id": "77", "release_condition": {} }]. Every round puts a new
        // "77", so it has to be fetched anew as well.
        Masters::put("unit_novel", fmt::format(R"([{{ "id": "77", "release_condition": {} }}])", condition));
        EXPECT_TRUE(UnitProfileNovelLayer::getReleaseConditionMessage(*UnitNovelMaster::get("77")).starts_with(message))
            << condition;
    }
}

}
