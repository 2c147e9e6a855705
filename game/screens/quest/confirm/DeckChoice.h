#pragma once

#include <memory>
#include <string>

namespace korvan {

class CyclicDeckRuleChecker;
class CyclicHorizontalScroll;
class LatestQuestDeck;
class LayoutLoaderNode;
struct PendingQuest;
struct QuestChoice;

// The player's decks on the confirmation screen: one page for each, and the ways to change them.
class DeckChoice {
public:
    explicit DeckChoice(PendingQuest& pending);

    void build(LayoutLoaderNode& layout);
    // They keep still, for a lesson or a quest with a party of its own.
    void lockDecks();
    // From the deck editor. With changes, the decks are shown anew.
    void refreshQuestConfirm(bool hasChanged);

    const std::shared_ptr<CyclicDeckRuleChecker>& getRuleChecker() const { return ruleChecker; }
    // Of the deck in view.
    std::string getCurrentDeckId() const;
    bool isAllowed() const;

private:
    void setUpDeckButtons();
    void showNextDeck();
    void showDeck(int index);
    void updateDeckInfo(int shownIndex);
    void showLabels();
    void onPrevPressed();
    void onNextPressed();
    void onUnitOrganizationButtonPressed();
    void onLatestQuestDeckButtonPressed();
    void offerDeck(const LatestQuestDeck& deck);
    bool latestQuestDeckEnabled() const;

    PendingQuest& pending;
    const QuestChoice& choice;
    std::shared_ptr<CyclicDeckRuleChecker> ruleChecker;
    LayoutLoaderNode* node = nullptr;
    CyclicHorizontalScroll* decks = nullptr;
    std::pair<int, const char*> shownLabels; // the deck, and the key of the message above it
};

}
