/*
 * Reports installed partner apps and hands in saved serial codes, each with a request of its own.
 * The apps go together in one request, while the codes go singly: a success forgets the code and
 * starts the search for the next. isSendingCode spans that whole round trip, including the wait
 * for the settings, and must be lowered on each way out or no further code would be sent.
 */
#include "game/screens/home/arrival/CampaignNotices.h"

#include "engine/dispatch/Queue.h"
#include "game/master/campaigns/CollaborationMaster.h"
#include "game/master/campaigns/SerialCampaignMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/links/ExternalAppUtil.h"
#include "game/userdata/events/Collaboration.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

namespace {

// With these the server says that it will never take the code.
constexpr int FINAL_REFUSALS[] = { 10490101, 10490102, 10100211 };

// A second arrival must not send the code that is on its way.
bool isSendingCode = false;

// A record with a count above zero means that the campaign has been credited already. The device
// is asked last, after the checks that need just the game's own data.
bool isWorthReporting(const CollaborationMaster& campaign)
{
    const auto record = Collaboration::get(campaign.getID());
    if ((record && record->getCount() > 0) || !Schedule::canPlay(campaign.getScheduleIds()))
        return false;
    const ExternalAppUtil* apps = ExternalAppUtil::getInstance();
    return !apps->getInstalledUrlScheme(campaign.getScheme(), campaign.getGooglePackage()).empty();
}

bool hasCodeToSend(const std::shared_ptr<SerialCampaignMaster>& campaign)
{
    return !campaign->getIsVisible() && Schedule::canPlay(campaign->getScheduleIds())
        && !UserSettings::getSerialCode(campaign->getID()).empty();
}

// The phone may have handed over another one meanwhile, which stays. The settings forget a code after the frame, so the
// next one is looked for after that.
void forgetCode(const std::string& campaignId, const std::string& code, bool sendsNext)
{
    if (UserSettings::getSerialCode(campaignId) == code)
        UserSettings::removeSerialCode(campaignId);
    // isSendingCode stays raised until this runs. Lowered at once, it would let an arrival in
    // between find the same code still saved and send it twice.
    engine::mainQueue().async([sendsNext] {
        isSendingCode = false;
        if (sendsNext)
            CampaignNotices::sendSerialCodeIsSaved();
    });
}

}

void CampaignNotices::sendIfExistsCampaignData()
{
    sendAppIsInstalled();
    sendSerialCodeIsSaved();
}

void CampaignNotices::sendAppIsInstalled()
{
    std::vector<std::string> ids;
    for (const auto& campaign : CollaborationMaster::getAll()) {
        if (isWorthReporting(*campaign))
            ids.push_back(campaign->getID());
    }
    if (ids.empty())
        return;

    auto request = std::make_shared<GameServerRequest>("collaboration");
    request->addParam("collaboration_master_ids", ids);
    HttpClient::getInstance()->send(request, nullptr, nullptr);
}

void CampaignNotices::sendSerialCodeIsSaved()
{
    // Kept in a variable because found points into it.
    const auto campaigns = SerialCampaignMaster::getAll();
    const auto found = std::ranges::find_if(campaigns, hasCodeToSend);
    // The flag is raised only when a code was found, since the left side is judged first. Raised
    // after an empty search, it would block all later codes, as no answer would come to lower it.
    if (found == campaigns.end() || std::exchange(isSendingCode, true))
        return;

    const std::string id = (*found)->getID();
    auto request = std::make_shared<GameServerRequest>("exchange_serial_code");
    // Copied into both callbacks, so that forgetCode() can compare what was sent with what is
    // saved when the answer comes.
    const std::string code = UserSettings::getSerialCode(id);
    request->addParam("serial_code", code);
    request->addParam("serial_campaign_master_id", id);

    auto onFailure = [id, code](GameServerRequest& failed) {
        // A final refusal forgets the code but doesn't go on to the next one, which waits for the
        // next call. After any other failure the code stays saved and the lowered flag lets a
        // later call try again.
        if (std::ranges::any_of(FINAL_REFUSALS, [&](int refusal) { return failed.hasError(refusal); }))
            forgetCode(id, code, false);
        else
            isSendingCode = false;
    };
    HttpClient::getInstance()->send(request, [id, code](GameServerRequest&) { forgetCode(id, code, true); }, onFailure);
}

}
