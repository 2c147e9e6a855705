/*
 * Builds a label in the UI bitmap font and the normal text colour, made smaller by scaling the
 * node.
 */
#include "game/ui/createEmptyText.h"

#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/Resources.h"

namespace korvan {

using namespace engine;

namespace {
// What measures 19 points in the font comes out as 11.
constexpr float SCALE = 11.f / 19;
}

Ref<Label> createEmptyText(const AssetToken& token, const std::string& text)
{
    const auto label = Label::create();
    label->setBitmapFont(assetPath(token, Resources::Font::UI));
    label->setString(text);
    label->setColor(ColorUtil::normalStringColor());
    label->setScale(SCALE);
    return label;
}

}
