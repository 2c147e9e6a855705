/*
 * Runs the scratch cards that gacha draws feed: a draw adds scratches to a campaign's card, and
 * each scratch uncovers one cell and pays its prize at once. No prize lies under a cell
 * beforehand; it is drawn on opening from those that the open cells haven't given. A winner starts
 * a chance time, in which draws bring more scratches, and the last winner covers the card again.
 * Ask bringsScratches before addScratches, which checks neither the schedule nor the limit.
 */
#include "server/game/gacha/Scratches.h"

#include "server/game/Schedules.h"
#include "server/game/goods/Goods.h"

#include <algorithm>

namespace server {

namespace {

constexpr char CARD_ID[] = "scratch_master_id";
constexpr char CARD[] = "scratch_card";
constexpr char LEFT[] = "rest_scratch_count";
constexpr char PRIZE[] = "scratch_item_master_id";
constexpr char RESET[] = "scratch_card_reset";
constexpr char CHANCE_STARTED_AT[] = "chance_time_started_at";
constexpr char IS_CHANCE_TIME[] = "is_chance_time";
constexpr char COUNTS[] = "scratch_lottery_count";

// The notices with which a card is covered again: every winner is found, or even every cell is open.
constexpr int NO_NOTICE = 0;
constexpr int ALL_WON = 1;
constexpr int ALL_OPEN = 2;

std::vector<std::string> getWinners(const Row& master)
{
    return master.texts("winning_scratch_item_master_ids");
}

// Its length is also the number of cells on the card, and an id listed twice is two prizes.
std::vector<std::string> getPrizes(const Row& master)
{
    std::vector<std::string> prizes = getWinners(master);
    std::ranges::copy(master.texts("losing_scratch_item_master_ids"), std::back_inserter(prizes));
    return prizes;
}

// An empty prize marks a closed cell. Each cell's index is its place in the array, by which
// scratch finds it: 2 winners and 7 losers make the cells 0 to 8.
void cover(const Row& card, const Row& master)
{
    card.set(CARD, json::array());
    for (int index = 0; index < std::ssize(getPrizes(master)); ++index)
        card.append(CARD, json::object({ { "index", index }, { PRIZE, "" } }));
}

Row openCard(Call& call, const Row& master)
{
    const Row card = call.player.open("scratch", CARD_ID, master.text("id"));
    // Only a new row lacks the cells, so later draws leave a card that is partly open as it is.
    if (!card.has(CARD)) {
        cover(card, master);
        card.set(CHANCE_STARTED_AT, 0);
        card.set(RESET, NO_NOTICE);
    }
    return card;
}

// The client reads the rows of this section from one list, which is all that the section holds.
Row openCounts(const Player& player, const std::string& cardId)
{
    if (player.rows(COUNTS).empty())
        player.sections.append(COUNTS, json::array());
    json_t* all = player.rows(COUNTS).front();
    for (json_t* counts : json::items(all)) {
        if (Row(counts).text(CARD_ID) == cardId)
            return counts;
    }
    // addScratches counts up in the returned row, so it has to be the object in the list and not a
    // copy.
    const Row added = json::object({ { CARD_ID, cardId }, { "single", 0 }, { "multiple", 0 } });
    json::append(all, added.get());
    return added;
}

const char* kindOf(const Row& content)
{
    return content.text("ui_type") == "single" ? "single" : "multiple";
}

// A start of 0 means no winner yet. With a start at 1000 and a chance time of 3 minutes, it is on
// until 1179 and over at 1180.
bool isChanceTime(Call& call, const Row& card, const Row& master)
{
    constexpr std::time_t MINUTE = 60;
    const std::time_t start = card.integer64(CHANCE_STARTED_AT);
    return start > 0 && call.now < start + master.integer("chance_time") * MINUTE;
}

// The prizes that no open cell has given yet.
std::vector<std::string> getPrizesLeft(const Row& card, const Row& master)
{
    std::vector<std::string> left = getPrizes(master);
    for (const Row& cell : card.list(CARD)) {
        // Takes out one copy for each open cell: from A, B, B with one B open, A and B are left.
        if (const auto given = std::ranges::find(left, cell.text(PRIZE)); given != left.end())
            left.erase(given);
    }
    return left;
}

void openCell(Call& call, const Row& card, const Row& cell, const Row& master)
{
    // Both checks come before any change, so that a refused call costs no scratch.
    require(card.integer(LEFT) > 0, BAD_REQUEST, "no scratch is left");
    std::vector<std::string> left = getPrizesLeft(card, master);
    require(!left.empty(), BAD_REQUEST, "no prize is left");
    // The upper bound is the last index. An id that is left twice has two places in the draw.
    const auto drawn = left.begin() + call.random.getRandomInt(0, static_cast<int>(left.size()) - 1);
    const std::string prize = *drawn;
    left.erase(drawn);

    card.set(LEFT, card.integer(LEFT) - 1);
    cell.set(PRIZE, prize);
    giveAllOrPost(call, call.tables.find("scratch_item", prize));

    const auto isWinner = [winners = getWinners(master)](
                              const std::string& id) { return std::ranges::count(winners, id) > 0; };
    if (!isWinner(prize))
        return;
    // A further winner starts the chance time anew, even while one runs.
    card.set(CHANCE_STARTED_AT, call.now);
    // The drawn prize is already out of `left`. With two losers left after the last winner the
    // notice is ALL_WON; with nothing left it is ALL_OPEN. Covering keeps the remaining scratches.
    if (std::ranges::none_of(left, isWinner)) {
        card.set(RESET, left.empty() ? ALL_OPEN : ALL_WON);
        cover(card, master);
    }
}

}

bool bringsScratches(Call& call, const Row& content)
{
    const Row master = call.tables.find("scratch", content.text(CARD_ID));
    const int limit = content.integer("scratch_lottery_count");
    return master && findWindow(call.tables, master.texts("display_schedule_ids"), call.now)
        && (limit <= 0 || openCounts(call.player, master.text("id")).integer(kindOf(content)) < limit);
}

void addScratches(Call& call, const Row& content)
{
    const Row master = call.tables.find("scratch", content.text(CARD_ID));
    const Row counts = openCounts(call.player, master.text("id"));
    const Row card = openCard(call, master);
    // Worked out once, so that the number of scratches and the flag sent with them agree.
    const bool isChance = isChanceTime(call, card, master);
    card.set(LEFT, card.integer(LEFT) + (isChance ? master.integer("scratch_count_during_chance_time") : 1));
    card.set(IS_CHANCE_TIME, isChance);
    call.send("scratch", card);

    // Counts draws, not scratches: one in a chance time also adds just 1.
    counts.set(kindOf(content), counts.integer(kindOf(content)) + 1);
    call.send(COUNTS);
}

void updateChanceTimes(Call& call)
{
    for (const Row& card : call.player.rows("scratch"))
        card.set(IS_CHANCE_TIME, isChanceTime(call, card, call.tables.find("scratch", card.text(CARD_ID))));
}

// A cell that is open already is told again, and takes nothing: the client asks until it has heard what it won.
void scratch(Call& call)
{
    const std::string id = call.params.text(CARD_ID);
    const Row master = call.tables.find("scratch", id);
    const Row card = call.player.find("scratch", CARD_ID, id);
    // A negative index becomes a huge one here, and json_array_get returns null beyond the end, so
    // the check below refuses both.
    const Row cell = json_array_get(card.value(CARD), static_cast<size_t>(call.params.integer("scratch_card_index")));
    require(master && cell, BAD_REQUEST, "no such cell");

    // Before openCell, which may set a new notice. A notice thus stays on the card until the next
    // scratch.
    card.set(RESET, NO_NOTICE);
    if (cell.text(PRIZE).empty())
        openCell(call, card, cell, master);
    // After openCell, since a winner there has just started the chance time.
    card.set(IS_CHANCE_TIME, isChanceTime(call, card, master));
    call.send("scratch", card);
    call.answer.append("scratch_result", json::object({ { "data", cell.get() } }));
}

}
