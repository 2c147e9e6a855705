#pragma once

#include "game/master/row/JsonRow.h"
#include "game/master/tutorial/TutorialType.h"

namespace korvan {

// One lesson: the feature it teaches, and the stories, units and road it teaches it with.
class TutorialContentMaster : public JsonRow<TutorialContentMaster, MasterTypes::TYPE_TUTORIAL_CONTENT> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::vector<std::string> getNovelMasterIds() const { return texts("novel_master_ids"); }
    std::string getEnhanceBaseUnitMasterId() const { return text("enhance_base_unit_master_id"); }
    std::vector<std::string> getEnhanceMaterialUnitMasterIds() const
    {
        return texts("enhance_material_unit_master_ids");
    }
    std::string getGachaId() const { return text("gacha_id"); }
    std::string getUnitEvolveMasterId() const { return text("unit_evolve_master_id"); }
    std::string getQuestId() const { return text("quest_id"); }
    const std::vector<std::string>& getStagePartsIds() const { return stagePartsIds; }
    TutorialType getType() const;

    // The riding lesson or one of the trap lessons.
    bool isBikeType() const;
    bool hasBattleTutorial(const std::string& name) const;

    // Puts these stretches of road before the lesson's own, for this object only.
    void pushStageParts(const std::vector<std::string>& ids);

private:
    std::vector<std::string> stagePartsIds = texts("tutorial_parts");
};

}
