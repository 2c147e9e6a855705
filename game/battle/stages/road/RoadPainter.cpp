/*
 * Turns the forms and traits of a segment into sprites, so both must be settled before
 * pushNewStepSprites is called. That method goes row by row: a piece for the form, then a pillar
 * below and a lamp on top where the traits ask for them. Frames are looked up once, at
 * construction, and one that isn't found stays null, for which addSprite adds nothing. Sprites and
 * tap steps come from pools and go back through clear or slideGlows, so they are set up afresh for
 * each use.
 */
#include "game/battle/stages/road/RoadPainter.h"

#include "engine/graphics/SpriteFrameCache.h"
#include "game/assets/assetPath.h"
#include "game/base/Random.h"

namespace korvan {

using namespace engine;

namespace {

constexpr Point BOTTOM_LEFT{ 0, 0 };
constexpr Point TOP_LEFT{ 0, 1 };
constexpr float DECK_ABOVE_SURFACE = 40; // the road is seen a little from above, and the bike rides in its middle
constexpr float PILLAR_X = road::BLOCK_WIDTH / 2;
constexpr float FENCE_X = PILLAR_X - 30;
constexpr int PILLAR_OVER_HOLE_Z = 1;
constexpr int DECKS_PER_DAMAGE = 15;

// A style lists the pieces of a deck, and then those of a hole, in the order of the forms.
constexpr size_t PIECES = std::tuple_size_v<RoadStyle::Pieces>;
// loadFrames copies both lists straight into place and a form serves as the index, so roads must
// be 0 to 3, holes 4 to 7, and the special forms must start at 8.
static_assert(BikeActionLayerSegment::HOLE_LEFT == PIECES && BikeActionLayerSegment::SPECIAL_2 == 2 * PIECES);

RoadPainter::Frames loadFrames(const AssetToken& token, const RoadStyle& style)
{
    auto& cache = SpriteFrameCache::getInstance();
    const std::string atlas = assetPath(token, style.atlas);
    const bool isLoaded = !atlas.empty() && cache.addSheet(atlas);
    const auto find = [&](const std::string& name) {
        return isLoaded && !name.empty() ? cache.find(style.prefix + name) : nullptr;
    };

    RoadPainter::Frames frames{ .bent = find(style.bent),
        .plate = find(style.plate),
        .pillarOverHole = find(style.pillars.overHole),
        .fence = find(style.pillars.fence),
        .lamp = find(style.lamps.frame),
        .ground = find(style.ground.strip),
        .garland = find(style.ground.garland),
        .lantern = find(style.ground.lantern) };
    std::ranges::transform(style.decks, &frames.pieces[BikeActionLayerSegment::ROAD_LEFT], find);
    std::ranges::transform(style.ground.holes, &frames.pieces[BikeActionLayerSegment::HOLE_LEFT], find);
    std::ranges::transform(style.pillars.frames, frames.pillars.begin(), find);
    // A glow that isn't found keeps its place as null, since addLightSprite pairs frames with the
    // style's glows by index.
    std::ranges::transform(style.lamps.glows, std::back_inserter(frames.glows), find, &RoadStyle::Glow::frame);
    if (isLoaded)
        cache.removeSheet(atlas);
    return frames;
}

bool rollForDamage(const RoadPainter::Frame& damage)
{
    // Without a frame for the damage the answer is no, so a good deck is never swapped for
    // nothing.
    return damage && Random::getInstance()->getRandomInt(1, DECKS_PER_DAMAGE) == 1;
}

void widen(Sprite& sprite)
{
    Rect rect = sprite.getTextureRect();
    rect.size.width += 1;
    sprite.setTextureRect(rect, sprite.isTextureRectRotated(), rect.size);
}

}

RoadPainter::RoadPainter(const AssetToken& token, const RoadStyle& style, Node& glowLayer)
    : token(token)
    , style(style)
    , frames(loadFrames(token, style))
    , glowLayer(glowLayer)
{
}

void RoadPainter::pushNewStepSprites(Segment& segment, const Segment* left)
{
    for (int row = 0; row < road::ROWS; ++row) {
        const Node* piece = addPiece(segment, row);
        // Rows without plain road have every trait, so each tap step asks for a pillar, and for a
        // lamp too unless something lies above it.
        if (piece && segment.hasTrait(Segment::PILLAR, row))
            addPillarSprite(segment, left, row, piece->getBoundingBox().minY());
        if (piece && segment.hasTrait(Segment::LAMP, row) && segment.hasNothingAbove(row))
            addLightSprite(segment, row);
    }
}

// Null where the row shows nothing of its own.
Node* RoadPainter::addPiece(Segment& segment, int row)
{
    const Segment::StepType form = segment.getVisualStepTypeAtY(row);
    // These tests lean on the order of the forms: the special ones must be dealt with before the
    // rest are told apart as road or hole. On the ground it is the hole that gets a piece, while
    // road there adds none.
    if (form >= style.drawnForms)
        return nullptr;
    if (form >= Segment::SPECIAL_2)
        return addTapStep(segment, row);
    if (form < Segment::HOLE_LEFT)
        return isOnTheGround(row) ? nullptr : addDeck(segment, row);
    if (isOnTheGround(row))
        return addSprite(segment, frames.pieces[form], BOTTOM_LEFT, { 0, field::GROUND_BOTTOM }, style.z[row]);
    return nullptr;
}

Node* RoadPainter::addDeck(Segment& segment, int row)
{
    const Segment::StepType form = segment.getVisualStepTypeAtY(row);
    const bool isMiddle = form == Segment::ROAD_NORMAL;
    const bool isBent = isMiddle && rollForDamage(frames.bent);
    const Point top{ 0, road::topOf(row) + DECK_ABOVE_SURFACE };
    Sprite* deck = addSprite(segment, isBent ? frames.bent : frames.pieces[form], TOP_LEFT, top, style.z[row]);
    if (!deck)
        return nullptr;

    // A middle is widened only under LEFT_END_AND_MIDDLE, and a left end under any setting but
    // NONE. Right ends and single decks keep their width.
    if (isMiddle ? style.widened == RoadStyle::LEFT_END_AND_MIDDLE
                 : form == Segment::ROAD_LEFT && style.widened != RoadStyle::NONE)
        widen(*deck);
    if (isMiddle && !isBent && rollForDamage(frames.plate))
        addSprite(segment, frames.plate, BOTTOM_LEFT, deck->getBoundingBox().origin, style.z[row] + 1);
    return deck;
}

Node* RoadPainter::addTapStep(Segment& segment, int row)
{
    const Segment::StepType form = segment.getVisualStepTypeAtY(row);
    auto& pictures = tapStepPictures[BikePulsarStepNode::isAlt(form)];
    // Each look is loaded when first needed. An incomplete set is kept as well, so it isn't loaded
    // again, and steps of that look stay undrawn.
    if (!pictures)
        pictures = BikePulsarStepNode::Pictures::load(token, BikePulsarStepNode::isAlt(form));
    if (!pictures->areComplete())
        return nullptr;

    const auto step = spareTapSteps.take();
    // Brings the step's top level with the decks: with a surface at 300 and a height of 115, it
    // sits at 225 and ends at 340.
    const float underTheTop = road::topOf(row) + DECK_ABOVE_SURFACE - step->getContentSize().height;
    step->reset(*pictures, form, row);
    step->setPositionY(isOnTheGround(row) ? field::GROUND_BOTTOM : underTheTop);
    segment.addChild(step, style.z[row]);
    tapSteps.push_back(step);
    return step;
}

void RoadPainter::addPillarSprite(Segment& segment, const Segment* left, int row, float y)
{
    const RoadStyle::Pillars& pillars = style.pillars;
    const Point top{ PILLAR_X, y + pillars.lift };
    // Over a hole in the lowest row, a style that needs ground gets its other pillar, and row 0
    // itself gets none.
    if (segment.hasRoadAt(0) || !pillars.needGround)
        addSprite(segment, frames.pillars[row], { 0.5, 1 }, top, pillars.z[row]);
    else if (row > 0)
        addSprite(segment, frames.pillarOverHole, { 0.5, 1 }, top, PILLAR_OVER_HOLE_Z);

    const Segment::StepType form = segment.getVisualStepTypeAtY(row);
    // The fence ends 30 points left of the pillar and reaches further left, towards the start of
    // the stretch, so the first two blocks go without.
    const bool isNearTheEnd = form == Segment::ROAD_LEFT || form == Segment::ROAD_ONE
        || (left && left->getVisualStepTypeAtY(row) == Segment::ROAD_LEFT);
    if (!isNearTheEnd)
        addSprite(segment, frames.fence, { 1, 1 }, { FENCE_X, y }, pillars.z[row] - 1);
}

void RoadPainter::addLightSprite(Segment& segment, int row)
{
    const RoadStyle::Lamps& lamps = style.lamps;
    const bool isTapStep = segment.getVisualStepTypeAtY(row) >= Segment::SPECIAL_2; // which has no far edge to stand on
    // Cancels the offset that is added below: with a surface at 300 and an offset of 30, a lamp
    // stands at 330 on a deck but at 300 on a tap step.
    const Point surface{ 0, road::topOf(row) - (isTapStep ? lamps.offset.y : 0) };
    addSprite(segment, frames.lamp, { 0.5, 0 }, surface + lamps.offset, lamps.z[row]);

    // Glows don't hang in the segment, so its position has to be added to theirs.
    const Point foot = segment.getPosition() + surface + Point(lamps.offset.x, 0);
    for (size_t index = 0; index < lamps.glows.size(); ++index) {
        const RoadStyle::Glow& glow = lamps.glows[index];
        if (Sprite* sprite = addSprite(glowLayer, frames.glows[index], glow.anchor, foot + glow.offset, 0))
            sprite->setBlend(Blend::ADDITIVE);
    }
}

// Null, and nothing added, without a frame.
Sprite* RoadPainter::addSprite(Node& parent, const Frame& frame, Point anchor, Point place, int z)
{
    if (!frame)
        return nullptr;

    const auto sprite = spareSprites.take();
    sprite->setFrame(frame);
    sprite->setAnchorPoint(anchor);
    sprite->setPosition(place);
    // setColor in LaidRoad may have tinted a used sprite, and a glow has an additive blend, so
    // both are reset here. A caller that wants another blend must set it afterwards.
    sprite->setColor(Color::WHITE);
    sprite->setBlend(Blend::NORMAL);
    return parent.add(sprite, z);
}

void RoadPainter::clear(Segment& segment)
{
    // Tap steps have a pool of their own, and updateTapSteps reads their parent, so they must
    // leave the list as they leave the segment.
    std::erase_if(tapSteps, [&](BikePulsarStepNode* step) {
        const bool isHere = step->getParent() == &segment;
        if (isHere)
            spareTapSteps.putBack(*step);
        return isHere;
    });
    spareSprites.putBackAll(segment);
}

void RoadPainter::slideGlows(const field::Slide& slide)
{
    // No segment carries the glows along, so each is moved here, and is taken back by its centre
    // and half its width.
    spareSprites.putBackIf(glowLayer, [&](Sprite& glow) {
        glow.setPositionX(glow.getPositionX() - slide.dx);
        const Rect box = glow.getBoundingBox();
        return slide.hasLeft(box.center().x, box.size.width / 2);
    });
}

void RoadPainter::updateTapSteps(float dt, float speed, float bikeX, int bikeRow)
{
    // With the bike at 300 and the segment at 200, the step is told 100, which is where its second
    // tile begins.
    for (BikePulsarStepNode* step : tapSteps)
        step->updateStepNode(dt, speed, bikeX - step->getParent()->getPositionX(), bikeRow);
}

}
