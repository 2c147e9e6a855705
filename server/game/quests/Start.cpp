/*
 * Carries out the steps of a start on one run's record: checking the player, taking the price,
 * drawing the rewards and answering. charge has to come before begin, which removes the price from
 * a guest's record again. The amount lies under either PAID or GIVEN_BACK and moves between them,
 * so it is neither returned nor taken twice. A start that is asked for again goes through
 * findRepeated and reuses the stored draw.
 */
#include "server/game/quests/Start.h"

#include "server/game/goods/Goods.h"
#include "server/game/goods/Rank.h"
#include "server/game/goods/Units.h"
#include "server/game/news.h"
#include "server/game/quests/Draws.h"
#include "server/game/quests/QuestBooks.h"
#include "server/game/quests/RiddenDecks.h"

#include <fmt/format.h>

#include <climits>

namespace server {

namespace {

constexpr int WRONG_STAMINA = 10380102;
constexpr int DECK_COSTS_TOO_MUCH = 10380104;
constexpr char SIGNATURE[] = "quest_reward_signature";

// Of a run's record: its price, which the player either has paid or has got back.
constexpr char PAID[] = "paid_stamina";
constexpr char GIVEN_BACK[] = "returned_stamina";

bool hasFixedParty(const Run& run)
{
    return !run.place.quest.text("specific_deck").empty();
}

// No menu lists the tutorial and the openings, so nothing has to open them.
void checkOpen(const Call& call, const Run& run)
{
    const Row questBook = findBook(call.player, run.getQuestId());
    require(questBook || !run.place.section, NOT_OPEN, "the quest is locked");
    // Outside its season a quest can still be ridden if a key has opened it.
    require(isInSeason(call, run.place) || isOpenedByKey(call, run.getQuestId()), OUT_OF_SCHEDULE,
        "the quest's time is over or to come");
    require(hasPlayLeft(call, run.place.quest), NOT_OPEN, "no play is left");
}

void checkDifficulty(const Call& call, const Run& run)
{
    // A quest without steps, or a ride at difficulty 0, has nothing to unlock and passes.
    const Row steps = call.tables.find("quest_difficulty", run.place.quest.text("quest_difficulty_master_id"));
    if (!steps || run.getDifficulty() == 0)
        return;
    const int cleared =
        call.player.find("quest_difficulty_achievement", "quest_id", run.getQuestId()).integer("cleared_difficulty");
    require(run.findDifficulty(call.tables), NOT_OPEN, "no such difficulty");
    // In a sequence the next step after the highest cleared one is open: with 2 cleared, 3 passes
    // and 4 is refused. Other unlock types open each step that the table has.
    require(steps.text("unlock_type") != "sequence" || run.getDifficulty() <= cleared + 1, NOT_OPEN,
        "the difficulty is locked");
}

void chooseDeck(const Call& call)
{
    // The id is set before the deck is read, so the checks below apply to the deck asked for.
    // Without an id they apply to the current one.
    if (const std::string id = call.params.text("deck_id"); !id.empty())
        call.player.info().set("current_deck_id", id);
    const std::vector<Row> members = getMembers(call.player, getCurrentDeck(call.player));
    require(!members.empty(), BAD_REQUEST, "no such deck");

    int cost = 0;
    for (const Row& member : members)
        cost += call.tables.find("unit", member.text(unit::MASTER_ID)).integer("cost");
    require(cost <= getLimits(call).integer("max_cost"), DECK_COSTS_TOO_MUCH, "the deck costs too much");
}

void checkBoxes(const Player& player)
{
    // Each box is measured by itself against the same limit, and one that is exactly full still
    // passes.
    for (const char* box : { "unit_box", "artifact_box" })
        require(std::ssize(player.rows(box)) <= player.info().integer("max_number_of_units"), BOX_IS_FULL,
            "a box is too full");
}

// True for a ride alone outside raids and rankings. giveBackPrice returns the price of such a run
// at once, that of others only while isUnheard holds.
bool isSavedByDevice(const Run& run)
{
    return !run.isShared() && !run.record.has("raid_id") && run.place.section.text("ranking_master_id").empty();
}

// Undoes both charge and the play that begin has counted. The amount stays in the record, so that
// chargeAgain can reverse this.
void giveBack(Call& call, const Run& run)
{
    const int paid = run.record.integer(PAID);
    give(call, { Good::Stamina, paid });
    countPlay(call, run.place.quest, "start", -1);
    run.record.set(GIVEN_BACK, paid);
    run.record.erase(PAID);
}

}

void admit(Call& call, const Run& run)
{
    openReachedQuests(call);
    checkOpen(call, run);
    checkDifficulty(call, run);
    if (!hasFixedParty(run))
        chooseDeck(call);
    checkBoxes(call.player);
}

void charge(Call& call, const Run& run)
{
    // A request that names no price is charged the run's own.
    require(!call.params.has("stamina") || call.params.integer("stamina") == run.stamina, WRONG_STAMINA,
        "the quest has another price");
    take(call, { Good::Stamina, run.stamina });
    run.record.set(PAID, run.stamina);
}

void giveBackPrice(Call& call)
{
    const Row open = Run::findOpen(call.player);
    // No price is noted for a guest, nor once it was given back, so a second call changes nothing.
    if (!open.has(PAID))
        return;
    const Run run(call.tables, open);
    if (!isSavedByDevice(run) && !isUnheard(call, open))
        return;

    giveBack(call, run);
}

void chargeAgain(Call& call, const Run& run)
{
    if (!run.record.has(GIVEN_BACK))
        return;
    // The player may have spent some of it since. If 20 were given back and 12 are left, 12 are
    // taken and noted as paid, so a later return gives 12 and not 20.
    const int price = std::min(run.record.integer(GIVEN_BACK), countHeld(call, Good::Stamina));
    take(call, { Good::Stamina, price });
    countPlay(call, run.place.quest, "start");
    run.record.set(PAID, price);
    run.record.erase(GIVEN_BACK);
}

void begin(Call& call, const Run& run, const json_t* enemies)
{
    // A guest keeps the signature, which a run of the guest's own may still need.
    const Row info = call.player.info();
    const bool isGuest = isGuestIn(run.record, call.player);
    // An own start always makes a new signature. The record gets a copy below, which findNamed
    // compares with the one that the end sends.
    if (!isGuest || !info.has(SIGNATURE))
        info.set(SIGNATURE, fmt::format("{:x}-{:x}", call.now, call.random.getRandomInt(0, INT_MAX - 1)));
    info.setTime("last_quest_started_at", call.now);

    run.record.setTime("started_at", call.now);
    run.record.set("signature", info.text(SIGNATURE));
    if (isGuest)
        run.record.erase(PAID); // by the host
    else
        noteTold(call, run.record);
    // Drawn once and kept in the record, so that announce can tell a repeated start the same
    // rewards.
    run.record.set("drawn", drawRewards(call, run, enemies));
    if (!hasFixedParty(run)) {
        // A copy, since the player may change the deck during the ride and the record has to show
        // it as it was at the start.
        run.record.set("deck", json::deepCopy(getCurrentDeck(call.player)));
        rememberDeck(call, run);
    }
    run.store(call.player);
    if (!isGuest)
        countPlay(call, run.place.quest, "start");
}

std::optional<Run> findRepeated(const Call& call, const Run& asked)
{
    const Row open = Run::findOpen(call.player);
    // json_equal is false when either pointer is null, so two missing values don't count as the
    // same here. isAskedAlike compares texts instead.
    auto isSame = [&](const char* key) { return json_equal(open.value(key), asked.record.value(key)); };
    auto isAskedAlike = [&](const char* key) { return open.text(key) == call.params.text(key); };
    // Two empty session ids prove nothing; such a run can be recognised only while isUnheard
    // holds.
    const bool isSameSession = isSame("qsid") && !open.text("qsid").empty();
    // In company the host and the members must agree. Alone, the open run must have no host and
    // the same supporter.
    const bool isSameCompany =
        asked.isShared() ? isSame("host") && isSame("members") : !open.has("host") && isAskedAlike("supporter_id");
    const bool isSameQuest = isSame("quest_id") && isSame("section_id") && isSame("difficulty")
        && isAskedAlike("raid_id") && isAskedAlike("matching_user_id");
    const bool isSameDeck = call.params.text("deck_id").empty()
        || call.params.text("deck_id") == call.player.info().text("current_deck_id");
    if (!(isSameSession || isUnheard(call, open)) || !isSameQuest || !isSameCompany || !isSameDeck)
        return std::nullopt;

    // The run takes on the new session's id, since findNamed will look for that one at the end.
    open.set("qsid", asked.record.text("qsid"));
    return Run(call.tables, open);
}

void announce(Call& call, const Run& run)
{
    json_object_update(call.answer, run.record.object("drawn"));
    markBook(call, run.place, book::PLAYED);
    call.send("user_info");
}

}
