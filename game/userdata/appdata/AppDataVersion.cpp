/*
 * Keeps versions as texts in `AppData`, the numeric ones in decimal form, and compares the
 * announced master data version with the held one. The getters read the copy in memory, so a value
 * whose setter answered false is still seen during this run. A stored 0 looks the same as an
 * absent number.
 */
#include "game/userdata/appdata/AppDataVersion.h"

#include "game/base/leadingNumber.h"
#include "game/userdata/appdata/AppData.h"

namespace korvan {

namespace {
long long getNumber(const char* key)
{
    return leadingNumber<long long>(AppData::getInstance()->get(key));
}

bool setNumber(const char* key, long long number)
{
    return AppData::getInstance()->put(key, std::to_string(number));
}
}

long long AppDataVersion::getMasterDataVersion()
{
    return getNumber(KEY_MASTER_DATA);
}

bool AppDataVersion::setMasterDataVersion(long long version)
{
    return setNumber(KEY_MASTER_DATA, version);
}

long long AppDataVersion::getAssetDataVersion()
{
    return getNumber(KEY_ASSET_DATA);
}

bool AppDataVersion::setAssetDataVersion(long long version)
{
    return setNumber(KEY_ASSET_DATA, version);
}

std::string AppDataVersion::getAutoAssetDataVersion()
{
    return AppData::getInstance()->get(KEY_AUTO_ASSET_DATA);
}

bool AppDataVersion::setAutoAssetDataVersion(const std::string& version)
{
    return AppData::getInstance()->put(KEY_AUTO_ASSET_DATA, version);
}

long long AppDataVersion::getResponseMasterDataVersion()
{
    return getNumber(KEY_RESPONSE_MASTER_DATA);
}

bool AppDataVersion::setResponseMasterDataVersion(long long version)
{
    return setNumber(KEY_RESPONSE_MASTER_DATA, version);
}

bool AppDataVersion::isMasterDataOutdated()
{
    const long long announced = getResponseMasterDataVersion();
    // Any difference counts, not just a higher number: 5 announced with 7 held is outdated, and so
    // is 5 with none held. With 0 announced there is nothing to compare, so the answer is false.
    return announced != 0 && announced != getMasterDataVersion();
}

std::string AppDataVersion::getRequiredClientVersion()
{
    return AppData::getInstance()->get(KEY_REQUIRED_CLIENT_VERSION);
}

bool AppDataVersion::setRequiredClientVersion(const std::string& version)
{
    return AppData::getInstance()->put(KEY_REQUIRED_CLIENT_VERSION, version);
}

}
