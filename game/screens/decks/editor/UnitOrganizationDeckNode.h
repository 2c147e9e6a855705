#pragma once

#include "game/battle/rules/decks/DeckInfoUtil.h"
#include "game/screens/decks/CyclicDeckNode.h"

namespace korvan {

class Button;

// A page of the deck editor: the party, its artifacts and its bike, what it is worth, and its leader's two skills.
// For a quest, the worth is what the battle would begin with.
class UnitOrganizationDeckNode : public CyclicDeckNode {
public:
    using Quest = DeckInfoUtil::Quest;
    using Callback = std::function<void()>;

    static engine::Ref<UnitOrganizationDeckNode> create(const AssetToken& token)
    {
        return engine::create<UnitOrganizationDeckNode>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    // With those of every bike that the player could change to.
    static void getRequiredContentAssets(AssetNames& files, const Deck& deck, const Quest& quest);
    bool init(const AssetToken& token);

    // Without a quest, the supporter and the scenario don't matter.
    void setDeckInfo(const Deck& shown, const Quest& quest = nullptr, const DeckInfoUtil::Helper& supporter = nullptr,
        const DeckInfoUtil::Scenario& scenario = nullptr);

    // The slot at a world point, or -1.
    int getTouchedUnitNodeIndex(engine::Point location) const;
    int getTouchedArtifactNodeIndex(engine::Point location) const;
    // Not on a bike that the quest brings.
    bool isBikeTouched(engine::Point location) const;

    void setBikeChangeButtonPressedCallback(Callback callback) { onBikeChange = std::move(callback); }
    void setEnabledBikeButton(bool enabled);

protected:
    engine::Color getDefaultColor() const override;

private:
    struct Totals {
        int hp;
        int cost;
        int heal;
        int attack;
    };

    void updateImage();
    // These two only add up.
    Totals updateParameter() const;
    Totals updateParameterWithQuestConfirmData(
        const DeckInfoUtil::Helper& supporter, const DeckInfoUtil::Scenario& scenario) const;
    void updateParameterView(const Totals& totals);
    void updateSkillDescription();
    void updateBike();

    Quest questMaster;
    int maxCost = 0;
    Callback onBikeChange;
};

}
