#pragma once

#include "engine/timeline/QAVNode.h"

namespace korvan {

// Lets an ordinary node ride on a named movie of a timeline animation: an item's picture in a reveal, an effect on a
// unit's hand. The node isn't added to the animation but beside it. It takes the movie's own place, not one summed
// over the movie's parents, and is hidden while the movie is off the animation's stage.
class QAVBinding {
public:
    // The animation isn't kept alive. Without it, or with an empty name, the node stays as it is.
    void bind(engine::QAVNode* node, std::string name);
    void unBind() { bind(nullptr, ""); }

    // Runs every frame, just before the drawing.
    void updateForQAV();

protected:
    explicit QAVBinding(engine::Node& follower)
        : follower(follower)
    {
    }
    ~QAVBinding() = default;

    void scheduleFollowing();
    void copyOpacity(const engine::QAV::Movie& movie);

private:
    // Visibility, scale and position have been copied already.
    virtual void copyMore(const engine::QAV::Movie&) {}

    engine::Node& follower;
    engine::WeakRef<engine::QAVNode> boundNode;
    std::string instanceName;
};

}
