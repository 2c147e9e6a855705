#pragma once

#include "game/base/Json.h"

#include <cstdint>
#include <functional>
#include <optional>
#include <set>
#include <string>
#include <vector>

namespace korvan {

// Where and how the game keeps its own files: the two data directories, encrypted strings and JSON files, and what
// comes out of the package and of archives. Failures are told by results only. Any thread may call it.
class LocalStorage {
public:
    static LocalStorage* getInstance();

    virtual ~LocalStorage() = default;

    // A path among the downloaded assets, or among the game's own data; the directory itself for an empty name.
    virtual std::string getAssetFilePath(const std::string& name) const = 0;
    virtual std::string getJsonFilePath(const std::string& name) const = 0;

    // Free bytes on the device; 0 when the host doesn't say.
    virtual int64_t getAvailableSize() = 0;

    // For what the game writes itself: the player's rows, the settings, a saved run. Downloads leave it free.
    static constexpr int64_t OWN_ROOM = 2 << 20;

    // What must be freed before the game's own writes can succeed again, with `neededBytes` more; 0 while they can.
    int64_t getShortage(int64_t neededBytes = 0);

    // Keeps a written file out of device backups, on platforms that do so file by file.
    virtual void disableBackup([[maybe_unused]] const std::string& path) const {}

    // Copies a file of the application package; an empty source directory is the package's root.
    bool copyResource(
        const std::string& sourceDirectory, const std::string& fileName, const std::string& destinationDirectory);

    // The bytes of a file of the package ("preload/...") or of the device.
    std::optional<std::string> getResourcesFileData(const std::string& path);

    // The table in a packed master-data file; empty when the file is missing or damaged.
    std::vector<uint8_t> loadPackedMasterdata(const std::string& path);

    // Extracts an entry to `destinationDirectory + entryName`. A missing or damaged entry leaves no file. Its name is
    // on the disk only once the directory has been put in place (files::replaceDirectory).
    bool copyFromZip(
        const std::string& archivePath, const std::string& entryName, const std::string& destinationDirectory);
    static std::optional<std::string> getFileDataFromZip(const std::string& archivePath, const std::string& entryName);

    // For texts, not for any bytes: decrypting stops at a zero byte and takes all pad-like bytes off the end.
    static std::string getEncryptedString(std::string_view plain);
    static std::string getDecryptedString(std::string_view encrypted);

    // Encrypted JSON files, by full path or by name in the JSON directory. A failed write leaves the old file. Only
    // objects and arrays read back.
    static bool writeJsonToPath(const json_t* value, const std::string& path);
    static bool writeJsonToFile(const json_t* value, const std::string& name);
    static JsonPtr newJsonFromPath(const std::string& path);
    static JsonPtr newJsonFromFile(const std::string& name);

    // The same on the global queue, answering on the main queue. False when there is nothing to do.
    static bool writeJsonToPathAsync(JsonPtr value, const std::string& path, std::function<void(bool)> onWritten);
    static bool writeJsonToFileAsync(JsonPtr value, const std::string& name, std::function<void(bool)> onWritten);
    static bool newJsonFromPathAsync(const std::string& path, std::function<void(JsonPtr)> onRead);
    static bool newJsonFromFileAsync(const std::string& name, std::function<void(JsonPtr)> onRead);

    static bool exists(const std::string& path);
    static bool createDirectory(const std::string& path);
    static void removeFile(const std::string& path);

    // 0 when the directory is gone, -1 when it wasn't there or something stays, such as an entry named in `keep`.
    static int removeDirectory(const std::string& path, const std::set<std::string>& keep = {});

    // Appends the names in a directory.
    static bool lookupFileInDirectory(const std::string& path, std::vector<std::string>& names);
};

}
