#pragma once

#include "game/master/row/JsonRow.h"

#include <algorithm>

namespace korvan {

// The skills that may not be used in some kind of run.
class SkillProhibitionMaster : public JsonRow<SkillProhibitionMaster, MasterTypes::TYPE_SKILL_PROHIBITION> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::vector<std::string> getSkillIds() const { return texts("prohibited_skills", ONLY_TEXTS); }
    bool getIsSkillProhibited(const std::string& skillId) const
    {
        return std::ranges::count(getSkillIds(), skillId) > 0;
    }
};

}
