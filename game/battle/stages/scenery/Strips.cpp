// The pieces that repeat a picture sideways.
#include "game/battle/stages/scenery/SceneryPiece.h"

#include "game/base/Random.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/stages/scenery/WrappingRow.h"
#include "game/master/enemies/EnemyMaster.h"
#include "game/ui/ScreenResolution.h"

namespace korvan {

using namespace engine;
using Site = SceneryPiece::Site;

namespace {

// Base of the strips: build loads the copies and sets up the row, and place puts them where they
// belong on each slide. build is no constructor because it calls place, and a virtual call from a
// constructor wouldn't reach an override.
class StripPiece : public SceneryPiece {
public:
    // False when a picture is missing.
    bool build(const scenery::Strip& block, const Site& site, const std::string& lastFile)
    {
        strip = block;
        for (Ref<Node>& copy : row.copies) {
            const bool isLast = &copy == &row.copies.back();
            copy = site.loadPicture(isLast ? lastFile : strip.file, strip.blend, strip.crop, strip.clusters);
            if (!copy)
                return false;
            copy->setAnchorPoint({ 0, strip.hangs ? 1 : 0 });
            site.layer.addChild(copy);
        }

        constexpr float OVERLAP = 3;
        // With Blend::OFF, a picture 1024 wide repeats at 1021. Only the first copy is measured,
        // so a different last picture should be as wide.
        width = row.copies[0]->getContentSize().width - (strip.blend == Blend::OFF ? OVERLAP : 0);
        row.period = width * strip.spacing + strip.gap;
        row.x = getStart() + strip.startX;
        place({});
        return true;
    }

    void slide(Frame& frame) override { place(frame); }

protected:
    // Returns the copy that has gone round.
    virtual Node* place(const Frame& frame) { return placeAt(frame, strip.y); }
    Node* placeAt(const Frame& frame, float y)
    {
        // lift is at most 0: at -100 with follows 0.3, the strip goes down by 30.
        return row.slide(frame.dx * strip.speed, y + frame.lift * strip.follows);
    }

    scenery::Strip strip;
    WrappingRow row;
    float width = 0;

private:
    float getStart() const
    {
        // One width left of the centred place, so that the left side is filled too. A screen of
        // 1000 and a width of 600 give -400, and without extra spacing the next copy is centred at
        // 200.
        if (strip.start == scenery::Strip::CENTRED)
            return (visibleSize().width - width) / 2 - width;
        return strip.start == scenery::Strip::DESIGN_EDGE ? ScreenResolution::getOffsetXForSuperWideScreen() : 0;
    }
};

class WheelsPiece : public StripPiece {
public:
    // Call it after build, which fills the copies. As their children, the wheels move with them;
    // if the file is missing, the strip stays without.
    void addWheels(const std::string& file, const Site& site)
    {
        for (const Ref<Node>& copy : row.copies) {
            if (auto wheel = site.loadPicture(file)) {
                wheel->setAnchorPoint({ 0.5, 0 });
                wheel->setPosition(WHEEL_PLACE);
                copy->addChild(wheel);
                showWheel(*copy, isLucky());
            }
        }
    }

    // What comes into view again behind a bike that is thrown back has none.
    void slide(Frame& frame) override
    {
        // The choice is made anew only for a copy that wraps, so a wheel doesn't come or go on its
        // way across.
        if (Node* wrapped = place(frame))
            showWheel(*wrapped, frame.dx >= 0 && isLucky());
    }

private:
    static constexpr Point WHEEL_PLACE{ 610, -30 };

    static bool isLucky() { return Random::getInstance()->getRandomInt(0, 2) == 0; }

    // Switches all children, so the wheel has to be the only one: the sprites of clusters would be
    // switched as well.
    static void showWheel(const Node& copy, bool isShown)
    {
        for (const Ref<Node>& wheel : copy.getChildren())
            wheel->setVisible(isShown);
    }
};

// The height follows from x alone and replaces the strip's y and lift. With a screen of 1000 and a
// width of 600, a copy is at -200 for x = 1000, at -100 for x = 200 and at 0 for x = -600, where
// it is out of view.
class RingPiece : public StripPiece {
    Node* place(const Frame& frame) override
    {
        constexpr float LOWEST = -200; // at the right edge
        Node* wrapped = StripPiece::place(frame);
        for (const Ref<Node>& copy : row.copies)
            copy->setPositionY(LOWEST * (width + copy->getPositionX()) / (width + visibleSize().width));
        return wrapped;
    }
};

class SinkingPiece : public StripPiece {
public:
    explicit SinkingPiece(float depth)
        : depth(depth)
    {
        // Starts at the depth that fits the distance, rather than sinking there after the start.
        if (const auto enemy = findEnemy())
            sunk = depth * shareFor(*enemy);
    }

private:
    static constexpr float SHARE_PER_SECOND = 0.1f;
    static constexpr float HURRY = 10;

    static std::shared_ptr<BikeEnemy> findEnemy()
    {
        const auto current = BikeState::getInstance()->getCurrentEnemy();
        return current ? current : BikeState::getInstance()->getNextEnemy();
    }

    // Nothing in the far half of the enemy's range, and all at its near end.
    static float shareFor(const BikeEnemy& enemy)
    {
        const auto range = enemy.getSrcEnemy()->getFbsEnemyMaster();
        const float way = range.max_distance() - range.min_distance();
        const float come = range.max_distance() - enemy.getDistance();
        // A range from 100 to 300 and a distance of 150 give a nearness of 0.75, so a share of
        // 0.5. A range without length can't be divided by and counts as all or nothing.
        const float nearness = way != 0 ? come / way : come >= 0 ? 1 : 0;
        return std::clamp(nearness * 2 - 1, 0.f, 1.f);
    }

    Node* place(const Frame& frame) override
    {
        if (const auto enemy = findEnemy(); enemy && enemy->getSrcEnemy()->getIsLongDistance()) {
            // The full depth takes ten seconds, or one while distance mode is being prepared. The
            // step limits sinking and rising alike. depth mustn't be negative, or the clamp's
            // bounds would be crossed.
            const float step = depth * SHARE_PER_SECOND * (frame.preparingDistanceMode ? HURRY : 1) * frame.dt;
            sunk += std::clamp(depth * shareFor(*enemy) - sunk, -step, step);
        }
        return placeAt(frame, strip.y - sunk);
    }

    float depth;
    float sunk = 0;
};

class NoisePiece : public StripPiece {
    void slide(Frame& frame) override
    {
        // After a Ticks block, dx is 0 between ticks, so the picture holds still until the next
        // one.
        if (frame.dx == 0)
            return;
        // Up to a screen's width to the left, so the copies have to reach that much further than
        // the screen. The empty frame leaves out the lift, so this strip doesn't follow the
        // camera.
        row.x = -static_cast<float>(Random::getInstance()->getRandomInt(0, static_cast<int>(visibleSize().width)));
        place({});
    }
};

// Constructs a kind of strip whose copies all show the same file. Null when that is missing.
template <class Kind, class... Arguments>
std::unique_ptr<Kind> build(const scenery::Strip& strip, const Site& site, Arguments... arguments)
{
    auto piece = std::make_unique<Kind>(arguments...);
    return piece->build(strip, site, strip.file) ? std::move(piece) : nullptr;
}

}

SceneryPiecePtr makePiece(const scenery::Strip& block, const Site& site)
{
    return build<StripPiece>(block, site);
}

SceneryPiecePtr makePiece(const scenery::Wheels& block, const Site& site)
{
    auto piece = build<WheelsPiece>(block.strip, site);
    if (piece)
        piece->addWheels(block.wheel, site);
    return piece;
}

SceneryPiecePtr makePiece(const scenery::Alternating& block, const Site& site)
{
    // Not through the helper above, since the last copy gets the second file. If either is
    // missing, the result is null.
    auto piece = std::make_unique<StripPiece>();
    return piece->build(block.strip, site, block.second) ? std::move(piece) : nullptr;
}

SceneryPiecePtr makePiece(const scenery::Ring& block, const Site& site)
{
    return build<RingPiece>(block.strip, site);
}

SceneryPiecePtr makePiece(const scenery::Sinking& block, const Site& site)
{
    return build<SinkingPiece>(block.strip, site, block.depth);
}

SceneryPiecePtr makePiece(const scenery::Noise& block, const Site& site)
{
    return build<NoisePiece>(block.strip, site);
}

}
