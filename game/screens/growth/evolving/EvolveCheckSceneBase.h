#pragma once

#include "game/app/SceneBase.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class AbsDialog;
class Button;
class EvolveUnitSelectionBase;
class HeaderNode;
class UIBackgroundNode;
class Unit2;
class UnitNode;

// The last screen before an evolution: the unit as it is and as it will be, the materials and the price. It asks about
// all that the player may regret, sends the request, and plays the show. The subclass says what evolves, what may bar
// it, and where the player goes from there.
class EvolveCheckSceneBase : public SceneBase {
public:
    using Unit = std::shared_ptr<Unit2>;
    using Units = std::vector<Unit>;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& granted);

    // Whether a deck with the unit would become too costly for the player.
    bool isCostOverAfterEvolve() const;

protected:
    // What is to be confirmed.
    struct Evolution {
        const EvolveUnitSelectionBase* selection = nullptr;
        std::vector<std::string> materialUnitMasterIds;
        std::string multiEvolveMasterId; // for one of several forms
        Resources::Image title{};
        std::vector<int> unusedTags; // in the layout, which has the words of both subclasses
    };

    static void getRequiredContentAssets(AssetNames& files, const Evolution& evolution);

    virtual Evolution getEvolution() const = 0;
    // The key of the text that says what is missing; null when nothing is.
    virtual const char* findObstacle() const = 0;
    // Leaves the screen, once the show is over.
    virtual void goToResult() = 0;

    virtual void onStartPressed();
    void playShow();

    AssetToken token;
    engine::Ref<LayoutLoaderNode> node;
    Button* okButton = nullptr;
    Unit beforeUnit;
    Unit afterUnit;
    Units materialUnits;
    int spentSc1 = 0;
    bool isBusy = false;

private:
    void addFrame();
    void showUnits();
    void showMaterials();
    void showPrice();
    void listenForLongPresses();
    Unit getLongPressedUnit(engine::Point location) const;

    // The questions, each of which leads to the next.
    void showRareDialog();
    void showCostOverDialog();
    void processCheckUnitAbility();
    void showLostUnitAbilityDialog(const std::string& message);
    void ask(const engine::Ref<AbsDialog>& dialog, void (EvolveCheckSceneBase::*onAgreed)());
    void checkCost();
    std::vector<std::string> findLostAbilities() const;
    std::string getLostAbilityText(const std::string& abilityId) const;
    void sendRequest();

    Evolution evolution;
    HeaderNode* headerNode = nullptr;
    UIBackgroundNode* bgNode = nullptr;
    std::vector<UnitNode*> materialNodes;
};

}
