#include "game/userdata/sections/RankingSections.h"

#include "engine/dispatch/Queue.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/LeagueManager.h"
#include "game/userdata/player/userTables.h"
#include "game/userdata/sections/Entry.h"

#include <algorithm>

namespace korvan::sections {

namespace {
struct RankingList {
    const char* key;
    std::string (*getType)(const std::string& rankingId);
    bool replacesRows;

    json::items elementsIn(json_t* answer) const
    {
        return json::items(json_object_get(json_object_get(answer, "ranking"), key));
    }
};

constexpr RankingList RANKING_LISTS[] = {
    { "list", UserData::getTypeOfRankingDetail, true },
    { "top_list", UserData::getTypeOfRankingTopDetail, false },
};

using ChangesByType = std::map<std::string, RowChanges>;

bool store(const ChangesByType& changes)
{
    UserData* userData = UserData::getInstance();
    return std::ranges::all_of(changes, [&](const auto& typeAndChanges) {
        const auto& [type, rows] = typeAndChanges;
        return userData->registerCreaterAndCacheRankingDataByType(type) && userData->apply(type, rows);
    });
}

void announceLeagues(json_t* answer, const std::vector<JsonPtr>& standings)
{
    for (const JsonPtr& standing : standings)
        engine::mainQueue().async([standing] { LeagueManager::getInstance()->pushUserLeagueData(standing); });

    json_t* list = json_object_get(answer, "next_league_list");
    if (!json_is_array(list))
        return;

    std::vector<JsonPtr> nextLeagues;
    for (json_t* league : json::items(list))
        nextLeagues.push_back(json::share(league));
    engine::mainQueue().async([nextLeagues] { LeagueManager::getInstance()->setup(nextLeagues); });
}
}

bool namesOnlyValidRankings(json_t* answer)
{
    for (const RankingList& list : RANKING_LISTS) {
        for (json_t* element : list.elementsIn(answer)) {
            std::string id = idIn(json_object_get(element, "data"), "ranking_id");
            if (id.empty() || !userTables::isValidType(list.getType(id)))
                return false;
        }
    }
    return true;
}

bool applyRankings(json_t* answer, const ReplacedTypes& replaced)
{
    ChangesByType changes;
    for (const RankingList& list : RANKING_LISTS) {
        const std::string startOfTypes = list.getType("");
        for (const std::string& type : replaced) {
            if (type.starts_with(startOfTypes))
                changes[type].removeAll();
        }
        for (json_t* element : list.elementsIn(answer)) {
            auto entry = Entry::readRow(element);
            std::string userId = entry ? idIn(entry->data, "user_id") : "";
            if (userId.empty())
                return false;

            const JsonPtr row = json::share(entry->data);
            json::set(row, "time", Time::getInstance()->getCurrentTimeString());
            RowChanges& rows = changes[list.getType(idIn(row.get(), "ranking_id"))];
            rows.removesAllFirst |= list.replacesRows;
            rows.put(userId, entry->isDelete ? nullptr : row);
        }
    }
    return store(changes);
}

bool applyLeagues(json_t* answer, const ReplacedTypes&)
{
    ChangesByType changes;
    std::vector<JsonPtr> standings;
    for (json_t* element : json::items(json_object_get(answer, "user_ranking_league"))) {
        JsonPtr standing = json::share(json_object_get(element, "data"));
        std::string settingId = idIn(standing.get(), "league_setting_id");
        if (settingId.empty() || !json_is_string(json_object_get(element, "operation")))
            return true;

        std::string type = UserData::getTypeOfLeague(settingId);
        if (!userTables::isValidType(type))
            return false;
        json::set(standing, "time", Time::getInstance()->getCurrentTimeString());
        changes[type].put(type, standing);
        standings.push_back(standing);
    }
    if (store(changes))
        announceLeagues(answer, standings);
    return true;
}

}
