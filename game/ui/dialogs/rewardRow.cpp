/*
 * Builds one row of a reward list from its layout, filling in the text and the icon.
 */
#include "game/ui/dialogs/rewardRow.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {
constexpr int TEXT = 1;
constexpr float TEXT_RISE = 18; // from its place in the layout, which leaves room for a second line
}

engine::Ref<LayoutLoaderNode> createRewardRow(const AssetToken& token, const std::string& icon, const std::string& text)
{
    auto row = loadLayout(token, Resources::Layout::Modal58Parts);
    row->write(TEXT, text);
    // Moves the text relative to its place in the layout: from 40 it goes to 58.
    row->child(TEXT)->setPositionY(row->child(TEXT)->getPositionY() + TEXT_RISE);
    const auto picture = AssetFileUtils::getSprite(token, icon);
    // The loaded sprite only lends its texture; the layout's own sprite stays in the row and shows
    // it.
    row->child<engine::Sprite>(REWARD_ROW_ICON)->showWholeTexture(picture->getTexture());
    return row;
}

}
