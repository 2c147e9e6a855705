#include "game/screens/events/rankings/refreshRanking.h"

#include "game/base/callIfSet.h"
#include "game/master/row/JsonFields.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"

#include <set>

namespace korvan {

namespace {

// An answer says who is in a list, but not who has left it.
void dropUnlisted(const std::string& type, const std::vector<JsonFields>& entries)
{
    UserData* player = UserData::getInstance();
    std::set<std::string> listed;
    for (const JsonFields& entry : entries)
        listed.insert(entry.text("data.user_id"));
    for (const JsonPtr& row : player->findRows(type)) {
        if (const std::string id = JsonFields(row).text("user_id"); !listed.contains(id))
            player->deleteByIdentifier(type, id);
    }
}

}

void refreshRanking(const std::string& rankingId, const std::string& groupId, std::function<void()> onSuccess,
    std::function<void(bool mayRepeat)> onFailure)
{
    const auto request = std::make_shared<GameServerRequest>("ranking/list");
    request->addParam("ranking_id", rankingId);
    if (!groupId.empty())
        request->addParam("group_id", groupId);
    LoadingLayer::send(
        request,
        [rankingId, onSuccess](GameServerRequest& answered) {
            const JsonFields answer(answered.getResponse());
            dropUnlisted(UserData::getTypeOfRankingDetail(rankingId), answer.objects("ranking.list"));
            dropUnlisted(UserData::getTypeOfRankingTopDetail(rankingId), answer.objects("ranking.top_list"));
            callIfSet(onSuccess);
        },
        [onFailure](GameServerRequest& failed) { failed.handleErrors(onFailure); });
}

}
