#pragma once

#include "engine/base/Ref.h"
#include "engine/scene/Transition.h"

namespace engine {

class Node;
class Renderer;
class Texture;

// A transition under way. It shows a last picture of the old scene, so that only one scene is ever on the stage.
class SceneChange {
public:
    SceneChange(Transition transition, Node& oldScene);
    ~SceneChange();

    void step(float seconds) { elapsed += seconds; }
    bool isDone() const;

    // Over the new scene.
    void draw(Renderer& renderer) const;

private:
    Transition transition;
    Ref<Texture> lastPicture;
    float elapsed = 0;
};

}
