#pragma once

#include "engine/scene/Node.h"

namespace korvan {

// Nodes that have left the screen, kept for their next turn, so that a warm ride allocates nothing.
template <class T>
class NodePool {
public:
    // As it was put back, or new.
    engine::Ref<T> take()
    {
        if (spare.empty())
            return engine::make<T>();
        engine::Ref<T> node = std::move(spare.back());
        spare.pop_back();
        return node;
    }

    // Takes it off its parent.
    void putBack(T& node)
    {
        spare.emplace_back(&node);
        node.removeFromParent();
    }

    // Of a parent all of whose children came from here. `isDone` is asked from the last child to the first.
    template <class IsDone>
    void putBackIf(engine::Node& parent, IsDone isDone)
    {
        for (size_t index = parent.getChildren().size(); index-- > 0;) {
            T& child = static_cast<T&>(*parent.getChildren()[index]);
            if (isDone(child))
                putBack(child);
        }
    }

    void putBackAll(engine::Node& parent)
    {
        putBackIf(parent, [](T&) { return true; });
    }

private:
    std::vector<engine::Ref<T>> spare;
};

}
