/*
 * Sells a refill of stamina and stays open until it is clear how that ends. The static open
 * functions fetch the files, create the dialog and adapt it before it is shown. A yes leads to
 * recover, which sorts out full stamina and missing gems on the device, and only then to the
 * request. Its success runs through finish, which does all that depends on the new stamina before
 * it shows the result; a failure is reported and closes the dialog.
 */
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/shop/connectHelpLink.h"
#include "game/screens/shop/followBalance.h"
#include "game/screens/shop/refills/ShopConsumeStaminaResultDialog.h"
#include "game/screens/shop/refills/showStamina.h"
#include "game/screens/shop/showGemShortage.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

using Result = ShopConsumeStaminaResultDialog;

namespace {

enum Tag { MESSAGE = 3, BALANCE = 7, NO_BUTTON = 18, HELP_FRAME = 21, HELP = 23, YES_BUTTON = 30 };
constexpr int PRICE = 1;
constexpr float MESSAGE_RISE = 20; // the layout's own place is for two lines

UserSettings::Ids getFriendIds()
{
    UserSettings::Ids ids;
    for (const auto& each : UserData::getInstance()->getFriendBox())
        ids.push_back(each->getID());
    return ids;
}

// `prepare` is copied into the callback, as it runs after the files have come and the caller has
// returned. It gets a dialog whose init is done, so a message that it sets replaces the usual
// question.
void fetchFor(const std::function<void(ShopStaminaRecoverConfirmDialog&)>& prepare)
{
    openScreen(filesOf<ShopStaminaRecoverConfirmDialog>(), [=](const AssetToken& token) {
        const auto dialog = ShopStaminaRecoverConfirmDialog::create(token);
        prepare(*dialog);
        return dialog;
    });
}

}

void ShopStaminaRecoverConfirmDialog::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    ShopTierDialog::getRequiredAssets(files);
    Result::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal13, Resources::Sound::Recovery);
}

void ShopStaminaRecoverConfirmDialog::open(Callback onStaminaRecover)
{
    fetchFor([=](ShopStaminaRecoverConfirmDialog& dialog) { dialog.setOnStaminaRecoverCallback(onStaminaRecover); });
}

void ShopStaminaRecoverConfirmDialog::openForShortage(Callback onStaminaRecover, Callback onDismissed)
{
    fetchFor([=](ShopStaminaRecoverConfirmDialog& dialog) {
        dialog.setMessage(tableText("dialog_error_stamina_shortage"));
        dialog.setOnStaminaRecoverCallback(onStaminaRecover);
        dialog.setDismissedCallback(onDismissed);
    });
}

bool ShopStaminaRecoverConfirmDialog::init(const AssetToken& granted)
{
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    showStamina(*layout);
    followBalance(*layout->child<Label>(BALANCE));
    setMessage(tableText("dialog_modal13.3"));
    // Moves the text from where it is now, so this belongs in init, which runs once, and not in
    // setMessage, which may be called again.
    layout->child(MESSAGE)->setPosition(layout->child(MESSAGE)->getPosition() + Point(0, MESSAGE_RISE));
    connectHelpLink(*layout, token, { HELP_FRAME, HELP });
    layout->onTap(YES_BUTTON, [this] { onYesClicked(); });
    layout->onTap(NO_BUTTON, [this] { onNoClicked(); });
    // Not wrapped in dismissAfter, unlike the box dialog's: recover and what follows it decide
    // when to close.
    setYesCallback([this] { recover(); });
    return true;
}

Ref<Node> ShopStaminaRecoverConfirmDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, Resources::Layout::Modal13);
    layout = loaded;
    return loaded;
}

void ShopStaminaRecoverConfirmDialog::setMessage(const std::string& text)
{
    layout->write(MESSAGE, text);
}

// Full stamina is checked first, so that no gem is spent or asked for in vain. A balance of
// exactly 1 is enough. With a shortage callback set, the dialog stays open and the callback
// decides what comes next.
void ShopStaminaRecoverConfirmDialog::recover()
{
    if (StaminaLevel::ofPlayer().isFull()) {
        Result::showResult(token, Result::ALREADY_FULL);
        dismiss();
    } else if (UserData::getInstance()->getHC() >= PRICE) {
        sendStaminaRecoverRequest();
    } else if (onHCShortage) {
        onHCShortage();
    } else {
        showGemShortage(token);
        dismiss();
    }
}

void ShopStaminaRecoverConfirmDialog::sendStaminaRecoverRequest()
{
    const auto request = std::make_shared<GameServerRequest>("shop/stamina");
    request->addParam("hc", PRICE);
    // Both callbacks use the dialog, which might be gone when the answer comes, so they are bound
    // to its life.
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) { finish(); }),
        whileAlive(this, [this](GameServerRequest& failed) {
            failed.handleErrors(nullptr);
            dismiss();
        }));
}

// Runs after the server's yes. The order matters: whoever opened the dialog hears of the refill
// before the result covers the screen, and the dialog closes last, since the steps before use its
// token and callback.
void ShopStaminaRecoverConfirmDialog::finish()
{
    UserSettings::removeLastSupportedAt(getFriendIds()); // with new stamina, every friend lends again
    TDCCItem::onPurchase("stamina", 1, PRICE);
    playEffect(token, Resources::Sound::Recovery);
    // The notification depends on the stamina, which the refill has just changed.
    LocalNotificationUtil::getInstance()->updateStaminaNotification();
    callIfSet(onStaminaRecover);
    Result::showResult(token, Result::REFILLED);
    dismiss();
}

}
