#pragma once

#include "game/battle/hud/BikeUnitLayerBase.h"
#include "game/ui/animation/EffectSlot.h"

#include <array>

namespace korvan {

class BikeActionLayer;
class BikeAf;
class BikeEnemyLayer;
class BikeUnit;
class UnitMaster;

// The party's side of a battle: the leader floating on its circle, and whoever steps in to act or to block.
class BikeUnitLayer : public BikeUnitLayerBase {
public:
    static engine::Ref<BikeUnitLayer> create(const AssetToken& token) { return engine::create<BikeUnitLayer>(token); }
    static void getRequiredAssets(AssetNames& files);

    void updateUnitLayer(float seconds);

    // Both replace a leader that is shown already. The second stages its first entrance.
    void showLeaderUnit();
    void showUnitAppearanceAnimation(BikeActionLayer* actionLayer, BikeEnemyLayer* enemyLayer,
        const std::shared_ptr<UnitMaster>& unit, std::function<void()> onEnd, bool showIntroScene);

    // They come clear, for a renderer to fade in, and replace the one before.
    void createAttackUnit(const std::shared_ptr<BikeUnit>& unit);
    void createAttackAf(const std::shared_ptr<BikeAf>& af);
    void createBlockUnit(const std::shared_ptr<BikeUnit>& unit);
    void deleteAttackUnit() { attacker.remove(); }
    void deleteBlockUnit() { blocker.remove(); }

    // Shows the unit's present form on the leader, or else on the acting unit.
    void changeUnitSprite(const std::shared_ptr<BikeUnit>& unit);

    // Each is null while there is none. "Unit" is the one that acts.
    Node* getLeaderUnitNode() const { return leader.node; }
    engine::Sprite* getLeaderUnitSprite() const { return leader.sprite; }
    Node* getUnitNode() const { return attacker.node; }
    engine::Sprite* getUnitSprite() const { return attacker.sprite; }
    Node* getBlockUnitNode() const { return blocker.node; }
    engine::Sprite* getLeaderOrAttackUnitSprite() const { return attacker.sprite ? attacker.sprite : leader.sprite; }

    // Where a unit's node rests.
    static constexpr engine::Point getUnitBasePosition() { return { 1136 / 5.f, BASE_LINE_HEIGHT }; }

    // The middle of the acting unit's picture, or else of the leader's, while its node rests.
    engine::Point getUnitPosition() const;
    engine::Point getLeaderOrAttackUnitSpritePosition() const { return getUnitPosition(); }

    // Of that same picture.
    void setUnitPosition(engine::Point position);
    void setUnitAlpha(float alpha);
    void setUnitScaleX(float scale);
    void setUnitScaleY(float scale);

    void fadeToCircle(float opacity, float duration);
    void setLeaderUnitColor(engine::Color color);
    bool getEnableFloatAction() const { return enableFloatAction; }
    void setEnableFloatAction(bool enable) { enableFloatAction = enable; }

    // The leader's share of a cut-in that several players join. While one plays, a second call is ignored.
    void createMultiCutinQav(std::function<void()> onEnd, bool isTransformation);
    void syncMultiSkillCutinQav();

private:
    // What a unit's circles tell about it.
    struct Rank {
        Element element;
        int rarity = 0;
        int limitBreak = 0;
    };

    struct Figure {
        struct Circle {
            engine::Ref<engine::QAVNode> animation;
            ActionSlot fade;
        };

        Node* node = nullptr;
        engine::Sprite* sprite = nullptr;
        std::array<Circle, 3> circles; // the element's, and the back and front of a limit break

        void remove();
        void fadeCircles(int opacity, float duration);
        void stepCircles(float seconds);
    };

    static Rank getRank(const BikeUnit& unit);
    void place(Figure& figure, engine::Ref<engine::Sprite> sprite, int z);
    void stepIn(Figure& figure, const std::string& picture);
    void showCircles(Figure& figure, const Rank& rank);
    void adoptLeader(engine::Ref<engine::Sprite> sprite, const UnitMaster& unit, std::function<void()> onArrived);

    Figure leader;
    Figure attacker;
    Figure blocker;
    ActionSlot leaderEnter;
    ActionSlot leaderFloat;
    EffectSlot multiCutIn;
    bool enableFloatAction = true;
};

}
