/*
 * Keeps a duellist's wins, streaks, medals and grade, and pays what the grades bring. After a duel
 * enterResult enters the outcome, moves the player up if the medals are full, and leaves the
 * rewards to payReachedGrades. Both work on the live row from getStanding, so what they set is the
 * player's state at once. That row also lists the rewards paid, which keeps one from being given
 * twice.
 */
#include "server/game/duels/Standing.h"

#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"

#include <algorithm>

namespace server {

namespace {

constexpr char REWARDS[] = "reward_data";

std::vector<Row> listGrades(const Call& call, const Row& event)
{
    return call.tables.find("death_party_grade", event.text("grade_master_id")).list("grades");
}

bool isGradeOpen(const Call& call, const Row& gradeRow)
{
    return gradeRow && isOnSchedule(call.tables, gradeRow, call.now);
}

// A result ends the opposite streak: after three wins in a row, a loss sets the streak of wins to
// 0 and that of losses to 1, while the total of wins stays.
void count(const Row& standing, const std::string& won, const std::string& lost)
{
    standing.set(won + "_count", standing.integer(won + "_count") + 1);
    standing.set("continuous_" + won + "_count", standing.integer("continuous_" + won + "_count") + 1);
    standing.set("continuous_" + lost + "_count", 0);
}

}

Row findDuelEvent(const Call& call)
{
    const std::vector<Row> events = call.tables.all("death_party");
    const auto isOpen = [&](const Row& event) {
        return std::ranges::any_of(event.texts("sections"), [&](const std::string& id) {
            return isOnSchedule(call.tables, call.tables.find("section", id), call.now);
        });
    };
    // One section on schedule is enough to open an event. One without sections is never open, but
    // can still be returned as the first row.
    const auto open = std::ranges::find_if(events, isOpen);
    return open != events.end() ? *open : events.empty() ? Row() : events.front();
}

Row getStanding(const Call& call, const Player& player)
{
    // Asked first, so that a rival gets no "dp_status" row here.
    if (const Row rival = call.world.ownTables.find("duel_rivals", player.id))
        return rival;
    const Row standing = player.row(STANDING);
    // The id marks a row that has been filled. Each number is written back as it reads, so a
    // missing one becomes 0 and an earlier one keeps its value.
    if (!standing.has("id")) {
        standing.set("id", player.id);
        for (const char* number : { "win_count", "lose_count", "continuous_win_count", "continuous_lose_count", "grade",
                 "gold_medal", "silver_medal" })
            standing.set(number, standing.integer(number));
        if (!standing.has(REWARDS))
            standing.set(REWARDS, json::array());
    }
    return standing;
}

korvan::DuelMedals getMedals(const Row& standing)
{
    return { standing.integer("silver_medal"), standing.integer("gold_medal") };
}

Row findGrade(const Call& call, const Row& event, int grade)
{
    const std::vector<Row> grades = listGrades(call, event);
    // With three grades, 5 gives the last and -1 the first.
    return grades.empty() ? Row() : grades[std::clamp<int>(grade, 0, int(grades.size()) - 1)];
}

korvan::DuelMedals getFullMedals(const Row& gradeRow)
{
    return getMedals(gradeRow.object("condition"));
}

std::vector<std::string> enterResult(Call& call, const Row& event, const korvan::DuelMedals& medals, bool isWin)
{
    const Row standing = getStanding(call, call.player);
    if (isWin)
        count(standing, "win", "lose");
    else
        count(standing, "lose", "win");
    standing.set("silver_medal", medals.silver);
    standing.set("gold_medal", medals.gold);
    call.send(STANDING, standing);

    const int grade = standing.integer("grade");
    const std::vector<Row> grades = listGrades(call, event);
    // The size is tested first, which keeps grades[grade + 1] inside the list. While the next
    // grade is closed the medals stay as they are, and a later win that leaves them full can still
    // move the player up.
    const bool isHighest = grade + 1 >= std::ssize(grades) || !isGradeOpen(call, grades[grade + 1]);
    if (!isWin || isHighest || medals != getFullMedals(findGrade(call, event, grade)))
        return {};
    // Must be set before the payment, which compares each grade with the one in this row.
    standing.set("grade", grade + 1);
    standing.set("silver_medal", 0);
    standing.set("gold_medal", 0);
    return payReachedGrades(call, event);
}

std::vector<std::string> payReachedGrades(Call& call, const Row& event)
{
    const Row standing = getStanding(call, call.player);
    std::vector<std::string> paid;
    // Goes through all grades and not just the new one, so that a reward passed over while its
    // grade was closed is paid by a later call.
    for (const Row& grade : listGrades(call, event)) {
        const std::string id = grade.text("grade_reward_master_id");
        const Row reward = call.tables.find("death_party_grade_reward", id);
        if (!reward || standing.lists(REWARDS, id) || grade.integer("grade") > standing.integer("grade")
            || !isGradeOpen(call, grade))
            continue;
        giveAllOrPost(call, reward);
        standing.append(REWARDS, id);
        paid.push_back(id);
    }
    call.send(STANDING, standing);
    return paid;
}

Row findStreakStep(const Row& streaks, int wins)
{
    Row reached;
    // The steps must rise by their wins, since the search stops at the first that is too high.
    // With steps at 2, 5 and 10, seven wins give the step of 5.
    for (const Row& step : streaks.list("bonus_list")) {
        if (step.integer("continuous_win_count") > wins)
            break;
        reached = step;
    }
    return reached;
}

}
