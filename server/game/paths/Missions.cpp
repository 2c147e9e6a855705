#include "game/base/LazyJSON.h"
#include "server/game/Grants.h"
#include "server/game/MissionCounts.h"
#include "server/game/Paths.h"

#include <algorithm>
#include <set>

namespace server {

namespace json = korvan::json;

namespace {

constexpr char GROUPS[] = "home_order_group";
constexpr char MISSIONS[] = "home_order";
constexpr char GROUP_ID[] = "home_order_group_master_id";
constexpr char MISSION_ID[] = "home_order_master_id";
constexpr json_int_t HOUR = 3600;

enum MissionState { IN_PROGRESS, ACHIEVED, RECEIVED };
enum GroupState { OPEN, FINISHED };

int stateOf(json_t* row)
{
    return LazyJSON::getIntegerByPath(row, "state");
}

// When the schedule's window that is open now began; nothing while it is closed.
std::optional<json_int_t> findWindow(json_t* schedule, json_int_t now)
{
    auto read = [&](const char* key) { return json_integer_value(json_object_get(schedule, key)); };
    if (!schedule || now < read("open_at") || (read("close_at") > 0 && now > read("close_at")))
        return std::nullopt;
    if (read("interval") <= 0)
        return read("open_at");
    json_int_t sinceOpening = (now - read("open_at")) % (read("interval") * HOUR);
    return sinceOpening < read("period") * HOUR ? std::optional(now - sinceOpening) : std::nullopt;
}

// One group of missions of the calling player.
class Group {
public:
    Group(Call& call, std::string groupId)
        : call(call)
        , id(std::move(groupId))
        , master(call.tables.find(GROUPS, id))
    {
    }

    bool isUnderWay() const { return findOpenWindow() && getRow() && stateOf(getRow()) == OPEN; }
    bool isFinished() const { return stateOf(getRow()) == FINISHED; }
    std::string getRewardId() const { return LazyJSON::getStringByPath(master, "complete_common_reward_master_id"); }
    void finish() { json::set(getRow(), "state", int(FINISHED)); }

    json_t* findMission(const std::string& missionId) const
    {
        for (json_t* row : json::items(call.player->rows(MISSIONS))) {
            if (LazyJSON::getStringByPath(row, GROUP_ID) == id
                && LazyJSON::getStringByPath(row, MISSION_ID) == missionId)
                return row;
        }
        return nullptr;
    }

    bool isAllReceived() const
    {
        return std::ranges::all_of(
            getMissionIds(), [&](const std::string& missionId) { return stateOf(findMission(missionId)) == RECEIVED; });
    }

    // A group begins when its schedule is open and the one before it is finished, and afresh in each new window.
    void update()
    {
        std::optional<json_int_t> window = findOpenWindow();
        std::string previousId = LazyJSON::getStringByPath(master, "previous_home_order_group_master_id");
        if (!window || (!previousId.empty() && !Group(call, previousId).isFinished()))
            return;

        std::string note = "mission_window_" + id;
        bool isNewWindow =
            !getRow() || json_integer_value(json_object_get(call.player->notes.get(), note.c_str())) != *window;
        json::set(call.player->notes, note, *window);
        if (isNewWindow)
            call.player->put(GROUPS, GROUP_ID, json::object({ { GROUP_ID, id }, { "state", int(OPEN) } }));
        for (const std::string& missionId : getMissionIds())
            updateMission(missionId, isNewWindow);
    }

private:
    json_t* getRow() const { return call.player->find(GROUPS, GROUP_ID, id); }
    std::vector<std::string> getMissionIds() const
    {
        return LazyJSON::getStringVectorByPath(master, "home_order_master_ids");
    }

    std::optional<json_int_t> findOpenWindow() const
    {
        std::vector<std::string> scheduleIds = LazyJSON::getStringVectorByPath(master, "schedule_master_ids");
        for (const std::string& scheduleId : scheduleIds) {
            if (auto window = findWindow(call.tables.find("schedule", scheduleId), call.now))
                return window;
        }
        return master && scheduleIds.empty() ? std::optional<json_int_t>(0) : std::nullopt;
    }

    // What is achieved stays so, even when the count falls again.
    void updateMission(const std::string& missionId, bool startsAfresh)
    {
        if (!findMission(missionId))
            json::append(call.player->rows(MISSIONS), json::object({ { GROUP_ID, id }, { MISSION_ID, missionId } }));
        json_t* row = findMission(missionId);
        if (!startsAfresh && stateOf(row) != IN_PROGRESS)
            return;

        json_t* mission = call.tables.find(MISSIONS, missionId);
        int target = LazyJSON::getIntegerByPath(mission, "clear_count");
        int count = countCondition(call, json::text(json_array_get(json_object_get(mission, "conditions"), 0)));
        json::set(row, "count", std::min(count, target));
        json::set(row, "state", int(count >= target ? ACHIEVED : IN_PROGRESS));
    }

    Call& call;
    const std::string id;
    json_t* const master;
};

void pay(Call& call, const std::string& rewardId, const korvan::JsonPtr& told)
{
    json::append(told, json::object({ { "data", grantCommonReward(call, rewardId) } }));
    call.set("home_order_reward", told);
}

}

void updateMissions(Call& call)
{
    for (auto [id, master] : json::members(call.tables.all(GROUPS)))
        Group(call, std::string(id)).update();
}

void refreshMissions(Call& call)
{
    updateMissions(call);
    call.send(GROUPS);
    call.send(MISSIONS);
}

// All of them or none.
void payMissions(Call& call)
{
    updateMissions(call);
    Group group(call, call.text(GROUP_ID));
    std::vector<std::string> ids = LazyJSON::getStringVectorByPath(call.params, "home_order_master_ids");
    auto isAchieved = [&](const std::string& id) { return stateOf(group.findMission(id)) == ACHIEVED; };
    bool isEachOnce = std::set(ids.begin(), ids.end()).size() == ids.size();
    if (!group.isUnderWay() || ids.empty() || !isEachOnce || !std::ranges::all_of(ids, isAchieved))
        return call.refuse(BAD_REQUEST, "no such reward is waiting");

    auto told = json::array();
    for (const std::string& id : ids) {
        json::set(group.findMission(id), "state", int(RECEIVED));
        pay(call, LazyJSON::getStringByPath(call.tables.find(MISSIONS, id), "common_reward_master_id"), told);
        noteMissionReward(call);
    }
    if (group.isAllReceived() && group.getRewardId().empty())
        group.finish();
    refreshMissions(call);
}

void payMissionGroup(Call& call)
{
    updateMissions(call);
    Group group(call, call.text(GROUP_ID));
    if (!group.isUnderWay() || !group.isAllReceived())
        return call.refuse(BAD_REQUEST, "the group's reward isn't waiting");

    group.finish();
    pay(call, group.getRewardId(), json::array());
    refreshMissions(call);
}

}
