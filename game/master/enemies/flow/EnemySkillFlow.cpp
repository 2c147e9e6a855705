/*
 * Decides which skill an enemy uses next. Each request first runs update, which picks a cycle by
 * HP and, when needed, refills the queue with one drawn skill per group; the front of the queue is
 * then handed out. Queue, state, current cycle and spent groups are what a snapshot saves, while
 * the interrupt threshold is worked out again from them. Cycle pointers lead into the master,
 * which the flow keeps alive by holding it.
 */
#include "game/master/enemies/flow/EnemySkillFlow.h"

#include "game/master/row/JsonFields.h"

#include <algorithm>
#include <cmath>

namespace korvan {

namespace {

// Cycle ids count up from 0, so this matches none and a restored flow ends up with a null cycle
// again.
constexpr int NO_CYCLE = -1;

// In this order of operations 7 of 100 comes to 8, and the tables' thresholds are tuned to that.
double hpPercentage(int hp, int maxHp)
{
    // Rounding up means that 301 of 1000 counts as 31, so a threshold of 30 isn't reached yet. A
    // maximum below 1 is taken as 1 to avoid dividing by zero.
    return std::ceil(static_cast<double>(hp) / std::max(maxHp, 1) * 100.0);
}

}

EnemySkillFlow::EnemySkillFlow(std::shared_ptr<EnemySkillFlowMaster> flow, Draw draw)
    : master(flow ? flow : std::make_shared<EnemySkillFlowMaster>(nullptr))
    , draw(std::move(draw))
{
    start();
}

EnemySkillFlow::EnemySkillFlow(json_t* snapshot, Draw draw)
    : master(EnemySkillFlowMaster::get(JsonFields(snapshot).text("flow_master_id")))
    , draw(std::move(draw))
{
    // Without a master the state stays MAIN and the queue empty. A failed restore may leave a few
    // skills queued, but it stops before touching the state or the spent groups, and start clears
    // the queue.
    if (!master)
        master = std::make_shared<EnemySkillFlowMaster>(nullptr);
    else if (!restore(snapshot))
        start();
}

void EnemySkillFlow::start()
{
    // The HP isn't known yet, so without a first strike the queue is merely left empty and the
    // first update chooses the cycle.
    state = master->getFirstStrike().empty() ? MAIN : FIRST_STRIKE;
    populateSkillQueue(master->getFirstStrike());
}

bool EnemySkillFlow::restore(json_t* snapshot)
{
    const JsonFields saved(snapshot);
    for (const std::string& skillId : saved.texts("skill_queue")) {
        // The three saved arrays run in parallel. The place is read before the push, while the
        // size still equals the index of this entry.
        const size_t place = queue.size();
        queue.push_back({
            .skill = EnemySkillMaster::get(skillId),
            .groupId = static_cast<int>(json_integer_value(json_array_get(saved.value("skill_queue_group_id"), place))),
            .isInterrupt = json_is_true(json_array_get(saved.value("skill_is_insterrupt"), place)),
        });
        if (!queue.back().skill)
            return false;
    }

    state = State(saved.integer("state"));
    const auto cycle = std::ranges::find(master->getMain(), saved.integer("current_cycle"), &EnemySkillFlowCycle::id);
    currentCycle = cycle == master->getMain().end() ? nullptr : &*cycle;
    for (int groupId : saved.integers("used_skill_group_ids"))
        usedGroupIds.insert(groupId);
    // This comes last because it reads the state, the current cycle and the spent groups restored
    // above.
    updateIsNextCycleInterrupt();
    return true;
}

JsonPtr EnemySkillFlow::toJson() const
{
    const JsonPtr skillIds = json::array();
    const JsonPtr groupIds = json::array();
    const JsonPtr interrupts = json::array();
    // Entries can be dereferenced unchecked because populateSkillQueue queues no pick without a
    // skill, and a restore that meets one is followed by start.
    for (const auto& entry : queue) {
        json::append(skillIds, entry.skill->getId());
        json::append(groupIds, entry.groupId);
        json::append(interrupts, entry.isInterrupt);
    }
    return json::object({
        { "flow_master_id", master->getId() },
        { "state", static_cast<int>(state) },
        { "current_cycle", currentCycle ? currentCycle->id : NO_CYCLE },
        { "skill_queue", skillIds },
        { "skill_queue_group_id", groupIds },
        { "skill_is_insterrupt", interrupts },
        { "used_skill_group_ids", std::vector<int>(usedGroupIds.begin(), usedGroupIds.end()) },
    });
}

EnemySkillQueueComponent EnemySkillFlow::getNextSkill(int hp, int maxHp, bool force)
{
    update(hp, maxHp, force);
    if (queue.empty())
        return {};

    const EnemySkillQueueComponent next = queue.front();
    queue.pop_front();
    // Once the last first strike is taken, this moves on to MAIN and fills the queue, so
    // hasFirstStrikeSkillsRemaining is already false while that skill is being used.
    if (state == FIRST_STRIKE)
        update(hp, maxHp, false);
    // A group is spent when its skill is taken, not when it is queued. A once-only turn dropped by
    // a change of cycle can therefore still come later.
    usedGroupIds.insert(next.groupId);
    return next;
}

void EnemySkillFlow::update(int hp, int maxHp, bool force)
{
    if (state == FIRST_STRIKE && queue.empty())
        state = MAIN;
    // Neither the HP nor force cuts a first strike short.
    if (state != MAIN)
        return;

    const EnemySkillFlowCycle* desired = getDesiredCycle(hp, maxHp);
    // Within the same cycle the remaining turns are kept. With force the cycle is drawn anew from
    // its first group.
    if (!queue.empty() && desired == currentCycle && !force)
        return;

    currentCycle = desired;
    if (desired)
        populateSkillQueue(desired->groups);
    else
        queue.clear();
    updateIsNextCycleInterrupt();
}

// Picks the lowest threshold that is still at or above the HP. With cycles at 100, 50 and 30, an
// HP of 25 percent gives 30; if an interrupt waits at 50, that cycle comes first and a later
// update moves on to 30. Of equal thresholds the one written first wins.
const EnemySkillFlowCycle* EnemySkillFlow::getDesiredCycle(int hp, int maxHp) const
{
    const EnemySkillFlowCycle* lowest = nullptr;
    for (const auto& cycle : master->getMain()) {
        if (cycle.hpThreshold < hpPercentage(hp, maxHp))
            continue;
        // A waiting interrupt isn't skipped by a blow that takes the HP past the next threshold too.
        if (cycle.hpThreshold == interruptHpThreshold)
            return &cycle;
        if (!lowest || cycle.hpThreshold < lowest->hpThreshold)
            lowest = &cycle;
    }
    return lowest;
}

bool EnemySkillFlow::checkHpThresholdForInterrupt(int hp, int maxHp) const
{
    // With no interrupt waiting the threshold is 0, which an HP of 0 still satisfies, so
    // getIsNextCycleInterrupt has to be asked as well.
    return hpPercentage(hp, maxHp) <= interruptHpThreshold;
}

void EnemySkillFlow::populateSkillQueue(const std::vector<EnemySkillFlowGroup>& groups)
{
    queue.clear();
    for (const auto& group : groups) {
        if (group.components.empty() || isSpent(group))
            continue;
        // A pick whose skill id named nothing loses its turn; the draw isn't repeated.
        if (const auto& picked = pickSkillComponent(group); picked.skill)
            queue.push_back({ picked.skill, group.id, picked.isInterrupt });
    }
}

// The group must have at least one component, since the maximum of an empty list is undefined.
// Negative weights count as 0, so 3, -1, 1 is drawn as 3, 0, 1; if all are 0 the first component
// is taken.
const EnemySkillFlowGroupComponent& EnemySkillFlow::pickSkillComponent(const EnemySkillFlowGroup& group) const
{
    std::vector<int> weights;
    for (const auto& component : group.components)
        weights.push_back(std::max(component.weight, 0));
    return std::ranges::max(weights) == 0 ? group.components.front() : group.components.at(draw(weights));
}

// Finds the nearest interrupt below the current cycle: from 100, with interrupt cycles at 50 and
// 20, the result is 50. The value 0 stands for none.
void EnemySkillFlow::updateIsNextCycleInterrupt()
{
    interruptHpThreshold = 0;
    if (!currentCycle || state == FIRST_STRIKE)
        return;

    for (const auto& cycle : master->getMain()) {
        if (cycle.hpThreshold < currentCycle->hpThreshold && opensWithInterrupt(cycle))
            interruptHpThreshold = std::max(interruptHpThreshold, cycle.hpThreshold);
    }
}

bool EnemySkillFlow::opensWithInterrupt(const EnemySkillFlowCycle& cycle) const
{
    if (cycle.groups.empty())
        return false;

    const EnemySkillFlowGroup& first = cycle.groups.front();
    // A lone component makes the opening skill certain before any draw. A once-only opening that
    // has been used no longer interrupts.
    return first.components.size() == 1 && first.components.front().isInterrupt && !isSpent(first);
}

}
