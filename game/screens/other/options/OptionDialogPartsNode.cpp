/*
 * Drives every option row from one table, which pairs an id with a function that reads the value
 * and a method that changes it. init() picks the entry; a flip by the player then goes through
 * changed() to that method, while show() moves the switch without setting off a change. Local
 * settings are stored directly. Server settings, the partner link and the purchase alert wait for
 * an answer, and a failed request for either of the first two puts the switch back.
 */
#include "game/screens/other/options/OptionDialogPartsNode.h"

#include "engine/scene/Director.h"
#include "game/app/links/DavoziConnectDialog.h"
#include "game/app/links/PartnerLink.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/sound/SoundBridge.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/platform/storvex/Payment.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/offerOutsideLink.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/optionSwitch.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Davozi.h"
#include "game/userdata/settings/UserSetting.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { SWITCH_PLACE = 1, TITLE = 2, DESCRIPTION = 5 };

constexpr Color GREYED_OUT(128, 128, 128);
constexpr SwitchLook SIDES{ Resources::Image::ButtonSwitch01ROff, Resources::Image::ButtonSwitch01LOn,
    Resources::Image::ButtonSwitch01RMask };

// The id is a template argument so that each setting yields a plain function that fits the table's
// isChosen pointer. A setting that isn't known yet counts as off.
template <int id>
bool isServerSettingOn()
{
    const auto setting = UserData::getInstance()->getSetting(std::to_string(id));
    return setting && setting->getStatus() == 1;
}

const SwitchLook& lookOf(int id)
{
    return id == OptionDialogPartsNode::SPLIT_SCREEN_SWAP ? SIDES : OPTION_SWITCH;
}

std::string descriptionOf(int id)
{
    // While another app's audio plays, both sound rows share one text that says so, in place of
    // their own.
    const bool isSound = id == OptionDialogPartsNode::SOUND_EFFECTS || id == OptionDialogPartsNode::MUSIC;
    if (isSound && SoundBridge::isOtherAudioPlaying())
        return tableText("option_modal44_parts.5_otherAudioPlaying");
    return tableText(fmt::format("option_modal44_parts.5_{}", id));
}

// Some options only make sense with others. With split screen on and vertical jump on,
// VERTICAL_JUMP is usable but SPLIT_SCREEN_SWAP is not; with split screen off, neither is.
bool isUsable(int id)
{
    switch (id) {
    case OptionDialogPartsNode::VERTICAL_JUMP: return UserSettings::isSplitScreenMode();
    case OptionDialogPartsNode::SPLIT_SCREEN_SWAP:
        return UserSettings::isSplitScreenMode() && !UserSettings::isSplitScreenVerticalJumpMode();
    default: return true;
    }
}

}

// isChosen is a plain function pointer, so a lambda in the table can't capture anything. change is
// called on the row itself.
struct OptionDialogPartsNode::Option {
    int id;
    bool (*isChosen)();
    void (OptionDialogPartsNode::*change)(bool isChosen);
};

// Entries are found by id, so their order doesn't matter. The sound settings are stored as mutes
// and are therefore negated here. PURCHASE_ALERT reads as false because its real value only comes
// with the payment service's answer.
const OptionDialogPartsNode::Option OptionDialogPartsNode::OPTIONS[] = {
    { SERVER_SETTING_1, isServerSettingOn<1>, &OptionDialogPartsNode::changeServerSetting },
    { SERVER_SETTING_2, isServerSettingOn<2>, &OptionDialogPartsNode::changeServerSetting },
    { STORY_REPLAY, UserSettings::enableStoryReplay, &OptionDialogPartsNode::keep<UserSettings::setStoryReplay> },
    { STORY_SKIP, UserSettings::isStorySkipEnabled, &OptionDialogPartsNode::keep<UserSettings::setStorySkipEnabled> },
    { DAVOZI, [] { return UserData::getInstance()->getDavozi()->isConnectedDavozi; },
        &OptionDialogPartsNode::changeLink },
    { SOUND_EFFECTS, [] { return !UserSettings::isMuteSe(); }, &OptionDialogPartsNode::changeSoundEffects },
    { MUSIC, [] { return !UserSettings::isMuteBgm(); }, &OptionDialogPartsNode::changeMusic },
    { PURCHASE_ALERT, [] { return false; }, &OptionDialogPartsNode::changePurchaseAlert },
    { SPLIT_SCREEN, UserSettings::isSplitScreenMode, &OptionDialogPartsNode::keep<UserSettings::setIsSplitScreenMode> },
    { VERTICAL_JUMP, UserSettings::isSplitScreenVerticalJumpMode,
        &OptionDialogPartsNode::keep<UserSettings::setIsSplitScreenVerticalJumpMode> },
    { FULL_VOICE, UserSettings::isStoryFullVoiceEnabled,
        &OptionDialogPartsNode::keep<UserSettings::setIsStoryFullVoiceEnabled> },
    { UNIT_VOICES, UserSettings::isUnitVoiceEnabled, &OptionDialogPartsNode::changeUnitVoices },
    { LIGHT_GRAPHICS, UserSettings::isBattleLightweightMode,
        &OptionDialogPartsNode::keep<UserSettings::setIsBattleLightweightMode> },
    { SPLIT_SCREEN_SWAP, UserSettings::isSplicScreenLeftRightReverse,
        &OptionDialogPartsNode::keep<UserSettings::setIsSplicScreenLeftRightReverse> },
};

void OptionDialogPartsNode::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    addSwitchAssets(files, OPTION_SWITCH);
    addSwitchAssets(files, SIDES);
    addAssets(files, Resources::Layout::Modal44Parts);
}

bool OptionDialogPartsNode::init(const AssetToken& assets, int id)
{
    token = assets;
    // The id must have an entry: for any other, find() returns the end of the table, which must
    // not be dereferenced.
    option = std::ranges::find(OPTIONS, id, &Option::id);
    // The tag is how getPartsNode() finds this row among its siblings.
    setTag(id);

    layout = addLayout(*this, token, Resources::Layout::Modal44Parts);
    layout->write(TITLE, tableText(fmt::format("option_modal44_parts.2_{}", id)));
    layout->write(DESCRIPTION, descriptionOf(id));

    // The switch runs the other way round: its "on" means the option is not chosen. A chosen
    // option is thus created with false, and the handler negates what the switch reports before
    // passing it on. show() negates in the same way.
    control = addSwitch(
        token, *layout->child(SWITCH_PLACE), lookOf(id), !option->isChosen(), [this](bool isOn) { changed(!isOn); });
    // This has to come before setUsable(), or grey would be recorded as a part's own colour.
    collectTinted();
    setUsable(isUsable(id));
    // The purchase alert isn't part of the user data, so it is asked for separately. The other
    // rows show their value again whenever the data is refetched.
    if (id == PURCHASE_ALERT)
        readPurchaseAlert();
    else
        followRefetches(*this, [this] { showPresent(); });
    return true;
}

void OptionDialogPartsNode::collectTinted()
{
    std::vector<Node*> parts{ layout->child(TITLE), layout->child(DESCRIPTION) };
    // Without a control only the two texts change colour.
    if (control)
        parts.insert(parts.end(), { control->getParts().on, control->getParts().off, control->getParts().thumb });
    for (Node* part : parts)
        tinted.emplace_back(part, part->getColor());
}

void OptionDialogPartsNode::changed(bool isChosen)
{
    // show() clears this flag while it sets the switch, so a value that is merely displayed is not
    // written or sent again.
    if (!isListening)
        return;
    (this->*option->change)(isChosen);
    // This follows the change because isUsable() reads the stored settings. Turning split screen
    // off, for example, greys out the swap row at once. A dependent option without a row in this
    // list is skipped.
    for (int dependent : { VERTICAL_JUMP, SPLIT_SCREEN_SWAP }) {
        if (auto* row = getPartsNode(dependent))
            row->setUsable(isUsable(dependent));
    }
}

void OptionDialogPartsNode::show(bool isChosen, bool isAnimated)
{
    // Reports that arrive from the switch during setOn() are dropped by changed(); the flag must
    // be set again afterwards or the player's flips would be ignored.
    isListening = false;
    if (control)
        control->setOn(!isChosen, isAnimated);
    isListening = true;
}

void OptionDialogPartsNode::showPresent()
{
    show(option->isChosen(), true);
}

void OptionDialogPartsNode::setUsable(bool canBeUsed)
{
    if (control)
        control->setEnabled(canBeUsed);
    // The recorded colour is put back instead of plain white, so tinted texts keep their look
    // after being grey.
    for (const auto& [part, ownColor] : tinted)
        part->setColor(canBeUsed ? ownColor : GREYED_OUT);
}

OptionDialogPartsNode* OptionDialogPartsNode::getPartsNode(int id) const
{
    // A row that hasn't been added to a parent yet has no siblings to search.
    return getParent() ? getParent()->getChildByTag<OptionDialogPartsNode>(id) : nullptr;
}

// The setter is a template argument, so one method serves all simple settings and still matches
// the table's change pointer.
template <void (*store)(bool)>
void OptionDialogPartsNode::keep(bool isChosen)
{
    store(isChosen);
}

void OptionDialogPartsNode::changeUnitVoices(bool isChosen)
{
    if (isChosen)
        UserSettings::enableUnitVoice();
    else
        UserSettings::disableUnitVoice();
    UnitVoiceEngine::getInstance()->enableUnitVoice(); // takes the setting over
}

void OptionDialogPartsNode::changeSoundEffects(bool isChosen)
{
    // Chosen means audible, so true is stored as a mute of false.
    UserSettings::setIsMuteSe(!isChosen);
}

void OptionDialogPartsNode::changeMusic(bool isChosen)
{
    UserSettings::setIsMuteBgm(!isChosen);
}

void OptionDialogPartsNode::changeServerSetting(bool isChosen)
{
    const auto known = UserData::getInstance()->getSetting(std::to_string(option->id));
    // Nothing is sent when the server's status already matches. A setting that isn't known is sent
    // even when it is being turned off.
    if (known && known->getStatus() == int(isChosen))
        return;

    // Turning on setting 2 gives setting_id 2 with status 1, sent as a list of one.
    const auto setting = json::object({ { "setting_id", option->id }, { "status", int(isChosen) } });
    auto request = std::make_shared<GameServerRequest>("user/setting");
    request->addParam("setting_list", json::array({ setting }));
    // Success shows what the user data holds by then, not what was asked for.
    const auto onAnswer = [this](GameServerRequest&) { showPresent(); };
    LoadingLayer::send(request, whileAlive(this, onAnswer), whileAlive(this, [=, this](GameServerRequest& failed) {
        // The change was refused, so the switch returns to the opposite of what the player chose.
        // whileAlive() ties both answers to this row, which may be gone when they come.
        show(!isChosen, true);
        failed.handleErrors(nullptr);
    }));
}

// The link with the partner's app

void OptionDialogPartsNode::changeLink(bool isChosen)
{
    if (isChosen) {
        // It is linked only once the app has said so.
        show(false, true);
        return offerLink();
    }
    // Unlinking needs only the game server. The switch has already moved, and it is moved back to
    // linked if the request fails.
    auto request = std::make_shared<GameServerRequest>("davozi_connection");
    request->addParam("action", "disconnect");
    const auto confirm = [this](GameServerRequest&) {
        show(false, true);
        CommonDialog::create(token, tableText("option_davozi_disconnect_message"))->show();
    };
    LoadingLayer::send(request, whileAlive(this, confirm), whileAlive(this, [this](GameServerRequest& failed) {
        show(true, true);
        failed.handleErrors(nullptr);
    }));
}

void OptionDialogPartsNode::offerLink()
{
    // Without the partner's app there is nothing to open, so the player is offered its market page
    // instead.
    if (!DavoziUtil::isInstalled())
        return offerOutsideLink(token, Outside::Page, DavoziUtil::openMarket);

    auto offer = DavoziConnectDialog::create();
    // The callback copies the token and doesn't use the row, since the answer is tied to the
    // running scene and may outlast this dialog.
    offer->setYesCallback(offer->dismissAfter([assets = token] {
        auto cover = LoadingLayer::create();
        cover->show();
        partnerLink::openAppWithPassword(whileAlive(engine::runningScene(), [=](bool isOpened) {
            // The cover goes in either case; only a failure to open the app needs a message.
            cover->dismiss();
            if (!isOpened)
                CommonDialog::create(assets, tableText("dialog_error_request_davozi_otp"))->show();
        }));
    }));
    // Declining is remembered in the user settings.
    offer->setCancelCallback(offer->dismissAfter([] { UserSettings::setIgnoreDavoziConnectDialog(true); }));
    offer->show();
}

// The warning about large purchases, which the payment service keeps

void OptionDialogPartsNode::readPurchaseAlert()
{
    const auto take = [this](const storvex::PurchaseAlertSetting& setting) {
        cover.hide();
        // The whole setting is kept, because changePurchaseAlert() alters just the flag and sends
        // the rest back as it was received.
        alertSetting = setting;
        show(setting.purchaseAlert(), false);
    };
    // The cover goes up before the request, so that even an immediate answer finds it there to
    // hide.
    coverForPayment();
    storvex::Payment::getInstance()->getPurchaseAlertSetting(
        whileAlive(this, take), whileAlive(this, [this](int code, const std::string&) { reportPaymentFailure(code); }));
}

void OptionDialogPartsNode::changePurchaseAlert(bool isChosen)
{
    alertSetting.setPurchaseAlert(isChosen);
    coverForPayment();
    storvex::Payment::getInstance()->updatePurchaseAlertSetting(alertSetting,
        whileAlive(this, [this] { cover.hide(); }),
        whileAlive(this, [this](int code, const std::string&) { reportPaymentFailure(code); }));
}

void OptionDialogPartsNode::coverForPayment()
{
    // A missing answer ends like a reported error, with its own code.
    cover.show([this] { reportPaymentFailure(storvex::NO_ANSWER); });
}

void OptionDialogPartsNode::reportPaymentFailure(int code)
{
    cover.hide();
    auto notice = CommonDialog::create(token, tableText("dialog_error_unknown_needs_retry", code));
    notice->setBackgroundOpacity(0);
    // Closing the notice runs the owner's callback; in OptionDialog that dismisses the whole
    // dialog, so the player doesn't go on with a value that may be wrong.
    notice->setDismissedCallback(notifyDismissCallback);
    notice->show();
}

}
