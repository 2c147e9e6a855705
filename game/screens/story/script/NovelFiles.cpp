/*
 * Makes nodes and sounds from the file names in a script, finding each file through the caller's
 * token. The two loaders give null for an empty name, and `playSound` does nothing, so callers can
 * hand over an action's values without checking them first.
 */
#include "game/screens/story/script/NovelFiles.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/platform/sound/SoundCore.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan::novel {

using namespace engine;

Ref<Sprite> loadPicture(const AssetToken& token, const std::string& name)
{
    const Ref<Sprite> picture = name.empty() ? nullptr : AssetFileUtils::getSprite(token, name);
    // A sprite without a texture counts as missing too, so a caller that gets one can rely on its
    // texture.
    return picture && picture->getTexture() ? picture : nullptr;
}

Ref<QAVNode> loadAnimation(const AssetToken& token, const std::string& name)
{
    return name.empty() ? nullptr : QAVNode::create(assetPath(token, name));
}

void playSound(const AssetToken& token, const std::string& name)
{
    if (!name.empty())
        SoundCore::getInstance()->playEffect(assetPath(token, name));
}

Ref<Label> createLabel(const AssetToken& token, const std::string& text)
{
    auto label = Label::create();
    label->setBitmapFont(assetPath(token, Resources::Font::Scenario));
    label->setString(text);
    return label;
}

// Replaces the node's shader program; the picture's file isn't touched.
void tintSepia(Node& picture)
{
    picture.setProgram(getShader(Shader::KRVTextureSepiaShader));
}

}
