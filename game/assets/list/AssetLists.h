#pragma once

#include "game/assets/AssetToken.h"
#include "game/assets/list/FileInfo.h"

#include <array>
#include <functional>
#include <optional>
#include <string_view>

namespace autoasset {

class Reader;

// The asset lists that are loaded, and what they say of a name on this device: its variant, its version, and the files
// that it needs. Where a file lies is for AutoAsset to know.
class AssetLists {
public:
    enum MasterType : int {
        MASTER_PRELOAD, // the list of the packaged files
        MASTER_CURRENT, // the downloaded list in force: it says which files exist, and in which version
        MASTER_NEW, // a list that waits for an upgrade
    };

    using Names = korvan::AssetNames;

    AssetLists();
    ~AssetLists();

    // Replace the list of a slot. A missing or damaged list leaves the slot empty and gives false.
    bool load(const std::string& path, MasterType type);
    bool loadFromBytes(std::string bytes, MasterType type);
    // Moves the new list into the place of the current one. False when there was none.
    bool upgrade();
    void dropDownloaded();

    const Reader* get(MasterType type) const;
    std::string getUUID(MasterType type) const;
    // The current one, or the packaged one while there is no other. Whoever names no type asks this one.
    MasterType getInForce() const { return get(MASTER_CURRENT) ? MASTER_CURRENT : MASTER_PRELOAD; }

    void addEnvironment(const std::string& name) { environments.insert(name); }
    std::string_view resolveVariant(std::string_view name) const { return resolveVariant(name, getInForce()); }
    std::string_view resolveVariant(std::string_view name, MasterType type) const;

    std::optional<FileInfo> findInfo(std::string_view name) const { return findInfo(name, getInForce()); }
    std::optional<FileInfo> findInfo(std::string_view name, MasterType type) const;
    // That of a file that isn't listed is blank.
    FileInfo getInfo(std::string_view name) const { return findInfo(name).value_or(FileInfo()); }
    bool hasFile(std::string_view name) const { return findInfo(resolveVariant(name)).has_value(); }

    // The variant of each name and everything that it needs. Names that aren't listed are left out, with a warning.
    Names collectFiles(const Names& names) const;
    void addWithRelatedFiles(std::string_view name, Names& files) const;
    void enumerateRelatedFiles(
        std::string_view name, const std::function<void(const std::string&, FileType)>& visit) const;

private:
    bool put(std::unique_ptr<Reader> list, MasterType type);

    std::set<std::string, std::less<>> environments;
    std::array<std::unique_ptr<Reader>, MASTER_NEW + 1> lists;
};

}
