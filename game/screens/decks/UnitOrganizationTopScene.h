#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/screens/decks/UnitOrganizationParams.h"

namespace engine {
class Label;
}

namespace korvan {

class CyclicHorizontalScroll;
class DeckBox;
class HeaderNode;
class UnitOrganizationDeckNode;

// The deck editor: a carousel with a page for each deck, whose slots lead to the screens that fill them. Edits are in
// the player's data at once; the server gets them when the player leaves, as it does the deck that is shown then.
class UnitOrganizationTopScene : public SceneBase {
public:
    using Params = UnitOrganizationTopParams;

    // Null without decks, or when the quest that the parameters promise is missing.
    static engine::Ref<UnitOrganizationTopScene> create(const AssetToken& token, const Params& params)
    {
        return engine::create<UnitOrganizationTopScene>(token, params);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<QuestMaster>& quest);
    bool init(const AssetToken& token, const Params& params);

    void onEnter() override;
    void update(float seconds) override;
    void didBecomeActive() override;
    void onAndroidBackKeyPressed() override;
    bool shouldStartTutorial() override;
    void startTutorial() override;

private:
    enum class Slot { None, Unit, Artifact, Bike };

    // What a finger has come down on.
    struct Press {
        Slot kind = Slot::None;
        int slot = 0;
    };

    void addFrame();
    void addPages(const DeckBox& box);
    void showDecks(const DeckBox& box);
    void dropUncarriedArtifacts(DeckBox& box);
    UnitOrganizationDeckNode* getPage(int index) const;

    void beginTouch(engine::Point location);
    void endTouch();
    Press findPress(engine::Point location) const;
    void showDetails();
    bool isTakingTaps() const;
    void openSelection(Press pressed);
    void pushSelection(Press pressed);
    void slideOut(Callback onPlayed);
    void changeBike();

    bool haveDecksChanged() const;
    void leave(Callback onSaved, Callback onTold = {});
    void close(bool haveChanged);
    void goBack();
    void goHome();

    void startDeckTutorial();
    void pointHome();

    Params params;
    HeaderNode* header = nullptr;
    engine::Label* deckNumber = nullptr;
    CyclicHorizontalScroll* carousel = nullptr;
    Press press;
    int shownDeckIndex = -1;
    int openedDeckIndex = 0;
    std::string openedLeaderUnitId;
    Lock lock;
    bool hasBeenToGarage = false; // where a bike may have changed, and the decks were saved on the way
};

}
