/*
 * Walks the sequence of steps for chosen pairs of action and effect, for the party or the enemy,
 * and compares the names it passes through with the expected ones.
 */
#include "game/battle/actions/SkillEffectSequence.h"

#include <fmt/ranges.h>
#include <gtest/gtest.h>

namespace {

using namespace korvan;

TEST(SkillEffectSequence, WalksTheStepsOfItsActionAndStaysAtTheLast)
{
    const struct {
        int action;
        int effect;
        bool isEnemy;
        const char* steps;
    } cases[] = {
        { 5, 1, false, "SWITCH_SUBJECT SUBJECT BULLET TARGET DEAD_ANIM END_EFFECT" },
        { 8, 9, true, "SWITCH_SUBJECT SUBJECT BULLET TARGET DEAD_ANIM END_EFFECT" },
        { 7, 2, false, "SWITCH_SUBJECT JUMP DEAD_ANIM END_EFFECT" },
        { 7, 2, true, "BEFORE_CLEAN_UP CUT_IN_SPECIAL JUMP SUBJECT BULLET TARGET DEAD_ANIM END_EFFECT" },
        { 6, 7, false, "SWITCH_LEADER SUBJECT END_EFFECT" },
        { 4, 1, false, "BEFORE_CLEAN_UP FAILED_SKILL END_EFFECT" },
        { 12, 2, true, "TARGET END_EFFECT" },
        { 6, 21, false, "NONE" },
        { 14, 1, false, "NONE" },
    };
    for (const auto& [action, effect, isEnemy, steps] : cases) {
        SkillEffectSequence sequence{ BattleActionType(action), SkillEffectType(effect), isEnemy };
        std::vector walked{ getName(sequence.getCurrentState()) };
        // The walk is over when a step leads to itself, so the last name appears once. A pair that
        // has no steps begins at NONE and stays there.
        while (getName(sequence.goNextState()) != walked.back())
            walked.push_back(getName(sequence.getCurrentState()));
        EXPECT_EQ(fmt::to_string(fmt::join(walked, " ")), steps);
    }
}

}
