/*
 * Fetches the player's full state with one blocking request and turns the outcome into one
 * callback on the main queue. Ranking data that has grown too old is dropped beforehand. After a
 * success, the keywords, the stamina notification and the friend timestamp are brought up to date
 * before the caller gets its result. The login report reads ID and level from UserData, so it
 * tells what was last stored there.
 */
#include "game/title/steps/StateUpdateUserData.h"

#include "engine/dispatch/Queue.h"
#include "game/base/LazyJSON.h"
#include "game/base/leadingNumber.h"
#include "game/master/MasterData.h"
#include "game/net/GameServerRequest.h"
#include "game/net/KeywordsList.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/notifications/LocalNotificationUtil.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/platform/sdk/TDAdTracking.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/RankingUtil.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

namespace {

constexpr char GAME_SERVER_NAME[] = "国服1";

void dropExpiredRankings()
{
    // With a last drop at 1000 and a lifetime of 100, 1099 still keeps the data and 1100 drops it.
    const long now = Time::now();
    if (now < UserSettings::getLastDropRankingDataAt() + UserSettings::DEFAULT_EXPIRE_CACHE_RANKING_DATA)
        return;

    UserData::getInstance()->dropAllRankingData(RankingUtil::getAllRankingIds());
    UserSettings::setLastDropRankingDataAt(now);
}

// An objection without a readable code still is one, with the code 0.
std::vector<GameServerError> readVersionCheck(const json_t* answer)
{
    // A missing or null check means no objection; anything else yields a list with exactly one
    // error.
    const json_t* check = json_object_get(answer, "version_check");
    if (!check || json_is_null(check))
        return {};

    return { { leadingNumber(LazyJSON::getStringByPath(check, "code")), LazyJSON::getStringByPath(check, "message") } };
}

void finish(const JsonPtr& answer, const StateUpdateUserData::OnResult& onResult)
{
    KeywordsList::UpdateKeywordsList();
    LocalNotificationUtil::getInstance()->updateStaminaNotification();
    UserSettings::setLastFriendUpdatedAt(Time::now());

    auto prohibitedQuestIds = LazyJSON::getStringVectorByPath(answer.get(), "prohibited_quest_id_list");
    // Empty entries name no quest: "12", "", "15" becomes "12", "15".
    std::erase(prohibitedQuestIds, "");
    onResult(readVersionCheck(answer.get()), prohibitedQuestIds);
}

}

bool StateUpdateUserData::update(OnResult onResult, OnFailure onFailure)
{
    dropExpiredRankings();

    const auto request = std::make_shared<GameServerRequest>("user_data");
    request->setForceBlankSignature();
    request->setOnlyReads();
    // The flag stands only while send blocks, and is taken back after a failure too, before either
    // callback is queued.
    UserData::getInstance()->setDeleted(true);
    request->send();
    UserData::getInstance()->setDeleted(false);

    // The shared pointer keeps the request alive for the callback, which may run after this method
    // has returned.
    engine::mainQueue().async([request, onResult = std::move(onResult), onFailure = std::move(onFailure)] {
        if (request->isSuccess())
            finish(request->getResponse(), onResult);
        else
            onFailure(*request);
    });
    return request->isSuccess();
}

void StateUpdateUserData::reportLogin()
{
    const UserData* userData = UserData::getInstance();
    TDCCAccount::setAccount(userData->getID());
    TDCCAccount::setAccountType(TDCCAccount::ANONYMOUS);
    TDCCAccount::setLevel(static_cast<int>(userData->getLevel()));
    TDCCAccount::setGameServer(GAME_SERVER_NAME);
    TDAdTracking::getInstance()->Login(userData->getID());

    RoleParams role;
    RegisterUser::getInstance()->GetRoleParams(&role);
    // Set after GetRoleParams, so that filling in the role can't overwrite it.
    role.submitState = RoleParams::LOGGED_IN;
    SdkJniHelper::getInstance()->submitRoleData(role);
}

}
