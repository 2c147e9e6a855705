/*
 * Loads the shared layout, hides all its marks and gives the derived nodes the means to change the
 * face picture, show one mark out of a row and make a mark blink. build has to run before anything
 * else, since the other methods work on the layout and face it sets.
 */
#include "game/ui/thumbnails/ThumbnailNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/TextureCache.h"
#include "game/assets/AutoAsset.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {
constexpr int LAYOUT_Z = 1;
}

void ThumbnailNode::build(const AssetToken& granted, int faceTag)
{
    token = granted;
    layout = loadLayout(token, Resources::Layout::UnitThumbnail);
    // Everything is hidden first, then the face alone comes back. The face is a plain pointer into
    // the layout, which keeps it alive.
    for (const Ref<Node>& mark : layout->getChildren())
        mark->setVisible(false);
    face = sprite(faceTag);
    face->setVisible(true);

    setCascadeOpacityEnabled(true);
    addChild(layout, LAYOUT_Z);
}

void ThumbnailNode::setThumbnail(const std::string& file)
{
    face->setTexture(TextureCache::getInstance().load(file));
}

// Turns the asset's name into a local file with the token, so a token changed by updateToken
// counts from the next picture on.
void ThumbnailNode::showPicture(const std::string& name)
{
    setThumbnail(autoasset::AutoAsset::getInstance()->getAssetPath(token, name));
}

void ThumbnailNode::showOneOf(Tags marks, int index)
{
    for (int place = 0; place < std::ssize(marks); ++place)
        layout->child(marks[place])->setVisible(place == index);
}

std::vector<Ref<Sprite>> ThumbnailNode::getSprites(Tags tags) const
{
    std::vector<Ref<Sprite>> sprites;
    for (int tag : tags)
        sprites.emplace_back(sprite(tag));
    return sprites;
}

void ThumbnailNode::blinkQuickly(Node* mark)
{
    UIUtil::stopBlink(mark);
    mark->runAction(forever(sequence({ fadeIn(0.2f), delay(1.2f), fadeOut(0.2f) })), UIUtil::BLINK);
}

// One round takes 3.2 seconds, for half of which the mark is fully clear.
void ThumbnailNode::blinkSlowly(Node* mark)
{
    UIUtil::stopBlink(mark);
    mark->runAction(forever(sequence({ fadeIn(0.6f), delay(0.4f), fadeOut(0.6f), delay(1.6f) })), UIUtil::BLINK);
}

}
