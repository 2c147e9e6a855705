// The party's HP, its chain, and the small records of a run.
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/party/BikePartsSkill.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/battle/rules/ArenaTest.h"

#include <random>

namespace {

using namespace korvan;
using testing::IsEmpty;
using Party = ArenaTest;

TEST_F(Party, HealsStopAtTheCapUnlessTheyMayGoBeyond)
{
    start();
    // The limit takes 300 off the single unit's 1000, so plain heals stop at 700.
    state.updateLimitedMaxHp(curse({ "max_hp_limit", 300 }));
    // HP above the cap is kept but not raised, and a heal below it drops fractions: 100.5 + 50
    // gives 150. HP under 1 isn't healed at all, a negative amount does nothing, and INT_MAX must
    // not overflow.
    const struct {
        float hp;
        int amount;
        // With a share in overMax, the heal first fills up to the full 1000, and that share of the
        // rest goes on top: 900 + 500 uses 100 to get there, and half of the other 400 makes 1200.
        float overMax, after;
    } cases[] = {
        { 650, 500, 0, 700 },
        { 750, 500, 0, 750 },
        { 100.5, 50, 0.5, 150 },
        { 900, 500, 0.5, 1200 },
        { 1000.5, 500, 0.5, 1250.5 },
        { 0.5, 500, 0, 0.5 },
        { 500, -5, 0, 500 },
        { 500, INT_MAX, 0, 700 },
    };
    for (const auto& [hp, amount, overMax, after] : cases) {
        state.setHp(hp);
        state.healPlayer(amount, overMax);
        EXPECT_EQ(state.getHp(), after) << hp << " + " << amount;
    }
}

TEST_F(Party, RegeneratesOnceAFrameAtMostFromEverySource)
{
    start({ .units = { "", "" },
        .leaderSkills = { R"("type": "regen", "value": 10.0, "trigger_type": "hp", "trigger_min": 0, "trigger_max": 50)" },
        .abilities = { { "time_regen", 1.5 }, { "chain_regen", 3 } } });
    // 990 of 2000 is 49.5 percent, within the leader skill's range of 0 to 50. The first update
    // adds its 10 and 1 from each unit, whose 1.5 is cut to a whole number: 1002.
    state.setHp(990);
    state.updateBikeState(2.5, 2.5, false);
    EXPECT_EQ(state.getHp(), 1002);
    // Two whole seconds lie in the 2.5, and one is paid per update. The second adds just the
    // units' 2, since 1002 is above 50 percent, and the third finds nothing due.
    state.updateBikeState(0, 0, false);
    state.updateBikeState(0, 0, false);
    EXPECT_EQ(state.getHp(), 1004);
    EXPECT_EQ(enemy()->getWait(), 5);

    part(R"("type": "chain_regen", "value": 7.9)");
    part(R"("type": "chain_regen_by_max_hp", "value": 0.5)");
    buff({ "buff_heal_over_max_hp", 0.5 });
    // The ability gives 3 for each of 5 chains and 2 units, so 30, and the first part 7, which
    // makes 1041. Half of the maximum is 1000 more: 959 of it fill up to 2000, and half of the
    // remaining 41 makes 2020.5.
    state.updateHpByRegenOnAbility(AbilityFunctionType::CHAIN_REGEN, 5);
    state.updateHpByRegenOnBikePartsSkill();
    state.updateHpByRegenByMaxHpOnBikePartsSkill();
    EXPECT_EQ(state.getHp(), 2020.5);
}

TEST_F(Party, FallsAndTrapsAreCutByEachUnit)
{
    start({ .units = { "", "" },
        .abilities = { { "trap_damage_cut", 0.5 } },
        .quest = R"("fall_damage": 300, "knock_back_distance": 8)" });
    // Both units halve the damage, and the 0.75 that is left of 3 counts as none. The fall's 300
    // shrink to 75 in the same way.
    state.addDamageByCollision(3);
    EXPECT_FALSE(state.getDamageRecieved());
    state.addDamageByFalling();
    EXPECT_EQ(state.getHp(), 1925);
    EXPECT_TRUE(state.getDamageRecieved());
    state.addDamageByCollision(99999);
    EXPECT_EQ(state.getHp(), 0);
    EXPECT_EQ(state.getCollisionCount(), 2);

    state.enableKnockBackDistanceOverride(3);
    EXPECT_EQ(state.getCurrentKnockBackDistance(), 3);
    // A retry drops the override, so the quest's own distance of 8 holds again.
    state.retryQuest(false, 0);
    EXPECT_EQ(state.getCurrentKnockBackDistance(), 8);
}

TEST_F(Party, TheRoadLeavesOneHpInTheRidingLesson)
{
    start();
    const Fields lesson = text("content_id", put("tutorial_content", text("type", "bike")));
    const std::string lessons = put("tutorial_sequence", R"("contents": [{)" + lesson + "}]");
    // The player's progress points into the sequence, so its rows must exist before this sign-in.
    // The same collision takes HP to 0 outside the lesson.
    device.signIn(R"({ "tutorial_progress": 0, )" + text("tutorial_sequence_id", lessons) + "}");
    state.addDamageByCollision(99999);
    EXPECT_EQ(state.getHp(), 1);
}

TEST_F(Party, ChainGuardsAreCutToWholeOnesUnitByUnitAndRunOut)
{
    // 1.5 is cut to 1 for each unit before adding, which gives 2; cutting the sum would give 3.
    // Using a guard when none is left keeps the count at 0.
    start({ .units = { "", "" }, .abilities = { { "chain_guard", 1.5 } } });
    for (int left : { 2, 1, 0, 0 }) {
        EXPECT_EQ(state.getChainGuardCount(), left);
        state.useChainGuard();
    }
}

TEST_F(Party, LastLeavesAreTheLeadersThenTheSupportersThenTheBikes)
{
    start({ .leaderSkills = { R"("type": "last_leaf", "value": 1.0, "trigger_type": "chain", "trigger_min": 5)" },
        .supporterSkills = { R"("type": "last_leaf", "value": 2.0)" } });
    part(R"("type": "last_leaf", "rest_count": 1)");
    // The expected number holds the leader's count in its tens and the supporter's in its ones. At
    // chain 4 the leader's skill isn't triggered, so the supporter's goes from 2 to 1, giving 11.
    // From chain 5 on the leader's is used first, then the supporter's last one, and the fourth
    // call uses up the part.
    for (const auto& [chain, left] : { std::pair(4, 11), { 5, 1 }, { 5, 0 }, { 5, 0 } }) {
        EXPECT_TRUE(state.remainLastLeaf(enemy(), chain));
        EXPECT_EQ(state.getLastLeafCount() * 10 + state.getLastLeafCountSupporter(), left);
    }
    EXPECT_THAT(state.getBikePartsSkillList(), IsEmpty());
    EXPECT_FALSE(state.remainLastLeaf(enemy(), 5));
}

TEST_F(Party, LeaderSkillsCanChangeEveryVoiceOrBeSwitchedOff)
{
    // The voice row lists damage voices alone, so the second unit gains those and has none for a
    // normal attack.
    const List voices = { R"("type": "change_voice", )"
        + list("sub_value_string_list", put("unit_voice", R"("damages": ["ow.ogg"])")) };
    start({ .units = { "", "" }, .leaderSkills = voices });
    EXPECT_TRUE(unit(1)->canSayDamageVoice());
    EXPECT_FALSE(unit(1)->canSayNormalAttackVoice());

    start({ .leaderSkills = voices, .supporterSkills = voices, .quest = R"("is_leader_skill_invalid": true)" });
    EXPECT_THAT(state.getLeaderSkillComponentList(), IsEmpty());
    EXPECT_FALSE(unit()->canSayDamageVoice());
}

TEST_F(Party, FeverGoesToTheNextRangeThatTheRoadHas)
{
    // Of the ten groups just the one at index 3 has road parts. Chain 0 therefore skips ahead to
    // it, and past its end at 40 no range is left, which gives -1.
    const Fields groups = R"("groups": [{}, {}, {}, { )" + list("stage_parts_master_ids", put("stage_parts", ""))
        + " }, {}, {}, {}, {}, {}, {}]";
    start({ .battle = text("stage_fever_master_id", put("stage_fever", groups)) });
    for (const auto& [chain, range] : { std::pair(0, 3), { 40, 3 }, { 41, -1 } }) {
        state.setChain(chain);
        EXPECT_EQ(state.getFeverSkillRange(), range) << chain;
    }
    EXPECT_EQ(state.getMaxChainForFever(), 40);

    // A limit of 35 falls inside a range, so the last whole one before it sets the maximum of 30.
    start({ .leaderSkills = { R"("type": "change_chain_limit", "value": 35.0)" } });
    state.setChain(11);
    EXPECT_EQ(state.getFeverSkillRange(), 1);
    EXPECT_EQ(state.getMaxChainForFever(), 30);
}

TEST_F(Party, AGuardResistsRaisedWaits)
{
    // Without a guard, a raise by 120 stops at 99; a guard of 100 lets none of it through.
    // Lowering the wait stops at 0.
    for (const auto& [guard, raised] : { std::pair(0.f, 99), { 100.f, 4 } }) {
        start({ .units = { skilled({ { "heal_fix" } }) }, .abilities = { { "skill_wait_up_guard", guard } } });
        unit()->skillWaitUpByEnemySkill(120);
        EXPECT_EQ(unit()->getSkillWait(), raised);
        unit()->skillWaitUpByEnemySkill(-120);
        EXPECT_EQ(unit()->getSkillWait(), 0);
    }
}

TEST_F(Party, ProhibitionsNeedARowAndItemsLeaveFromAnyPlace)
{
    // The same prohibition counts twice when added twice, while an id without a row and an empty
    // one are dropped. One removal takes out both entries.
    const std::string prohibition = put("skill_prohibition", "");
    for (const std::string& id : { prohibition, prohibition, Fields("unknown"), Fields() })
        state.addProhibitedSkillByType(id);
    EXPECT_EQ(state.getProhibitedSkills().size(), 2u);
    state.removeProhibitedSkillByType(prohibition);
    EXPECT_THAT(state.getProhibitedSkills(), IsEmpty());

    for (float param : { 1, 2, 3 })
        state.enqueueItemSkill(SkillComponentType::ITEM_FEVER, param, nullptr);
    // The argument is a place in the queue, counted from 0; without it the front item leaves.
    // Taking one from the middle keeps the others in order.
    EXPECT_EQ(state.dequeueItemSkill(1).param, 2);
    EXPECT_EQ(state.dequeueItemSkill().param, 1);
    EXPECT_EQ(state.dequeueItemSkill().param, 3);
}

TEST_F(Party, ASavedRunOfAListedQuestMayNotBeResumed)
{
    start();
    const std::string questId = state.getQuest()->getQuestId();
    settings::PROHIBITED_QUEST_ID_LIST.set("7," + questId);
    EXPECT_FALSE(state.isProhibitedToBeResumedQuest());
    // The check looks at the saved run, not at the one being played, so the listed quest isn't
    // refused before this save.
    state.saveAndWait();
    EXPECT_TRUE(state.isProhibitedToBeResumedQuest());
    // Ids are compared whole: a listed id that merely begins with this quest's doesn't match.
    settings::PROHIBITED_QUEST_ID_LIST.set(questId + "0");
    EXPECT_FALSE(state.isProhibitedToBeResumedQuest());
}

TEST(BattleRandom, DrawsAsTheStandardTwisterDoesAndGoesOnFromItsText)
{
    BattleRandom random(42);
    std::mt19937 standard(42);
    // A draw without a choice must not use up a number of the sequence, or all comparisons in the
    // loop would be shifted.
    EXPECT_EQ(random.drawInt(5, 5), 5);
    EXPECT_EQ(random.drawByWeight({}), 0);
    // Three numbers a round make 2100, so the twister's 624 words of state are renewed several
    // times on the way.
    for (int round = 0; round < 700; ++round) {
        // The bounds may come in either order: -3 to 7 holds 11 values.
        ASSERT_EQ(random.drawInt(7, -3), -3 + static_cast<int>(standard() % 11));
        standard.discard(1); // the lower half of a weighted draw hardly counts
        // Weight 1 of 4 is the lowest quarter of the 32-bit range, below 0x40000000. The choice
        // with weight 0 is never drawn.
        ASSERT_EQ(random.drawByWeight({ 1, 0, 3 }), standard() < 0x40000000 ? 0 : 2);
    }

    const std::string text = random.toString();
    // 624 spaces part 625 numbers: the words of state and the position in them.
    EXPECT_EQ(std::ranges::count(text, ' '), 624);
    BattleRandom resumed;
    // Refused are an empty text, one cut short, one number too many, a last number out of range
    // and a leading letter.
    for (const std::string& bad : { std::string(), text.substr(0, 900), text + " 1", text + "999", "x" + text })
        EXPECT_FALSE(resumed.restore(bad));
    ASSERT_TRUE(resumed.restore(text));
    // This range holds 2^32 values, a count that would wrap to 0 in 32 bits.
    EXPECT_EQ(resumed.drawInt(INT_MIN, INT_MAX), random.drawInt(INT_MIN, INT_MAX));
}

}
