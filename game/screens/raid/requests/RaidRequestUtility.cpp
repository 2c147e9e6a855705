/*
 * Sends raid requests to the game server. QUERIES holds the path, the manner and the parameters of
 * each kind; sendRequest() finds the entry, lets it copy what it needs from the values set on this
 * object, and sends the request either through the loading layer or straight through the HTTP
 * client.
 */
#include "game/screens/raid/RaidRequestUtility.h"

#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

namespace {

// A call without an answer is passed over in silence, and the second kind doesn't even cover the screen.
enum Manner { OPEN, SILENT, IN_PASSING };

}

struct RaidRequestUtility::Query {
    RaidQueryType type;
    const char* path;
    Manner manner = OPEN;
    // Null for a query without parameters. The lambdas in the table must capture nothing, as only
    // then do they turn into plain function pointers.
    void (*addParams)(GameServerRequest& request, const RaidRequestUtility& asked) = nullptr;
};

const RaidRequestUtility::Query RaidRequestUtility::QUERIES[] = {
    { RaidQueryType::REFRESH, "raid/refresh" },
    { RaidQueryType::SHOP_EXCHANGE, "raid/shop/exchange", OPEN,
        [](auto& request, auto& asked) { request.addParam("raid_shop_item_master_id", asked.shopItemId); } },
    { RaidQueryType::SHOP_HISTORIES, "raid/shop/histories" },
    { RaidQueryType::INCUBATOR_PROCEED, "raid/incubator/proceed", OPEN,
        [](auto& request, auto& asked) {
            request.addParam("raid_incubator_master_id", asked.incubatorId);
            // The two ids below go together or not at all.
            if (asked.campaignId.empty())
                return;
            request.addParam("raid_campaign_master_id", asked.campaignId);
            request.addParam("raid_event_master_id", asked.eventId);
        } },
    { RaidQueryType::INCUBATOR_EARN, "raid/incubator/earn", OPEN,
        [](auto& request, auto& asked) { request.addParam("raid_incubator_master_id", asked.incubatorId); } },
    { RaidQueryType::COST_RECOVER, "raid/cost/recover", OPEN,
        [](auto& request, auto& asked) {
            std::vector<JsonPtr> list;
            for (const auto& item : asked.items)
                list.push_back(item->toJson());
            request.addParam("raid_items", list);
        } },
    { RaidQueryType::BATTLE_LIST_FIND, "raid/battle_list/find" },
    { RaidQueryType::REWARD_EARN, "raid/reward/earn", OPEN,
        [](auto& request, auto& asked) { request.addParam("raid_id", asked.raidId); } },
    { RaidQueryType::BADGE, "raid/badge", IN_PASSING },
    { RaidQueryType::STORY, "raid/story", SILENT,
        [](auto& request, auto& asked) { request.addParam("raid_story_master_id", asked.storyId); } },
};

void RaidRequestUtility::sendRequest(RaidQueryType type, OnSuccess onSuccess, OnFailure onFailure) const
{
    const Query* query = std::ranges::find(QUERIES, type, &Query::type);
    // For a type without an entry nothing is sent, and neither callback runs.
    if (query == std::end(QUERIES))
        return;
    const auto request = std::make_shared<GameServerRequest>(query->path);
    if (query->addParams)
        query->addParams(*request, *this);

    // The callbacks are copied and this object isn't captured, so it may be a temporary that is
    // gone before the answer comes.
    const auto onAnswer = [onSuccess](GameServerRequest& answered) { callIfSet(onSuccess, answered.getResponse()); };
    // Both SILENT and IN_PASSING count as silent here. onFailure runs when handleErrors() calls
    // back, whatever flag it passes.
    const auto onError = [onFailure, isSilent = query->manner != OPEN](GameServerRequest& failed) {
        failed.handleErrors([onFailure](bool) { callIfSet(onFailure); }, true, true, isSilent);
    };
    if (query->manner == IN_PASSING)
        HttpClient::getInstance()->send(request, onAnswer, onError);
    else
        LoadingLayer::send(request, onAnswer, onError);
}

}
