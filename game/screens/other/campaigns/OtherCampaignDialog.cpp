/*
 * Sends the typed code to the server along with the campaign's id, and reports the result in a
 * second dialog. setCampaign must come first, as the request reads that id. An empty code repeats
 * the prompt and leaves this dialog open; a success or a refused code closes it.
 */
#include "game/screens/other/campaigns/OtherCampaignDialog.h"

#include "game/base/StringResource.h"
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"

namespace korvan {

namespace {
constexpr int LONGEST_CODE = 25;
constexpr int ALREADY_USED = 10490101;
}

void OtherCampaignDialog::setCampaign(const Campaign& newCampaign)
{
    campaign = newCampaign;
    title->setString(campaign->getTitle());
}

void OtherCampaignDialog::ask()
{
    askForCode("", tableText("dialog_campaign_message"), LONGEST_CODE);
}

void OtherCampaignDialog::onOkClicked()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto say = [assets = token](const char* key) { CommonDialog::create(assets, tableText(key))->show(); };
    const std::string code = getCode();
    if (code.empty())
        return say("dialog_campaign_message");

    auto request = std::make_shared<GameServerRequest>("exchange_serial_code");
    request->addParam("serial_code", code);
    request->addParam("serial_campaign_master_id", campaign->getID());
    // The callbacks hold a reference to the dialog, which keeps it alive until the answer has been
    // dealt with.
    const auto onSuccess = [=, self = engine::Ref(this)](GameServerRequest&) {
        CommonDialog::createWithTitle(self->token, "", tableText("dialog_campaign_success"))->show();
        self->dismiss();
    };
    const auto onFailure = [=, self = engine::Ref(this)](GameServerRequest& failed) {
        // A failure without errors has no front to read, so that test stands first. Errors that
        // are not about this code go to the request's own handling, and the dialog closes when
        // that calls back.
        if (failed.getErrors().empty() || failed.getErrors().front().isAboutAnyCall())
            return failed.handleErrors([=](bool) { self->dismiss(); });
        const bool isUsed = failed.getErrors().front().getCode() == ALREADY_USED;
        say(isUsed ? "dialog_campaign_already_gained" : "dialog_campaign_invalid");
        self->dismiss();
    };
    LoadingLayer::send(request, onSuccess, onFailure);
}

}
