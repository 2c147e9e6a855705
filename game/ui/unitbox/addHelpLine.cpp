/*
 * Adds a small, horizontally centred line of text near the bottom of a list, or nothing if the
 * label can't be created.
 */
#include "game/ui/unitbox/addHelpLine.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/Resources.h"
#include "game/base/StringResource.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float HEIGHT = 30;
constexpr float SCALE = 11.f / 19;
}

void addHelpLine(Node& list, const AssetToken& token, const std::string& textKey)
{
    auto line = Label::createWithBitmapFont(tableText(textKey), assetPath(token, Resources::Font::UIStroke));
    if (!line)
        return;
    line->setScale(SCALE);
    // Anchored at its lower edge, so HEIGHT is the gap beneath the text whatever its size.
    line->setAnchorPoint({ 0.5f, 0 });
    line->setPosition({ list.getContentSize().width / 2, HEIGHT });
    list.addChild(line);
}

}
