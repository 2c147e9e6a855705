/*
 * Wraps one quest row: plain getters hand out its columns, and others turn its ids into master
 * objects or its words into enums. Relations come in two ways: through an id that the row names,
 * or through the quest's own id in a table that shares it. The levels of the default supporter
 * pass through one private helper, which ties them to the supporter's id. The object stores no
 * looked-up relation, so a caller that needs one several times should keep the result.
 */
#pragma once

#include "game/base/Resources.h"
#include "game/master/quests/FirstClearRow.h"
#include "game/master/quests/TreasureBoxMaster.h"
#include "game/master/quests/access/DeckRuleCompoundMaster.h"
#include "game/master/quests/access/DeckRuleMaster.h"
#include "game/master/quests/access/QuestFreeContinueMaster.h"
#include "game/master/quests/access/QuestLimitMaster.h"
#include "game/master/quests/access/QuestOpenMaster.h"
#include "game/master/quests/difficulty/QuestDifficultyMaster.h"
#include "game/master/schema/novels_rows.h"
#include "game/master/stages/ItemMaster.h"
#include "game/master/stages/SphereMaster.h"

namespace korvan {

class EnemyHpPhaseMaster;

// One playable run. It looks its relations up when they are asked for, so a quest costs next to nothing to hold;
// a relation that the row doesn't name is null.
class QuestMaster : public FirstClearRow<QuestMaster, rows::Quest> {
public:
    // Two values cover numbered categories: KOURIN_LOW stands for the numbers 1 to 3 and
    // KOURIN_HIGH for 4 and 5. KOURIN_OTHER takes the remaining texts with that marker, and OTHER
    // whatever else is not listed.
    enum class CategoryType { OTHER, STORY, SIDE_STORY, SPECIAL, TENSEI, KOURIN_LOW, KOURIN_HIGH, KOURIN_OTHER };
    // Counting starts at 1, so MULTI is 2 and BOTH is 3, and 0 is no valid play type. A row whose
    // word is neither "multi" nor "both" counts as SINGLE.
    enum class PlayType { SINGLE = 1, MULTI, BOTH };

    using FirstClearRow::FirstClearRow;

    rows::Quest getFbsQuest() const { return row; }
    std::string getID() const { return row.id(); }
    std::string getName() const { return row.name(); }
    std::string getSummary() const { return row.summary(); }
    std::string getCategoryValue() const { return row.category_value(); }
    std::string getScheduleId() const { return row.schedule_id(); }
    std::string getQuestNovelMasterId() const { return row.quest_novel_master_id(); }
    std::string getSoundMasterId() const { return row.sound_master_id(); }
    std::string getGeneralBackgroundType() const { return row.general_background_type(); }
    std::string getFixedBikeSkinMasterId() const { return row.fixed_bike_skin_master_id(); }
    std::string getStrongSupporterMasterId() const { return row.strong_supporter_master_id(); }
    std::string getStrongSupporterNovelMasterId() const { return row.strong_supporter_novel_master_id(); }
    std::string getEventPointID() const { return row.event_point_id(); }
    std::vector<std::string> getEventPointMissionList() const { return row.event_point_mission_list(); }
    std::vector<std::string> getTipsMasterIdList() const { return row.tips_master_id_list(); }
    std::vector<std::string> getPrevQuestMasterIds() const { return row.prev_quest_master_ids(); }
    int getMultiMaxDamageRatio() const { return row.multi_max_damage_ratio(); }
    bool canContinue() const { return row.can_continue(); }
    int getTimeLimit() const { return row.time_limit(); } // in seconds; 0 for none
    std::string getSpecificDeck() const { return row.specific_deck(); } // the quest's own party as a text, or ""
    // Derived from the deck text alone, so the two can't disagree; the text itself is not parsed
    // here.
    bool hasFixedParty() const { return !getSpecificDeck().empty(); }

    std::string getDefaultSupporterUnitId() const { return row.default_supporter_unit_id(); }
    // This and the next two getters give 0 when the row names no default supporter, whatever the
    // number columns hold. A level of 50 beside an empty supporter id reads as 0.
    int getDefaultSupporterUnitLevel() const { return ofSupporter(row.default_supporter_unit_level()); }
    int getDefaultSupporterUnitSkillLevel() const { return ofSupporter(row.default_supporter_unit_skill_level()); }
    int getDefaultSupporterUnitLimitBreakRank() const
    {
        return ofSupporter(row.default_supporter_unit_limit_break_rank());
    }

    auto getTreasureBoxMaster() const { return getNamed<TreasureBoxMaster>(row.treasure_box_master_id()); }
    auto getItemMaster() const { return getNamed<ItemMaster>(row.item_master_id()); }
    auto getSphereMaster() const { return getNamed<SphereMaster>(row.sphere_master_id()); }
    auto getQuestDifficultyMaster() const { return getNamed<QuestDifficultyMaster>(row.quest_difficulty_master_id()); }
    // DeckRules::of asks for this rule first and turns to the compound one only when this is null,
    // so a quest with both follows this one.
    auto getDeckRuleMaster() const { return getNamed<DeckRuleMaster>(row.deck_rule_master_id()); }
    auto getDeckRuleCompoundMaster() const
    {
        return getNamed<DeckRuleCompoundMaster>(row.deck_rule_compound_master_id());
    }
    auto getQuestLimitMaster() const { return getNamed<QuestLimitMaster>(row.quest_limit_master_id()); }
    // Looked up by the quest's own id, as is the free continue below: the row has no column for
    // either, so those tables must use quest ids as their keys.
    auto getQuestOpenMaster() const { return QuestOpenMaster::get(getID()); }
    auto getQuestFreeContinueMaster() const { return QuestFreeContinueMaster::get(getID()); }
    // Returns a row by value, not a pointer, so callers can't test it for null as they do with the
    // masters above.
    rows::QuestNovel getQuestNovelMaster() const { return rows::QuestNovel::find(getQuestNovelMasterId()); }
    rows::BattleValue getStoriesAround(int battle) const; // blank when that battle has none

    CategoryType getCategoryType() const;
    PlayType getPlayType() const;
    RentalUnitType getRentalUnitType() const;
    Resources::QAV getWarningAnimationType() const;
    bool getIsInSchedule() const;
    bool haveEnemyHpPhase(int battleIndex) const;

    // The first phase of that number in any battle of the quest, or null.
    std::shared_ptr<EnemyHpPhaseMaster> getEnemyHpPhaseMaster(int phaseNumber) const;

private:
    // Tests the id rather than the value, because the number columns alone don't tell whether
    // there is a supporter.
    int ofSupporter(int value) const { return getDefaultSupporterUnitId().empty() ? 0 : value; }
};

}
