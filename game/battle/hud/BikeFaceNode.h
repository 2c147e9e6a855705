#pragma once

#include "game/battle/hud/faces/ExpiryBlink.h"
#include "game/battle/hud/faces/LoopEffect.h"
#include "game/battle/hud/faces/SkillMarks.h"
#include "game/master/elements/Element.h"
#include "game/ui/animation/ActionSlot.h"
#include "game/ui/animation/EffectSlot.h"

namespace korvan {

class BikeAf;
class BikeAssetFeature;
class BikeEnemy;
class BikeUnit;
class Button;
class ProgressBarNode;

// The square portrait of a unit, an artifact, the enemy or the heroine, with its action bar and marks. It acts on no
// tap itself, and moves only in its two update calls. It also works out its unit's SkillState and stores it there.
class BikeFaceNode : public engine::Node {
public:
    using Face = engine::Ref<BikeFaceNode>;
    enum class MiruStatus { FINE, DYING, POISONED, DOOMED };

    // Setting up: BikeFaceNode.cpp

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    static Face createWithUnit(const AssetToken& token, std::shared_ptr<BikeUnit> unit, bool hidesActionBar);
    static Face createWithAf(const AssetToken& token, std::shared_ptr<BikeAf> af, bool showsCount);
    static Face createWithEnemy(const AssetToken& token, std::shared_ptr<BikeEnemy> enemy);
    static Face createWithMiru(const AssetToken& token, const std::string& riderKey);
    // Empty, until `setUpAf`.
    static Face createWithGenerateAf(const AssetToken& token);
    bool init(const AssetToken& token, const std::string& riderKey);

    // Both may be called again, to show another.
    void setUpUnit(std::shared_ptr<BikeUnit> newUnit, bool hidesActionBar);
    void setUpAf(std::shared_ptr<BikeAf> newAf, bool showsCount);
    void resetUnit();
    const std::shared_ptr<BikeUnit>& getUnit() const { return unit; }
    const std::shared_ptr<BikeAf>& getAf() const { return af; }
    bool getIsGenerateAfNode() const { return isGenerateAfNode; }
    void setIsGenerateAfNode(bool isGenerated) { isGenerateAfNode = isGenerated; }
    void setMiruStatus(MiruStatus status);

    // What shows the picture, and swells under a finger. Null before the face is set up.
    Button* getButton() const { return af ? afGroup.button : unitGroup.button; }

    // Each frame: faces/BikeFaceNodeUpdate.cpp

    // A remote face shows the state that is stored in its unit, and the lock that it is told.
    void updateFaceNode(
        float seconds, bool blinkPhase, bool isRemote = false, bool isRemoteLocked = false, bool forcesMarks = false);
    void updateAfNode(float seconds, bool isRemote = false);
    void clearBlinkAf();

    // Moves and effects: faces/BikeFaceNodeEffects.cpp

    void setInitPosition(engine::Point position) { setPosition(position); }
    void moveUp() { raise(unitGroup, -1); }
    void moveDown() { moveTo(unitGroup, 0); }
    void moveUpAf() { raise(afGroup, 0); }
    void moveDownAf() { moveTo(afGroup, 0); }
    // In the face's own coordinates, and in its parent's.
    engine::Point getActionBarEndPosition() const;
    engine::Point getActionBarEndInParent() const;

    void playSphere();
    void playRotate();
    void playRotateAf();
    void cleanupRotate() { rotateEffect.hide(); }
    void playTransformationKeep();
    void stopTransformationKeep() { keepEffect.hide(); }
    void playGeneratingAf();
    void stopGeneratingAf() { generatingEffect.hide(); }

private:
    // The half of the layout for a unit, the enemy or the heroine; or that for an artifact.
    struct Group {
        Node* node = nullptr;
        engine::Point restPosition;
        Button* button = nullptr;
        std::string picture;
        ActionSlot move;

        engine::Point getCenter() const { return node->getContentSize().center(); }
    };

    void setUpEnemy(std::shared_ptr<BikeEnemy> newEnemy);
    void setUpMiru();
    void showPicture(Group& group, const std::string& name);
    void showActionBar(std::optional<Element> element);

    void updateEnemyActionBar(float seconds);
    void updateSpCount(bool blinkPhase, bool isRemote, bool forcesMarks);
    void updateSkillLock(bool isRemote, bool isRemoteLocked);
    void updateSpCountAf(bool isRemote);

    void raise(Group& group, int auraZ);
    void moveTo(Group& group, float height);
    engine::QAVNode* decorate(EffectSlot& slot, Resources::QAV effect, Node& parent, int z);
    void playTransformationReadyEffect();
    void playInterruptBeginEffect();
    void playLockVanishEffect();

    AssetToken token;
    std::string riderKey;
    std::shared_ptr<BikeUnit> unit;
    std::shared_ptr<BikeAf> af;
    std::shared_ptr<BikeEnemy> enemy;
    bool isGenerateAfNode = false;
    std::optional<MiruStatus> miruStatus;

    Group unitGroup;
    Group afGroup;
    ProgressBarNode* actionBar = nullptr;
    Node* actionBarFrame = nullptr;
    SkillMarks skillMarks;
    SkillLockMarks lockMarks;
    Node* afCover = nullptr;
    Node* afCountPlate = nullptr;
    NumberLabel afCount;
    ExpiryBlink afBlink;
    Node* interruptMark = nullptr;
    ActionSlot interruptBlink;
    bool hasPlayedInterrupt = false;

    EffectSlot auraEffect, sphereEffect, readyEffect, interruptEffect, vanishEffect;
    LoopEffect rotateEffect, keepEffect, generatingEffect;
};

}
