#include "game/screens/results/requestDuelResult.h"

#include "game/base/LazyJSON.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/UserData.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/duels/DeathPartyResult.h"
#include "game/userdata/player/OfPlayer.h"

namespace korvan {

namespace {

OfPlayer<bool> awaitsResult; // since a call whose answer hasn't come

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

// The server tells a result once. If that answer got lost, the player's data brings the result when it is fetched anew,
// but for the gains. What was noted before the call still stands.
void requestDuelResult(std::function<void()> onSettled, LoadingLayer::AnswerCallback onFailure)
{
    const bool isFetched = isResultFetched();
    if (isFetched && std::exchange(*awaitsResult, false)) {
        keepGains(nullptr);
        return onSettled();
    }
    *awaitsResult = !isFetched;
    DeathPartyResult::getInstance()->setDeathPartyResultData();
    const auto keep = [=](GameServerRequest& answered) {
        *awaitsResult = false;
        keepGains(answered.getResponse().get());
        onSettled();
    };
    LoadingLayer::send(std::make_shared<GameServerRequest>("death_party/result"), keep, std::move(onFailure));
}

}
