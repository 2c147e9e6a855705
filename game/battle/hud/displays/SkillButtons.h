#pragma once

#include "game/battle/hud/panel/CentrePanel.h"

namespace korvan {

// The row of faces at the foot of the screen. A tap on one queues its skill, or its transformation.
class SkillButtons {
public:
    explicit SkillButtons(CentrePanel& panel);

    void update(float seconds, bool blinkPhase);

    // True when the point, in the centre panel, belongs to a face, whether or not its skill can run.
    bool press(engine::Point point);

    const std::vector<BikeFaceNode*>& getFaceNodes() const { return faceNodes; }
    const std::vector<BikeFaceNode*>& getAfNodes() const { return afNodes; }
    // Null for an index without a face.
    BikeFaceNode* findFace(int index) const;
    BikeFaceNode* findAf(int index) const;
    void setAfVisible(bool visible);

    bool skillButtonEnabled = true; // concerns only the units' faces
    std::function<void()> skillTutorialCallback; // runs once, at the next skill that a unit's face queues
    std::function<void()> pushTransformationQueueCallback;

private:
    void onFaceNodePressed(const std::shared_ptr<BikeUnit>& unit, const BikeFaceNode& face);
    void onAfNodePressed(const BikeFaceNode& face);
    void playSelection(const BikeFaceNode& face, bool showsEffect);
    void updateFaceRotateEffect();
    void updateGenerateAfNode();

    CentrePanel& panel;
    std::vector<BikeFaceNode*> faceNodes, afNodes;
    std::vector<engine::Rect> faceAreas, afAreas;
};

}
