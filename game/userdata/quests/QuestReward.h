#pragma once

#include "game/base/Json.h"

namespace korvan {

class BikeMainParts;
class BikeSubParts;
class Unit2;

// One thing that a player has received for a run. Of a kind that this version doesn't know, all three items are null.
class QuestReward {
public:
    enum QuestRewardType { UNIT, BIKE_MAIN_PARTS, BIKE_SUB_PARTS };

    explicit QuestReward(int playerNr)
        : playerNr(playerNr)
    {
    }

    // One for each element of the array.
    static std::vector<std::shared_ptr<QuestReward>> create(int playerNr, const JsonPtr& rewards);
    void parseJson(json_t* reward);

    int getPlayerNr() const { return playerNr; }
    bool getIsLuck() const { return isLuck; }
    bool getIsMulti() const { return isMulti; }
    QuestRewardType getQuestRewardType() const { return type; }
    const std::shared_ptr<Unit2>& getUnit() const { return unit; }
    const std::shared_ptr<BikeMainParts>& getBikeMainParts() const { return mainParts; }
    const std::shared_ptr<BikeSubParts>& getBikeSubParts() const { return subParts; }

private:
    int playerNr;
    bool isLuck = false;
    bool isMulti = false;
    QuestRewardType type = UNIT;
    std::shared_ptr<Unit2> unit;
    std::shared_ptr<BikeMainParts> mainParts;
    std::shared_ptr<BikeSubParts> subParts;
};

}
