#include "game/title/steps/StateUpdateUserData.h"

#include "engine/dispatch/Queue.h"
#include "game/base/LazyJSON.h"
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

#include <charconv>

namespace korvan {

namespace {

constexpr char GAME_SERVER_NAME[] = "国服1";

// The answer only names the rows that exist, so those that have gone on the server must go here first.
constexpr const char* REPLACED_TYPES[] = {
    UserData::TYPE_UNIT,
    UserData::TYPE_QUEST_BOOK,
    UserData::TYPE_UNIT_BOOK,
    UserData::TYPE_DECK,
    UserData::TYPE_FRIENDS,
    UserData::TYPE_FRIEND_REQUEST,
    UserData::TYPE_SUPPORTER,
    UserData::TYPE_SUPPORTED_USER,
    UserData::TYPE_MAIL,
    UserData::TYPE_GACHA_TICKET,
    UserData::TYPE_QUEST_DIFFICULTY_ACHIEVEMENT,
    UserData::TYPE_LOTTERY_COUNT,
    UserData::TYPE_SCRATCH,
    UserData::TYPE_SCRATCH_LOTTERY_COUNT,
    UserData::TYPE_DEATH_PARTY_STATUS,
    UserData::TYPE_DEATH_PARTY_CURRENT,
    UserData::TYPE_UNLOCK_SECTION,
    UserData::TYPE_KIOKU,
    UserData::TYPE_CLEAR_TIME_RANKING,
    UserData::TYPE_QUEST_DECK_LIST,
    UserData::TYPE_MONTHLY_TICKET,
    UserData::TYPE_ARTIFACT,
    UserData::TYPE_QUEST_OPEN_KEY,
    UserData::TYPE_ARTIFACT_BOOK,
    UserData::TYPE_UNIT_NOVEL_BOOK,
    UserData::TYPE_BIKE_SHOP_ITEM,
    UserData::TYPE_BIKE_SHOP_COUNT,
    UserData::TYPE_BIKE_BOX,
    UserData::TYPE_BIKE_SKIN_BOOK,
    UserData::TYPE_BIKE_MAIN_PARTS_BOX,
    UserData::TYPE_BIKE_SUB_PARTS_BOX,
    UserData::TYPE_MULTI_QUEST_ASSIST_BONUS,
    UserData::TYPE_EVENT_POINT,
    UserData::TYPE_QUEST_DECK_MULTI_LIST,
    UserData::TYPE_HOME_ORDER_GROUP,
    UserData::TYPE_HOME_ORDER,
    UserData::TYPE_MATERIAL_UNIT,
    UserData::TYPE_RENTAL_UNIT,
    UserData::TYPE_RAID_SHOP_ITEM,
    UserData::TYPE_RAID_POINT,
    UserData::TYPE_RAID_INCUBATOR,
    UserData::TYPE_RAID_ITEM,
    UserData::TYPE_RAID_COST,
    UserData::TYPE_RAID_EVENT,
    UserData::TYPE_RAID_BATTLE,
    UserData::TYPE_RAID_RESCUE,
    UserData::TYPE_RAID_FINISHED,
    UserData::TYPE_RAID_STORY_BOOK,
    UserData::TYPE_RAID_BATTLE_COUNT,
    UserData::TYPE_RAID_INCUBATOR_EARN_COUNT,
};

void dropExpiredRankings()
{
    const long now = Time::getInstance()->getCurrentTime();
    if (now < UserSettings::getLastDropRankingDataAt() + UserSettings::DEFAULT_EXPIRE_CACHE_RANKING_DATA)
        return;

    UserData::getInstance()->dropAllRankingData(RankingUtil::getAllRankingIds());
    UserSettings::setLastDropRankingDataAt(now);
}

// An objection without a readable code still is one, with the code 0.
std::vector<GameServerError> readVersionCheck(const json_t* answer)
{
    const json_t* check = json_object_get(answer, "version_check");
    if (!check || json_is_null(check))
        return {};

    GameServerError error{ .message = LazyJSON::getStringByPath(check, "message") };
    const std::string digits = LazyJSON::getStringByPath(check, "code");
    std::from_chars(digits.data(), digits.data() + digits.size(), error.code);
    return { error };
}

void finish(const JsonPtr& answer, const StateUpdateUserData::OnResult& onResult)
{
    KeywordsList::UpdateKeywordsList();
    LocalNotificationUtil::getInstance()->updateStaminaNotification();
    UserSettings::setLastFriendUpdatedAt(Time::getInstance()->getCurrentTime());
    UserData::getInstance()->setDeleted(false);

    auto prohibitedQuestIds = LazyJSON::getStringVectorByPath(answer.get(), "prohibited_quest_id_list");
    std::erase(prohibitedQuestIds, "");
    onResult(readVersionCheck(answer.get()), prohibitedQuestIds);
}

}

bool StateUpdateUserData::update(OnResult onResult, std::function<void()> onFailure)
{
    UserData* userData = UserData::getInstance();
    for (const char* type : REPLACED_TYPES)
        userData->deleteByType(type);
    dropExpiredRankings();
    userData->setDeleted(true);

    GameServerRequest request("user_data");
    request.setForceBlankSignature();
    request.send();

    if (request.isSuccess())
        engine::mainQueue().async([answer = request.getResponse(), onResult] { finish(answer, onResult); });
    else
        engine::mainQueue().async(std::move(onFailure));
    return request.isSuccess();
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
    role.submitState = RoleParams::LOGGED_IN;
    SdkJniHelper::getInstance()->submitRoleData(role);
}

}
