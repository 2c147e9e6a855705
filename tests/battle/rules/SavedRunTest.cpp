/*
 * Checks that a battle run comes back from its saved text as the run it was. Most tests begin a
 * run, have its text put under the battle key of AppData, and let loadFromSnapshot read it from
 * there; the text is either the run's own or one altered by the test. The longest test plays in a
 * child process, which leaves both a saved run and a diary of its steps in a shared folder, and
 * the parent then restores each step and compares. The others look at single restored values, at
 * when the text reaches the disk, and at damaged texts.
 */
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/battle/rules/party/BikeAf.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/userdata/units/Artifact.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/support/BattleLoop.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/Pump.h"

#include <fstream>
#include <gmock/gmock.h>

using namespace korvan;
using support::BattleLoop;
using support::OfflineRun;

namespace {

// A party that transforms, buffs and lays a field, against a shield, a skill lock and a boss in phases; with a score.
void beginRichRun(OfflineRun& run)
{
    // The child and the parent both call this function, so a text saved by one finds the same
    // quest row and deck in the other. The row has to be there before the record for quest 1 is
    // made.
    support::Masters::put("quest",
        R"([{ "id": "1", "time_limit": 900, "quest_battles": [{}, {}, { "enemy_hp_phase_ids": ["1", "2"] }] }])");
    run.ownDeck({ "21", "90", "42", "1951", "9" });
    ASSERT_TRUE(
        run.begin(run.record("1", { "21", "23", "11" }, { .rankingMaster = RankingMaster::get("1"), .qsid = "q" })));
    run.state.addProhibitedSkillByType("stage_parts");
    run.state.enqueueItemSkill(SkillComponentType::ITEM_MAGNET, 2, SkillComponentMaster::get("108"));
    run.state.setStagePartsSpheresElement({ Element::DARK, Element::HEAL });
}

// What the rules show of the run, apart from its own text.
std::string describe(BikeState& run)
{
    // The result has to stay on one line, because the diary is read back line by line. Buffs,
    // barred skills and queued items enter as counts, so differences inside them show up in the
    // comparison of the JSON instead.
    std::string text =
        fmt::format("{}/{} HP, chain {}, enemy {} at {}, {} buffs, {} used, {} barred, {} items, {} spheres:",
            saturatingInt(run.getHp()), run.getMaxHp(), run.getChain(), run.getCurrentEnemy()->getEnemyMasterId(),
            run.getCurrentEnemy()->getHp(), run.getBuffs().size(), run.getUsedSkillList().size(),
            run.getProhibitedSkills().size(), run.getItemSkillQueue().size(), run.getStagePartsSpheresElement().size());
    for (const auto& unit : run.getUnits())
        text += fmt::format(" {} in {}", unit->getUnit()->getUnitMasterId(), unit->getSkillWait());
    return text;
}

void store(const std::string& text)
{
    // The text is captured by value, since the function handed over may be called after this one
    // has returned.
    AppData::getInstance()->putLater(AppDataSnapshot::KEY_BATTLE, [text] { return text; });
}

TEST(ASavedRun, IsTheSameRunInAFreshProcessAtEveryStep)
{
    support::TempFolder folder;
    const auto diary = folder.path("diary");
    ASSERT_TRUE(support::runInChildProcess([&] {
        OfflineRun run(folder);
        beginRichRun(run);
        // Each entry is two lines, the description and then the run's text, and the reading loop
        // below depends on that order.
        std::ofstream steps(diary);
        BattleLoop loop;
        bool hasTransformed = false;
        for (size_t played = 0; loop.step() == BattleLoop::RUNNING;) {
            // The exchange returns the old count and stores the new one. With 3 known and 4 played
            // it compares 3 with 4 and writes an entry; a step that plays no action writes
            // nothing.
            if (std::exchange(played, loop.played.size()) != loop.played.size())
                steps << describe(run.state) << '\n' << run.state.toString() << '\n';
            // Remembered across steps, because the transformation may have ended by the time the
            // run is won.
            hasTransformed |= run.state.getTransformedUnitIndex() == 0;
            // If nobody has transformed after 20 actions, the gauge is filled by hand, so that the
            // diary includes a transformed party. Otherwise the gauge is set to the state it
            // already has.
            run.state.setSoulGaugeState(
                played == 20 && !hasTransformed ? SoulGaugeState::READY : run.state.getSoulGaugeState());
        }
        EXPECT_TRUE(hasTransformed);
        EXPECT_TRUE(run.state.isClear());
        // Waits for the write, as the process ends right after it and the parent reads the result
        // from the folder.
        run.state.saveAndWait();
    }));

    OfflineRun run(folder);
    beginRichRun(run);
    // This first load takes what the child left on the disk, the run after its victory. The loop
    // below then replaces it with one diary entry after another.
    ASSERT_TRUE(run.state.loadFromSnapshot());
    EXPECT_TRUE(run.state.isClear());

    std::ifstream steps(diary);
    int count = 0;
    for (std::string shown, text; getline(steps, shown) && getline(steps, text); ++count) {
        store(text);
        ASSERT_TRUE(run.state.loadFromSnapshot()) << count;
        ASSERT_EQ(describe(run.state), shown) << count;

        const JsonPtr saved = json::parse(text);
        const JsonPtr resumed = json::parse(run.state.toString());
        for (auto [key, value] : json::members(saved)) {
            json_t* other = json_object_get(resumed.get(), std::string(key).c_str());
            // A round trip through saving and loading puts the play times three seconds ahead, so
            // 10 comes back as 13. Other values must be equal; they are wrapped in arrays because
            // jansson by default dumps just arrays and objects, not bare numbers or strings.
            if (key.starts_with("totalPlay"))
                ASSERT_FLOAT_EQ(json_number_value(other), json_number_value(value) + 3);
            else
                ASSERT_EQ(json::dump(json::array({ other })), json::dump(json::array({ value })))
                    << key << " at " << count;
        }
        ASSERT_EQ(JsonFields(saved).texts("deckUnitIDInfo").at(0), "21") << "as the deck has it, transformed or not";
    }
    // An empty or short diary would let the loop pass without having compared much.
    EXPECT_GT(count, 40);
    support::pump();
}

TEST(ASavedRun, BringsBackALentArtifactAndTheTimeThatIsLeft)
{
    OfflineRun run;
    ASSERT_TRUE(run.begin(run.record("40604", { "1" })));
    // Its maker may have another skill by now.
    const auto lent = std::make_shared<BikeAf>(Artifact::create("4"), 0);
    lent->setIsGenerateAf(true);
    lent->setRemainingSkillCount(2);
    run.state.addAfFromGenerateAf(lent);
    for (const char* gift : { "104", "7502" })
        run.state.addBuff(
            BikeBuff::createBikeBuffByAf(0, SkillComponentMaster::get(gift), 1, -1, false, true, true, 0));
    run.state.setTotalPlayLimitTime(180.5f);
    run.state.saveAndWait();

    ASSERT_TRUE(run.state.loadFromSnapshot());
    ASSERT_EQ(run.state.getAfs().size(), 1u);
    const BikeAf& restored = *run.state.getAfs()[0];
    EXPECT_EQ(restored.getAf()->getArtifactMasterId(), "4");
    EXPECT_TRUE(restored.getIsGenerateAf());
    EXPECT_EQ(restored.getRemainingSkillCount(), 2);
    // The 180.5 seconds played become 183.5 through the three that a reload adds. Against a limit
    // of 240 that leaves 56.5 seconds, shown as 0 minutes, 56 seconds and 50 hundredths.
    EXPECT_EQ(std::tuple(run.state.getTotalRemainMinutes(), run.state.getTotalRemainSeconds(),
                  run.state.getTotalRemainCentiSeconds()),
        std::tuple(0, 56, 50));
}

TEST(ASavedRun, ReachesTheDiskLaterUnlessItIsDeletedFirst)
{
    OfflineRun run;
    ASSERT_TRUE(run.begin(run.record("70001", { "1" })));
    // The empty task returns once the writes queued before it are done, as the queue is serial.
    // After that init starts AppData anew, as a restarted app would.
    const auto restart = [] {
        engine::serialQueue("App Data").sync([] {});
        AppData::getInstance()->init();
    };

    run.state.save();
    const std::string text = run.state.load();
    // Changed after the save, so a write that looked at the run too late would differ from the
    // text taken above.
    run.state.setHp(1);
    restart();
    EXPECT_EQ(run.state.load(), text);
    EXPECT_THAT(text, testing::AllOf(testing::HasSubstr("70001"), testing::Not(testing::HasSubstr("deckUnitIDInfo"))));

    run.state.save();
    // Deleted while the save may still be waiting in the queue. The older write must not bring the
    // run back.
    run.state.deleteData();
    restart();
    EXPECT_EQ(run.state.load(), "");
}

// Calls `test` with each value inside `part` replaced in turn. Of a list, the first element stands for all.
void spoilEach(json_t* part, const JsonPtr& junk, const std::function<void()>& test)
{
    const auto spoil = [&](json_t* value, auto put) {
        // Holds a reference of its own, because putting the junk in makes the container drop the
        // value that is put back afterwards.
        const JsonPtr sound = json::share(value);
        put(junk.get());
        test();
        put(value);
        // Goes deeper after the value is back in place, so exactly one spot is spoiled at a time.
        spoilEach(value, junk, test);
    };
    // Gives null for an empty list and for anything that isn't a list, so plain values end the
    // recursion.
    if (json_t* first = json_array_get(part, 0))
        spoil(first, [&](json_t* value) { json_array_set(part, 0, value); });
    for (auto [key, member] : json::members(part))
        spoil(member, [&](json_t* value) { json::set(part, key, value); });
}

TEST(ASavedRun, ThatIsCutOrForeignIsRefusedAndDamageIsSurvived)
{
    OfflineRun run;
    beginRichRun(run);
    // Plays until there are both a buff and a waiting action, so that the text has entries of both
    // kinds to spoil.
    for (BattleLoop loop; run.state.getBuffs().empty() || !run.state.getActionQueue().hasAnyAction();)
        ASSERT_EQ(loop.step(), BattleLoop::RUNNING);
    const std::string text = run.state.toString();

    const auto with = [&](const std::string& sound, const std::string& spoiled) {
        // Replaces the first match. If the fragment is missing, replace throws out_of_range, so a
        // renamed key fails the test instead of leaving the text unspoiled.
        return std::string(text).replace(text.find(sound), sound.size(), spoiled);
    };
    // Besides cut texts there are valid JSON of the wrong shape, ids without a row, a null unit, a
    // missing enemy list, a phase change that doesn't fit the run, and a scene state out of range.
    // The last keeps the old value under another key so that the text still parses.
    for (const std::string& unusable : { text.substr(0, text.size() / 2), text.substr(0, text.size() - 1),
             std::string("{}"), std::string("[1]"), with(R"("questMasterId":"1")", R"("questMasterId":"gone")"),
             with(R"("enemy_master_id":"23")", R"("enemy_master_id":"gone")"),
             with(R"("unitStates":[)", R"("unitStates":[null,)"), with(R"("enemyList")", R"("lost")"),
             with(R"("isChangeHpPhaseEnemy":false)", R"("isChangeHpPhaseEnemy":true)"),
             with(R"("savedBikeSceneState":)", R"("savedBikeSceneState":999,"was":)") }) {
        store(unusable);
        EXPECT_FALSE(run.state.loadFromSnapshot()) << unusable.substr(0, 80);
    }
    // A refused text must not leave half a run behind.
    EXPECT_EQ(run.state.getQuest(), nullptr);
    EXPECT_EQ(run.state.getSavedBikeSceneState(), BikeSceneState::Unknown);

    const JsonPtr saved = json::parse(text);
    for (json_t* junk : json::items(support::parseJson(R"(["junk", -7, 999])"))) {
        spoilEach(saved.get(), json::share(junk), [&] {
            store(json::dump(saved));
            // Either answer is fine here. A text that is accepted must also survive a moment of
            // play, since bad values may be met only then.
            if (run.state.loadFromSnapshot())
                BattleLoop().play(0.1f);
        });
    }
    // Lets the writes queued by the many stores finish before the run and its surroundings go
    // away.
    engine::serialQueue("App Data").sync([] {});
}

}
