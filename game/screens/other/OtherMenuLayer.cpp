/*
 * Lists the entries of the "other" menu and opens what the player selects. The entries come from
 * master data as a tree: init keeps the visible children of one parent, and an entry with children
 * opens another layer of this same class over the current one. An entry with the game's own scheme
 * is looked up in a table of built-in screens, while links to apps and pages are offered before
 * they leave the game. The list entries holds is what every index refers to.
 */
#include "game/screens/other/OtherMenuLayer.h"

#include "game/app/web/WebViewLayer.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/flow/logOutToTitle.h"
#include "game/master/home/OtherMenuMaster.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/links/UrlScheme.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/UserNameDialog.h"
#include "game/screens/other/campaigns/OtherInviteDialog.h"
#include "game/screens/other/campaigns/SerialCampaignMenuLayer.h"
#include "game/screens/other/options/OptionDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/offerOutsideLink.h"
#include "game/ui/dialogs/refusals.h"
#include "game/userdata/UserData.h"

namespace korvan {

using engine::Ref;

namespace {

constexpr char WHOLE_MENU[] = "other_menu";
constexpr auto TITLE = Resources::Image::ListHeaderBtfOthers;

constexpr char TENCENT[] = "tencent";
constexpr char LOG_OUT[] = "注销"; // what that store calls the way back to the title

constexpr int NO_UNFINISHED_ORDER = 17000;

// Changing the name and inviting each wait for their own unlock. No other entry is ever locked.
bool isLocked(const OtherMenuMaster& entry)
{
    const UserData* player = UserData::getInstance();
    return (entry.isChangeName() && !player->isSupporterAndSpecialQuestUnlocked())
        || (entry.isInvite() && !player->isGachaUnlocked());
}

std::string titleOf(const OtherMenuMaster& entry)
{
    return entry.isTop() && RegisterUser::getInstance()->IsTencent() ? translated(LOG_OUT) : entry.getName();
}

}

// Pairs a test on an entry with the method that opens its screen. Both are member pointers, so the
// openers must take no arguments and return nothing.
struct OtherMenuLayer::BuiltIn {
    bool (OtherMenuMaster::*isMeant)() const;
    void (OtherMenuLayer::*open)();
};

// Searched from the top, and the first row whose test holds wins. A new built-in screen needs a
// row here.
const OtherMenuLayer::BuiltIn OtherMenuLayer::BUILT_INS[] = {
    { &OtherMenuMaster::isInfo, &OtherMenuLayer::openPage<WebViewLayer::NEWS, WebViewLayer::MENU> },
    { &OtherMenuMaster::isInvite, &OtherMenuLayer::openInvitation },
    { &OtherMenuMaster::isOption, &OtherMenuLayer::openDialog<OptionDialog> },
    { &OtherMenuMaster::isChangeName, &OtherMenuLayer::openDialog<UserNameDialog> },
    { &OtherMenuMaster::isCampaign, &OtherMenuLayer::openCampaigns },
    { &OtherMenuMaster::isInquiry, &OtherMenuLayer::requestUnfinishedOrder },
    { &OtherMenuMaster::isUserMigration, &OtherMenuLayer::openMigration },
    { &OtherMenuMaster::isTop, &OtherMenuLayer::offerTitle },
    { &OtherMenuMaster::isAgeConfirm, &OtherMenuLayer::openAgeConfirmation },
    { &OtherMenuMaster::isPurchaseHistory, &OtherMenuLayer::openPurchaseHistory },
    { &OtherMenuMaster::isUserAgreement, &OtherMenuLayer::openPage<WebViewLayer::POLICIES, WebViewLayer::OTHER> },
    { &OtherMenuMaster::isLicense, &OtherMenuLayer::openPage<WebViewLayer::LICENSE, WebViewLayer::OTHER> },
    { &OtherMenuMaster::isDataRecovery, &OtherMenuLayer::openDataRecovery },
    { &OtherMenuMaster::isAccountVerity, &OtherMenuLayer::openAccountVerification },
};

Ref<OtherMenuLayer> OtherMenuLayer::create(const AssetToken& token)
{
    return create(token, OtherMenuMaster::get(WHOLE_MENU));
}

void OtherMenuLayer::getRequiredAssets(AssetNames& files)
{
    // The dialogs opened from here work with the menu's own token, so their files are requested
    // together with the menu's.
    AbsMenuLayer::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    UserNameDialog::getRequiredAssets(files);
    OptionDialog::getRequiredAssets(files);
    OtherInviteDialog::getRequiredAssets(files);
    SerialCampaignMenuLayer::getRequiredAssets(files);
    addAccountAssets(files);
    WebViewLayer::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
}

bool OtherMenuLayer::init(const AssetToken& granted, const Entry& parent)
{
    // Hidden entries are left out here, before the base is set up, so that a row's index is also
    // the index in this list.
    for (const Entry& entry : parent->getChildren()) {
        if (entry->isVisible())
            entries.push_back(entry);
    }
    if (!AbsMenuLayer::init(granted))
        return false;
    setTitleImage(TITLE);
    return true;
}

engine::Rect OtherMenuLayer::getUserNameBoundingBox() const
{
    // The index counts visible entries only: if the first child is hidden and the name change is
    // the third, its row is 1.
    const auto found = std::ranges::find_if(entries, [](const Entry& entry) { return entry->isChangeName(); });
    return getBoundingBoxByIndex(static_cast<int>(found - entries.begin()));
}

void OtherMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    const OtherMenuMaster& entry = *entries[index];
    item->setMessage(titleOf(entry));
    if (!isLocked(entry))
        return item->unlock();
    item->lock();
    // Only the name change explains why it is locked.
    if (entry.isChangeName())
        item->setLockedMessage(tableText("dialog_modal69.10"));
}

void OtherMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    MenuSound::play(MenuSound::DECIDE01);
    const Entry& entry = entries[index];
    // The scheme decides before the children do. An entry that has neither a known scheme nor
    // children only makes the sound.
    if (entry->isKorvanNativeScheme())
        openBuiltIn(*entry);
    else if (entry->isHttpScheme() || entry->isAppScheme())
        openOutside(entry);
    else if (entry->hasChildren())
        openOver(*create(token, entry));
}

// An entry that fits no row opens nothing.
void OtherMenuLayer::openBuiltIn(const OtherMenuMaster& entry)
{
    for (const BuiltIn& screen : BUILT_INS) {
        if ((entry.*screen.isMeant)())
            return (this->*screen.open)();
    }
}

void OtherMenuLayer::openOutside(const Entry& entry)
{
    const auto* links = UrlScheme::getInstance();
    if (entry->isAppScheme()) {
        // The callback copies the entry, so it doesn't depend on the reference when the player
        // answers. If the app's address can't be opened, the web address is tried instead.
        return offerOutsideLink(token, Outside::App, [=] {
            if (!links->open(entry->getUrl()))
                links->open(entry->getWebUrl());
        });
    }
    offerOutsideLink(token, Outside::Page, [=] {
        // A page may be given whole or in parts. Without a scheme the whole web address is used.
        if (entry->getScheme().empty())
            links->open(entry->getWebUrl());
        else
            links->open(entry->getScheme(), entry->getHost(), entry->getPath());
    });
}

// The dialog's type is a template argument because the table needs methods without parameters.
template <class Dialog>
void OtherMenuLayer::openDialog()
{
    Dialog::create(token)->show();
}

// The page and the referrer are fixed in the table's row as plain numbers and turned back into
// their enums here.
template <int page, int referrer>
void OtherMenuLayer::openPage()
{
    WebViewLayer::showPage(token, WebViewLayer::ContentType(page), WebViewLayer::ReferrerType(referrer));
}

void OtherMenuLayer::openInvitation()
{
    // Without a running campaign the dialog would have nothing to show, so a notice takes its
    // place.
    if (OtherInviteDialog::findCampaign())
        openDialog<OtherInviteDialog>();
    else
        CommonDialog::create(token, tableText("dialog_invite_unscheduled"))->show();
}

void OtherMenuLayer::openCampaigns()
{
    if (!SerialCampaignMenuLayer::findCampaigns().empty())
        openOver(*SerialCampaignMenuLayer::create(token));
    else
        CommonDialog::create(token, tableText("dialog_serial_campaign_unscheduled"))->show();
}

// The support's form takes along what the player has paid for and not got.
void OtherMenuLayer::requestUnfinishedOrder()
{
    // Every way out hides the cover, this one only after the form has been asked for.
    const auto onOrder = [this](const storvex::Order& order) {
        UIUtil::showInquiry(token, order.purchaseIdentifier(), order.receipt(), order.signature());
        cover.hide();
    };
    const auto onFailure = [=, this](int code, const std::string&) {
        // Having no unfinished order is the normal case and not an error. The form then opens with
        // an empty order.
        if (code == NO_UNFINISHED_ORDER)
            return onOrder({});
        CommonDialog::create(token, tableText("dialog_error_unknown_needs_retry", code))->show();
        cover.hide();
    };
    // The cover's own callback is treated as a failure with NO_ANSWER, so the player gets the
    // notice to retry and the cover goes.
    cover.show([=] { onFailure(storvex::NO_ANSWER, ""); });
    // Both callbacks use this layer, which may be gone when the answer arrives, hence whileAlive.
    storvex::Payment::getInstance()->queryUnfinishedOrder(whileAlive(this, onOrder), whileAlive(this, onFailure));
}

void OtherMenuLayer::offerTitle()
{
    // On this channel the entry logs out at once. Elsewhere the player has to confirm first.
    if (RegisterUser::getInstance()->getChannelId() == TENCENT)
        return logOutToTitle(false);
    auto question = CommonDialog::createYesNo(token, tableText("dialog_go_title"));
    question->setYesCallback(question->dismissAfter([] { logOutToTitle(); }));
    question->show();
}

void OtherMenuLayer::openDataRecovery()
{
    UIUtil::showDataRecovery(token);
}

void OtherMenuLayer::openAccountVerification()
{
    SdkJniHelper::getInstance()->antiAddictionQuery();
}

}
