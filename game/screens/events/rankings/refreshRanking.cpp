/*
 * Sends the question behind the loading layer and passes the outcome on; the caller reads the new
 * standing from the device's data, as the success callback gets no arguments.
 */
#include "game/screens/events/rankings/refreshRanking.h"

#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

void refreshRanking(const std::string& rankingId, const std::string& groupId, std::function<void()> onSuccess,
    std::function<void(bool mayRepeat)> onFailure)
{
    const auto request = std::make_shared<GameServerRequest>("ranking/list");
    request->addParam("ranking_id", rankingId);
    // Left out altogether when empty, rather than sent as an empty value.
    if (!groupId.empty())
        request->addParam("group_id", groupId);
    LoadingLayer::send(
        request, [onSuccess](GameServerRequest&) { callIfSet(onSuccess); },
        [onFailure](GameServerRequest& failed) { failed.handleErrors(onFailure); });
}

}
