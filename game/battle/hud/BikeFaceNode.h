#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class BikeAf;
class BikeAssetFeature;
class BikeEnemy;
class BikeUnit;

// The square portrait of a unit, an artifact, the enemy or the heroine, with its action bar and marks. It takes no
// taps itself, and moves only in its two update calls. It also works out its unit's SkillState and stores it there.
class BikeFaceNode : public engine::Node {
public:
    using Face = engine::Ref<BikeFaceNode>;
    enum class MiruStatus { FINE, DYING, POISONED, DOOMED };

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const std::shared_ptr<BikeAssetFeature>& features);

    static Face createWithUnit(const AssetToken& token, std::shared_ptr<BikeUnit> unit, bool hidesActionBar);
    static Face createWithAf(const AssetToken& token, std::shared_ptr<BikeAf> af, bool showsCount);
    static Face createWithEnemy(const AssetToken& token, std::shared_ptr<BikeEnemy> enemy);
    static Face createWithMiru(const AssetToken& token, const std::string& riderKey);
    // Empty, until `setUpAf`.
    static Face createWithGenerateAf(const AssetToken& token);

    // Both may be called again, to show another.
    void setUpUnit(std::shared_ptr<BikeUnit> unit, bool hidesActionBar);
    void setUpAf(std::shared_ptr<BikeAf> af, bool showsCount);
    void resetUnit();
    const std::shared_ptr<BikeUnit>& getUnit() const;
    const std::shared_ptr<BikeAf>& getAf() const;
    bool getIsGenerateAfNode() const;
    void setIsGenerateAfNode(bool isGenerated);
    void setMiruStatus(MiruStatus status);

    // A remote face shows the state that is stored in its unit, and the lock that it is told.
    void updateFaceNode(float seconds, bool blinkPhase, bool isRemote = false, bool isRemoteLocked = false,
        bool forcesMarks = false);
    void updateAfNode(float seconds, bool isRemote = false);

    void setInitPosition(engine::Point position);
    void moveUp();
    void moveDown();
    void moveUpAf();
    void moveDownAf();
    // In the face's own coordinates.
    engine::Point getActionBarEndPosition() const;

    void playSphere();
    void playRotate();
    void playRotateAf();
    void cleanupRotate();
    void playTransformationKeep();
    void stopTransformationKeep();
    void playGeneratingAf();
    void stopGeneratingAf();
    void clearBlinkAf();
};

}
