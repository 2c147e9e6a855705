/*
 * Lowers a label's scale by 8 percent at a time and breaks its lines anew after each step, until
 * its height fits. shrinkBeside only works out the free width and leaves the rest to shrinkToFit.
 */
#include "game/ui/widgets/shrinkToFit.h"

namespace korvan {

using namespace engine;

void shrinkToFit(Label& text, Size room)
{
    constexpr float STEP = 0.92f;
    if (std::min(room.width, room.height) < text.getLineHeight() * text.getScale() / 2)
        return;

    // Line widths count before scaling: a room of 200 at scale 0.5 takes lines of 400.
    text.setMaxLineWidth(room.width / text.getScale());
    while (text.getBoundingBox().size.height > room.height) {
        text.setScale(text.getScale() * STEP);
        text.setMaxLineWidth(room.width / text.getScale());
    }
}

void shrinkBeside(Label& text, const Rect& other, float height)
{
    constexpr float GAP = 8;
    if (!text.getBoundingBox().intersects(other))
        return;

    // The anchor stays in its place, and the text grows to both sides of it.
    const float anchor = text.getAnchorPoint().x;
    const float toRight = other.minX() - GAP - text.getPositionX();
    const float toLeft = text.getPositionX() - GAP - other.maxX();
    // With the anchor at 0.5 and 60 free on the right, the room is 120 wide, half of it on each
    // side.
    shrinkToFit(text, { toRight > 0 ? toRight / (1 - anchor) : toLeft / anchor, height });
}

}
