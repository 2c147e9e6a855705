#pragma once

#include "game/master/skills/vocabulary/SkillTypes.h"

namespace korvan {

// When an effect ends: after some seconds, after some uses, at once or never.
struct Expiry {
    SkillPeriodType type = SkillPeriodType::UNKNOWN;
    float expiration = 0; // the seconds left, or the uses allowed
    int useCount = 0;

    void update(float seconds)
    {
        if (type == SkillPeriodType::SECOND)
            expiration -= seconds;
    }

    void countUse()
    {
        if (type == SkillPeriodType::ACTION)
            ++useCount;
    }

    bool isOver() const
    {
        switch (type) {
        case SkillPeriodType::SECOND: return expiration <= 0;
        case SkillPeriodType::ACTION: return expiration <= static_cast<float>(useCount);
        case SkillPeriodType::FOREVER: return false;
        default: return true;
        }
    }
};

}
