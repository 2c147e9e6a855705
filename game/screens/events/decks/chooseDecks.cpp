/*
 * Picks single decks or parties out of the records of a quest. chooseSoloDeck and chooseParty walk
 * through the difficulties with findFirst and stop at the first that yields something, while
 * listParties returns every party of one difficulty. A multi token ties together the decks of one
 * run, and the player number gives the seat within it.
 */
#include "game/screens/events/decks/chooseDecks.h"

#include <ranges>

namespace korvan {

namespace {

constexpr int SEATS = 3;

QuestDecks ofDifficulty(QuestDecks decks, int difficulty)
{
    std::erase_if(decks, [=](const auto& deck) { return deck->getDifficulty() != difficulty; });
    return decks;
}

// Without the first player there is no party.
QuestDecks seat(const QuestDecks& decks)
{
    QuestDecks party;
    for (int number = 1; number <= SEATS; ++number) {
        const auto reversed = decks | std::views::reverse;
        const auto found = std::ranges::find(reversed, number, &QuestDeck::getPlayerNumber);
        if (found != reversed.end())
            party.push_back(*found);
        else if (number == 1)
            return {};
    }
    return party;
}

// Keeps the decks that share the first deck's token. If that token is empty, nothing ties the
// decks together and none are kept.
QuestDecks ofFirstRun(QuestDecks decks)
{
    const std::string run = decks.empty() ? "" : decks.front()->getMultiToken();
    std::erase_if(decks, [&](const auto& deck) { return run.empty() || deck->getMultiToken() != run; });
    return decks;
}

template <class Choose>
QuestDecks findFirst(const InvasionInfoSceneParams& quest, InvasionInfoType type, bool isCleared, Choose choose)
{
    const QuestDecks all = quest.getDecks(type);
    const int count = quest.getDifficultyCount();
    for (int step = 1; step <= count; ++step) {
        // With three difficulties a cleared quest is searched in the order 3, 2, 1, any other in
        // the order 1, 2, 3. A difficulty that has decks is still passed over when `choose`
        // returns none.
        const QuestDecks chosen = choose(ofDifficulty(all, isCleared ? count + 1 - step : step));
        if (!chosen.empty())
            return chosen;
    }
    return {};
}

}

QuestDecks chooseSoloDeck(const InvasionInfoSceneParams& quest, bool isCleared)
{
    return findFirst(quest, InvasionInfoType::SOLO, isCleared,
        [](const QuestDecks& decks) { return decks.empty() ? decks : QuestDecks{ decks.front() }; });
}

// For a cleared quest the party comes from a single run; otherwise the seats may be filled from
// different runs.
QuestDecks chooseParty(const InvasionInfoSceneParams& quest, bool isCleared)
{
    return findFirst(quest, InvasionInfoType::MULTI, isCleared,
        [isCleared](const QuestDecks& decks) { return seat(isCleared ? ofFirstRun(decks) : decks); });
}

// Parties stand in the order in which their tokens first appear, and each is created with a deck,
// so front() always exists.
std::vector<QuestDecks> listParties(const QuestDecks& decks, int difficulty)
{
    std::vector<QuestDecks> parties;
    for (const auto& deck : ofDifficulty(decks, difficulty)) {
        const auto found = std::ranges::find(
            parties, deck->getMultiToken(), [](const QuestDecks& party) { return party.front()->getMultiToken(); });
        if (found == parties.end())
            parties.push_back({ deck });
        else
            found->push_back(deck);
    }
    for (QuestDecks& party : parties) {
        // The rank is written into the shared decks for the rows to read. Damages of 500, 800 and
        // 800 give the ranks 0, 1 and 1; the floor of 0 keeps a negative total from ranking first.
        const int most = std::max(std::ranges::max(party, {}, &QuestDeck::getTotalDamage)->getTotalDamage(), 0);
        for (const auto& deck : party)
            deck->setDamageRank(deck->getTotalDamage() >= most ? 1 : 0);
        // Sorting comes after grouping, so the front deck, whose time heads the party, is that of
        // the lowest player number.
        std::ranges::stable_sort(party, {}, &QuestDeck::getPlayerNumber);
    }
    return parties;
}

}
