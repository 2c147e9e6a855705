#pragma once

#include "game/ui/dialogs/AbsDialog.h"
#include "game/userdata/decks/LatestQuestDeck.h"

namespace korvan {

class LayoutLoaderNode;

// Offers the deck that the player last took into a quest. Yes puts it into one of the player's decks and saves them
// all; only then does the yes callback run. It refuses a deck that has lost its leader or costs too much by now.
class LatestQuestDeckDialog : public AbsDialog {
public:
    using FoundCallback = std::function<void(const std::shared_ptr<LatestQuestDeck>&)>;
    using CreatedCallback = std::function<void(const engine::Ref<LatestQuestDeckDialog>&)>;

    // Asks the server. It finds null when there is no such deck; `onFailed` runs once the player has seen the error.
    static void queryLatestQuestDeck(
        const std::string& questId, bool isMulti, FoundCallback onFound, std::function<void(bool)> onFailed = {});

    // Fetches what a deck shows, and hands over the dialog for the caller to show. `onFailed` runs when it can't open.
    static void createAfterPrepareAssets(
        const LatestQuestDeck& deck, int deckIndex, CreatedCallback onCreated, Callback onFailed = {});
    static void getRequiredAssets(AssetNames& files);

    bool init(const AssetToken& token, const LatestQuestDeck& deck, int deckIndex);
    void setupButtons(DialogType type) override;
    void setYesCallback(Callback onSaved);

private:
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void showParty();
    void showArtifacts(const std::shared_ptr<Unit2>& leader);
    void showStatus();
    void showLeaderSkill(const std::shared_ptr<Unit2>& leader);
    void moveCloseButton();
    void disable(const std::string& reason);
    void save(const Callback& onSaved);

    LayoutLoaderNode* layout = nullptr;
    std::optional<LatestQuestDeck> deck;
    int deckIndex = 0;
};

}
