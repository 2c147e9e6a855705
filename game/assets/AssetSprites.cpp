// The functions of AssetFileUtils that make sprites.
#include "game/assets/AssetFileUtils.h"

#include "engine/graphics/SpriteFrameCache.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AutoAsset.h"

namespace korvan {

using autoasset::AutoAsset;
using engine::Ref;
using engine::Sprite;

namespace {

Ref<Sprite> orEmpty(const Ref<Sprite>& sprite)
{
    return sprite ? sprite : Sprite::create();
}

// A name without a slash is kept whole: rfind() gives npos, and npos + 1 wraps round to 0.
std::string frameNameOf(std::string_view sheet)
{
    if (const std::string_view ending = AssetFileUtils::SHEET_ENDING; sheet.ends_with(ending))
        sheet.remove_suffix(ending.size());
    return std::string(sheet.substr(sheet.rfind('/') + 1));
}

}

Ref<Sprite> AssetFileUtils::getSprite(const AssetToken& token, const std::string& path)
{
    bool isSheet = false;
    const std::string name = resolveCompressedTexturePath(path, &isSheet);
    // `name` already carries the sheet ending here, as getBackgroundSprite() expects.
    if (isSheet)
        return getBackgroundSprite(token, name);
    return orEmpty(Sprite::create(AutoAsset::getInstance()->getAssetPath(token, name)));
}

Ref<Sprite> AssetFileUtils::getBackgroundSprite(const AssetToken& token, const std::string& path)
{
    const std::string sheet = AutoAsset::getInstance()->getAssetPath(token, path);
    auto& frames = engine::SpriteFrameCache::getInstance();
    if (!frames.addSheet(sheet))
        return Sprite::create();

    // The frame is named after the requested path, not after the variant behind `sheet`. It must
    // be looked up before the sheet is removed, and the removal follows even when no frame was
    // found, so that sheets don't pile up in the cache.
    const Ref<Sprite> sprite = Sprite::createWithFrameName(frameNameOf(path));
    frames.removeSheet(sheet);
    return orEmpty(sprite);
}

}
