#pragma once

#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/battle/rules/decks/DeckRuleView.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/userdata/decks/Deck.h"

namespace korvan {

class ArtifactNode;
class UnitNode;

// One deck as a page of a carousel, and what a check of a quest's rules marks on it. A subclass names its layout's tags
// and fills in what is its own.
class CyclicDeckNode : public engine::Node, public DeckRuleView {
public:
    using Label = engine::Label;

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Deck& deck);

    // Nothing is drawn anew.
    void updateUnitNodesToken(const AssetToken& newToken);

    const std::vector<UnitNode*>& getUnitNodes() const { return unitNodes; }
    const std::vector<Node*>& getUnitNodeParents() const { return unitNodeParents; }
    const std::vector<ArtifactNode*>& getArtifactNodes() const { return artifactNodes; } // of the open slots
    const std::vector<Node*>& getArtifactNodeParents() const { return artifactNodeParents; }

    // The marks. An index has to be one of a unit's node.
    int getUnitNodeCount() const override { return static_cast<int>(unitNodes.size()); }
    bool isSetUnitByUnitNodeIndex(int index) const override;
    void setPenetrationSpriteVisibilityByUnitNode(int index, bool isVisible) override;
    void setPenetrationSpriteVisibilityByUnitNodeAll(bool isVisible) override; // never over an empty slot
    void setWarningColorByTotalHpLabel() override { warn(totalHpLabel); }
    void setWarningColorByTotalHealLabel() override { warn(totalHealLabel); }
    void setWarningColorByTotalCostLabel() override { warn(totalCostLabel); }
    void resetDeckRuleView();

protected:
    struct Tags {
        std::vector<int> units; // the leader first
        std::vector<int> artifacts;
        std::vector<int> noArtifactSlots; // shown for a leader who can't carry any
        int hp;
        int heal;
        int cost;
    };

    // Loads the layout into `rootNode`, takes on its size, and puts an empty thumbnail into each unit's place.
    void build(const AssetToken& granted, Resources::Layout layout, const Tags& tags);
    // An artifact, or else a blank frame, in each slot that the deck's leader has opened.
    void showArtifacts(bool offersToAdd);

    static void warn(Label* label);
    // The colour of a total that is in order.
    virtual engine::Color getDefaultColor() const { return engine::Color::WHITE; }

    AssetToken token;
    LayoutLoaderNode* rootNode = nullptr;
    std::vector<UnitNode*> unitNodes;
    std::vector<Node*> unitNodeParents;
    std::vector<ArtifactNode*> artifactNodes;
    std::vector<Node*> artifactNodeParents;
    std::vector<Node*> noArtifactSlotNodes;
    Label* totalHpLabel = nullptr;
    Label* totalHealLabel = nullptr;
    Label* totalCostLabel = nullptr;
    Deck deck; // a copy of what is shown
};

}
