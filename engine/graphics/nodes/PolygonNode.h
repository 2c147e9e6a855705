#pragma once

#include "engine/graphics/Quad.h"
#include "engine/scene/Node.h"

namespace engine {

// Filled convex shapes in the node's own points, whatever its content size: bars and stencils.
class PolygonNode : public Node {
public:
    static Ref<PolygonNode> create() { return make<PolygonNode>(); }

    void addPolygon(const std::vector<Point>& corners, Rgba fill);
    void addRect(const Rect& rect, Rgba fill);
    void clear();

    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(PolygonNode); }

private:
    std::vector<Quad> pieces;
};

}
