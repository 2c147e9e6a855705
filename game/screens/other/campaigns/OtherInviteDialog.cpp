/*
 * Shows the player's invitation code and passes it on by clipboard, message or mail. The open
 * campaign, looked up once in init, supplies the message and the mail title; without one, the bare
 * code is shared. The four buttons run through one table, and the three that send take their text
 * from getShareText. The long button opens OtherInviteInputDialog for a friend's code.
 */
#include "game/screens/other/campaigns/OtherInviteDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/Clipboard.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/InviteCampaignMaster.h"
#include "game/platform/links/SocialConnecter.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/other/campaigns/OtherInviteInputDialog.h"
#include "game/screens/other/campaigns/findOpen.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/setOptionalVisible.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { MESSAGE = 3, CODE = 8, COPY = 15, LINE = 16, TWITTER = 17, UNUSED_FIRST = 18, UNUSED_LAST = 21, MAIL = 22 };
}

void OtherInviteDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    OtherInviteInputDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal24);
}

std::shared_ptr<InviteCampaignMaster> OtherInviteDialog::findCampaign()
{
    const auto open = findOpen<InviteCampaignMaster>();
    return open.empty() ? nullptr : open.front();
}

bool OtherInviteDialog::init(const AssetToken& assets)
{
    // Looked up before the base init, so that the campaign is there should that already build the
    // content.
    campaign = findCampaign();
    if (!AbsDialog::init(assets, DIALOG_TYPE_LONG_GRAY))
        return false;
    setOkCallback(dismissAfter([assets] { OtherInviteInputDialog::create(assets)->show(); }));
    getLongGrayLabel()->setString(tableText("dialog_modal24.1"));

    const bool canBeInvited = !UserData::getInstance()->isInvited();
    // The button and its label are separate nodes and have to be hidden together.
    getLongGrayButton()->setVisible(canBeInvited);
    getLongGrayLabel()->setVisible(canBeInvited);
    return true;
}

Ref<Node> OtherInviteDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, Resources::Layout::Modal24);
    for (int tag = UNUSED_FIRST; tag <= UNUSED_LAST; ++tag)
        setOptionalVisible(*layout, { tag }, false);
    // Without a campaign the layout keeps the text it came with.
    if (campaign)
        layout->write(MESSAGE, campaign->getMessage());
    layout->write(CODE, UserData::getInstance()->getInviteCode());

    const std::pair<Tag, void (OtherInviteDialog::*)()> BUTTONS[] = {
        { COPY, &OtherInviteDialog::onCopyPressed },
        { LINE, &OtherInviteDialog::onLinePressed },
        { TWITTER, &OtherInviteDialog::onTwitterPressed },
        { MAIL, &OtherInviteDialog::onMailPressed },
    };
    for (auto [tag, onPressed] : BUTTONS) {
        layout->onTap(tag, [this, onPressed] {
            MenuSound::play(MenuSound::DECIDE01);
            (this->*onPressed)();
        });
    }
    return layout;
}

std::string OtherInviteDialog::getShareText() const
{
    // Message and code are joined with nothing between them: "Join: " and "AB12" give "Join:
    // AB12", so the space has to come from the message.
    return (campaign ? campaign->getInviteMessage() : "") + UserData::getInstance()->getInviteCode();
}

void OtherInviteDialog::onCopyPressed()
{
    // The bare code, since OtherInviteInputDialog refuses a text with spaces or signs in it.
    Clipboard::copy(UserData::getInstance()->getInviteCode());
    CommonDialog::create(token, tableText("friend_copied_invite_code"))->show();
}

void OtherInviteDialog::onLinePressed()
{
    SocialConnecter::sendLine(getShareText());
}

void OtherInviteDialog::onTwitterPressed()
{
    SocialConnecter::sendTwitter(getShareText());
}

void OtherInviteDialog::onMailPressed()
{
    SocialConnecter::sendMail(campaign ? campaign->getInviteTitle() : "", getShareText());
}

}
