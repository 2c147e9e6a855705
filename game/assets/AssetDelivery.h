#pragma once

#include <string>
#include <string_view>

namespace korvan {

// The steps that bring the asset system up: one at launch, the others in the start-up flow.
class AssetDelivery {
public:
    // Which variants of the pictures this device gets: "pvr", "ktx" or "def", by the compressed textures that its GPU
    // reads. Takes the names of the driver's extensions, with spaces between.
    static std::string chooseTextureEnvironment(std::string_view extensions);

    // Starts the downloader, wires it to the asset system and loads the packaged list; false when that is unusable.
    // Dropping cached copies of a downloaded file (AutoAsset::setFileDownloadedCallback) is left to the application.
    static bool start(const std::string& textureEnvironment);

    // Takes the list that a master-data update has written to AssetFileUtils::getNewDefinitionPath: its UUID becomes
    // the asset version, and names the folder on the content host. False when the list is damaged.
    static bool adoptNewList();

    // Loads the current list and the record of downloads, and upgrades to a new list if one waits. After true,
    // requests can be served. A damaged list is deleted, so that the next start fetches the master data again.
    static bool loadDownloadedLists();
};

}
