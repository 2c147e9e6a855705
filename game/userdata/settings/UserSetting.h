#pragma once

#include <jansson.h>

#include <memory>
#include <string>

namespace korvan {

// One setting of the player's account, kept by the server; the device's own are in UserSettings.
// It is a copy of its row: changes reach the row with `save`.
class UserSetting {
public:
    UserSetting() = default;
    explicit UserSetting(json_t* row);

    static std::shared_ptr<UserSetting> create(json_t* row);
    // Null when the player has no such row.
    static std::shared_ptr<UserSetting> get(const std::string& settingId);

    std::string getSettingId() const { return settingId; }
    void setSettingId(const std::string& id) { settingId = id; }
    int getStatus() const { return status; }
    void setStatus(int value) { status = value; }

    bool save() const;
    std::shared_ptr<json_t> toJson() const;

private:
    std::string settingId;
    int status = 0;
};

}
