/*
 * Checks that music chosen by a master row or by the player's setting plays with the right file,
 * frames, fade and volume. The fixture puts its own rows in the masters, and the tests then either
 * compare recorded samples or read names and volumes from what is heard. The timed checks depend
 * on the order of plays and waits, since the next music starts when the fade of the old one has
 * ended.
 */
#include "engine/audio/AudioEngine.h"
#include "game/master/music/MusicMaster.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/platform/sound/SoundTest.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using engine::AudioEngine;
using support::Masters;

struct MusicRows : SoundTest {
    MusicRows()
    {
        Masters::put("music", R"([
            { "id": "stage", "path": "sound/bgm/korvan_bgm_stage15.ogg" },
            { "id": "boss", "path": "sound/bgm/korvan_bgm_boss01.ogg" },
            { "id": "late start", "like": "boss", "start_frame": 5000 },
            { "id": "short loop", "like": "boss", "loop_start_frame": 1000, "loop_end_frame": 3000 }])");
        Masters::put("music_option", R"([{ "id": "7", "music_master_id": "stage" }])");
    }

    // The first second of what `start` plays after silence.
    std::vector<float> record(const std::function<void()>& start)
    {
        // Stopping without a fade and letting a second pass keeps the previous music out of the
        // samples, so two recordings can be compared for equality.
        music->stop(0);
        stage.wait(1);
        AudioEngine::startRecording();
        start();
        stage.wait(1);
        return AudioEngine::takeRecording();
    }

    BgmEngine* music = BgmEngine::getInstance();
    const AssetToken token = assets.token();
};

TEST_F(MusicRows, StartAndLoopWhereTheySay)
{
    const auto ofRow = [&](const char* id) { return record([&] { music->play(token, MusicMaster::get(id)); }); };
    const auto plain = ofRow("boss");
    // Taken while the row still plays, so that the same file can be played again with explicit
    // frames.
    const std::string path = music->getCurrentPlaying();
    const auto ofFrames = [&](int start, int loopStart, int loopEnd) {
        return record([&] { music->play(path, true, start, loopStart, loopEnd, 1, 0); });
    };

    EXPECT_TRUE(ofRow("late start") == ofFrames(5000, 0, 0));
    EXPECT_TRUE(ofRow("short loop") == ofFrames(0, 1000, 3000));
    // Rules out that both ways ignore the frames and are equal for that reason.
    EXPECT_FALSE(ofRow("late start") == plain);
    EXPECT_FALSE(ofRow("short loop") == plain);
}

TEST_F(MusicRows, FollowTheOldMusicAfterTheirFadeAtTheirVolume)
{
    music->play(token, MusicMaster::get("boss"));
    EXPECT_EQ(hearSoon(), "korvan_bgm_boss01");

    music->play(token, MusicMaster::get("stage"), 0.3f, 1);
    stage.wait(0.5f);
    EXPECT_EQ(ears.hear(), "korvan_bgm_boss01@0.5");
    stage.wait(0.6f);
    EXPECT_EQ(ears.hear(), "korvan_bgm_stage15@0.3");
}

TEST_F(MusicRows, TheHomePlaysThePlayersChoiceAfterAFadeOrAtOnce)
{
    UserSettings::setMusicOptionMasterId("7");
    for (const bool quick : { false, true }) {
        music->play(token, MusicMaster::get("boss"), 1, 0);
        stage.wait(1);
        music->playDefaultBGM(quick);
        stage.wait(1);
        // The unhurried change is half faded after one second, and the new music is heard by 2.2
        // seconds.
        EXPECT_EQ(ears.hear(), quick ? "korvan_bgm_stage15" : "korvan_bgm_boss01@0.5");
        stage.wait(1.2f);
        EXPECT_EQ(ears.hear(), "korvan_bgm_stage15");
    }

    // The stage music still plays from the loop above, so an id without a row must neither stop
    // nor replace it.
    UserSettings::setMusicOptionMasterId("no longer offered");
    music->playDefaultBGM(true);
    EXPECT_EQ(hearSoon(), "korvan_bgm_stage15");
}

}
