/*
 * Keeps groups of missions up to date and pays their rewards. Group joins the tables with the
 * player's rows: update starts a group or starts it afresh, and counts its missions. Payment
 * brings the counts up to date first, checks the whole request, marks what is received and then
 * refreshes, so that a group waiting for this one can begin in the same answer. A group is
 * finished with its last mission if it has no reward of its own, and otherwise when that reward is
 * fetched.
 */
#include "server/game/Area.h"
#include "server/game/MissionCounts.h"
#include "server/game/Schedules.h"

#include <algorithm>
#include <set>

namespace server {

namespace {

constexpr char GROUPS[] = "home_order_group";
constexpr char MISSIONS[] = "home_order";
constexpr char GROUP_ID[] = "home_order_group_master_id";
constexpr char MISSION_ID[] = "home_order_master_id";

// Stored as numbers in the player's rows, so the order of the names must stay. A mission's new row
// has no state yet and counts as IN_PROGRESS, the value 0.
enum MissionState { IN_PROGRESS, ACHIEVED, RECEIVED };
enum GroupState { OPEN, FINISHED };

int stateOf(const Row& row)
{
    return row.integer("state");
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

    // The row is tested apart from its state because OPEN is 0, which a missing row could be taken
    // for.
    bool isUnderWay() const { return findOpenWindow() && getRow() && stateOf(getRow()) == OPEN; }
    bool isFinished() const { return stateOf(getRow()) == FINISHED; }
    std::string getRewardId() const { return master.text("complete_common_reward_master_id"); }
    void finish() { getRow().set("state", int(FINISHED)); }

    Row findMission(const std::string& missionId) const
    {
        for (const Row& row : call.player.rows(MISSIONS)) {
            // Both ids are needed, since the same mission may belong to several groups.
            if (row.text(GROUP_ID) == id && row.text(MISSION_ID) == missionId)
                return row;
        }
        return {};
    }

    bool isAllReceived() const
    {
        // True for a group without missions, as all_of is for an empty range.
        return std::ranges::all_of(
            getMissionIds(), [&](const std::string& missionId) { return stateOf(findMission(missionId)) == RECEIVED; });
    }

    // A group begins when its schedule is open and the one before it is finished, and afresh in each new window.
    void update()
    {
        std::optional<std::time_t> window = findOpenWindow();
        std::string previousId = master.text("previous_home_order_group_master_id");
        // A previous group that is open or hasn't begun holds this one back, and its rows then
        // stay as they are.
        if (!window || (!previousId.empty() && !Group(call, previousId).isFinished()))
            return;

        std::string note = "mission_window_" + id;
        // The window found now is compared with the one noted for this group. If 1000 is noted and
        // 5000 is found, the group starts over; if 1000 is found again, only its counts move on.
        bool isNewWindow = !getRow() || call.player.notes.integer64(note) != *window;
        call.player.notes.set(note, *window);
        // Replaces the group's row, so a group finished in an earlier window is open again.
        if (isNewWindow)
            call.player.put(GROUPS, GROUP_ID, json::object({ { GROUP_ID, id }, { "state", int(OPEN) } }));
        for (const std::string& missionId : getMissionIds())
            updateMission(missionId, isNewWindow);
    }

private:
    Row getRow() const { return call.player.find(GROUPS, GROUP_ID, id); }
    std::vector<std::string> getMissionIds() const { return master.texts("home_order_master_ids"); }

    std::optional<std::time_t> findOpenWindow() const
    {
        return master ? findWindow(call.tables, master.texts("schedule_master_ids"), call.now) : std::nullopt;
    }

    // What is achieved stays so, even when the count falls again.
    void updateMission(const std::string& missionId, bool startsAfresh)
    {
        // Appended rather than put by a key, as neither id alone tells the row from others.
        if (!findMission(missionId))
            call.player.sections.append(MISSIONS, json::object({ { GROUP_ID, id }, { MISSION_ID, missionId } }));
        const Row row = findMission(missionId);
        // In a new window even received missions are counted anew; otherwise just those in
        // progress are.
        if (!startsAfresh && stateOf(row) != IN_PROGRESS)
            return;

        const Row mission = call.tables.find(MISSIONS, missionId);
        int target = mission.integer("clear_count");
        // Only the first of the mission's conditions is counted.
        std::string_view condition = json::text(json_array_get(json_object_get(mission, "conditions"), 0));
        int count = countCondition(call, condition, findOpenWindow().value_or(0));
        // What is shown stops at the target: 7 of 5 is stored as 5 and achieved, 3 of 5 as 3 and
        // in progress.
        row.set("count", std::min(count, target));
        row.set("state", int(count >= target ? ACHIEVED : IN_PROGRESS));
    }

    // A reference, so a group must not outlive the call it was made for.
    Call& call;
    const std::string id;
    const Row master;
};

void pay(Call& call, const std::string& rewardId)
{
    call.answer.append("home_order_reward", json::object({ { "data", giveCommonReward(call, rewardId) } }));
}

void updateMissions(Call& call)
{
    for (const Row& master : call.tables.all(GROUPS))
        Group(call, master.text("id")).update();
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
    // Counts may have changed since the last refresh, so what has just been achieved can be paid
    // at once.
    updateMissions(call);
    Group group(call, call.params.text(GROUP_ID));
    std::vector<std::string> ids = call.params.texts("home_order_master_ids");
    auto isAchieved = [&](const std::string& id) { return stateOf(group.findMission(id)) == ACHIEVED; };
    // A set drops repeats: two equal ids leave a size of 1 against 2. Without this one mission
    // would be paid twice, as the states are checked before the first is changed.
    bool isEachOnce = std::set(ids.begin(), ids.end()).size() == ids.size();
    require(group.isUnderWay() && !ids.empty() && isEachOnce && std::ranges::all_of(ids, isAchieved), BAD_REQUEST,
        "no such reward is waiting");

    for (const std::string& id : ids) {
        // Marked as received so that a later request for it fails the check above.
        group.findMission(id).set("state", int(RECEIVED));
        pay(call, call.tables.find(MISSIONS, id).text("common_reward_master_id"));
        noteMissionReward(call);
    }
    // A group with a reward of its own stays open here and waits for payMissionGroup.
    if (group.isAllReceived() && group.getRewardId().empty())
        group.finish();
    refreshMissions(call);
}

void payMissionGroup(Call& call)
{
    updateMissions(call);
    Group group(call, call.params.text(GROUP_ID));
    // A finished group is no longer under way, so its reward can't be fetched again in the same
    // window.
    require(group.isUnderWay() && group.isAllReceived(), BAD_REQUEST, "the group's reward isn't waiting");

    group.finish();
    pay(call, group.getRewardId());
    refreshMissions(call);
}

}

Area areaOfMissions()
{
    return {
        .paths = {
            { "home_order/refresh", refreshMissions },
            { "home_order/reward", payMissions },
            { "home_order/reward_complete", payMissionGroup },
        },
        .onUserData = updateMissions,
        .onQuestPaid = refreshMissions, // the hub counts them as soon as it is back
    };
}

}
