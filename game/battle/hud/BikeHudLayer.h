#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/battle/hud/DamageLabelArgs.h"
#include "game/battle/rules/BattleRecords.h"

namespace korvan {

class BikeAssetFeature;
class BikeFaceNode;
class BikeHudEffectDamageLabel;
class BikeRemotePlayerNode;
class SoulGaugeNode;
struct HudDisplays;

// The heads-up display of a run. It reads BikeState in each `updateHudLayer` and stands still between those calls.
// This class is the door for the scene and the renderers; each thing that it shows is a display of its own (displays/).
// Positions are in the 1136-wide design space. A face index that has no face is ignored.
class BikeHudLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Point = engine::Point;

    // As a face index: the last face, which is the supporter's.
    static constexpr int LAST_FACE = 5;

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    // The rider key chooses the heroine's face.
    static engine::Ref<BikeHudLayer> create(const AssetToken& token, const std::string& riderKey);
    BikeHudLayer();
    bool init(const AssetToken& token, const std::string& riderKey);

    void updateHudLayer(float seconds);
    void runFadeIn();
    void shake(float strength = 1);
    void shakeBig() { shake(5); }

    // The menu button
    void setPauseMenuCallback(Callback callback);
    void hideMenuButton();
    void fadeOutMenuButton();

    // The party's panel. While HP isn't updated immediately, a change waits for `setRequiredUpdateHp`.
    int getCurrentHp() const;
    void setImmediateUpdateHp(bool immediate);
    void setRequiredUpdateHp(bool required);
    Point getHpBarEndPosition() const;
    void updateMiruChan();
    bool isShowingDanger() const;
    void updateTopLeaderFace();
    void updateTimeLimit(float seconds);
    SoulGaugeNode* getSoulGaugeNode() const;

    // The enemy's panel
    void showEnemyBars();
    void dismissEnemyBars();
    bool isShowingEnemyBars() const;
    void setDismissEnemyBarsAction();
    void setIsWaitDismissEnemyBars(bool waits);
    void setImmediateUpdateEnemyHp(bool immediate);
    int getCurrentEnemyHp() const;
    float getCurrentGhostEnemyHpScale() const;
    int getEnemyDistanceDigit() const;
    Point getEnemyFaceNodeCenterPosition() const;

    // Without a skill, the signboard that is up only goes.
    void playEnemySkillKanban(const SharedEnemySkill& skill, Element element);
    void cleanupSkillKanban();

    // The faces, which are the skill buttons
    const std::vector<BikeFaceNode*>& getFaceNodes() const;
    const std::vector<BikeFaceNode*>& getAfNodes() const;
    void setFaceVisible(bool visible);
    void setAfVisible(bool visible);
    void moveUpFace(int index);
    void moveDownFace(int index);
    void moveUpAf(int index);
    void moveDownAf(int index);
    void moveDownAllFace();
    Point getSphereDstPosition(int index) const;
    // On the screen, where a tutorial points: for a solo party with at most one artifact.
    Point getFaceNodePosition(int index) const;
    Point getFaceNodeCenterPosition(int index) const;
    void setPushTransformationQueueCallback(Callback callback);

    // A tutorial switches the menu and the units' faces off, or lets one skill be tapped and then calls back.
    void setTutorialMode();
    void setSkillTutorialMode(Callback onSkillTapped);
    void disableTutorialMode();
    void setSkillButtonEnabled(bool enabled);

    // Effects. `onDone` comes also when the face or the animation is missing.
    void playFailedSkillEffect(int index, Callback onDone);
    void playFailedSkillEffectAf(int index, Callback onDone);
    void playSkillEffect(Point position, const std::vector<std::string>& files);
    // Ignored while one is running.
    void createMultiSkillCutinQav(
        const std::shared_ptr<BikeUnit>& unit, Callback onDone, bool isTransformation, const std::string& skillName);

    // The label moves once it has been handed to BikeHudEffectLayer::addDamageLabel.
    BikeHudEffectDamageLabel* playDamageLabel(const DamageLabelArgs& hit);
    void playCombo();
    void playCombo(int count);
    void hideCombo();
    void playBarrageCount(int count);
    void hideBarrageCount();

    // Rooms and raids
    Point getMultiplayDamagePoint() const;
    Point getMultiplayChainPoint() const;
    Point getMultiplayRemotePlayerDamagePoint(int playerIndex) const;
    int getSelfPlayerIndex() const;
    const std::vector<BikeRemotePlayerNode*>& getRemotePlayerNodes() const;
    void updateRemotePlayerNode(float seconds);
    void visibleTotalDamage(bool visible);
    // Each refreshes all three of the raid's counters.
    void updateRaidTimeLimit();
    void updateRaidScore() { updateRaidTimeLimit(); }
    void updateRaidPlayerCount() { updateRaidTimeLimit(); }

protected:
    ~BikeHudLayer() override;

private:
    bool onTouchBegan(const engine::Touch& touch);
    void playFailedSkillEffectOn(const BikeFaceNode* face, Callback onDone);

    std::unique_ptr<HudDisplays> displays;
};

}
