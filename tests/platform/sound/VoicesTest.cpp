/*
 * Checks which voice line or quest sound is heard when the game asks for one, and when there is
 * silence instead. The tests put rows with a single known line into the masters, call a voice
 * engine, a unit or the quest's proxy, and compare the name that is heard after two frames. Where
 * a line is picked from several, a pattern covers the choice. The engines are shared instances, so
 * within a test a switch or special row that was set stays in force for the later checks.
 */
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/platform/sound/voices/EnemyVoiceEngine.h"
#include "game/platform/sound/voices/HomeOrderVoiceEngine.h"
#include "game/platform/sound/voices/ProfileVoiceEngine.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/platform/sound/SoundTest.h"
#include "tests/support/Masters.h"

namespace {

using namespace korvan;
using support::Masters;
using testing::MatchesRegex;

constexpr auto LINE = "sound/voice_unit/ev_lirelo/voice_lirelo_opening_01.ogg";
constexpr auto HEARD_LINE = "voice_lirelo_opening_01";

struct Voices : SoundTest {
    // What starts to sound by this action, on a stage that has fallen quiet.
    std::string hearAfter(const std::function<void()>& action)
    {
        // The music would be heard along with the voice, so it is stopped without a fade first.
        BgmEngine::getInstance()->stop(0);
        stage.wait(2);
        action();
        return hearSoon();
    }

    static void put(const char* type, const std::string& fields)
    {
        // Formats twice: the inner call puts the line into the fields, the outer one puts the
        // fields into a row with the id "7". In the outer string doubled braces stand for literal
        // ones. A brace in the fields counts as a placeholder, and {0} is used where the line is
        // needed more than once.
        Masters::put(type, fmt::format(R"([{{ "id": "7", {} }}])", fmt::format(fmt::runtime(fields), LINE)));
    }

    const AssetToken token = assets.token();
};

TEST_F(Voices, AGuideSaysItsOwnLinesOrOnlyThoseOfTheEvent)
{
    // The row has a line for the gacha alone. With the event "7", SHOW_COMPOSE must therefore stay
    // silent and not fall back to the guide's own line.
    put("special_voice_ui", R"("start_gacha": ["{}"])");
    const VoiceEngine* guide = VoiceEngine::getInstance();
    EXPECT_THAT(
        hearAfter([&] { guide->play(token, VoiceEngine::SHOW_COMPOSE); }), MatchesRegex("voice_scientist_01[456]"));
    EXPECT_EQ(hearAfter([&] { guide->play(token, VoiceEngine::START_GACHA, "7"); }), HEARD_LINE);
    EXPECT_EQ(hearAfter([&] { guide->play(token, VoiceEngine::SHOW_COMPOSE, "7"); }), "");

    AssetNames names;
    VoiceEngine::getRequiredContentAssets(names, VoiceEngine::START_GACHA, { "7", "unknown" });
    // The row of "7" gives one name, and the other four come from no row of this test. The unknown
    // event adds nothing and does no harm.
    EXPECT_EQ(names.size(), 5u);
    EXPECT_THAT(names, testing::IsSupersetOf({ LINE, "sound/voice/ev_headhunter/voice_headhunter_022_b.ogg" }));
}

TEST_F(Voices, TheSettingSilencesUnitsAndEnemiesOnceItIsReadAgain)
{
    put("enemy_skill", R"("enemy_voice_path": "{}")");
    const auto unit = [&] { UnitVoiceEngine::getInstance()->sayRandomly(token, { LINE }); };
    const auto enemy = [&] { EnemyVoiceEngine::getInstance()->say(token, rows::EnemySkill::find("7")); };
    EXPECT_EQ(hearAfter(enemy), HEARD_LINE);

    // Changing the setting is not enough: the unit is still heard until enableUnitVoice() reads
    // it. Despite its name, that call silences the voices when the setting is off.
    UserSettings::disableUnitVoice();
    EXPECT_EQ(hearAfter(unit), HEARD_LINE);
    UnitVoiceEngine::getInstance()->enableUnitVoice();
    EXPECT_EQ(hearAfter(unit), "");
    EXPECT_EQ(hearAfter(enemy), "");
    // Lines of the profile and of the home orders don't depend on this setting.
    EXPECT_EQ(hearAfter([&] { ProfileVoiceEngine::getInstance()->say(token, LINE); }), HEARD_LINE);
    EXPECT_EQ(hearAfter([&] { HomeOrderVoiceEngine::getInstance()->say(token, LINE); }), HEARD_LINE);
}

TEST_F(Voices, ProfileLinesSilenceTheMusicOnceAndOnlyOneCallBringsItBack)
{
    BgmEngine* music = BgmEngine::getInstance();
    ProfileVoiceEngine* profile = ProfileVoiceEngine::getInstance();
    music->play(resolveSound(token, Resources::getPath(Resources::Music::MenuOrigin)));
    // Muted twice but released once: a single call must bring the music back, so the mutes are not
    // counted.
    profile->say(token, LINE, true);
    profile->say(token, LINE, true);
    profile->offMuteBgm();
    // The volume is close to zero after 0.55 seconds and full again after 1.1, so the release
    // waits for the fade to silence and doesn't cancel it.
    stage.wait(0.55f);
    EXPECT_LT(music->getVolume(), 0.1f);
    stage.wait(0.55f);
    EXPECT_EQ(music->getVolume(), 1);

    // Nothing is muted now, so a further release must leave the chosen 0.3 alone and not raise it
    // to 1.
    music->changeVolume(0.3f, 0);
    profile->offMuteBgm();
    stage.wait(1);
    EXPECT_EQ(music->getVolume(), 0.3f);
}

TEST_F(Voices, TheRidersSpeakByTheSwitchesOfTheQuestUnlessASpecialRowSpeaksForThem)
{
    using Voice = BattleVoiceEngine;
    Voice* riders = Voice::getInstance();
    // Three requests without a frame between them. The expectations show at most one voice per
    // rider, so two are heard with both riders and one when Kenro is switched off.
    const auto jumpAndAttack = [&] {
        riders->play(token, Voice::JUMP);
        riders->play(token, Voice::JUMP);
        riders->playSkillComponentVoice(token, SkillComponentType::ATTACK_FIX);
    };
    EXPECT_THAT(hearAfter(jumpAndAttack), MatchesRegex("voice_kenro01_00[^ ]* voice_miru01_00[689]"));

    riders->setKenroVoiceEnabled(false);
    EXPECT_THAT(hearAfter(jumpAndAttack), MatchesRegex("voice_miru01_00[689]"));
    // Kenro is still off, so Miru speaks. The ratio 0.5 still belongs to the middle line, and 0.49
    // is the first to get the last one.
    for (const auto& [ratio, line] : { std::pair(1.f, "027"), std::pair(0.5f, "028"), std::pair(0.49f, "029") })
        EXPECT_EQ(hearAfter([&] { riders->playEnemyVanishVoice(token, ratio); }), std::string("voice_miru01_") + line);

    // The row has a line for attacks but none for jumps, so of the three requests just the attack
    // is heard.
    put("special_voice_battle", R"("attack": ["{}"])");
    riders->setSpecialBattleVoice("7");
    EXPECT_EQ(hearAfter(jumpAndAttack), HEARD_LINE);
}

TEST_F(Voices, TheFeverCallIsHeardThoughAllStreamsAreTaken)
{
    // Fills the streams with copies of one line. The jump then finds no place and is missing from
    // the result, while the fever call pushes out one copy, which leaves five of six.
    for (size_t stream = 0; stream < SoundContainer::MOST_STREAMS; ++stream)
        SoundCore::getInstance()->playEffect(resolveSound(token, LINE));
    BattleVoiceEngine::getInstance()->play(token, BattleVoiceEngine::JUMP);
    BattleVoiceEngine::getInstance()->play(token, BattleVoiceEngine::FEVER);
    EXPECT_THAT(hearSoon(), MatchesRegex("voice_kenro01_0(18|19|20_b)( voice_lirelo_opening_01){5}"));
}

TEST(BattleVoice, OnlySomeSkillsHaveALine)
{
    using Voice = BattleVoiceEngine;
    // Several pairs stand on both sides of a limit: 8008 has a line and 8009 has none, and
    // likewise 5005 and 5006, or 5022 and 5023.
    const std::pair<int, Voice::Type> cases[] = { { 1007, Voice::ATTACK }, { 1100, Voice::NONE }, { 8008, Voice::HEAL },
        { 8009, Voice::NONE }, { 3002, Voice::NONE }, { 9100, Voice::SKILL_BUFF_ATTACK }, { 5005, Voice::ITEM_SKILL },
        { 5006, Voice::NONE }, { 5022, Voice::ITEM_SKILL }, { 5023, Voice::NONE }, { 4004, Voice::SKILL_DEBUFF_SLOW } };
    for (const auto& [component, voice] : cases)
        EXPECT_EQ(Voice::convertToVoiceType(SkillComponentType(component)), voice) << component;
}

TEST_F(Voices, AQuestReplacesSilencesOrKeepsEachSound)
{
    // Covers the three cases of a field: "none" silences the sound, a path replaces it, and a
    // field that is left out, such as the one for a vanishing enemy, keeps the built-in sound. The
    // time-up of a raid has no field here and follows lose_sound.
    put("quest_sound",
        R"("warning_sound": "none", "trap_hit_sound": "{0}", "lose_sound": "{0}", "result_sound": "none")");
    using Proxy = BikeQuestSoundProxy;
    const struct {
        void (Proxy::*play)() const;
        std::string builtIn;
        std::string ofTheQuest;
    } cases[] = {
        { &Proxy::playWarning, "korvan_se_boss_sequence", "" },
        { &Proxy::playTrapHit, "korvan_se_damage", HEARD_LINE },
        { &Proxy::playEnemyVanish, "korvan_se_enemy_vanish", "korvan_se_enemy_vanish" },
        { &Proxy::playQuestStart, "decide02", "decide02" },
        { &Proxy::playRaidTimeUp, "korvan_me_raid_timeup", HEARD_LINE },
    };
    // An empty id stands for a quest without sounds of its own.
    const Proxy plain(token, "");
    const Proxy special(token, "7");
    for (const auto& [play, builtIn, ofTheQuest] : cases) {
        EXPECT_EQ(hearAfter([&] { (plain.*play)(); }), builtIn);
        EXPECT_EQ(hearAfter([&] { (special.*play)(); }), ofTheQuest);
    }

    EXPECT_EQ(hearAfter([&] { plain.playLose(); }), "korvan_me_gameover");
    // The result tells whether the quest decides about this sound. "none" counts as a decision, so
    // the call returns true although no music plays afterwards.
    EXPECT_FALSE(plain.playResult());
    EXPECT_TRUE(special.playResult());
    stage.wait(3);
    EXPECT_EQ(BgmEngine::getInstance()->getCurrentPlaying(), "");
}

TEST_F(Voices, AUnitSaysTheLineOfItsGreatestGain)
{
    const auto lines = [](const char* number) {
        return fmt::format(R"(["sound/voice/bt_miru/voice_miru01_{}.ogg"])", number);
    };
    Masters::put("unit_voice",
        fmt::format(R"([{{ "id": "v", "level_up": {}, "max_level_achievements": {},
        "max_skill_level_achievements": {}, "skill_executions": {} }}])",
            lines("006"), lines("008"), lines("009"), lines("027")));
    Masters::put("skill", R"([{ "id": "s", "max_level": 5 }])");
    Masters::put("unit", R"([{ "id": "7", "max_level": 50, "skill_master_id": "s", "unit_voice_id": "v" }])");
    Masters::put("raid_incubator_master", R"([{ "id": "egg", "max_incubator_point": 10 }])");
    // The progress equals the maximum in the row above, so the incubator line below is the one for
    // a reached maximum level.
    device.put("user_raid_incubator", "egg", R"({ "progress": 10 })");

    const auto unit = std::make_shared<Unit2>("7", 1, 1, 0);
    // Each case is compared with the old unit of level 1 and skill level 1. A full skill (5 of 5)
    // wins over a full level (50 of 50), which wins over a plain gain. The case 1 and 2 shows that
    // a gain in skill alone also gets the level-up line, and without a gain there is silence.
    for (auto [level, skillLevel, heard] : { std::tuple{ 50, 5, "voice_miru01_009" }, { 50, 2, "voice_miru01_008" },
             { 1, 2, "voice_miru01_006" }, { 1, 1, "" } })
        EXPECT_EQ(hearAfter([&] { Unit2("7", level, skillLevel, 0).sayEnhanceVoice(token, unit); }), heard);
    EXPECT_EQ(hearAfter([&] { unit->sayIncubatorVoice(token, "egg", true); }), "voice_miru01_008");
    EXPECT_EQ(hearAfter([&] { unit->sayTransformationVoice(token); }), "voice_miru01_027");
    // The new row shares the unit's id and takes precedence over the skill line that was heard
    // before. The unit calculates its parameters anew before it is asked again.
    put("unit_transformation", R"("voice_path": "{}")");
    unit->calcParameters();
    EXPECT_EQ(hearAfter([&] { unit->sayTransformationVoice(token); }), HEARD_LINE);

    // The voice row lists skill lines but none for damage. With the setting off, the skill lines
    // are denied as well.
    EXPECT_TRUE(unit->canSaySkillExecutionVoice());
    EXPECT_FALSE(unit->canSayDamageVoice());
    UserSettings::disableUnitVoice();
    UnitVoiceEngine::getInstance()->enableUnitVoice();
    EXPECT_FALSE(unit->canSaySkillExecutionVoice());
}

}
