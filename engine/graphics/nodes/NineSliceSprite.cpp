/*
 * Draws a picture as a grid of up to nine quads. Each draw cuts the width and the height
 * separately into cap, middle and cap, once in the picture and once in the content box, and pairs
 * the cells of both grids. Nothing is cached between draws, so a new frame, inset or size shows in
 * the next one.
 */
#include "engine/graphics/nodes/NineSliceSprite.h"

#include "engine/graphics/Renderer.h"
#include "engine/graphics/TextureCache.h"

namespace engine {

namespace {

// The four lines that cut one direction in three, in the picture and on the screen.
struct Cuts {
    std::array<float, 4> source;
    std::array<float, 4> shown;
};

// Where there is no room for both caps, they shrink.
Cuts cut(float pictureLength, float middleStart, float middleEnd, float length)
{
    // The clamps keep the cuts in order, 0 <= start <= end <= pictureLength, so that no source
    // cell gets a negative size.
    float start = std::clamp(middleStart, 0.f, pictureLength);
    float end = std::clamp(middleEnd, start, pictureLength);
    float caps = start + pictureLength - end;
    // A picture 30 long with its middle from 10 to 20 has caps of 20. Shown 90 long, it is cut at
    // 0, 10, 80 and 90; shown 10 long, shrink is 0.5 and the cuts are 0, 5, 5 and 10.
    float shrink = caps > length ? length / caps : 1;
    return { { 0, start, end, pictureLength }, { 0, start * shrink, length - (pictureLength - end) * shrink, length } };
}

Rect cell(const std::array<float, 4>& columns, const std::array<float, 4>& rows, int column, int row)
{
    return { columns[column], rows[row], columns[column + 1] - columns[column], rows[row + 1] - rows[row] };
}

}

Ref<NineSliceSprite> NineSliceSprite::create(const std::string& path, const Rect& capInsets)
{
    auto texture = TextureCache::getInstance().load(path);
    if (!texture)
        return nullptr;
    return createWithFrame(SpriteFrame::create(texture, { Point(), texture->getContentSize() }), capInsets);
}

Ref<NineSliceSprite> NineSliceSprite::createWithFrame(Ref<SpriteFrame> frame, const Rect& capInsets)
{
    if (!frame)
        return nullptr;
    auto sprite = create();
    sprite->setFrame(std::move(frame));
    sprite->setCapInsets(capInsets);
    // Must follow setFrame, since the original size is read from the frame.
    sprite->setContentSize(sprite->getOriginalSize());
    return sprite;
}

NineSliceSprite::NineSliceSprite()
{
    setAnchorPoint(ANCHOR_CENTER);
}

void NineSliceSprite::setFrame(Ref<SpriteFrame> newFrame)
{
    frame = std::move(newFrame);
    markChanged();
}

void NineSliceSprite::setCapInsets(const Rect& middle)
{
    capInsets = middle;
    markChanged();
}

void NineSliceSprite::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    Size size = getContentSize();
    Size picture = getOriginalSize();
    if (size.isEmpty() || picture.isEmpty())
        return;

    Rect middle = capInsets == Rect() ? Rect(Point(picture.width, picture.height) / 3, picture / 3) : capInsets;
    Cuts columns = cut(picture.width, middle.minX(), middle.maxX(), size.width);
    Cuts rows = cut(picture.height, middle.minY(), middle.maxY(), size.height);
    for (int index = 0; index < 9; ++index) {
        Rect box = cell(columns.shown, rows.shown, index % 3, index / 3);
        // A middle squeezed to nothing by shrunken caps, or a cap of no width, needs no quad.
        if (box.size.isEmpty())
            continue;
        // Rows are counted down from the top, but the node's y goes up: in a height of 90, the top
        // row from 0 to 10 starts at y = 80.
        box.origin.y = size.height - box.maxY();
        Quad quad =
            frame->getRegion().quadOf(getTexture(), cell(columns.source, rows.source, index % 3, index / 3), box);
        renderer.draw(
            { getTexture(), getProgram(), getBlend() }, quad, getDisplayedTint(), nodeToWorld, getGlobalZOrder());
    }
}

}
