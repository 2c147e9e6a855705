/*
 * Keeps two kinds of ridden decks. The player's notes hold the latest deck for each quest, written
 * by rememberDeck and read by recallDeck. The store holds ranked lists of won rides that players
 * can look at, filled by publishDeck and, on the first listing, with samples. Both keep rides
 * alone apart from rides in company through getKey, and new entries of the store go through
 * insertDeck, which sorts, ranks and trims the list.
 */
#include "server/game/quests/RiddenDecks.h"

#include "game/base/leadingNumber.h"
#include "server/game/goods/Units.h"
#include "server/game/state/Riders.h"

#include <fmt/format.h>

#include <algorithm>

namespace server {

namespace {

constexpr char LATEST[] = "latest_decks"; // of the player's notes
constexpr char PUBLISHED[] = "quest_decks"; // of the store
constexpr int SHOWN_ALONE = 3; // at each difficulty
constexpr int KEPT_ALONE = 11;
constexpr int PARTY = 3;
// Room for two whole parties at each difficulty.
constexpr int KEPT_TOGETHER = 2 * PARTY;
constexpr const char* SAMPLE_RIDERS[] = { "90005", "90015", "90025", "90030", "90020", "90010", "90035", "90028",
    "90017", "90008", "90003" };
constexpr int SAMPLE_SECONDS = 90;

std::string getKey(const std::string& questId, bool isShared)
{
    return questId + (isShared ? " in company" : "");
}

void describeUnit(const Row& target, const std::string& prefix, const Row& member)
{
    // The levels of the unit's abilities are summed up, and the abilities themselves are copied as
    // well.
    int abilityLevels = 0;
    for (const Row& ability : member.list(unit::ABILITIES))
        abilityLevels += ability.integer("l");
    target.set(prefix + "_master_id", member.text(unit::MASTER_ID));
    target.set(prefix + "_level", member.integer(unit::LEVEL));
    target.set(prefix + "_skill_level", member.integer(unit::SKILL_LEVEL));
    target.set(prefix + "_limitbreak_rank", member.integer(unit::LIMIT_BREAK_RANK));
    target.set(prefix + "_ability_total_level", abilityLevels);
    target.set(prefix + "_abilities", json::deepCopy(member.value(unit::ABILITIES)));
}

Row describeDeck(const Player& owner, const Row& deck, int difficulty, int seconds)
{
    const Row described = describeParty(owner, deck);
    // The update takes references of its own to the values, so the temporary object may go at the
    // end of the statement.
    json_object_update(described,
        json::object({ { "difficulty", difficulty }, { "clear_time", seconds }, { "user_id", owner.id },
                         { "name", owner.info().text("name") } })
            .get());
    return described;
}

std::vector<int> getDifficulties(Tables& tables, const std::string& questId)
{
    std::vector<int> difficulties;
    const Row quest = tables.find("quest", questId);
    const Row levels = tables.find("quest_difficulty", quest.text("quest_difficulty_master_id"));
    for (const auto& [key, level] : json::members(levels.value("difficulty")))
        difficulties.push_back(korvan::leadingNumber(std::string(key)));
    // A quest without difficulties is treated as having the single difficulty 0, so that it gets
    // samples too.
    return difficulties.empty() ? std::vector{ 0 } : difficulties;
}

// A player is listed once for each difficulty, with the quickest ride.
void insertDeck(const Row& record, const Row& deck, int mostKept)
{
    std::vector<Row> decks = record.list("decks");
    decks.push_back(deck);
    // Sorts by difficulty, then by time. The sort is stable and the new deck stands last, so on
    // equal times the older entry stays ahead.
    std::ranges::stable_sort(
        decks, {}, [](const Row& each) { return std::pair(each.integer("difficulty"), each.integer("clear_time")); });
    const auto kept = json::array();
    std::set<std::string> riders;
    std::map<int, int> counts;
    for (const Row& each : decks) {
        const int difficulty = each.integer("difficulty");
        // After the sort, a player's first entry at a difficulty is the quickest, and later ones
        // are dropped. With A at 80 seconds, B at 90 and A again at 95, A is first, B second and
        // the third entry goes. The limit is counted for each difficulty.
        if (!riders.insert(fmt::format("{} {}", difficulty, each.text("user_id"))).second
            || counts[difficulty] == mostKept)
            continue;
        each.set("rank", ++counts[difficulty]);
        json::append(kept, each.get());
    }
    record.set("decks", kept);
}

// One of the three or more who rode together.
void seat(const Row& deck, int number, const std::string& token, int damage)
{
    deck.set("player_number", number);
    deck.set("multi_token", token);
    deck.set("total_damage", damage);
}

bool isForSeveral(const Row& quest)
{
    const std::string playType = quest.text("play_type"); // none is "single"
    return playType == "multi" || playType == "both";
}

void addSamples(Call& call, const Row& record, int difficulty, bool isShared)
{
    // Difficulties 0 and 1 both begin at 90 seconds, and 2 begins at 180.
    const int first = SAMPLE_SECONDS * std::max(difficulty, 1);
    for (int index = 0; const char* id : SAMPLE_RIDERS) {
        // Counted before the checks, so a sample rider who isn't found leaves a gap and the others
        // keep their times and seats.
        const int place = index++;
        const Player rider = call.findPlayer(id);
        if (!rider || (isShared && place >= KEPT_TOGETHER))
            continue;
        // In company, riders of one party share a lead and with it a time. At difficulty 2 the
        // fifth rider has place 4 and lead 1, which gives 195 seconds, seat 2 and a damage of
        // 41800. Alone, the same place gives 240 seconds.
        const int lead = isShared ? place / PARTY : place;
        const Row deck = describeDeck(rider, getCurrentDeck(rider), difficulty, first + lead * SAMPLE_SECONDS / 6);
        if (isShared)
            seat(deck, place % PARTY + 1, fmt::format("sample {} {}", difficulty, lead), 40000 + place * 1700 % 5000);
        insertDeck(record, deck, isShared ? KEPT_TOGETHER : KEPT_ALONE);
    }
}

}

Row describeParty(const Player& owner, const Row& deck)
{
    const Row described = json::object();
    for (const char* slot : MEMBER_SLOTS) {
        // An empty slot leaves its fields out. Only the first slot's prefix gets "_unit" added.
        if (const Row member = findUnit(owner, deck.text(slot)))
            describeUnit(described, std::string(slot) + (slot == MEMBER_SLOTS[0] ? "_unit" : ""), member);
    }
    // Each slot adds an entry, so the position in the list tells the slot.
    for (const char* slot : { "artifact1", "artifact2", "artifact3" })
        described.append(
            "deck_artifact_ids", owner.find("artifact_box", "id", deck.text(slot)).text("artifact_master_id"));
    if (const Row bike = owner.find("bike_box", "id", deck.text("bike")))
        described.set("bike_data", json::deepCopy(bike));
    return described;
}

void rememberDeck(const Call& call, const Run& run)
{
    const Row latest = call.player.notes.open(LATEST);
    // Replaces the deck remembered before. The copy keeps the notes apart from the run's record.
    latest.set(getKey(run.getQuestId(), run.isShared()), json::deepCopy(run.record.value("deck")));
}

Row recallDeck(const Player& player, const std::string& questId, bool isShared)
{
    return player.notes.object(LATEST).object(getKey(questId, isShared));
}

void publishDeck(Call& call, const Run& run)
{
    const Row deck = run.record.object("deck");
    // Lost runs and runs without a deck aren't listed.
    if (!run.isWon() || !deck)
        return;
    // A missing time or one of 0 becomes 1 second.
    const Row described =
        describeDeck(call.player, deck, run.getDifficulty(), std::max(call.params.integer("app_log.clear_time"), 1));
    if (run.isShared()) {
        const auto members = run.record.texts("members");
        // The seat is the player's position among the members, counted from 1.
        const auto number = std::ranges::find(members, call.player.id) - members.begin() + 1;
        seat(described, static_cast<int>(number), run.record.text("qsid"), call.params.integer("app_log.total_damage"));
    }
    insertDeck(call.store.open(PUBLISHED, getKey(run.getQuestId(), run.isShared())), described,
        run.isShared() ? KEPT_TOGETHER : KEPT_ALONE);
}

korvan::JsonPtr listPublishedDecks(Call& call, const std::string& questId, PublishedDecks kind)
{
    const bool isShared = kind == PublishedDecks::TOGETHER;
    if (isShared && !isForSeveral(call.tables.find("quest", questId)))
        return json::array();
    const Row record = call.store.open(PUBLISHED, getKey(questId, isShared));
    // Samples are added once, at the first listing. Decks published before that are ranked
    // together with them, so a quicker ride stands ahead of a sample.
    if (!record.flag("has_samples")) {
        record.set("has_samples", true);
        for (const int difficulty : getDifficulties(call.tables, questId))
            addSamples(call, record, difficulty, isShared);
    }

    const auto listed = json::array();
    for (const Row& deck : record.list("decks")) {
        // Of the decks kept, this kind shows ranks 1 to 3 at each difficulty; the others show all
        // that were kept.
        if (kind == PublishedDecks::ALONE && deck.integer("rank") > SHOWN_ALONE)
            continue;
        renewName(call, deck);
        json::append(listed, json::deepCopy(deck));
    }
    return listed;
}

}
