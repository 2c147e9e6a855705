/*
 * Turns a JSON array of rewards into records for one player number. Each record reads its two
 * flags, then builds the one item that its type text names.
 */
#include "game/userdata/quests/QuestReward.h"

#include "game/master/owned/Unit2.h"
#include "game/userdata/bikes/BikeParts.h"

namespace korvan {

std::vector<std::shared_ptr<QuestReward>> QuestReward::create(int playerNr, const JsonPtr& rewards)
{
    std::vector<std::shared_ptr<QuestReward>> records;
    for (json_t* reward : json::items(rewards))
        records.emplace_back(std::make_shared<QuestReward>(playerNr))->parseJson(reward);
    return records;
}

void QuestReward::parseJson(json_t* reward)
{
    const JsonFields fields(reward);
    isLuck = fields.flag("is_luck_reward");
    isMulti = fields.flag("is_multi");

    const std::string kind = fields.text("type");
    // An unknown kind leaves the type at UNIT with a null unit, so the type alone doesn't prove
    // that there is an item.
    if (kind == "unit") {
        type = UNIT;
        // The last argument is the limit break rank, as in QuestSupporter::createDefaultUnit;
        // rewarded units start at 1.
        unit = std::make_shared<Unit2>(
            fields.text("unit_master_id"), fields.integer("level"), fields.integer("skill_level"), 1);
    } else if (kind == "bike_main_parts") {
        type = BIKE_MAIN_PARTS;
        mainParts = BikeMainParts::createSpare(fields);
    } else if (kind == "bike_sub_parts") {
        type = BIKE_SUB_PARTS;
        subParts = BikeSubParts::createSpare(fields);
    }
}

}
