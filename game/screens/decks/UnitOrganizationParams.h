#pragma once

#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"

namespace korvan {

// What the deck editor is opened for.
struct UnitOrganizationTopParams {
    enum class CreateType { Normal, QuestConfirm, MultiPlay };

    CreateType createType = CreateType::Normal;
    // The quest that the decks are for. Null in the plain editor.
    std::shared_ptr<CyclicDeckRuleChecker> deckRuleChecker;

    // From the quest's confirmation, which also has to give a quest. The deck to show first, and whom to tell whether
    // the decks have changed, right before the editor closes.
    int beforeSelectDeckIndex = 0;
    std::function<void(bool haveChanged)> refreshQuestConfirm;

    // From a room: the editor closes, or the room has gone and whoever hears of it clears the screens away.
    // The second is also told of a save that has failed.
    std::function<void()> multiPlayCallback;
    std::function<void()> multiPlayFailCallback;

    DeckInfoUtil::Quest getQuest() const { return deckRuleChecker ? deckRuleChecker->getQuest() : nullptr; }
    bool hasDeckRule() const { return deckRuleChecker && deckRuleChecker->isExistDeckRule(); }
};

// A deck's slot for a unit or for an artifact, and what the screen that fills it has to know.
struct UnitOrganizationSelectParams {
    int deckIndex = 0;
    int slot = 0;
    // Whose rules mark the candidates. Null without such rules.
    std::shared_ptr<CyclicDeckRuleChecker> deckRuleChecker;
    bool isInRoom = false; // from which there is no way home
};

}
