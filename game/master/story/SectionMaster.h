/*
 * Reads a section out of its JSON row by key. The quests are resolved once, when the object is
 * built, and both the id list and the multiplayer test work on that result. The other relations
 * are looked up by their id at each call.
 */
#pragma once

#include "game/master/quests/QuestMaster.h"
#include "game/master/row/JsonRow.h"
#include "game/master/story/ExtendSectionTypeMaster.h"

namespace korvan {

// Only declared here, so the getters that return these two are defined in the source file, where
// the types are complete.
class DeathPartyMaster;
class RankingMaster;

// A list of quests, and the rules under which it is offered. A relation that the row doesn't name is null.
class SectionMaster : public JsonRow<SectionMaster, MasterTypes::TYPE_SECTION> {
public:
    using JsonRow::JsonRow;

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    std::string getNameShort() const { return text("name_short"); }
    std::string getImagePath() const { return text("image_path"); }
    std::vector<std::string> getScheduleIds() const { return texts("schedule_ids", ONLY_TEXTS); }
    int getRequiredKioku() const { return integer("required_kioku"); }
    bool isRecommendation() const { return flag("is_recommendation"); }
    std::vector<std::string> getRecommendationScheduleIds() const
    {
        return texts("recommendation_schedule_ids", ONLY_TEXTS);
    }
    std::string getInvasionBannerMasterId() const { return text("invasion_banner_master_id"); }
    int getSidestoryPriority() const { return integer("sidestory_priority"); }
    std::string getRankingMasterId() const { return text("ranking_master_id"); }
    std::string getDeathPartyMasterId() const { return text("death_party_master_id"); }
    auto getExtendSectionType() const { return getNamed<ExtendSectionTypeMaster>(text("extend_section_master_id")); }
    auto getQuestOpenMaster() const { return getNamed<QuestOpenMaster>(text("quest_open_master_id")); }
    std::shared_ptr<RankingMaster> getRanking() const;
    std::shared_ptr<DeathPartyMaster> getDeathPartyMaster() const;

    // Without the ids that name no quest.
    const std::vector<std::shared_ptr<QuestMaster>>& getQuests() const { return quests; }
    // Built from the resolved quests, so an id that was dropped from quest_list is missing here
    // too.
    std::vector<std::string> getQuestMasterIds() const;
    bool isExistMultiplayQuest() const;

private:
    // The initializer reads the row, which works because the base class is constructed before this
    // field.
    std::vector<std::shared_ptr<QuestMaster>> quests = getExisting<QuestMaster>(texts("quest_list", ONLY_TEXTS));
};

}
