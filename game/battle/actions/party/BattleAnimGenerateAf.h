#pragma once

#include "game/battle/actions/party/BattleAnimUnitBase.h"

namespace korvan {

class Artifact;

// A unit makes an artifact, which flies to the first free face and joins the party in place of any made before. The
// effect's sub values name the artifact and then the buffs that come with it.
class BattleAnimGenerateAf : public BattleAnimUnitBase {
public:
    using BattleAnimUnitBase::BattleAnimUnitBase;

protected:
    bool updateSubject(float seconds) override;

private:
    void startCreation();
    void onCreationEvent(const std::string& event);
    void addArtifact();
    void showOnFace(const std::shared_ptr<BikeAf>& af);

    std::shared_ptr<Artifact> artifact; // null when the effect names none that the tables know
    engine::Ref<engine::QAVNode> generateNode;
    engine::Ref<Node> artifactSprite;
    bool isArtifactShown = false;
    bool isCreating = false;
    bool isAdded = false;
};

}
