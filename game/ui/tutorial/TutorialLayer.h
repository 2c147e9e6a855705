#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class TutorialFingerNode;

// Points at one control: the screen is shaded but for a hole around it, and no touch gets through, not even in the
// hole. The first tap on the target turns the tutorial's page and runs the callback, which does what the control
// would have done; then the layer goes. Its files are in the package.
class TutorialLayer : public engine::Layer {
public:
    static constexpr uint8_t SHADE = 127; // the opacity of its black

    // The target is in the scene's coordinates.
    static engine::Ref<TutorialLayer> create(const engine::Rect& target)
    {
        return engine::create<TutorialLayer>(target);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const engine::Rect& target);

    void setCallback(std::function<void()> onTapped) { callback = std::move(onTapped); }
    // Moves the finger off the target's centre.
    void addFingerPoint(float dx, float dy);

    // The target, widened to the size of a fingertip.
    const engine::Rect& getTouchRect() const { return touchRect; }
    TutorialFingerNode* getFingerNode() const { return fingerNode; }

private:
    void shadeAround(const engine::Rect& hole);
    void addFinger();
    void listenForTap();
    void countTap();

    engine::Rect touchRect;
    std::function<void()> callback;
    TutorialFingerNode* fingerNode = nullptr;
    bool pressedInside = false;
    bool tapped = false;
};

}
