/*
 * Stores developer settings as text in the app data, each under its own key, and reads some of
 * them back. The setters write a flag as "true" or "false" and a number in decimal. The flag
 * getters return constants without looking at the store, while the debug time, the proxy's host
 * and port and the remote path are read from it at each call. The shared instance has no fields of
 * its own, so whatever is kept lies in AppData.
 */
#pragma once

#include "game/base/leadingNumber.h"
#include "game/userdata/appdata/AppData.h"

namespace korvan {

// Developer switches, kept in the app data. The switches that the game consults are fixed in this build, so storing
// another value changes nothing.
class DebugParameter {
public:
    // This key holds the on/off flag, the next one the time itself. Changing a key's text would
    // cut the game off from values already stored under the old one.
    static constexpr char KEY_DEBUG_TIME[] = "debug_time";
    static constexpr char KEY_DEBUG_TIME_VALUE[] = "debug_time_value";
    static constexpr char KEY_DEBUG_FRIEND_FORCIBLY[] = "debug_to_become_friend_forcibly";
    static constexpr char KEY_USE_HTTP_PROXY[] = "use_http_proxy";
    static constexpr char KEY_HTTP_PROXY_HOST[] = "http_proxy_host";
    static constexpr char KEY_HTTP_PROXY_PORT[] = "http_proxy_port";
    static constexpr char KEY_FREEZE_DEBUG_TIME[] = "freeze_debug_time";
    static constexpr char KEY_CHECK_UNIT_COUNT[] = "check_unit_count";
    static constexpr char KEY_CAN_SELECT_TRAINING_MODE_ALL[] = "can_select_training_mode_all";
    static constexpr char KEY_REMOTE_MASTER_DATA_PATH[] = "remote_master_data_path";
    static constexpr char KEY_REPLACE_MASTER_DATA[] = "replace_master_data";

    static DebugParameter* getInstance()
    {
        // Built on the first call, and only once even if several threads arrive together.
        static DebugParameter instance;
        return &instance;
    }

    bool getDebugTimeEnabled() const { return false; }
    bool getDebugFriendForcibly() const { return false; }
    bool getUseHttpProxy() const { return false; }
    bool isFreezeDebugTime() const { return false; }
    // The one switch that is fixed to true, so the check stays on even after
    // setCheckUnitCount(false).
    bool isCheckUnitCount() const { return true; }
    bool canSelectTrainingModeAll() const { return false; }
    bool isReplaceMasrerData() const { return false; }

    long getDebugTime() const { return number(KEY_DEBUG_TIME_VALUE); }
    std::string getHttpProxyHost() const { return text(KEY_HTTP_PROXY_HOST); }
    // The port makes its way through text: 8080 is stored as "8080" and parsed back into a number
    // here.
    unsigned getHttpProxyPort() const { return static_cast<unsigned>(number(KEY_HTTP_PROXY_PORT)); }
    std::string getRemoteMasterDataPath() const { return text(KEY_REMOTE_MASTER_DATA_PATH); }

    void setDebugTimeEnabled(bool isOn) { putFlag(KEY_DEBUG_TIME, isOn); }
    void setDebugTime(long time) { put(KEY_DEBUG_TIME_VALUE, std::to_string(time)); }
    void setDebugFriendForcibly(bool isOn) { putFlag(KEY_DEBUG_FRIEND_FORCIBLY, isOn); }
    void setUseHttpProxy(bool isOn) { putFlag(KEY_USE_HTTP_PROXY, isOn); }
    void setHttpProxyHost(const std::string& host) { put(KEY_HTTP_PROXY_HOST, host); }
    void setHttpProxyPort(unsigned port) { put(KEY_HTTP_PROXY_PORT, std::to_string(port)); }
    void setFreezeDebugTime(bool isOn) { putFlag(KEY_FREEZE_DEBUG_TIME, isOn); }
    void setCheckUnitCount(bool isOn) { putFlag(KEY_CHECK_UNIT_COUNT, isOn); }
    void setCanSelectTrainingModeAll(bool isOn) { putFlag(KEY_CAN_SELECT_TRAINING_MODE_ALL, isOn); }
    void setRemoteMasterDataPath(const std::string& path) { put(KEY_REMOTE_MASTER_DATA_PATH, path); }
    void setReplaceMasterData(bool isOn) { putFlag(KEY_REPLACE_MASTER_DATA, isOn); }

private:
    static std::string text(const char* key) { return AppData::getInstance()->get(key); }
    static long number(const char* key) { return leadingNumber<long>(text(key)); }
    static void put(const char* key, const std::string& value) { AppData::getInstance()->put(key, value); }
    static void putFlag(const char* key, bool isOn) { put(key, isOn ? "true" : "false"); }
};

}
