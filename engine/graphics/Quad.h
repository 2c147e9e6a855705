#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"

namespace engine {

struct Vertex {
    Point position;
    Rgba color; // as set, not multiplied by its alpha: programs read their parameters from it
    Point texturePoint; // in shares of the texture, from its top left
};

// Four corners of a picture: the one shape that the renderer draws. A triangle has two equal corners.
struct Quad {
    Vertex bottomLeft;
    Vertex bottomRight;
    Vertex topLeft;
    Vertex topRight;

    // `box` showing `share` of a texture, which is measured from the texture's top left.
    static Quad covering(const Rect& box, const Rect& share = { 0, 0, 1, 1 }, Rgba color = {})
    {
        return {
            { { box.minX(), box.minY() }, color, { share.minX(), share.maxY() } },
            { { box.maxX(), box.minY() }, color, { share.maxX(), share.maxY() } },
            { { box.minX(), box.maxY() }, color, { share.minX(), share.minY() } },
            { { box.maxX(), box.maxY() }, color, { share.maxX(), share.minY() } },
        };
    }

    void setColor(Rgba color)
    {
        bottomLeft.color = color;
        bottomRight.color = color;
        topLeft.color = color;
        topRight.color = color;
    }

    // Takes the corners of `source`, mapped. Reading them from a fresh copy instead would stall the processor.
    void place(const Quad& source, Transform map)
    {
        bottomLeft.position = map.apply(source.bottomLeft.position);
        bottomRight.position = map.apply(source.bottomRight.position);
        topLeft.position = map.apply(source.topLeft.position);
        topRight.position = map.apply(source.topRight.position);
    }

    void transform(const Transform& map) { place(*this, map); }
};

}
