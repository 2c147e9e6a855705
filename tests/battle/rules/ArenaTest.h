#pragma once

#include "tests/support/Arena.h"

#include <gmock/gmock.h>

// What the tests of the rules share: an arena, and the fields that many of its rows need.
struct ArenaTest : testing::Test, support::Arena {
    static constexpr char RATE[] = R"("value_type": "rate")";
    static constexpr char FOR_FIRE[] = R"("target_element_list": [1])";
    static constexpr char FOR_WATER[] = R"("target_element_list": [2])";
    static constexpr char FOR_LIGHT[] = R"("target_element_list": [4])";

    static Effect forUses(int uses, std::string type, float value = 1)
    {
        return { type, value, "", {}, "action", uses };
    }
    static Effect forSeconds(int seconds, std::string type, float value = 1)
    {
        return { type, value, "", {}, "second", seconds };
    }

    static Fields text(std::string_view key, std::string_view value)
    {
        return '"' + std::string(key) + "\": \"" + std::string(value) + '"';
    }
    static Fields list(std::string_view key, std::string_view id)
    {
        return '"' + std::string(key) + "\": [\"" + std::string(id) + "\"]";
    }

    // A unit with that skill.
    Fields skilled(const std::vector<Effect>& effects, const Fields& more = "")
    {
        return text("skill_master_id", putSkill(effects, more));
    }
};
