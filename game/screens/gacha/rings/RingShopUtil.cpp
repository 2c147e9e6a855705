/*
 * Shared pieces of the ring shop's screens: a tap listener with a sound, a help button built on
 * that listener, a dialog and a centred note. getRequiredAssets names the files for the web page,
 * the dialog and the note's font.
 */
#include "game/screens/gacha/rings/RingShopUtil.h"

#include "engine/input/fingers.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/shops/rings/RingShopMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/widgets/RichLabel.h"

namespace korvan {

using namespace engine;

namespace {
constexpr Color NOTE_COLOR{ 48, 56, 66 };
}

void RingShopUtil::getRequiredAssets(AssetNames& files)
{
    WebViewLayer::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Font::UI);
}

void RingShopUtil::listenToTaps(Node& node, std::function<void()> onTapped)
{
    node.addListener({
        .swallows = true,
        .onBegan =
            [&node](const Touch& touch) {
                return node.isVisibleInTree() && node.getWorldBoundingBox().contains(touch.location);
            },
        .onEnded =
            [onTapped](const Touch& touch) {
                // Checked when the finger lifts. A distance of exactly SHORTEST_DRAG already
                // counts as a drag, and then neither the sound nor the callback follows.
                if (touch.getDistanceFromStart() >= SHORTEST_DRAG)
                    return;
                MenuSound::play(MenuSound::DECIDE01);
                onTapped();
            },
    });
}

void RingShopUtil::listenForHelp(Node& button, const AssetToken& token, const std::string& ringShopId)
{
    // The lambda copies the token and the id, because the tap comes long after the caller's
    // references may have gone.
    listenToTaps(button, [=] {
        const auto shop = RingShopMaster::get(ringShopId);
        // The shop is looked up at each tap. An unknown id opens nothing, though the tap sound has
        // already played by then.
        if (!shop)
            return;
        WebViewLayer::showPath(token, shop->getHelpPath());
    });
}

CommonDialog::Made RingShopUtil::getInsufficientRingDialog(const AssetToken& token)
{
    return CommonDialog::create(token, tableText("gacha_ring_shop_exchange_insufficient_ring"));
}

Ref<Node> RingShopUtil::createEmptyNote(const AssetToken& token, const std::string& textKey, Point middle)
{
    const auto note = RichLabel::create(tableText(textKey), assetPath(token, Resources::Font::UI));
    note->setAnchorPoint(ANCHOR_CENTER);
    note->setPosition(middle);
    note->setColor(NOTE_COLOR);
    return note;
}

}
