/*
 * Tells players which decks were used in a quest: their own latest one, or the lists published for
 * everybody. The lists draw on what the hook at a quest's end passes to publishDeck.
 */
#include "game/base/leadingNumber.h"
#include "server/game/Area.h"
#include "server/game/quests/RiddenDecks.h"

namespace server {

namespace {

void answerLatestDeck(Call& call)
{
    const std::string questId = call.params.text("quest_id");
    const bool isShared = call.params.integer("multi") != 0;
    const Row found = recallDeck(call.player, questId, isShared);
    // Without a remembered deck the call still succeeds, and the answer just lacks the section.
    if (!found)
        return;
    // The copy takes the two extra fields, so the remembered deck stays as it was.
    const Row deck = json::deepCopy(found);
    deck.set("quest_id", korvan::leadingNumber(questId));
    deck.set("multi", isShared);
    call.answer.set("latest_quest_deck", deck.get());
}

void listDecks(Call& call)
{
    const std::string questId = call.params.text("quest_id");
    require(call.tables.find("quest", questId), BAD_REQUEST, "no such quest");
    // Each kind goes out as a section of its own, though all three share one shape.
    constexpr std::pair<const char*, PublishedDecks> LISTS[] = { { "quest_deck_list", PublishedDecks::ALONE },
        { "quest_deck_multi_list", PublishedDecks::TOGETHER }, { "clear_time_ranking", PublishedDecks::FASTEST } };
    for (const auto& [section, kind] : LISTS)
        call.send(section,
            json::object({ { "quest_master_id", questId }, { "deck_list", listPublishedDecks(call, questId, kind) } }));
}

}

Area areaOfQuestDecks()
{
    return {
        .paths = { { "latest_quest_deck", answerLatestDeck }, { "quest/deck", listDecks } },
        .onQuestEnd = [](Call& call, Run& run) { publishDeck(call, run); },
    };
}

}
