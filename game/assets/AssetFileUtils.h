#pragma once

#include "engine/base/Ref.h"
#include "game/assets/AssetToken.h"

#include <functional>

namespace engine {
class Sprite;
}

namespace korvan {

// What stands between the screens and the asset system: getting a token, sprites through a token, and the places
// where downloaded assets live.
class AssetFileUtils {
public:
    static constexpr char SHEET_ENDING[] = ".plist";

    // Calls back once, with a token, when every file is on the device: at once if they all are, else after a download
    // under a progress layer. Failures are shown and retried, never reported; and once the player has been led to the
    // title, nothing follows. `withoutLayerAssets` builds that layer from packaged files alone. It draws, so it is
    // defined in game/app.
    static void prepareAssets(const AssetNames& files, const std::function<void(AssetToken)>& callback,
        bool withoutLayerAssets = false, bool withLoadingLayer = true);
    // For an open screen that is to show more than it named as it opened: calls back once its token grants these too.
    static void prepareMore(const AssetToken& token, const AssetNames& files, const std::function<void()>& callback);

    // The files' variants and all that they need.
    static AssetNames expandAssetFiles(const AssetNames& files);

    // The name to request for a texture: that of its sheet ("x.png.plist") where the list has one.
    static std::string resolveCompressedTexturePath(const std::string& path, bool* found = nullptr);
    // A texture as a sprite, whether it is delivered plain or as a sheet. Empty, never null, when it is missing.
    static engine::Ref<engine::Sprite> getSprite(const AssetToken& token, const std::string& path);
    // The frame "c.png" of the sheet "a/b/c.png.plist".
    static engine::Ref<engine::Sprite> getBackgroundSprite(const AssetToken& token, const std::string& path);

    // Loads the text table from a local path. On failure the old table stays.
    static bool initializeStringResource(const std::string& path);

    static std::string getAssetBasePath();
    static std::string getAutoAssetFilePath() { return getAssetBasePath() + "files/"; }
    static std::string getCurrentDefinitionPath() { return getAssetBasePath() + "asset_master.bin"; }
    static std::string getNewDefinitionPath() { return getAssetBasePath() + "asset_master_new.bin"; }
    static std::string getLocalStatePath() { return getAssetBasePath() + "localstate.bin"; }
    // The content host's folder for the stored asset version; "" while there is none.
    static std::string getBaseAssetUrl();

    static bool deleteFile(const std::string& path);
    static bool deleteDirectory(const std::string& path);
    static bool copyFile(const std::string& source, const std::string& target);
    // Makes the target's folder first; a target without a folder is refused.
    static bool moveFile(const std::string& source, const std::string& target);
    static bool createDirectory(const std::string& path);

    // The battle keeps the line to itself: while paused, only what the player waits for is fetched.
    static void pauseAssetDownload();
    static void resumeAssetDownload();
    static void setPauseAssetDownloadCallback(std::function<void()> callback);
    static void setResumeAssetDownloadCallback(std::function<void()> callback);
};

}
