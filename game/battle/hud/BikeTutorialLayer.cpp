/*
 * Builds a dark overlay with a message and, if the event has them, a picture and a spotlight. A
 * spot decides the shading: without one a single shade covers the screen, with one four shades
 * surround the spotlight sprite. The parts are made transparent during init, and onEnter then
 * fades them in together. It finds the shades by their tag and the other parts through the
 * pointers that the add methods leave behind.
 */
#include "game/battle/hud/BikeTutorialLayer.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/assetPath.h"
#include "game/battle/hud/panel/homeIndicator.h"
#include "game/master/tutorial/TutorialEventMaster.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int SHADE_TAG = 242;
constexpr int SHADE_OPACITY = 128;
constexpr int SHADE_OPACITY_AROUND_A_SPOT = 150;
constexpr float FADE_SECONDS = 0.2f;
constexpr Point MESSAGE_RISE{ 0, 50 };
constexpr Point PICTURE_ABOVE_SPOT{ 0, 50 };
constexpr Point NO_POSITION{ -1, -1 };
// One character and a four-character ending such as ".qav" just reach this length. Anything
// shorter, the empty name included, counts as no picture.
constexpr size_t SHORTEST_FILE_NAME = 5;

Point toScreen(Point inDesignArea)
{
    return inDesignArea + Point(ScreenResolution::getOffsetXForSuperWideScreen(), 0);
}

// The battle points at a face by its place on the screen; every other point is one of the design area.
bool pointsAtFace(const TutorialEventMaster& event, std::optional<Point> spot)
{
    // Both coordinates must be above zero. A spot of (0, 300) is taken as a design-area point even
    // in a SKILL event.
    return event.getTrigger() == TutorialEventMaster::SKILL && spot && spot->x > 0 && spot->y > 0;
}

Point placeSpot(const TutorialEventMaster& event, Point spot)
{
    const bool isOnFaces = event.getId() == TutorialEventMaster::OPENING_TUTORIAL_PLAYER_ATTACK
        || event.getId() == TutorialEventMaster::OPENING_TUTORIAL_PLAYER_SKILL;
    const Point lift{ 0, isOnFaces ? getHomeIndicatorLift() : 0 };
    // A face's place is on the screen already, so shifting it would count the offset twice. With
    // an offset of 100, a design-area spot at x 200 moves to 300, while a face at x 200 stays
    // there. The lift is added in both cases.
    return (pointsAtFace(event, spot) ? spot : toScreen(spot)) + lift;
}

}

void BikeTutorialLayer::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Font::UI, Resources::Image::NewTutorialShadow01);
}

void BikeTutorialLayer::getRequiredContentAssets(AssetNames& names, const Event& event)
{
    if (event && !event->getSpritePath().empty())
        names.insert(event->getSpritePath());
}

Ref<BikeTutorialLayer> BikeTutorialLayer::create(const AssetToken& token, const Event& event)
{
    // The event's one position belongs to its picture if there is one, and is a spotlight only
    // otherwise. With neither picture nor position, the whole screen is shaded.
    if (event->getSpritePath().empty() && event->getSpritePosition() != NO_POSITION)
        return create(token, event, event->getSpritePosition());
    return engine::create<BikeTutorialLayer>(token, event, std::nullopt);
}

Ref<BikeTutorialLayer> BikeTutorialLayer::create(const AssetToken& token, const Event& event, Point spot)
{
    return engine::create<BikeTutorialLayer>(token, event, spot);
}

bool BikeTutorialLayer::init(const AssetToken& token, const Event& event, std::optional<Point> spot)
{
    // This comes before addPicture because a picture for a face is placed relative to the
    // spotlight. pointsAtFace needs a spot, and a spot without a spotlight has returned false by
    // then, so the pointer is set whenever it is read there.
    if (!spot)
        addShade({ {}, visibleSize() });
    else if (!addSpotlight(token, placeSpot(*event, *spot)))
        return false;

    addPicture(token, event->getSpritePath(),
        pointsAtFace(*event, spot) ? spotlight->getPosition() + PICTURE_ABOVE_SPOT
                                   : toScreen(event->getSpritePosition()));
    addMessage(token, event->getMessage());
    return true;
}

bool BikeTutorialLayer::addSpotlight(const AssetToken& token, Point spot)
{
    const auto sprite = Sprite::create(assetPath(token, Resources::Image::NewTutorialShadow01));
    if (!sprite)
        return false;
    spotlight = add(sprite);
    spotlight->setPosition(spot);
    spotlight->setOpacity(0);

    // Four shades lie around it like the sails of a windmill.
    const Rect hole = spotlight->getBoundingBox();
    // The hole is measured after the sprite has its position. On a screen of 1136 by 640 with a
    // hole from (300, 200) to (500, 400), the shades cover x 0-300 y 200-640, x 300-1136 y
    // 400-640, x 500-1136 y 0-400, and x 0-500 y 0-200. They meet without overlapping; an overlap
    // would show as a darker patch, since they are translucent.
    const auto [width, height] = visibleSize();
    addShade({ 0, hole.minY(), hole.minX(), height - hole.minY() });
    addShade({ hole.minX(), hole.maxY(), width - hole.minX(), height - hole.maxY() });
    addShade({ hole.maxX(), 0, width - hole.maxX(), hole.maxY() });
    addShade({ 0, 0, hole.maxX(), hole.minY() });
    return true;
}

void BikeTutorialLayer::addShade(const Rect& area)
{
    // A hole flush with an edge of the screen leaves a strip of no width or height there.
    if (area.size.isEmpty())
        return;
    const auto shade = ColorLayer::create({ 0, 0, 0, 0 }, area.size);
    shade->setPosition(area.origin);
    addChild(shade, 0, SHADE_TAG);
}

void BikeTutorialLayer::addPicture(const AssetToken& token, const std::string& file, Point position)
{
    if (file.size() < SHORTEST_FILE_NAME)
        return;
    const std::string path = assetPath(token, file);
    // Names that don't end in ".qav" are loaded as still images. A picture that can't be made is
    // left out and the tutorial goes on, whereas a missing spotlight image makes init fail.
    const Ref<Node> node = file.ends_with(".qav") ? Ref<Node>(QAVNode::create(path)) : Sprite::create(path);
    if (!node)
        return;
    picture = add(node);
    picture->setPosition(position);
    picture->setOpacity(0);
}

void BikeTutorialLayer::addMessage(const AssetToken& token, const std::string& text)
{
    const auto label = Label::create();
    label->setBitmapFont(assetPath(token, Resources::Font::UI));
    label->setHorizontalAlignment(HorizontalAlignment::Left);
    label->setString(text);
    label->setOpacity(0);
    message = add(label);
}

void BikeTutorialLayer::onEnter()
{
    using namespace actions;
    Layer::onEnter();
    for (const Ref<Node>& child : getChildren()) {
        // The spotlight sprite fades to the same opacity as the shades around it, so that they
        // read as one darkness: 150 with a spot, 128 without.
        if (child->getTag() == SHADE_TAG || child == spotlight)
            child->runAction(fadeTo(FADE_SECONDS, spotlight ? SHADE_OPACITY_AROUND_A_SPOT : SHADE_OPACITY));
    }
    if (picture)
        picture->runAction(fadeIn(FADE_SECONDS));
    // The message starts 50 below the centre and rises to it. Setting the start here, not in
    // addMessage, makes a second entrance begin at the same place instead of ending 50 higher.
    message->setPosition(visibleSize().center() - MESSAGE_RISE);
    message->runAction(parallel({ fadeIn(FADE_SECONDS), moveBy(FADE_SECONDS, MESSAGE_RISE) }));
}

}
