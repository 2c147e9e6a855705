/*
 * Gives access to the columns that the tables of conditions share. Types, comparisons and targets
 * come back as the texts of the row, and the inherited functions of SkillConditionWords turn them
 * into enum values. A derived class passes itself as Self and its kind of row as View, and needs
 * no code beyond the constructors.
 */
#pragma once

#include "game/master/elements/ElementUtil.h"
#include "game/master/row/PackedRow.h"
#include "game/master/row/Relations.h"
#include "game/master/skills/conditions/SkillConditionWords.h"
#include "game/master/units/RaceMaster.h"

namespace korvan {

// What the conditions of skills, leader skills and bike parts have in common. The battle evaluates them.
template <class Self, class View>
class ConditionRow : public PackedRow<Self, View>, public SkillConditionWords {
protected:
    using PackedRow<Self, View>::row;

public:
    using PackedRow<Self, View>::PackedRow;

    // A getter is compiled when something uses it, so a View without one of these columns fails
    // there and not at the class.
    std::string getId() const { return row.id(); }
    std::string getType() const { return row.type(); }
    float getValue() const { return row.value(); }
    std::string getValueType() const { return row.value_type(); }
    std::string getValueCompareType() const { return row.value_compare_type(); }
    auto getTargetElementList() const { return ElementUtil::getElementsFromFbsElements(row.target_element_list()); }
    std::vector<std::string> getTargetRaceMasterIdList() const { return row.target_race_master_id_list(); }
    auto getTargetRaceMasterList() const { return getEach<RaceMaster>(getTargetRaceMasterIdList()); }
    std::string getTargetType() const { return row.target_type(); }
    std::string getBuffType() const { return row.buff_type(); }
    std::string getConditionOffFlag() const { return row.condition_off_flag(); }
};

}
