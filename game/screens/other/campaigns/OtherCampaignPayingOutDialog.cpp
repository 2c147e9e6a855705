/*
 * Fetches a code from the server, shows it for copying, and leads on to the app or web page where
 * it is used. The order matters: setCampaign fills the layout and finds the target, show sends the
 * request, and the answer writes the code before the dialog appears. The OK button then picks
 * between the installed app and a page, and hands the app its parameters if the campaign's
 * conditions are met.
 */
#include "game/screens/other/campaigns/OtherCampaignPayingOutDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/Clipboard.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/links/ExternalAppUtil.h"
#include "game/platform/links/UrlScheme.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/dialogs/offerOutsideLink.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TITLE = 1, DESCRIPTION = 3, CODE = 8, COPY = 15 };
constexpr std::initializer_list<int> CODE_GROUP = { 5, 7, CODE, 10, 11, 12, COPY };
constexpr char WEB[] = "web";
}

void OtherCampaignPayingOutDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal41);
}

bool OtherCampaignPayingOutDialog::init(const AssetToken& assets)
{
    if (!AbsDialog::init(assets, DIALOG_TYPE_LONG_GRAY))
        return false;
    getLongGrayLabel()->setString(tableText("dialog_collaboration_app_open_button"));
    return true;
}

Ref<Node> OtherCampaignPayingOutDialog::setupContent(LayoutLoader*)
{
    layout = loadLayout(token, Resources::Layout::Modal41);
    // The code's place holds the title text until setSerialCode writes over it.
    for (int tag : { TITLE, CODE })
        layout->write(tag, tableText("dialog_campaign_title"));
    layout->onTap(COPY, [this] { onCopyClicked(); });
    return layout;
}

void OtherCampaignPayingOutDialog::setCampaign(const Campaign& newCampaign)
{
    campaign = newCampaign;
    target = campaign->getCollaborationTargetSchemaMaster();
    layout->write(DESCRIPTION, campaign->getDescription());
    // Without a target there is nowhere to go, so the button and its label vanish. A target that
    // hides its code keeps the button under another text, and the nodes around the code go
    // instead.
    if (!target) {
        getLongGrayButton()->setVisible(false);
        getLongGrayLabel()->setVisible(false);
    } else if (!target->getIsVisibleRewardCode()) {
        layout->hideChildren(CODE_GROUP);
        getLongGrayLabel()->setString(tableText("dialog_collaboration_app_open_button_2"));
    }
}

void OtherCampaignPayingOutDialog::setSerialCode(const std::string& code)
{
    serialCode = code;
    layout->write(CODE, code);
}

void OtherCampaignPayingOutDialog::show(int zOrder)
{
    auto request = std::make_shared<GameServerRequest>("paying_out_serial_code");
    request->addParam("serial_campaign_master_id", campaign->getID());
    LoadingLayer::send(request, [=, self = Ref(this)](GameServerRequest& answer) {
        self->setSerialCode(LazyJSON::getStringByPath(answer.getResponse().get(), "serial_code"));
        // Named with its class, the call reaches the base version. A plain show would come back
        // here and ask the server again.
        self->AbsDialog::show(zOrder);
    });
}

void OtherCampaignPayingOutDialog::onCopyClicked()
{
    Clipboard::copy(serialCode);
    CommonDialog::create(token, tableText("dialog_collaboration_code_copy"))->show();
}

void OtherCampaignPayingOutDialog::onOkClicked()
{
    if (!target || isDismissing)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const std::string app =
        ExternalAppUtil::getInstance()->getInstalledUrlScheme(target->getGoogleScheme(), target->getGooglePackage());
    // Used when no installed app is found: a target of the web type has its own address, the
    // others lead to their store page.
    const std::string page = target->getType() == WEB ? target->getWebUrl() : target->getGoogleStoreLink();
    const std::string url = app.empty() ? page : joinParameters(app, getSchemeParameters());
    offerOutsideLink(token, app.empty() ? Outside::Page : Outside::App, whileAlive(this, [=, this] {
        UrlScheme::getInstance()->open(url);
        dismiss();
    }));
}

std::vector<std::string> OtherCampaignPayingOutDialog::getSchemeParameters() const
{
    const auto conditions = campaign->getConditionMasters();
    // No conditions count as met. Otherwise the quest conditions decide: the first one not cleared
    // ends the search, and other types are passed over without making isMet true.
    bool isMet = conditions.empty();
    for (const auto& condition : conditions) {
        if (condition->getType() != SerialCampaignConditionMaster::TYPE_QUEST_CLEAR)
            continue;
        isMet = UserData::getInstance()->isQuestCleared(condition->getValue());
        if (!isMet)
            break;
    }
    // The target must be set by now; onOkClicked turns back earlier when it is null.
    return isMet ? target->getSchemeParamters() : std::vector<std::string>();
}

std::string OtherCampaignPayingOutDialog::joinParameters(std::string url, const std::vector<std::string>& parameters)
{
    if (parameters.empty())
        return url;
    if (url.find("://") == url.npos)
        url += ":/";
    else if (url.ends_with('/'))
        url.pop_back();
    for (const std::string& parameter : parameters)
        url += "/" + parameter;
    return url;
}

}
