/*
 * Checks a friend's code on the device, then sends it to the server with the id of the open
 * campaign. A code that cannot be right costs no request; it leads to the same error notice as a
 * missing campaign, and this dialog stays open.
 */
#include "game/screens/other/campaigns/OtherInviteInputDialog.h"

#include "game/base/StringResource.h"
#include "game/master/campaigns/InviteCampaignMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/other/campaigns/OtherInviteDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

constexpr int LONGEST_CODE = 25;
constexpr char CODE_LETTERS[] = "0123456789abcdefghijklmnopqrstuvwxyzABCDEFGHIJKLMNOPQRSTUVWXYZ";

bool canBeCodeOfAnother(const std::string& code)
{
    // The last test looks for a character outside the list: "AB-12" stops at the dash and is
    // refused, as are an empty code and the player's own.
    return !code.empty() && code != UserData::getInstance()->getInviteCode()
        && code.find_first_not_of(CODE_LETTERS) == code.npos;
}

}

void OtherInviteInputDialog::ask()
{
    askForCode(tableText("dialog_modal24.1"), tableText("dialog_invite_input_message2"), LONGEST_CODE);
}

void OtherInviteInputDialog::onOkClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    // Looked up at the tap, since the campaign may have closed while the player typed.
    const auto campaign = OtherInviteDialog::findCampaign();
    const std::string code = getCode();
    if (!campaign || !canBeCodeOfAnother(code)) {
        MenuSound::play(MenuSound::CANCEL);
        return CommonDialog::create(token, tableText("dialog_invite_input_error"))->show();
    }

    auto request = std::make_shared<GameServerRequest>("invite");
    request->addParam("invite_code", code);
    request->addParam("campaign_id", campaign->getID());
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) {
        CommonDialog::create(token, tableText("dialog_invite_input_success"))->show();
        dismiss();
    }));
}

}
