/*
 * Draws a story scene by keeping two sets of objects in step: the sandbox's nodes, which carry
 * positions and motions, and their pictures, which are children of this view. beginScene builds a
 * new sandbox and must come before characters change or film strips are shown. Changes of
 * character then act on the nodes alone, and each visit projects them onto the pictures just
 * before drawing. A character who leaves is first released from its side and removed once its
 * motion has ended.
 */
#include "game/screens/story/stage/NovelSandboxView.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/screens/story/NovelSheet.h"
#include "game/screens/story/script/NovelFiles.h"
#include "game/screens/story/script/NovelScene.h"
#include "game/screens/story/stage/NovelMotion.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/widgets/Mask.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;
using Picture = Resources::Image;

namespace {

constexpr int FILM_Z = 1;
constexpr float FILM_SECONDS = 4;

struct FilmStrip {
    int tag;
    const char* frame;
    Point corner; // of the screen, and of the strip
    // The direction in which the strip leaves the screen: -1 to the left, 1 to the right.
    float outwards;
};
constexpr FilmStrip FILM_STRIPS[] = {
    { 10, "novel_frame_top.png", { 0, 1 }, -1 },
    { 11, "novel_frame_bottom.png", { 1, 0 }, 1 },
};

// On a wide display a moving camera would show the background's edge, and a shadow hides it. By family and camera.
constexpr Picture LEFT = Picture::NovelReelshadowL;
constexpr Picture RIGHT = Picture::NovelReelshadowR;
constexpr Picture BOTH = Picture::NovelReelshadow;
// The rows are the first three families, SIDE_BY_SIDE, OVER_SHOULDER and OVER_SHOULDER_REVERSE;
// the columns follow novel::Camera. Later families lie beyond the table and get no shadow.
constexpr std::optional<Picture> SHADOWS[][5] = {
    { {}, RIGHT, LEFT, BOTH, {} },
    { {}, RIGHT, LEFT, LEFT, RIGHT },
    { {}, RIGHT, LEFT, RIGHT, LEFT },
};

constexpr float UNIT_SCALE = 2;
constexpr Point UNIT_MASK_OFFSET{ 340, 0 };
constexpr BothSides<Point> UNIT_SHIFTS{ { -550, -250 }, { 550, -250 } };

void setUnitMode(NovelSandboxNode& node, NovelSide side, bool isUnit)
{
    // The shift below is relative, so applying it twice for the same mode would push the character
    // further out. Going back to an ordinary picture subtracts the same shift.
    if (node.getIsUnitNode() == isUnit)
        return;
    node.setIsUnitNode(isUnit);
    node.setScale(isUnit ? UNIT_SCALE : 1);
    node.setPosition(node.getPosition() + UNIT_SHIFTS[side] * (isUnit ? 1 : -1));
}

// The width of the picture itself, without the node's scale.
float widthOf(const NovelSandboxNode& node)
{
    return node.getVisualRepresentation().getContentSize().width;
}

}

Ref<NovelSandboxView> NovelSandboxView::create(const AssetToken& token)
{
    auto view = make<NovelSandboxView>();
    view->token = token;
    return view;
}

void NovelSandboxView::getRequiredAssets(AssetNames& files)
{
    addAssets(files, LEFT, RIGHT, BOTH);
}

void NovelSandboxView::beginScene(const NovelScene& scene)
{
    isSepia = NovelLayout::isSepia(scene.getLayout());
    hasFilm = NovelLayout::hasFilm(scene.getLayout());
    camera = scene.getCamera();

    // This also drops the old scene's pictures and film strips, which are children of the view
    // just as the sandbox is.
    removeAllChildren();
    sandbox = make<NovelSandbox>(NovelLayout::of(scene.getLayout()), isSepia);
    addChild(sandbox);
    sandbox->runCamera(camera);
    // Without a background picture the scene runs on without a shadow too, since that takes its
    // size from the background.
    if (const Ref<Sprite> background = novel::loadPicture(token, scene.getBackground())) {
        sandbox->getNewBackgroundNode(background);
        setupShadow(*background);
    }
}

void NovelSandboxView::setupShadow(const Sprite& background)
{
    const auto family = static_cast<size_t>(sandbox->getLayout().family);
    // The family indexes the table, so this test has to come before the lookup.
    if (!ScreenResolution::isSuperWideScreen() || family >= std::size(SHADOWS))
        return;
    const std::optional<Picture> name = SHADOWS[family][static_cast<size_t>(camera)];
    const Ref<Sprite> picture = name ? novel::loadPicture(token, Resources::getPath(*name)) : nullptr;
    if (!picture)
        return;

    Node& shadow = sandbox->getNewBackgroundNode(picture);
    const Size covered = background.getContentSize();
    // Stretched to the background's size in both directions: a shadow 500 wide over a background
    // of 1000 gets the horizontal scale 2.
    shadow.setScale(covered.width / picture->getContentSize().width, covered.height / picture->getContentSize().height);
    // It is gone after five seconds, while the camera's move takes eight.
    shadow.runAction(sequence({ delay(3), fadeOut(2), removeSelf() }));
}

void NovelSandboxView::showFrame()
{
    if (!hasFilm)
        return;
    // `corner` serves twice, as a fraction of the screen and as the strip's anchor. The top strip
    // thus hangs in the upper left corner and slides in from the left, the bottom one lies in the
    // lower right corner and comes from the right.
    for (const auto& [tag, frame, corner, outwards] : FILM_STRIPS) {
        const Ref<Sprite> strip = NovelSheet::createSprite(frame);
        if (isSepia)
            novel::tintSepia(*strip);
        const Point away(outwards * strip->getContentSize().width, 0);
        strip->setAnchorPoint(corner);
        strip->setPosition(Point(corner.x * visibleSize().width, corner.y * visibleSize().height) + away);
        strip->runAction(easeExponentialOut(moveBy(FILM_SECONDS, away * -1)));
        addChild(strip, FILM_Z, tag);
    }
}

void NovelSandboxView::hideFrame()
{
    for (const FilmStrip& film : FILM_STRIPS) {
        // A scene without film has no strips under these tags, and nothing happens.
        if (Node* strip = getChildByTag(film.tag)) {
            const Point away(film.outwards * strip->getContentSize().width, 0);
            strip->runAction(sequence({ easeExponentialOut(moveBy(FILM_SECONDS, away)), removeSelf() }));
        }
    }
}

void NovelSandboxView::updateSprite(NovelSide side, const std::string& name, Moment moment)
{
    if (name.empty())
        return removeCharacter(side, moment);
    // If the picture can't be loaded, showCharacter leaves the side as it is.
    showCharacter(side, novel::loadPicture(token, name), false, moment);
}

void NovelSandboxView::updateUnitSprite(
    NovelSide side, const std::string& name, Moment moment, Point offset, float scale)
{
    if (name.empty())
        return removeCharacter(side, moment);
    showCharacter(side, createUnitMaskSprite(name, offset, scale), true, moment);
}

// The canvas is as large as the design area on every display, or a wide one would move the units into the middle.
Ref<Sprite> NovelSandboxView::createUnitMaskSprite(const std::string& name, Point offset, float scale) const
{
    constexpr Size CANVAS{ ScreenResolution::WIDE_SCREEN_WIDTH, ScreenResolution::WIDE_SCREEN_HEIGHT };
    const Ref<Sprite> unit = novel::loadPicture(token, name);
    const Ref<Sprite> shape = novel::loadPicture(token, Resources::getPath(Picture::UnitNovelAlpha));
    if (!unit || !shape)
        return nullptr;
    unit->setPosition(CANVAS.center() + offset);
    unit->setScale(scale);
    // The shape lies 340 to the right of the canvas's middle for both sides. Characters on the
    // right are flipped afterwards, which mirrors the shape along with the unit.
    shape->setPosition(CANVAS.center() + UNIT_MASK_OFFSET);

    // Other screens share the texture, so it gets its filter back.
    Texture& texture = *unit->getTexture();
    const Texture::Filter usual = texture.getFilter();
    // Nearest holds only while the mask is made from the unit.
    texture.setFilter(Texture::Filter::Nearest);
    const Ref<Mask> mask = Mask::create(unit, shape, CANVAS);
    texture.setFilter(usual);
    return mask ? mask->getMaskedSprite() : nullptr;
}

void NovelSandboxView::showCharacter(NovelSide side, Ref<Sprite> picture, bool isUnit, Moment moment)
{
    if (!picture)
        return;
    picture->setFlippedX(side == NovelSide::RIGHT);
    // Somebody who is already there changes the picture on the spot, without a motion. The new
    // picture has no parent yet, so the next visit adds it to the view.
    if (NovelSandboxNode* present = sandbox->getActiveNode(side)) {
        present->setVisualRepresentation(picture);
        return setUnitMode(*present, side, isUnit);
    }

    NovelSandboxNode& node = sandbox->getNewCharacterNode(side, picture);
    // This has to come before the motion, which takes the node's position as the place to arrive
    // at.
    setUnitMode(node, side, isUnit);
    const NovelMotion motion = moment.isSceneStart || alwaysUsesSceneMotions(side)
        ? NovelMotion::atSceneStart(sandbox->getLayout(), camera, side)
        : NovelMotion::enter(side);
    motion.execute(node, widthOf(node));
}

void NovelSandboxView::removeCharacter(NovelSide side, Moment moment)
{
    NovelSandboxNode* node = sandbox->getActiveNode(side);
    const NovelMotion motion = moment.isSceneEnd || alwaysUsesSceneMotions(side)
        ? NovelMotion::atSceneEnd(sandbox->getLayout(), camera, side)
        : NovelMotion::exit(side);
    // Without a motion the character stays and remains active. At the end of a side-by-side scene
    // with a fixed camera, for example, both stand there until the next beginScene clears the
    // stage.
    if (!node || motion.kind == NovelMotion::Kind::NONE)
        return;
    // Released before the motion, so that a new character can enter on this side while the old one
    // is still leaving. The sandbox keeps the node as a child until the last step removes it, and
    // its picture with it.
    sandbox->releaseActiveNode(side);
    motion.execute(*node, widthOf(*node), [node] { node->removeFromParent(); });
}

bool NovelSandboxView::alwaysUsesSceneMotions(NovelSide side) const
{
    // In this family the left character opens and closes by zooming even in the middle of a scene,
    // while the right one slides then.
    return side == NovelSide::LEFT && sandbox->getLayout().family == NovelLayout::Family::BATTLE_SMALL;
}

void NovelSandboxView::visit(Renderer& renderer, const Transform& parentToWorld, bool parentMoved)
{
    // Pictures are placed before the children are drawn, so they show the camera's state of this
    // visit. Before the first beginScene there is no sandbox.
    if (sandbox && isUpdateEnabled)
        showPictures();
    Node::visit(renderer, parentToWorld, parentMoved);
}

// They lie in the order of the sandbox: after a new one, those that belong over it are added again.
void NovelSandboxView::showPictures()
{
    bool isOneNew = false;
    for (Node* child : sandbox->getChildren()) {
        const auto* node = dynamic_cast<NovelSandboxNode*>(child);
        // The camera is a child of the sandbox too, but has no picture.
        if (!node)
            continue;
        sandbox->project(*node);
        Sprite& picture = node->getVisualRepresentation();
        // Once set, this stays set for the rest of the loop. With pictures A, B and C, of which
        // only B is new, A is left alone and B and C are added in that order.
        isOneNew |= !picture.getParent();
        if (isOneNew)
            addChild(&picture);
    }
}

}
