#pragma once

#include "game/userdata/rows/RowFields.h"

namespace korvan {

// How often the player has drawn from one gacha.
class DrewLotteryData {
public:
    explicit DrewLotteryData(json_t* entry)
        : fields(json::share(entry))
    {
    }

    std::string getGachaMasterId() const { return fields.text("gacha_id"); }
    int getDrewLotteryCount() const { return fields.integer("count"); }
    int getSingleCount() const { return fields.integer("single"); }
    int getMultipleCount() const { return fields.integer("multiple"); }

private:
    RowFields fields;
};

// The player's draws from all gachas.
class DrewLotteryCount {
public:
    explicit DrewLotteryCount(json_t* row);

    static std::shared_ptr<DrewLotteryCount> create(json_t* row) { return std::make_shared<DrewLotteryCount>(row); }

    const std::string& getUserId() const { return userId; }
    const std::vector<std::shared_ptr<DrewLotteryData>>& getDrewLotteryDataList() const { return entries; }

    // The first entry of that gacha, or null.
    std::shared_ptr<DrewLotteryData> getByGachaMasterId(const std::string& id) const;
    int getMultipleCountByGachaMasterId(const std::string& id) const;

    // The multiple draws from all gachas that take turns with this one.
    int getLoopGachaCount(const std::string& gachaId) const;

private:
    std::string userId;
    std::vector<std::shared_ptr<DrewLotteryData>> entries;
};

}
