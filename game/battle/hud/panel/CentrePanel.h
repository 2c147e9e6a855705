#pragma once

#include "game/battle/hud/panel/CentrePanelTags.h"
#include "game/battle/hud/panel/ChainPanel.h"
#include "game/battle/hud/panel/EnemyPanel.h"
#include "game/battle/hud/panel/LeaderPanel.h"

namespace korvan {

class SoulGaugeNode;

// The large layout of the HUD, set up for the run at hand: solo or in a room, a duel or not. The HUD keeps one moving,
// and the pause menu shows a still copy. What belongs to rooms, raids, the time limit or a max-HP limit starts hidden.
class CentrePanel {
public:
    // The nodes of the party's HP.
    struct Hp {
        engine::Label* label;
        ProgressBarNode* bar;
        ProgressBarNode* limitBar;
        engine::Node* limitMarker;
        engine::Node* limitFrame;
        engine::Node* limitFlash;
        engine::Node* transformableMarker;
        engine::Label* maxHpText;
    };

    // A face, and the area in which a tap means it.
    struct PlacedFace {
        BikeFaceNode* face;
        engine::Rect touchArea;
    };

    CentrePanel(const AssetToken& token, const std::string& riderKey, bool isDuel);

    // Adds a face for each unit, or for each artifact, to the root. If the party can generate an artifact and has a
    // slot left for it, the last of those is a hidden, empty one.
    std::vector<PlacedFace> addUnitFaces();
    std::vector<PlacedFace> addAfFaces();

    const AssetToken token;
    const bool isMulti;
    const bool isDuel;
    // Placed on the design area; its owner adds it.
    const engine::Ref<LayoutLoaderNode> root;

    const Hp hp;
    LeaderPanel leader;
    ChainPanel chain;
    EnemyPanel enemy;
    SoulGaugeNode* const soulGauge;

private:
    const centre::ModeTags& getTags() const { return isMulti ? centre::MULTI : centre::SOLO; }
    Hp setUpHp() const;
    SoulGaugeNode* setUpSoulGauge() const;
    void showScore() const;
    PlacedFace place(engine::Ref<BikeFaceNode> face, centre::FaceSlot slot) const;
};

}
