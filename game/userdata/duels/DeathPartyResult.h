#pragma once

#include "game/platform/Singleton.h"
#include "game/userdata/player/OfPlayer.h"

#include <memory>
#include <string>
#include <utility>
#include <vector>

namespace korvan {

class DeathPartyCurrent;
class DeathPartyStatus;
class Unit2;

// The player as they were before a duel's result was fetched, and what it brought: the result screens show the change.
class DeathPartyResult : public Singleton<DeathPartyResult> {
public:
    // Call it just before the request.
    void setDeathPartyResultData();
    // Lets go of the two records; the numbers stay.
    void clear();

    // From the request until a scene shows the result. Returns whether it was still to be shown.
    void await() { *isAwaited = true; }
    bool stopAwaiting() { return std::exchange(*isAwaited, false); }

    int getBeforeSc1() const { return beforeSc1; }
    int getBeforeRank() const { return beforeRank; }
    int getBeforeRankExp() const { return beforeRankExp; }
    const std::vector<std::shared_ptr<Unit2>>& getBeforeUnits() const { return beforeUnits; }
    const std::shared_ptr<DeathPartyCurrent>& getBeforeDpCurrent() const { return beforeDpCurrent; }
    const std::shared_ptr<DeathPartyStatus>& getBeforeDpStatus() const { return beforeDpStatus; }

    int getBonusSc1() const { return bonusSc1; }
    void setBonusSc1(int value) { bonusSc1 = value; }
    int getBonusRankExp() const { return bonusRankExp; }
    void setBonusRankExp(int value) { bonusRankExp = value; }
    int getBonusUnitExp() const { return bonusUnitExp; }
    void setBonusUnitExp(int value) { bonusUnitExp = value; }
    const std::vector<std::string>& getGetRewardIds() const { return rewardIds; }
    void setGetRewardIds(std::vector<std::string> value) { rewardIds = std::move(value); }

private:
    OfPlayer<bool> isAwaited;
    int beforeSc1 = 0;
    int beforeRank = 0;
    int beforeRankExp = 0;
    std::vector<std::shared_ptr<Unit2>> beforeUnits;
    std::shared_ptr<DeathPartyCurrent> beforeDpCurrent;
    std::shared_ptr<DeathPartyStatus> beforeDpStatus;
    int bonusSc1 = 0;
    int bonusRankExp = 0;
    int bonusUnitExp = 0;
    std::vector<std::string> rewardIds;
};

}
