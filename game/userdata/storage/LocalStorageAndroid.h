#pragma once

#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

// The local storage of a device whose host activity names the directories.
class LocalStorageAndroid : public LocalStorage {
public:
    // Asks the host for both directories. Start-up calls it before anything is stored and before other threads run.
    static void setupLocalStorage();

    std::string getAssetFilePath(const std::string& name) const override;
    std::string getJsonFilePath(const std::string& name) const override;
    int64_t getAvailableSize() override;

private:
    static inline std::string _AssetDataDirectory;
    static inline std::string _JsonDirectory;
};

}
