#pragma once

#include "engine/graphics/nodes/Sprite.h"

namespace korvan {

// Where something stands on a story's stage, before the camera has looked at it. It isn't drawn: the view places its
// picture for it.
class NovelSandboxNode : public engine::Node {
public:
    NovelSandboxNode(float cameraFactor, bool isSepia)
        : cameraFactor(cameraFactor)
        , isSepia(isSepia)
    {
    }

    engine::Sprite& getVisualRepresentation() const { return *picture; }
    void setVisualRepresentation(engine::Ref<engine::Sprite> newPicture);

    float getCameraFactor() const { return cameraFactor; }

    // A unit's picture, which is cut from a canvas of half the size.
    bool getIsUnitNode() const { return isUnitNode; }
    void setIsUnitNode(bool isUnit) { isUnitNode = isUnit; }

protected:
    void setParent(Node* newParent) override;

private:
    engine::Ref<engine::Sprite> picture;
    float cameraFactor;
    bool isSepia;
    bool isUnitNode = false;
};

}
