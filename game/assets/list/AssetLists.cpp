/*
 * Keeps up to one list per slot and answers questions about names from them. Loads and upgrades
 * all end in `put`, which overwrites the slot even with null, so a failed load takes the previous
 * list away. Related files are gathered by resolving a name to its variant, asking the list what
 * that needs, and repeating this for each new name.
 */
#include "game/assets/list/AssetLists.h"

#include "engine/base/Log.h"
#include "game/assets/list/Reader.h"

#include <algorithm>
#include <iterator>

namespace autoasset {

AssetLists::AssetLists() = default;
AssetLists::~AssetLists() = default;

bool AssetLists::load(const std::string& path, MasterType type)
{
    return put(Reader::fromFile(path), type);
}

bool AssetLists::loadFromBytes(std::string bytes, MasterType type)
{
    return put(Reader::fromBytes(std::move(bytes)), type);
}

bool AssetLists::put(std::unique_ptr<Reader> list, MasterType type)
{
    // The cast turns a negative type into a huge number, so one comparison covers both ends.
    if (size_t(type) >= lists.size()) {
        engine::logWarning("Tried to initialize invalid master type");
        return false;
    }
    lists[type] = std::move(list);
    return get(type) != nullptr;
}

bool AssetLists::upgrade()
{
    // The move empties the waiting slot. If it was empty already, the current slot becomes empty
    // too, and the packaged list is in force again.
    return put(std::move(lists[MASTER_NEW]), MASTER_CURRENT);
}

void AssetLists::dropDownloaded()
{
    lists[MASTER_CURRENT].reset();
    lists[MASTER_NEW].reset();
}

const Reader* AssetLists::get(MasterType type) const
{
    return size_t(type) < lists.size() ? lists[type].get() : nullptr;
}

std::string AssetLists::getUUID(MasterType type) const
{
    return get(type) ? get(type)->getUUID() : "";
}

std::string_view AssetLists::resolveVariant(std::string_view name, MasterType type) const
{
    return get(type) ? get(type)->resolveEnvFile(name, environments) : name;
}

std::optional<FileInfo> AssetLists::findInfo(std::string_view name, MasterType type) const
{
    return get(type) ? get(type)->getFileInfoForFile(name) : std::nullopt;
}

AssetLists::Names AssetLists::collectFiles(const Names& names) const
{
    Names files;
    for (const std::string& name : names) {
        if (hasFile(name))
            addWithRelatedFiles(name, files);
        else if (!name.empty())
            engine::logWarning("Asset file {} cannot be found in asset master", resolveVariant(name));
    }
    return files;
}

// A related file may be named generically too, so every step resolves its variant.
void AssetLists::addWithRelatedFiles(std::string_view name, Names& files) const
{
    // `files` also marks what has been expanded: if A needs B and B needs A, the second A isn't
    // new and the walk ends. A list must be in force here; `collectFiles` knows that from
    // `hasFile`, `enumerateRelatedFiles` from its own check.
    for (std::vector pending{ name }; !pending.empty();) {
        const auto [variant, isNew] = files.emplace(resolveVariant(pending.back()));
        pending.pop_back();
        if (isNew)
            std::ranges::copy(get(getInForce())->getNeededFiles(*variant), std::back_inserter(pending));
    }
}

void AssetLists::enumerateRelatedFiles(
    std::string_view name, const std::function<void(const std::string&, FileType)>& visit) const
{
    if (name.empty() || !visit || !get(getInForce()))
        return;

    Names files;
    addWithRelatedFiles(name, files);
    for (const std::string& file : files)
        visit(file, getInfo(file).fileType);
}

}
