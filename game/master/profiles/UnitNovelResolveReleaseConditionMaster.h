#pragma once

#include "game/master/row/PackedRow.h"
#include "game/master/row/SharedRow.h"
#include "game/master/schema/units_rows.h"

#include <map>

namespace korvan {

// The release conditions of the units' stories, turned around: which stories to test again when a unit or an artifact
// is collected, a story read or a quest cleared. The table has one row.
class UnitNovelResolveReleaseConditionMaster
    : public SharedRow<PackedRow<UnitNovelResolveReleaseConditionMaster, rows::UnitNovelResolveReleaseCondition>> {
public:
    using StoryIdsById = std::map<std::string, std::vector<std::string>>;

    using SharedRow::SharedRow;

    // Null when the row is missing.
    static std::shared_ptr<UnitNovelResolveReleaseConditionMaster> get() { return SharedRow::get("1"); }

    const StoryIdsById unitMasterIdMap = read(row.unit_master_id_map());
    const StoryIdsById artifactMasterIdMap = read(row.artifact_master_id_map());
    const StoryIdsById unitNovelMasterIdMap = read(row.unit_novel_master_id_map());
    const StoryIdsById questMasterIdMap = read(row.quest_master_id_map());

private:
    static StoryIdsById read(RowList<rows::UnitNovelResolveMap> entries)
    {
        StoryIdsById stories;
        for (auto entry : entries) {
            for (auto& id : entry.unit_novel_master_ids())
                stories[entry.key()].push_back(std::move(id));
        }
        return stories;
    }
};

}
