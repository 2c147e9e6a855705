#pragma once

#include "game/screens/growth/common/GrowthCheckScene.h"

namespace korvan {

class EvolveUnitSelectionBase;

// The last screen before an evolution: the unit as it is and as it will be. It asks about all that the player may
// regret. The subclass says what evolves.
class EvolveCheckSceneBase : public GrowthCheckScene {
public:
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

    Unit beforeUnit;
    Unit afterUnit;

private:
    void showUnits();
    void showCostOver();
    Unit findUnitAt(engine::Point location) const override;
    EvolveShow::Cast getCast() const override { return { beforeUnit, afterUnit, costs.materials }; }
    UnitSellOrEnhanceConfirmDialog::Mode getRareQuestion() const override;

    // The questions, each of which leads to the next.
    void onMaterialsAgreed() override;
    void processCheckUnitAbility();
    std::vector<std::string> findLostAbilities() const;
    std::string getLostAbilityText(const std::string& abilityId) const;
    void processCheckSkillLevel();
    void processCheckLending();
    bool leavesLendingSlot() const;
    void sendRequest();

    std::string multiEvolveMasterId;
};

}
