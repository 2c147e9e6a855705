/*
 * One dialog class sells room for two boxes, units and friends, and an Offer holds everything that
 * differs between them. The static open functions fetch the files and then make the dialog for one
 * of the two offers. A yes closes it and goes on in the static expand, which checks the box's
 * limit, then the gems, and then asks the server. As the dialog is gone by then, expand works with
 * the asset token and the Offer alone.
 */
#include "game/screens/shop/ShopExpandBoxDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/player/UserInfoMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/shop/connectHelpLink.h"
#include "game/screens/shop/refills/ShopBox.h"
#include "game/screens/shop/refills/ShopConsumeBoxResultDialog.h"
#include "game/screens/shop/showGemShortage.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

using Result = ShopConsumeBoxResultDialog;

namespace {

enum Tag { MESSAGE = 3, HELP_FRAME = 21, HELP = 23, NO_BUTTON = 26, YES_BUTTON = 33 };
constexpr int PRICE = 1;
// Goes into the question's text only. The request names the price but not the number of places, so
// a change here doesn't change what the server is asked for.
constexpr int PLACES = 5;

}

// What sets one box apart from the other. Offers are passed on and captured by reference, even
// into a request's callback, so each must live as long as the program, as the two constants below
// do.
struct ShopExpandBoxDialog::Offer {
    const ShopBox& box;
    const char* question;
    const char* path;
    const char* analyticsName;
    long (*getLimit)(const UserData& player);
    Result::ResultType enlarged;
    Result::ResultType atLimit;
};

namespace {

constexpr ShopExpandBoxDialog::Offer MORE_UNITS{ UNIT_BOX, "dialog_expand_unit_box_message", "shop/unit_box", "box",
    [](const UserData& player) -> long {
        // Without master data the limit is 0, which a box of any size has reached: the player is
        // told so and no gem is spent.
        const auto master = player.getUserInfoMaster();
        return master ? master->getMaxUnitBoxSize() : 0;
    },
    Result::UNIT_BOX_ENLARGED, Result::UNIT_BOX_AT_LIMIT };

constexpr ShopExpandBoxDialog::Offer MORE_FRIENDS{ FRIEND_BOX, "dialog_expand_friend_box_message", "shop/friend_box",
    "friendBox", [](const UserData& player) -> long { return player.getLimitFriendBoxSize(); },
    Result::FRIEND_BOX_ENLARGED, Result::FRIEND_BOX_AT_LIMIT };

}

Ref<ShopExpandBoxDialog> ShopExpandBoxDialog::create(const AssetToken& token)
{
    return engine::create<ShopExpandBoxDialog>(token, MORE_UNITS);
}

Ref<ShopExpandBoxDialog> ShopExpandFriendBoxDialog::create(const AssetToken& token)
{
    return engine::create<ShopExpandBoxDialog>(token, MORE_FRIENDS);
}

void ShopExpandBoxDialog::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    ShopTierDialog::getRequiredAssets(files);
    ShopConsumeBoxResultDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal27, Resources::Sound::CurrencyPay);
}

// Both arguments are copied into the callback, since they are needed once the files are there. One
// list of files does for both makers, as both make a ShopExpandBoxDialog.
void ShopExpandBoxDialog::fetchAndShow(Maker* make, std::function<void()> onClosed)
{
    openScreen(filesOf<ShopExpandBoxDialog>(), [=](const AssetToken& token) {
        const auto dialog = make(token);
        dialog->setDismissedCallback(onClosed);
        return dialog;
    });
}

void ShopExpandBoxDialog::open()
{
    fetchAndShow(create, nullptr);
}

void ShopExpandFriendBoxDialog::open(std::function<void()> onClosed)
{
    fetchAndShow(create, std::move(onClosed));
}

bool ShopExpandBoxDialog::init(const AssetToken& granted, const Offer& offer)
{
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    showBox(*layout, token, offer.box);
    const auto* player = UserData::getInstance();
    layout->write(MESSAGE,
        tableText(
            offer.question, PLACES, player->getUnitBoxSize(), player->getNumberOfIdentifier(UserData::TYPE_ARTIFACT)));
    connectHelpLink(*layout, token, { HELP_FRAME, HELP });
    layout->onTap(YES_BUTTON, [this] { onYesClicked(); });
    layout->onTap(NO_BUTTON, [this] { onNoClicked(); });
    // Captures no `this`, because expand runs for a dialog that is closing.
    setYesCallback(dismissAfter([granted, &offer] { expand(granted, offer); }));
    return true;
}

Ref<Node> ShopExpandBoxDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, Resources::Layout::Modal27);
    layout = loaded;
    return loaded;
}

// The limit comes before the gems, so that nobody is sent to buy gems for a box that can't grow.
// With a limit of 100, a size of 100 ends here, while 98 goes on although fewer than five places
// are left.
void ShopExpandBoxDialog::expand(const AssetToken& token, const Offer& offer)
{
    const UserData& player = *UserData::getInstance();
    if (offer.box.getSize(player) >= offer.getLimit(player))
        return Result::showResult(token, offer.atLimit);
    if (player.getHC() < PRICE)
        return showGemShortage(token);

    const auto request = std::make_shared<GameServerRequest>(offer.path);
    request->addParam("hc", PRICE);
    // The purchase is recorded and heard only once the server has answered, so a request that
    // fails leaves no trace in the analytics.
    LoadingLayer::send(request, [token, &offer](GameServerRequest&) {
        TDCCItem::onPurchase(offer.analyticsName, 1, PRICE);
        playEffect(token, Resources::Sound::CurrencyPay);
        Result::showResult(token, offer.enlarged);
    });
}

}
