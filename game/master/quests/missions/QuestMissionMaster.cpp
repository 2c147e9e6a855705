#include "game/master/quests/missions/QuestMissionMaster.h"

#include "game/master/Vocabulary.h"
#include "game/master/row/Relations.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

namespace {

using Type = QuestMissionMaster::MissionType;
using Missions = std::vector<std::shared_ptr<QuestMissionMaster>>;

constexpr Word<Type> TYPES[] = {
    { "chain", Type::CHAIN },
    { "time", Type::TIME },
    { "num_of_units", Type::NUM_OF_UNITS },
    { "difficulty", Type::DIFFICULTY },
    { "limit_teamrace", Type::LIMIT_TEAMRACE },
    { "limit_teamelement", Type::LIMIT_TEAMELEMENT },
    { "limit_unitcost", Type::LIMIT_UNITCOST },
    { "limit_teamcost", Type::LIMIT_TEAMCOST },
    { "no_miss", Type::NO_MISS },
    { "no_damage", Type::NO_DAMAGE },
    { "less_chain", Type::LESS_CHAIN },
    { "max_damage", Type::MAX_DAMAGE },
    { "unused_skill", Type::UNUSED_SKILL },
    { "host", Type::HOST },
    { "composite", Type::COMPOSITE },
    { "deck_rule", Type::DECK_RULE },
};

}

Type QuestMissionMaster::getMissionType() const
{
    return valueOf(TYPES, text("mission_type"), Type::UNKNOWN);
}

bool QuestMissionMaster::isAchievable(long time) const
{
    return Schedule::canPlay(getScheduleIds(), time);
}

Missions QuestMissionMaster::getAchievable(const std::vector<std::string>& ids)
{
    return getAchievable(ids, Time::getInstance()->getCurrentTime());
}

Missions QuestMissionMaster::getAchievable(const std::vector<std::string>& ids, long time)
{
    Missions missions = getEach<QuestMissionMaster>(ids);
    std::erase_if(missions, [time](const auto& mission) { return !mission->isAchievable(time); });
    return missions;
}

}
