#pragma once

#include "engine/scene/Node.h"

namespace korvan {

void reportMissingLayoutNode(int tag);

// The direct child with this tag, for a screen that can't do without it. Layouts are downloaded, so one may lack it:
// then the log says so and an empty node of that class stands in, and the screen goes on.
template <class T = engine::Node>
T* childOf(engine::Node* parent, int tag)
{
    if (T* child = parent->getChildByTag<T>(tag))
        return child;
    reportMissingLayoutNode(tag);
    auto standIn = engine::make<T>();
    parent->addChild(standIn, 0, tag);
    return standIn;
}

// The root of every loaded layout.
class LayoutLoaderNode : public engine::Node {
public:
    static engine::Ref<LayoutLoaderNode> create() { return engine::make<LayoutLoaderNode>(); }

    // Never null; see childOf.
    template <class T = engine::Node>
    T* child(int tag)
    {
        return childOf<T>(this, tag);
    }

    // Of a label, and of a button.
    void write(int tag, const std::string& text);
    void onTap(int tag, std::function<void()> handler);

    void setChildrenVisible(std::initializer_list<int> tags, bool visible);
    void hideChildren(std::initializer_list<int> tags) { setChildrenVisible(tags, false); }

    // From now on a layout as wide as the design area is centred on a wider display, whatever position it is given.
    void updateOffset();

    engine::Point getPosition() const override { return logicalPosition; }
    void setPosition(engine::Point position) override;

private:
    engine::Point offset;
    engine::Point logicalPosition;
};

}
