// The pictures that don't scroll sideways.
#include "game/battle/stages/scenery/SceneryPiece.h"

#include "engine/scene/View.h"

namespace korvan {

using namespace engine;

namespace {

// Stacks copies of one picture and moves the stack by time and ride together.
class RisingPiece : public SceneryPiece {
public:
    RisingPiece(const scenery::Rising& block, std::vector<Ref<Node>> copies)
        : perSecond(block.perSecond)
        , speed(block.speed)
        , copies(std::move(copies))
    {
        // Spreads the copies at once, before the first frame.
        rise(0);
    }

    void slide(Frame& frame) override { rise(frame.dt * perSecond + frame.dx * speed); }

private:
    void rise(float distance)
    {
        const float height = copies[0]->getContentSize().height;
        y += distance;
        // Back by one height, where the next copy looks the same. Only one height is taken off, so
        // a single distance mustn't exceed it. From 390 with height 400, a distance of 20 gives
        // 10, and three copies lie at 10, -390 and -790.
        if (y > height)
            y -= height;
        for (size_t index = 0; index < copies.size(); ++index)
            copies[index]->setPositionY(y - height * static_cast<float>(index));
    }

    float perSecond;
    float speed;
    std::vector<Ref<Node>> copies; // from the top down
    float y = 0;
};

}

SceneryPiecePtr makePiece(const scenery::Rising& block, const SceneryPiece::Site& site)
{
    std::vector<Ref<Node>> copies(3);
    for (Ref<Node>& copy : copies) {
        copy = site.loadPicture(block.file, block.blend, {}, block.clusters);
        if (!copy)
            return nullptr;
        site.layer.addChild(copy);
    }
    return std::make_unique<RisingPiece>(block, std::move(copies));
}

SceneryPiecePtr makePiece(const scenery::Still& block, const SceneryPiece::Site& site)
{
    auto picture = site.loadPicture(block.file, block.blend, block.crop);
    if (!picture)
        return nullptr;

    const Size screen = visibleSize();
    picture->setAnchorPoint(block.anchor);
    // The anchor serves picture and screen alike: with (1, 0) on a screen 800 wide, the lower
    // right corner goes to (800, 0), plus the offset.
    picture->setPosition(Point(screen.width * block.anchor.x, screen.height * block.anchor.y) + block.offset);
    site.layer.addChild(picture);
    // Nothing is left to do per frame, as the picture is already in the layer.
    return std::make_unique<SceneryPiece>();
}

}
