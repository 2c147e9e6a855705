/*
 * Filters lists of stories by schedule, and turns the nested parts of a story's row, its reward
 * and release condition, into objects.
 */
#include "game/master/profiles/UnitNovelMaster.h"

#include "game/master/row/Relations.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

namespace {

using Stories = std::vector<std::shared_ptr<UnitNovelMaster>>;

Stories onlyOpen(Stories stories)
{
    std::erase_if(stories, [](const auto& story) { return !Schedule::isOpenOrUnset(story->getScheduleId()); });
    return stories;
}

}

Stories UnitNovelMaster::getAll()
{
    // The class name is needed: a bare getAll() would call this method again without end.
    return onlyOpen(PackedRow::getAll());
}

Stories UnitNovelMaster::getByUnitNovelMasterIds(const std::vector<std::string>& ids)
{
    return onlyOpen(getExisting<UnitNovelMaster>(ids));
}

std::shared_ptr<UnitNovelReward> UnitNovelMaster::getReward() const
{
    return childOrBlank<Reward>(row.reward());
}

std::shared_ptr<UnitNovelMaster::ReleaseCondition> UnitNovelMaster::readCondition() const
{
    const auto lists = row.release_condition();
    // In the order of the struct's fields, which all have one type, so a swapped pair would
    // compile unnoticed.
    return std::make_shared<ReleaseCondition>(
        lists.unit_master_ids(), lists.artifact_master_ids(), lists.unit_novel_master_ids(), lists.quest_master_ids());
}

}
