/*
 * Cuts shapes into quads as they are added and keeps them untinted; draw tints a copy of each.
 */
#include "engine/graphics/nodes/PolygonNode.h"

#include "engine/graphics/Renderer.h"

namespace engine {

void PolygonNode::addPolygon(const std::vector<Point>& corners, Rgba fill)
{
    // A fan about the first corner, two triangles to a quad.
    auto corner = [&](size_t index) { return Vertex{ corners[std::min(index, corners.size() - 1)], fill }; };
    // Five corners give the quads 1, 2, 0, 3 and 3, 4, 0, 4: the clamp repeats the last corner, so
    // the spare triangle has no area. Fewer than three corners add nothing.
    for (size_t index = 1; index + 1 < corners.size(); index += 2)
        pieces.push_back({ corner(index), corner(index + 1), corner(0), corner(index + 2) });
    markChanged();
}

void PolygonNode::addRect(const Rect& rect, Rgba fill)
{
    pieces.push_back(Quad::covering(rect, {}, fill));
    markChanged();
}

void PolygonNode::clear()
{
    pieces.clear();
    markChanged();
}

void PolygonNode::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    Rgba tint = getDisplayedTint();
    for (Quad piece : pieces) {
        // One corner's colour serves for the whole piece, as each was filled with a single colour.
        piece.setColor(modulate(piece.topLeft.color, tint));
        renderer.draw({ nullptr, getProgram(), getBlend() }, piece, nodeToWorld, getGlobalZOrder());
    }
}

}
