#pragma once

#include "game/master/skills/vocabulary/SkillTypes.h"

namespace korvan {

// When an effect ends: after some seconds, after some uses, at once or never.
struct Expiry {
    SkillPeriodType type = SkillPeriodType::UNKNOWN;
    float expiration = 0; // the seconds left, or the uses allowed
    int useCount = 0;

    static void visitSavedFields(auto& expiry, auto visit)
    {
        visit("expireType", expiry.type);
        visit("expiration", expiry.expiration);
        visit("useCount", expiry.useCount);
    }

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
