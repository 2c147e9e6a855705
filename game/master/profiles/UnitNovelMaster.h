#pragma once

#include "game/master/profiles/UnitNovelReward.h"

namespace korvan {

// A short story about a unit, which the player unlocks and is rewarded for reading.
class UnitNovelMaster : public PackedRow<UnitNovelMaster, rows::UnitNovel> {
public:
    using Reward = UnitNovelReward;

    // Met by one of the units or artifacts (if any is listed), with all the stories read and all the quests cleared.
    struct ReleaseCondition {
        std::vector<std::string> unitMasterIds;
        std::vector<std::string> artifactMasterIds;
        std::vector<std::string> unitNovelMasterIds;
        std::vector<std::string> questMasterIds;
    };

    using PackedRow::PackedRow;

    // Unlike `get`, these two leave out the stories whose schedule is closed.
    static std::vector<std::shared_ptr<UnitNovelMaster>> getAll();
    static std::vector<std::shared_ptr<UnitNovelMaster>> getByUnitNovelMasterIds(const std::vector<std::string>& ids);

    std::string getId() const { return row.id(); }
    std::string getTitle() const { return row.title(); }
    std::string getScheduleId() const { return row.schedule_id(); }
    std::string getNovelId() const { return row.novel_id(); }
    std::string getThumbnailImagePath() const { return row.thumbnail_image_path(); }
    int getNotPlayOrder() const { return row.not_play_order(); }

    // Neither is ever null.
    const std::shared_ptr<ReleaseCondition>& getReleaseCondition() const { return condition; }
    std::shared_ptr<Reward> getReward() const;

private:
    std::shared_ptr<ReleaseCondition> readCondition() const;

    std::shared_ptr<ReleaseCondition> condition = readCondition();
};

}
