#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The text beside one part of a ranking reward.
class RewardDescriptionMaster : public JsonRow<RewardDescriptionMaster, MasterTypes::TYPE_REWARD_DESCRIPTION> {
public:
    using JsonRow::JsonRow;

    std::string getId() const { return text("id"); }
    std::string getDescription() const { return text("description"); }

    static std::string getDescriptionFromId(const std::string& id) { return get(id)->getDescription(); }
};

}
