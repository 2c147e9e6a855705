/*
 * Shows one cell of a shared picture and, once collecting has begun, flies to a target that may
 * move. reset() readies a pooled node, startBeingCollected() notes where the flight starts, and
 * updateSphereSprite() moves the node until it reports the end.
 */
#include "game/battle/stages/field/SphereSpriteNode.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float FLIGHT_SECONDS = 0.4f;

// Column and row in the picture, by Element.
struct Cells {
    Point normal;
    Point strong;
};

constexpr Cells CELLS[] = {
    { { 1, 1 }, { 2, 3 } }, // fire
    { { 2, 0 }, { 0, 3 } }, // water
    { { 1, 0 }, { 2, 2 } }, // forest
    { { 2, 1 }, { 0, 4 } }, // light
    { { 0, 1 }, { 1, 3 } }, // dark
    { { 0, 0 }, { 1, 2 } }, // heal
    { { 0, 2 }, { 1, 4 } }, // rainbow
    { { 2, 4 }, { 2, 4 } }, // damage
};

}

void SphereSpriteNode::reset(const BikeReadSphereData& cell, Texture* texture, Size newCellSize)
{
    group = cell.group;
    isFeverSphere = cell.isFever;
    agility = cell.value;
    cellSize = newCellSize;
    collectStart.reset();
    collectTime = 0;
    setAnchorPoint({ 0.5, 0 });
    setTexture(texture);
    changeSpriteTexture();
}

void SphereSpriteNode::changeSpriteTexture()
{
    const auto element = static_cast<size_t>(group->getElement());
    // An element beyond the table shows nothing, as its rectangle is empty.
    if (element >= std::size(CELLS))
        return setTextureRect({});

    const Point cell = agility > 1 ? CELLS[element].strong : CELLS[element].normal;
    // With cells of 100 by 120, the cell { 2, 3 } starts at (200, 360).
    setTextureRect({ Point(cell.x * cellSize.width, cell.y * cellSize.height), cellSize });
}

void SphereSpriteNode::startBeingCollected()
{
    if (!collectStart)
        collectStart = getPosition();
}

bool SphereSpriteNode::updateSphereSprite(float dt, Point target)
{
    if (!collectStart)
        return false;

    collectTime += dt;
    if (collectTime > FLIGHT_SECONDS)
        return true;
    const float share = collectTime / FLIGHT_SECONDS;
    // The squared share makes it speed up: after 0.2 of the 0.4 seconds, a quarter of the way is
    // done. The target is given anew in each step, so the flight bends after a moving bike.
    setPosition(*collectStart + (target - *collectStart) * (share * share));
    return false;
}

}
