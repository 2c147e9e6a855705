/*
 * Words a lack of room in megabytes, and lets a shortage that LocalStorage reports take the place
 * of the caller's failure text.
 */
#include "game/app/loading/describeStorageShortage.h"

#include "game/base/StringResource.h"
#include "game/userdata/storage/LocalStorage.h"

#include <algorithm>

namespace korvan {

namespace {
constexpr float BYTES_PER_MEGABYTE = 1 << 20;
constexpr float LEAST_MEGABYTES_SHOWN = 0.01f;
}

std::string describeStorageShortage(int64_t missingBytes)
{
    // 5242880 bytes become 5; 1000 bytes, about 0.001, are raised to 0.01.
    const float megabytes = std::max(static_cast<float>(missingBytes) / BYTES_PER_MEGABYTE, LEAST_MEGABYTES_SHOWN);
    return tableText("dialog_error_asset_storage", megabytes);
}

std::string getFailureText(const std::string& textKey, int64_t neededBytes)
{
    const int64_t shortage = LocalStorage::getInstance()->getShortage(neededBytes);
    return shortage > 0 ? describeStorageShortage(shortage) : tableText(textKey);
}

}
