#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

namespace korvan {

// The moving hand with which a tutorial points at its own position.
class TutorialFingerNode : public engine::Node {
public:
    enum Type {
        UP, // from below
        DOWN, // from above
        NONE,
    };

    static engine::Ref<TutorialFingerNode> create() { return engine::make<TutorialFingerNode>(); }
    static void getRequiredAssets(AssetNames& files);

    // Once.
    void setType(Type newType);
    Type getType() const { return type; }

private:
    Type type = NONE;
};

}
