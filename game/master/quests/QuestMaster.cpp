/*
 * Turns the words and numbers of a quest's row into enums, and finds the stories and enemy HP
 * phases that belong to its battles. Words are matched against small tables with a fallback, so an
 * unlisted word gives a default instead of an error. No result is stored: a call reads the row or
 * the related masters again.
 */
#include "game/master/quests/QuestMaster.h"

#include "game/master/Vocabulary.h"
#include "game/master/enemies/EnemyHpPhaseMaster.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

using Category = QuestMaster::CategoryType;

constexpr std::string_view COLLABORATION_WARNING = "umbrix";

constexpr Word<Category> CATEGORIES[] = {
    { "story", Category::STORY },
    { "side_story", Category::SIDE_STORY },
    { "special", Category::SPECIAL },
    { "", Category::SPECIAL },
    { "kourin_1", Category::KOURIN_LOW },
    { "kourin_2", Category::KOURIN_LOW },
    { "kourin_3", Category::KOURIN_LOW },
    { "kourin_4", Category::KOURIN_HIGH },
    { "kourin_5", Category::KOURIN_HIGH },
};

constexpr Word<QuestMaster::PlayType> PLAY_TYPES[] = {
    { "multi", QuestMaster::PlayType::MULTI },
    { "both", QuestMaster::PlayType::BOTH },
};

}

Category QuestMaster::getCategoryType() const
{
    const std::string text = getCategoryValue();
    // This test comes before the table, so the marker wins wherever it stands in the text. The
    // second marker only picks the fallback: "kourin_4" is listed and gives KOURIN_HIGH, while
    // "kourin_9" is not and gives KOURIN_OTHER.
    if (text.find("tensei_") != text.npos)
        return Category::TENSEI;
    return valueOf(CATEGORIES, text, text.find("kourin_") != text.npos ? Category::KOURIN_OTHER : Category::OTHER);
}

QuestMaster::PlayType QuestMaster::getPlayType() const
{
    return valueOf(PLAY_TYPES, row.play_type(), PlayType::SINGLE);
}

RentalUnitType QuestMaster::getRentalUnitType() const
{
    // The row counts the slots from 1.
    const int slot = row.rental_unit_type();
    // Slot 1 becomes the enum's value 0, and a slot equal to FREE's own number becomes the value
    // just before FREE. Zero, negative and larger slots fall to FREE.
    return slot >= 1 && slot <= static_cast<int>(RentalUnitType::FREE) ? RentalUnitType(slot - 1)
                                                                       : RentalUnitType::FREE;
}

Resources::QAV QuestMaster::getWarningAnimationType() const
{
    return row.warning_animation_type() == COLLABORATION_WARNING ? Resources::QAV::BossBattleUmbrix
                                                                 : Resources::QAV::TypographyBossBattle;
}

bool QuestMaster::getIsInSchedule() const
{
    return Schedule::isOpenOrUnset(getScheduleId());
}

rows::BattleValue QuestMaster::getStoriesAround(int battle) const
{
    for (const rows::BattleValue stories : getQuestNovelMaster().battle_values()) {
        // Matches the number stored in the entry, not its position in the list; the first match
        // wins.
        if (stories.battle_number() == battle)
            return stories;
    }
    return {};
}

bool QuestMaster::haveEnemyHpPhase(int battleIndex) const
{
    // The index counts from 0. The sign is tested first, so a negative index answers false without
    // touching the list.
    return battleIndex >= 0 && !row.quest_battles()[battleIndex].enemy_hp_phase_ids().empty();
}

std::shared_ptr<EnemyHpPhaseMaster> QuestMaster::getEnemyHpPhaseMaster(int phaseNumber) const
{
    for (auto battle : row.quest_battles()) {
        for (const auto& phase : getExisting<EnemyHpPhaseMaster>(battle.enemy_hp_phase_ids())) {
            if (phase->getPhaseNum() == phaseNumber)
                return phase;
        }
    }
    return nullptr;
}

}
