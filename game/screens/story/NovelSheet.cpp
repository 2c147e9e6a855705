/*
 * Ties the story's sprite sheet to an object's lifetime: the constructor adds it to the shared
 * frame cache and the destructor removes it, while sprites are made from the cache by frame name.
 */
#include "game/screens/story/NovelSheet.h"

#include "engine/graphics/SpriteFrameCache.h"
#include "engine/scene/View.h"
#include "game/assets/assetPath.h"

namespace korvan {

using namespace engine;

void NovelSheet::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Image::Novel);
}

NovelSheet::NovelSheet(const AssetToken& token)
    : path(assetPath(token, Resources::Image::Novel))
{
    if (!SpriteFrameCache::getInstance().addSheet(path))
        path.clear();
}

NovelSheet::~NovelSheet()
{
    SpriteFrameCache::getInstance().removeSheet(path);
}

Ref<Sprite> NovelSheet::createOverlay() const
{
    Ref<Sprite> overlay = createSprite("novel_balloon_full_overlay.png");
    overlay->setAnchorPoint({ 0, 0 });
    // The scale is the screen's size itself, which fits a picture of one by one point.
    overlay->setScale(visibleSize().width, visibleSize().height);
    return overlay;
}

Ref<Sprite> NovelSheet::createSprite(const std::string& frameName)
{
    const Ref<Sprite> sprite = Sprite::createWithFrameName(frameName);
    return sprite ? sprite : Sprite::create();
}

}
