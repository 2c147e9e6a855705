#include "game/screens/results/requestDuelResult.h"

#include "game/base/LazyJSON.h"
#include "game/net/GameServerRequest.h"
#include "game/userdata/duels/DeathPartyResult.h"

namespace korvan {

void requestDuelResult(std::function<void()> onSettled, LoadingLayer::AnswerCallback onFailure)
{
    auto* result = DeathPartyResult::getInstance();
    result->setDeathPartyResultData();

    const auto keep = [=](GameServerRequest& answered) {
        const JsonPtr answer = answered.getResponse();
        result->setBonusSc1(LazyJSON::getIntegerByPath(answer.get(), "bonus_list.sc1"));
        result->setBonusRankExp(LazyJSON::getIntegerByPath(answer.get(), "bonus_list.user_experience"));
        result->setBonusUnitExp(LazyJSON::getIntegerByPath(answer.get(), "bonus_list.unit_experience"));
        result->setGetRewardIds(LazyJSON::getStringVectorByPath(answer.get(), "get_grade_reward_ids"));
        onSettled();
    };
    LoadingLayer::send(std::make_shared<GameServerRequest>("death_party/result"), keep, std::move(onFailure));
}

}
