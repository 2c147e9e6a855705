#pragma once

#include "game/app/openScreen.h"
#include "game/assets/AssetToken.h"
#include "game/battle/rules/QuestChoice.h"
#include "game/screens/quest/confirm/DifficultyChoice.h"
#include "game/ui/layers/ModalLayer.h"

namespace korvan {

class CyclicDeckRuleChecker;
class CyclicHorizontalScroll;
class LatestQuestDeck;
class LayoutLoaderNode;
class QuestStart;
struct StartedRun;

// The last screen before a quest: a deck, a difficulty, practice or not, and the start. Whoever lets the player pick a
// quest opens it:
//
//     QuestConfirmLayer::open(*this, { { scenario, chapter, section }, quest, stamina });
class QuestConfirmLayer : public ModalLayer {
public:
    using OnClosed = std::function<void(const QuestConfirmLayer& closed)>;

    // Fetches its files and shows it over the running scene, unless the opener has gone by then. Where no supporter was
    // chosen, the lesson of the start button follows when it is due.
    static void open(const Asker& opener, const QuestChoice& choice, OnClosed onClosed = {});
    // The same, but the opener is hidden behind it. Back shows it again, and the start of the run removes it.
    static void openInPlaceOf(const Asker& opener, const QuestChoice& choice, OnClosed onClosed = {});

    // The pieces of that, for whoever shows it in another way. `below` is the screen that back returns to, or null.
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const QuestChoice& choice);
    static engine::Ref<QuestConfirmLayer> create(
        const AssetToken& token, const QuestChoice& choice, engine::Node* below = nullptr)
    {
        return engine::create<QuestConfirmLayer>(token, choice, below);
    }
    bool init(const AssetToken& token, const QuestChoice& choice, engine::Node* below);

    const QuestChoice& getChoice() const { return choice; }
    const std::shared_ptr<CyclicDeckRuleChecker>& getDeckRuleChecker() const { return deckRuleChecker; }
    // Whether the raid that was to be joined has ended meanwhile. Known by the time the screen closes.
    bool getIsExpiredBattleAt() const { return isExpiredBattleAt; }

    // For the deck editor, on its way back. With changes, the decks are shown anew.
    void refreshQuestConfirm(bool hasChanged);

    static bool shouldStartTutorial();
    void startTutorial();

    // What the header's back button and the back key do.
    void onBackButtonPressed();
    void onAndroidBackKeyPressed() override { onBackButtonPressed(); }

private:
    static void openOver(const Asker& opener, bool replacesIt, const QuestChoice& choice, OnClosed onClosed);

    // Something is under way, and every button waits for it. False when something is already.
    bool begin() { return !std::exchange(isBusy, true); }
    // Ends that; also as a callback, for whatever the player has to close first.
    Callback end();

    // QuestConfirmLayer.cpp
    void chooseMode();
    void buildBackground();
    void buildHeader();
    void buildContent();
    void onTap(int button, void (QuestConfirmLayer::*handler)());
    void showNotices();
    void showMode();
    void showLabels();
    void onToggleTrainingModePressed();
    void onHelpClicked();

    // confirm/Decks.cpp
    void buildDecks();
    void setUpDeckButtons();
    void showNextDeck();
    void showDeck(int index);
    void updateDeckInfo(int shownIndex);
    void lockDecks();
    void onPrevPressed();
    void onNextPressed();
    void onUnitOrganizationButtonPressed();
    void onLatestQuestDeckButtonPressed();
    void offerDeck(const LatestQuestDeck& deck);
    bool latestQuestDeckEnabled() const;
    std::string getCurrentDeckId() const;

    // confirm/Difficulty.cpp
    void showDifficulty();
    void onSelectDifficultyPressed();
    void chooseDifficulty(int level);

    // confirm/Checks.cpp
    void onStartPressed();
    bool validateStamina();
    bool validateRaidCost();
    bool validateRaidBattleExpiredAt();
    bool validateDeckRule();
    void refuse(const std::string& message, Callback then = {});
    void askForRescue();

    // confirm/Start.cpp
    void greet();
    void playStartSound() const;
    void start();
    void logStart() const;
    void startDuel();
    void chooseOpponent(const std::string& duelId);
    std::shared_ptr<QuestStart> describeStart() const;
    void sendRequest(const std::optional<std::string>& duelOpponentId = std::nullopt);
    void startTrainingMode();
    void enter(const StartedRun& run);

    AssetToken token;
    QuestChoice choice;
    DifficultyChoice difficulty;
    std::shared_ptr<void> keepsSupporters; // while it lives, the chosen one's row isn't renewed
    std::shared_ptr<CyclicDeckRuleChecker> deckRuleChecker;
    engine::WeakRef<engine::Node> below;
    engine::ColorLayer* darkLayer = nullptr;
    LayoutLoaderNode* node = nullptr;
    CyclicHorizontalScroll* decks = nullptr;
    bool canTrainingMode = false;
    bool isTrainingMode = false;
    bool choosesOpponent = false; // the start of a duel without a rival leads to a choice of them
    bool isBusy = false;
    bool isExpiredBattleAt = false;
    std::pair<int, const char*> shownLabels; // the deck, and the key of the message above it
};

}
