/*
 * Checks how a written story becomes batches of actions, typed words, a list of files and the
 * pictures to swap between scenes. The tests write script text through Reading and build a
 * NovelPlayer from the novel row "test", except one that puts this row into the masters as JSON.
 * The row must be in place before playerOf is called, because the player is built from what the
 * lookup finds at that moment.
 */
#include "game/master/schema/novels_rows.h"
#include "game/screens/story/script/NovelPlayer.h"
#include "tests/screens/story/Reading.h"

using namespace korvan;
using namespace testing;

namespace {

NovelPlayer playerOf(const std::string& id = "test")
{
    return NovelPlayer(rows::Novel::find(id).raw());
}

}

TEST(Script, ActionsComeInBatchesThatEndWithWhatTakesTime)
{
    // The sizes of a case add up to its number of lines, so no action is lost or handed out twice.
    // Setting left and then right shares a batch, while two changes of the left side are split
    // into 1 and 1. A set without a side ends nothing, which is why the last case is one batch of
    // 4.
    const std::pair<std::vector<std::string>, std::vector<size_t>> CASES[] = {
        { { "music none 1", "set left a", "set right b", "left \"Hi\"" }, { 3, 1 } },
        { { "set left a", "set_unit left b", "left \"Hi\"" }, { 1, 1, 1 } },
        { { "sound a", "flash", "delay 1", "shake" }, { 3, 1 } },
        { { "clear", "left \"Hi\"", "right \"Ho\"", "wait", "qav a", "introduction left a" }, { 2, 1, 1, 1, 1 } },
        { { "set a", "set b", "stop_qav top", "left \"Hi\"" }, { 4 } },
    };
    Reading screen;
    for (const auto& [lines, expected] : CASES) {
        screen.write(fmt::format(" scene\n  {}", fmt::join(lines, "\n  ")));
        NovelPlayer player = playerOf();
        std::vector<size_t> sizes;
        while (player.getMoreActionsAvailable())
            sizes.push_back(player.popNextActions().size());
        EXPECT_EQ(sizes, expected) << lines.front();
    }
}

TEST(Script, WordsAreReadInAnyCaseAndOnlyWhereTheyMeanSomething)
{
    using namespace novel;
    support::Masters::put(
        "novel", R"([{ "id": "test", "items": [{ "layout": "BATTLE_small", "camera": "dolly", "actions": [
        { "type": "Speak", "target": "LEFT", "value": "NoNe" },
        { "type": "speak", "value": "Kept As Is" },
        { "type": "music", "target": "left" },
        { "type": "music", "target": "bike", "value": "ON" },
        { "type": "misspelt", "target": "bike" }] }] }])");
    const auto scene = playerOf().getCurrentScene();
    // "dolly" is no camera that the reader knows, so it falls back to FIXED.
    EXPECT_THAT(std::pair(scene->getLayout(), scene->getCamera()), Pair(Layout::BATTLE_SMALL, Camera::FIXED));

    std::vector<std::tuple<Type, Target, Balloon, std::string>> read;
    for (const NovelActionPtr& action : scene->getActions())
        read.emplace_back(action->getType(), action->getTarget(), action->getBalloon(), action->getValue());
    // A line without a speaker gets the overlay balloon. A target that doesn't fit its type is
    // dropped, as "left" is for music, and an unknown type is read as SET without its target.
    EXPECT_THAT(read,
        ElementsAre(FieldsAre(Type::SPEAK, Target::LEFT, Balloon::NORMAL, ""),
            FieldsAre(Type::SPEAK, Target::NONE, Balloon::LIGHT_OVERLAY, "Kept As Is"),
            FieldsAre(Type::MUSIC, Target::NONE, _, _), FieldsAre(Type::MUSIC, Target::BIKE, _, "ON"),
            FieldsAre(Type::SET, Target::NONE, _, _)));
    // Values keep their case, and the toggle doesn't take "ON" for on.
    EXPECT_FALSE(scene->getActions()[3]->getToggleValue());
}

TEST(Script, ListsTheFilesThatItWillPlayAndNoOthers)
{
    Reading screen;
    screen.write(R"( scene
        music a/file.ogg none
        music b/unused.ogg 3
        music bike on
        set left none
        set_unit right big0001
        left "Hi" voice=plain full=voiced)");
    for (const bool isFullVoice : { false, true }) {
        UserSettings::setIsStoryFullVoiceEnabled(isFullVoice);
        AssetNames files;
        playerOf().getRequiredAssets(files);
        // Erasing returns 1 or 0, which tells whether the file was listed, and leaves the same set
        // to compare in both rounds.
        EXPECT_EQ(files.erase("sound/novel/voiced.ogg"), isFullVoice);
        EXPECT_THAT(files,
            UnorderedElementsAre("a/file.ogg", "sound/bgm/korvan_bgm_boss01.ogg", "unit/image/big/big0001.png",
                "common/image/unit_novel_alpha.png", "sound/novel/plain.ogg"));
    }
}

TEST(Script, KeepsThePicturesThatTheNextSceneNeedsToo)
{
    Reading screen;
    screen.write(" scene harbour\n  set left otto_smile\n scene harbour\n  set left pip_smile");
    NovelPlayer player = playerOf();
    NovelPlayer::Names unload, load;
    const AssetNames first = player.getNextSceneImages({}, unload, load);
    EXPECT_THAT(load, ElementsAre("novel/background/harbour.jpg", "novel/chara/otto_smile.png"));
    player.goToNextScene();
    // The pictures of the first scene are passed as those already loaded. The shared harbour is
    // therefore in neither list, and both lists hold only the results of this call.
    player.getNextSceneImages(first, unload, load);
    EXPECT_THAT(unload, ElementsAre("novel/chara/otto_smile.png"));
    EXPECT_THAT(load, ElementsAre("novel/chara/pip_smile.png"));
}
