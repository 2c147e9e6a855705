/*
 * Wraps a row of published decks and parses them once, on construction. The template does the work
 * for both kinds of list, which differ only in the table they belong to. Later changes to the deck
 * objects don't reach the row through this class.
 */
#pragma once

#include "game/userdata/quests/QuestDeck.h"
#include "game/userdata/rows/UserRow.h"

#include <algorithm>

namespace korvan {

// The decks that the server publishes for one quest.
template <class Self, const char* TYPE>
class PublishedDecks : public UserRow<Self, TYPE> {
public:
    using Decks = std::vector<std::shared_ptr<QuestDeck>>;

    explicit PublishedDecks(json_t* row = nullptr)
        : UserRow<Self, TYPE>(row)
    {
        for (json_t* deck : json::items(this->value("deck_list")))
            decks.push_back(QuestDeck::create(deck));
    }

    std::string getQuestMasterId() const { return this->text("quest_master_id"); }
    const Decks& getDeckList() const { return decks; }

    // In the order received. From then on the whole list is in the order of difficulty.
    Decks getQuestDeckByDifficulty(int difficulty)
    {
        // The sort makes the binary search valid, and being stable it keeps equal difficulties as
        // received. Decks a, b, c of difficulties 2, 1, 2 become b, a, c, and asking for 2 gives
        // a, c. A difficulty without decks gives an empty list.
        std::ranges::stable_sort(decks, {}, &QuestDeck::getDifficulty);
        const auto found = std::ranges::equal_range(decks, difficulty, {}, &QuestDeck::getDifficulty);
        return { found.begin(), found.end() };
    }

    bool save() const { return this->saveAs(getQuestMasterId()); }

private:
    // Lists returned by difficulty share these deck objects, so a change to a deck shows in both.
    Decks decks;
};

class QuestDeckList : public PublishedDecks<QuestDeckList, UserData::TYPE_QUEST_DECK_LIST> {
public:
    using PublishedDecks::PublishedDecks;
};

class QuestDeckMultiList : public PublishedDecks<QuestDeckMultiList, UserData::TYPE_QUEST_DECK_MULTI_LIST> {
public:
    using PublishedDecks::PublishedDecks;
};

}
