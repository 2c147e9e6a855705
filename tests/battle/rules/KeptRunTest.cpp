// Players leave the game in the middle of a run, and come back to a newer version of it.
//
// kept-run.json is such a run as a phone holds it, saved in a fight and filled up by hand. It is never made anew, since
// later versions must understand it as it is. Whoever saves a further value adds that to it by hand, and chooses one
// that a missing key wouldn't give. Else only the ids of rows change that the sample tables have lost.
#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "game/battle/rules/actions/BikeBattleAction.h"
#include "game/battle/rules/buffs/BikeBuff.h"
#include "game/master/enemies/flow/EnemySkillFlow.h"
#include "tests/battle/rules/OfflineRun.h"
#include "tests/support/BattleLoop.h"

using namespace korvan;
using support::BattleLoop;

namespace {

// What a run's text holds under each key, in order. Its places in lists don't count.
using Values = std::map<std::string, std::vector<std::string>>;

void collect(json_t* part, const std::string& key, Values& values)
{
    for (json_t* item : json::items(part))
        collect(item, key, values);
    for (auto [name, member] : json::members(part))
        collect(member, fmt::format("{}.{}", key, name), values);
    if (json_array_size(part) + json_object_size(part) == 0)
        values[key].push_back(json::dump(json::array({ part })));
}

Values valuesOf(const std::string& text)
{
    Values values;
    collect(json::parse(text).get(), "", values);
    return values;
}

TEST(AKeptRun, ComesBackWithAllThatItHoldsAndIsWon)
{
    const std::string text = engine::files::read(desktop::projectFolder() / "tests/battle/rules/kept-run.json").value();
    support::OfflineRun run;
    run.ownDeck({ "90", "21", "42", "1951", "9" });
    AppData::getInstance()->put(AppDataSnapshot::KEY_BATTLE, text);
    ASSERT_TRUE(run.state.loadFromSnapshot());

    // To come back costs three seconds, beside what was left of a fever.
    EXPECT_EQ(run.state.getTotalPlayTime(), 63.5f + 2.5f + 3);
    EXPECT_EQ(run.state.getTotalPlayLimitTime(), 61.25f + 2.5f + 3);
    run.state.setTotalPlayTime(63.5f);
    run.state.setTotalPlayLimitTime(61.25f);

    const Values kept = valuesOf(text);
    Values restored = valuesOf(run.state.toString());
    for (const auto& [key, values] : kept)
        EXPECT_EQ(restored[key], values) << key;
    for (const auto& [key, values] : restored)
        EXPECT_TRUE(kept.contains(key)) << key << " isn't in kept-run.json";

    EXPECT_TRUE(run.state.haveBuff(SkillComponentType::BUFF_ATTACK));
    EXPECT_TRUE(run.state.haveBuff(SkillComponentType::GENERATE_AF));
    EXPECT_TRUE(run.state.haveBuff(EnemySkillType::POISON));
    EXPECT_TRUE(run.state.haveBuff(EnemySkillType::SKILL_LOCK));
    EXPECT_EQ(run.state.getItemSkillQueue().front().skillType, SkillComponentType::ITEM_MAGNET);
    EXPECT_EQ(run.state.getQuest()->getScenarioId(), "1");
    const auto& beaten = run.state.getQuest()->getEnemies().front();
    EXPECT_TRUE(beaten->haveBuff(SkillComponentType::DEBUFF_POISON));
    EXPECT_TRUE(beaten->getEnemySkillFlow()->hasFirstStrikeSkillsRemaining());

    EXPECT_EQ(BattleLoop().play(), BattleLoop::WON);
}

template <class Enum>
void expectNumbers(std::initializer_list<Enum> inOrder)
{
    for (int number = 0; Enum value : inOrder)
        EXPECT_EQ(static_cast<int>(value), number++);
}

// Values may follow, but none may change its number. Those from 1000 on have theirs written beside them.
TEST(AKeptRun, MeansTheSameByItsNumbers)
{
    using enum BattleActionType;
    using enum BikeSceneState;
    using enum BuffType;
    using enum Element;
    using enum FieldBuffType;
    using enum SkillPeriodType;
    using enum SoulGaugeState;
    using Bgm = BikeState::PrefferedBgm;
    using Slot = RentalUnitType;
    using Value = SkillValueType;

    expectNumbers({ FIRE, WATER, FOREST, LIGHT, DARK, HEAL, RAINBOW, DAMAGE });
    expectNumbers({ Slot::FIRE, Slot::WATER, Slot::FOREST, Slot::LIGHT, Slot::DARK, Slot::FREE });
    expectNumbers({ BUFF, DEBUFF, OTHER });
    expectNumbers({ NONE, ELEMENT, SLOW, SPHERE_DAMAGE, TRAP_DAMAGE, BLIND });
    expectNumbers({ ONE_SHOT, SECOND, ACTION, FOREVER, UNKNOWN });
    expectNumbers({ Value::REAL_NUMBER, Value::RATE, Value::RATE_BY_MAX_HP });
    expectNumbers({ CHARGING, READY, QUEUED, TRANSFORMED, FINISHING });
    expectNumbers({ Bgm::ENEMY, Bgm::TRANSFORMATION, Bgm::NONE });
    expectNumbers({ BattleActionType(), MIRU_SUMMON, CUT_IN, MULTI_SKILL_CUT_IN, SKILL_FAILED, UNIT_NORMAL_ATTACK,
        UNIT_SKILL_ATTACK, AF_SKILL, ENEMY_ATTACK, ENEMY_POISON_DEAD, UNIT_TRANSFORMATION,
        ENEMY_RECEIVED_LIGHTNING_DAMAGE, ENEMY_RECEIVED_REGEN, ENEMY_COUNTER_ATTACK });
    expectNumbers({ Unknown, FirstTutorialParts, QuestStartNovel, SoulNovel, BattleSign, BossWarning,
        ShowLeaderUnitTutorial, ShowEnemy, WaitForEnemyNovel, WaitForBattle, EnemyNovel, Idle, AnimationPoisonDead,
        AnimationUnit, AnimationEnemy, ChangingToCloseMode, ChangingToDistanceMode_JumpUp,
        ChangingToDistanceMode_MoveDown, WinBeforeAnimation, WinAnimation, WaitForBattleAfterNovel, BattleAfterNovel,
        QuestCleared, SendingTutorialAPI, SendingQuestCleared, WaitForRemotePlayerQuestCleared, Result, RaidTimeUp,
        LoseDialog, SendingContinue, SendingGaveUp, GaveUpWaitingForNextScene, GaveUpToNextNovelScene,
        WaitingForStrongSupporterNovelScene, StrongSupporterNovelScene, GaveUpToNextScene, WaitForContinueNovel,
        ContinueNovel });
}

}
