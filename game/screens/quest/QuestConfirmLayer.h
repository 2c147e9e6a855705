#pragma once

#include "game/app/openScreen.h"
#include "game/screens/quest/confirm/DeckChoice.h"
#include "game/screens/quest/confirm/PendingQuest.h"
#include "game/screens/quest/confirm/RunStart.h"

namespace korvan {

class LayoutLoaderNode;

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

    const QuestChoice& getChoice() const { return pending.choice; }
    const std::shared_ptr<CyclicDeckRuleChecker>& getDeckRuleChecker() const { return decks.getRuleChecker(); }
    // Whether the raid that was to be joined has ended meanwhile. Known by the time the screen closes.
    bool getIsExpiredBattleAt() const { return pending.isExpired; }

    // For the deck editor, on its way back. With changes, the decks are shown anew.
    void refreshQuestConfirm(bool hasChanged) { decks.refreshQuestConfirm(hasChanged); }

    static bool shouldStartTutorial();
    void startTutorial();

    // What the header's back button and the back key do.
    void onBackButtonPressed();
    void onAndroidBackKeyPressed() override { onBackButtonPressed(); }

private:
    static void openOver(const Asker& opener, bool replacesIt, const QuestChoice& choice, OnClosed onClosed);

    void chooseMode();
    void buildBackground();
    void buildHeader();
    void buildContent();
    void onTap(int button, void (QuestConfirmLayer::*handler)());
    void showNotices();
    void showMode();
    void showDifficulty();
    void onToggleTrainingModePressed();
    void onSelectDifficultyPressed();
    void chooseDifficulty(int level);
    void onHelpClicked();
    void onStartPressed();

    PendingQuest pending{ *this };
    DeckChoice decks{ pending };
    RunStart runStart{ pending, decks };

    std::shared_ptr<void> keepsSupporters; // while it lives, the chosen one's row isn't renewed
    engine::ColorLayer* darkLayer = nullptr;
    LayoutLoaderNode* node = nullptr;
    bool canTrainingMode = false;
};

}
