#pragma once

#include <string>

namespace korvan {

// The versions in the app data: 0 or "" when none is stored. A setter answers whether the disk has the value.
class AppDataVersion {
public:
    static constexpr char KEY_MASTER_DATA[] = "master_data_version";
    static constexpr char KEY_ASSET_DATA[] = "asset_data_version";
    static constexpr char KEY_AUTO_ASSET_DATA[] = "auto_asset_data_version";
    static constexpr char KEY_RESPONSE_MASTER_DATA[] = "response_master_data_version";
    static constexpr char KEY_REQUIRED_CLIENT_VERSION[] = "required_client_version";

    // What the device holds.
    static long long getMasterDataVersion();
    static bool setMasterDataVersion(long long version);
    static long long getAssetDataVersion();
    static bool setAssetDataVersion(long long version);
    static std::string getAutoAssetDataVersion();
    static bool setAutoAssetDataVersion(const std::string& version);

    // What the server said last.
    static long long getResponseMasterDataVersion();
    static bool setResponseMasterDataVersion(long long version);
    static bool isMasterDataOutdated();
    static std::string getRequiredClientVersion();
    static bool setRequiredClientVersion(const std::string& version);
};

}
