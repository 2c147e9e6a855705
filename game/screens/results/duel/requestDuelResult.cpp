#include "game/screens/results/requestDuelResult.h"

#include "game/base/LazyJSON.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"

namespace korvan {

namespace {

bool isResultFetched()
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    return duel && duel->getMatchingStatus() == DeathPartyCurrent::RESULT_FETCHED;
}

void keepGains(json_t* answer)
{
    auto* result = DeathPartyResult::getInstance();
    result->setBonusSc1(LazyJSON::getIntegerByPath(answer, "bonus_list.sc1"));
    result->setBonusRankExp(LazyJSON::getIntegerByPath(answer, "bonus_list.user_experience"));
    result->setBonusUnitExp(LazyJSON::getIntegerByPath(answer, "bonus_list.unit_experience"));
    result->setGetRewardIds(LazyJSON::getStringVectorByPath(answer, "get_grade_reward_ids"));
}

}

// The server tells a result once, and the device may not have shown it: the answer got lost, and the player's data has
// brought all but the gains as it was fetched anew, or something else lay over the screen that asked.
void requestDuelResult(std::function<void()> onSettled, LoadingLayer::AnswerCallback onFailure)
{
    auto* result = DeathPartyResult::getInstance();
    if (isResultFetched()) {
        if (result->stopAwaiting())
            return onSettled();
    } else {
        result->await();
    }
    result->setDeathPartyResultData();
    keepGains(nullptr);
    const auto keep = [=](GameServerRequest& answered) {
        keepGains(answered.getResponse().get());
        onSettled();
    };
    LoadingLayer::send(std::make_shared<GameServerRequest>("death_party/result"), keep, std::move(onFailure));
}

}
