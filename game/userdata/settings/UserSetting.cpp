/*
 * Carries one setting between its JSON row and memory, and leaves lookup and storage to UserData.
 */
#include "game/userdata/settings/UserSetting.h"

#include "game/base/LazyJSON.h"
#include "game/userdata/UserData.h"

namespace korvan {

UserSetting::UserSetting(json_t* row)
    : settingId(LazyJSON::getStringByPath(row, "setting_id"))
    , status(LazyJSON::getIntegerByPath(row, "status"))
{
}

std::shared_ptr<UserSetting> UserSetting::create(json_t* row)
{
    return std::make_shared<UserSetting>(row);
}

std::shared_ptr<UserSetting> UserSetting::get(const std::string& settingId)
{
    return UserData::getInstance()->getSetting(settingId);
}

bool UserSetting::save() const
{
    // The setting's id serves as the row's key, so it must be set before saving a
    // default-constructed object.
    return UserData::getInstance()->insertOrUpdateAndResize(UserData::TYPE_USER_SETTING, settingId, toJson());
}

std::shared_ptr<json_t> UserSetting::toJson() const
{
    // Uses the same field names as the constructor, so a written row can be read back.
    return json::object({ { "setting_id", settingId }, { "status", status } });
}

}
