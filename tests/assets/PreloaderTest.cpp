/*
 * Checks which files are fetched ahead, in what order, and how the walk goes on after a failure.
 * In the fixture each numbered set yields one file of the same name and transfers are replaced by
 * a callback that ends them at once, so the string of transferred names shows the path taken. The
 * later tests look at the real sets for decks, friends and the tutorial, built from sample masters
 * and player data.
 */
#include "tests/assets/AssetWorld.h"

#include "engine/dispatch/Queue.h"
#include "game/Openers.h"
#include "game/assets/AssetPreloader.h"
#include "game/master/units/UnitMaster.h"
#include "game/userdata/UserData.h"
#include "tests/support/Masters.h"

using namespace korvan;
using testing::ElementsAre;
using FileSet = AssetPreloader::FileSet;

namespace {

// Every set holds one file, named after the set's number. Transfers end, or fail, inside the call.
class PreloaderTest : public AssetWorld {
protected:
    PreloaderTest()
    {
        Files files = { { "quest7", "" }, { "late chapters", "" } };
        // Every builder is set anew for each test, so one that a test replaces doesn't carry over.
        for (int set = 0; set <= int(FileSet::WORLDS); ++set) {
            files[std::to_string(set)] = "";
            AssetPreloader::setBuilder(FileSet(set), [set](AssetNames& names) { names.insert(std::to_string(set)); });
        }
        launch();
        EXPECT_TRUE(update(publish(files)));
        assets().setBeginFileDownloadCallback([this](auto&, const std::string& path, auto, auto done) {
            const std::string name = std::filesystem::path(path).filename();
            transferred += name + " ";
            // An empty "failing" matches no file, so every transfer succeeds until a test names
            // one.
            done(name != failing);
        });
    }

    // A set a frame.
    static void preloadAll()
    {
        AssetPreloader::executeBasicPreload();
        // Each set queues the next, so the queue is drained until it stays empty.
        while (!engine::engineQueue().isEmpty())
            engine::engineQueue().drain();
    }

    std::string transferred;
    std::string failing;
};

}

TEST_F(PreloaderTest, WalksTheUnlockedScreensInOrderAndBuildsASetWhenItsTurnComes)
{
    AssetPreloader::setBuilder(
        FileSet::CHAPTERS, [&](AssetNames& names) { names.insert(transferred.empty() ? "2" : "late chapters"); });
    preloadAll();
    // 14, 15 and 19 are missing because their screens are still locked.
    EXPECT_EQ(transferred, "0 1 late chapters 3 4 5 6 7 8 9 10 11 12 13 16 17 18 20 21 22 ");

    // Not emptied, because the builder above would then return "2", which hasn't been fetched yet.
    // Now it gives "late chapters" again, and only the newly unlocked sets are transferred.
    transferred = "then ";
    device->update("quest_book", R"([{ "a": "cleared", "b": "20605" }])"); // the end of the second chapter
    preloadAll();
    EXPECT_EQ(transferred, "then 14 15 19 ");
}

TEST_F(PreloaderTest, StopsAtTheFirstFailureAndLaterGoesOnFromThere)
{
    failing = "2";
    preloadAll();
    // The failing file takes its three attempts and no later set follows. The next walk begins
    // with it and doesn't repeat 0 and 1.
    EXPECT_EQ(std::exchange(transferred, ""), "0 1 2 2 2 ");

    failing = "4";
    preloadAll();
    EXPECT_EQ(transferred, "2 3 4 4 4 ");
}

TEST_F(PreloaderTest, TheSinglePreloadsAnswerOnceWithOrWithoutADownload)
{
    std::vector<bool> answers;
    const auto onDone = [&](bool success, auto) { answers.push_back(success); };
    AssetPreloader::executeDecksPreload(onDone);
    // The file is there already, so this call transfers nothing but must still answer.
    AssetPreloader::executeDecksPreload(onDone);
    AssetPreloader::setQuestBuilder([](AssetNames& names, const std::string& id) { names.insert("quest" + id); });
    AssetPreloader::preloadUpcomingQuest("7");
    EXPECT_THAT(answers, ElementsAre(true, true));
    EXPECT_EQ(transferred, "3 quest7 ");
}

TEST(PreloadedSets, HoldTheUnitsOfEveryDeckWithTheirVoices)
{
    support::Device device;
    support::Masters::loadSample();
    device.signIn();
    EXPECT_THAT(AssetPreloader::getDecksFiles(), testing::IsEmpty());

    for (const char* id : { "1", "6", "16" }) {
        const JsonPtr unit =
            json::object({ { UserData::KEY_UNITBOX_ID, id }, { UserData::KEY_UNITBOX_UNIT_MASTER_ID, id } });
        device.put(UserData::TYPE_UNIT, id, json::dump(unit));
    }
    // The empty slot and the id that isn't in the unit box must be passed over. Deck 15 shows that
    // later decks count too, and unit 16 is owned but in no deck, so its image stays out.
    device.update("deck_box", R"({ "deck1": { "leader": "1", "unit1": "", "unit2": "sold" },
        "deck15": { "unit4": "6" } })");

    const AssetNames files = AssetPreloader::getDecksFiles();
    EXPECT_TRUE(files.contains(UnitMaster::get("1")->getImagePath()));
    EXPECT_TRUE(files.contains("sound/voice_unit/bright/attack.ogg"));
    EXPECT_TRUE(files.contains(UnitMaster::get("6")->getImagePath()));
    EXPECT_FALSE(files.contains(UnitMaster::get("16")->getImagePath()));
}

TEST(PreloadedSets, HoldTheFacesOfAllUnitsThatFriendsLend)
{
    support::Device device;
    support::Masters::loadSample();
    device.signIn();
    device.update("friend_box", R"([{ "id": "f", "leader_unit": { "a": "1", "g": "1" },
        "rental_unit": { "rental_unit_water": { "a": "2", "g": "6" } } }])");

    const AssetNames files = AssetPreloader::getSupportersFiles();
    // Unit 1, the friend's leader, brings its image. Unit 6, which is lent, brings its frame image
    // but not the full one.
    EXPECT_TRUE(files.contains(UnitMaster::get("1")->getImagePath()));
    EXPECT_TRUE(files.contains(UnitMaster::get("6")->getFrameImagePath()));
    EXPECT_FALSE(files.contains(UnitMaster::get("6")->getImagePath()));
}

TEST(PreloadedSets, HoldTheStoriesOfThePlayersTutorial)
{
    support::Device device;
    support::Masters::put("tutorial_content", R"([{ "id": "ride", "novel_master_ids": ["1", "2"] },
        { "id": "deck", "novel_master_ids": ["3"] }, { "id": "other", "novel_master_ids": ["4"] }])");
    // The player's sequence picks the contents and their order. "unknown" has no entry and is
    // skipped, and "other" isn't in the sequence, so story4 is left out.
    support::Masters::put("tutorial_sequence", R"([{ "id": "s",
        "contents": [{ "content_id": "ride" }, { "content_id": "unknown" }, { "content_id": "deck" }] }])");
    device.signIn(R"({ "tutorial_sequence_id": "s" })");
    openers::addNovelAssets = [](AssetNames& files, const std::string& id) { files.insert("story" + id); };

    EXPECT_THAT(AssetPreloader::getTutorialNovelsFiles(), ElementsAre("story1", "story2", "story3"));
}
