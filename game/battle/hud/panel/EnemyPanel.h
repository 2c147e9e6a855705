#pragma once

#include "game/assets/AssetToken.h"
#include "game/battle/rules/BattleRecords.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace engine {
class Label;
}

namespace korvan {

class BikeFaceNode;
class ProgressBarNode;

// The enemy's corner of the centre panel: face, name and HP bar, the marks and bars of its phases, and in a duel the
// opponent's ghost bar. It starts hidden. Its bars step themselves until `unschedule`.
class EnemyPanel {
public:
    EnemyPanel(const AssetToken& token, LayoutLoaderNode& root, bool isDuel);

    // For the current enemy, of which there must be one.
    void show();
    void hide();
    void removeFace();
    bool isShown() const;

    // "Name", or with a tenth "Name/12.7m".
    void showName(const BikeEnemy& enemy, std::optional<int> distanceDigit = std::nullopt);
    void showPhaseTotal();

    // The bar that damage shortens now: the topmost. Null in a phase beyond the sixth, which has none.
    ProgressBarNode* getActiveBar() const;
    ProgressBarNode* getBar() const { return bar; }
    ProgressBarNode* getGhostBar() const { return ghostBar; } // null but in a duel
    BikeFaceNode* getFace() const { return face; } // null while hidden
    engine::Point getFaceCenter() const { return faceHolder->getBoundingBox().center(); }

    void unschedule();
    void stepBars(float seconds);

private:
    struct Phase {
        engine::Node* markOn;
        engine::Node* markOff;
        ProgressBarNode* bar;
    };

    void setPartsVisible(bool visible);
    void showPhases(int phaseCount, int phaseNum);

    AssetToken token;
    engine::Node* faceHolder;
    BikeFaceNode* face = nullptr;
    engine::Label* nameLabel;
    engine::Label* totalLabel;
    engine::Node* bed;
    ProgressBarNode* bar;
    ProgressBarNode* ghostBar = nullptr;
    std::vector<Phase> phases; // from the second
    std::vector<ProgressBarNode*> allBars;
};

}
