/*
 * Turns a login bonus row into an object and back, with the same three keys in both directions.
 */
#include "game/userdata/bonuses/LoginBonus2.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {
constexpr char CAMPAIGN_ID[] = "login_bonus_campaign_id";
constexpr char DAY_COUNT[] = "login_day_count";
constexpr char REST_COUNT[] = "rest_login_bonus_count";
}

// Only an explicit null makes the rest count unlimited. An absent key fails json_is_null() and
// goes through the integer lookup.
LoginBonus2::LoginBonus2(json_t* row)
    : campaignId(LazyJSON::getStringByPath(row, CAMPAIGN_ID))
    , loginDayCount(LazyJSON::getIntegerByPath(row, DAY_COUNT))
    , restLoginBonusCount(
          json_is_null(json_object_get(row, REST_COUNT)) ? UNLIMITED : LazyJSON::getIntegerByPath(row, REST_COUNT))
{
}

JsonPtr LoginBonus2::toJson() const
{
    // An unlimited count is written as the largest int, not as null.
    return json::object(
        { { CAMPAIGN_ID, campaignId }, { DAY_COUNT, loginDayCount }, { REST_COUNT, restLoginBonusCount } });
}

bool LoginBonus2::saveAs(const char* rowId) const
{
    return UserData::getInstance()->saveRecord(UserData::TYPE_LOGIN_BONUS, rowId, toJson());
}

}
