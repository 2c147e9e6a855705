/*
 * Draws a grid of skins, each as a thumbnail scaled to a common size, and darkens and labels the
 * one whose id is currentSkinId. The thumbnails' own files aren't in getRequiredAssets(): the
 * scene that fills the grid asks for them.
 */
#include "game/screens/garage/bikes/BikeSkinGridViewLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/shaders/Shaders.h"
#include "game/ui/widgets/RichLabel.h"

namespace korvan {

using namespace engine;

namespace {
constexpr auto FONT = Resources::Font::UIStrokeUnitThumbnail;
constexpr Size PICTURE{ 112, 112 };
constexpr uint8_t VEIL = 127;
constexpr float MARK_SCALE = 0.7f;
}

Ref<BikeSkinGridViewLayer> BikeSkinGridViewLayer::create(const AssetToken& token, const std::string& currentSkinId)
{
    auto grid = engine::create<BikeSkinGridViewLayer>(token);
    grid->currentSkinId = currentSkinId;
    return grid;
}

void BikeSkinGridViewLayer::getRequiredAssets(AssetNames& files)
{
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, FONT);
}

// Ignores the node offered for reuse and builds a new cell each time, so no veil can linger from
// another skin.
Ref<Node> BikeSkinGridViewLayer::getItem(Node*, int index)
{
    auto cell = Node::create();
    cell->setContentSize({ getItemWidth(), getItemHeight() });
    const std::string path = items[index]->getThumbImagePath();
    const auto addPicture = [&] {
        auto picture = AssetFileUtils::getSprite(token, path);
        picture->setScale(UIUtil::getFixScale(PICTURE, picture->getContentSize()));
        picture->setPosition(cell->getContentSize().center());
        return cell->add(picture);
    };
    addPicture();
    if (items[index]->getId() != currentSkinId)
        return cell;

    // A second copy of the thumbnail lies over the first, in black and at 127 of 255, about half
    // opacity.
    const auto veil = addPicture();
    veil->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    veil->setColor(Color::BLACK);
    veil->setOpacity(VEIL);
    auto mark = RichLabel::create(tableText("bike_garage_bike_thumbnail.1"), assetPath(token, FONT));
    mark->setAnchorPoint(ANCHOR_CENTER);
    mark->setScale(MARK_SCALE);
    // Measured in the veil's own unscaled size: on a picture of 200 by 200 the mark sits at (100,
    // 60), and it is scaled along with the veil.
    mark->setPosition({ 0.5f * veil->getContentSize().width, 0.3f * veil->getContentSize().height });
    veil->addChild(mark);
    return cell;
}

}
