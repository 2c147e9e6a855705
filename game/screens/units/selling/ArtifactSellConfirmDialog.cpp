/*
 * Fills the yes/no dialog that shows up to ten artifacts of a sale together with the coins and
 * rings they bring. The two static asset methods name what has to be loaded before create can be
 * called. From then on init keeps the sale and setupContent reads it to write the texts and add
 * the thumbnails. Nothing is sold here: the opener sets the yes callback and sends the request.
 */
#include "game/screens/units/selling/ArtifactSellConfirmDialog.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/userdata/units/Artifact.h"

namespace korvan {

using namespace engine;

namespace {

constexpr auto LAYOUT = Resources::Layout::Modal03;
constexpr auto RING = Resources::Image::Karma38;
enum Tag { MESSAGE = 3, GOLD_CAPTION = 5, GOLD = 8, RING_CAPTION = 10, RING_ICON = 12, RINGS = 13, FIRST_PLACE = 20 };
constexpr int PLACE_COUNT = 10;
constexpr int THUMBNAIL_Z = 10;

}

void ArtifactSellConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    ArtifactNode::getRequiredAssets(files);
    addAssets(files, LAYOUT, RING);
}

void ArtifactSellConfirmDialog::getRequiredContentAssets(
    AssetNames& files, const std::vector<std::shared_ptr<Artifact>>& artifacts)
{
    for (const auto& artifact : artifacts)
        ArtifactNode::getRequiredContentAssets(files, artifact);
}

bool ArtifactSellConfirmDialog::init(const AssetToken& assets, ArtifactSale offered)
{
    // The sale has to be stored before the base class is set up, because setupContent reads it.
    sale = std::move(offered);
    setIsImportant(true);
    return AbsDialog::init(assets, DIALOG_TYPE_YES_NO);
}

Ref<Node> ArtifactSellConfirmDialog::setupContent(LayoutLoader*)
{
    auto content = loadLayout(token, LAYOUT);
    const auto ring = AssetFileUtils::getSprite(token, Resources::getPath(RING));
    auto* icon = content->child<Sprite>(RING_ICON);
    // Texture and rectangle go together, since a sprite may be only a part of its texture.
    icon->setTexture(ring->getTexture());
    icon->setTextureRect(ring->getTextureRect());
    const std::pair<int, std::string> texts[] = {
        { MESSAGE, tableText("unit_sell_unit_message", sale.artifacts.size()) },
        { GOLD_CAPTION, tableText("dialog_common_modal03.5") },
        { GOLD, CurrencyUtil::getFormatedSc1(sale.price) },
        { RING_CAPTION, tableText("dialog_common_modal03.6") },
        { RINGS, CurrencyUtil::getFormatedSc1(sale.ringPrice) },
    };
    for (const auto& [tag, text] : texts)
        content->write(tag, text);

    // Three artifacts fill the nodes 20 to 22. Were there twelve, the nodes 20 to 29 would be
    // filled, while the message and the prices would still speak of all twelve.
    for (int place = 0; place < std::min<int>(PLACE_COUNT, std::ssize(sale.artifacts)); ++place) {
        auto thumbnail = ArtifactNode::create(token);
        thumbnail->setArtifact(sale.artifacts[place]);
        content->child(FIRST_PLACE + place)->addChild(thumbnail, THUMBNAIL_Z);
    }
    return content;
}

}
