/*
 * Opens an asset list by checking its whole structure, then answers look-ups straight from the
 * bytes. Opening goes from the header to the strings, then to the sorted keys, and last to the
 * lists and records that they point at. Each look-up finds a key's position in a `NameIndex` and
 * uses that number to pick the entry in the section's vector. The strings and indexes are views
 * into `bytes`, so these must not change once the strings are read.
 */
#include "game/assets/list/Reader.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

#include <algorithm>
#include <cstring>

namespace autoasset {

using namespace format;

namespace {

// The limit also keeps a length within the 16 bits that `NameIndex` has for it.
constexpr size_t LONGEST_NAME = 4095;

// Names end up in paths that are written and deleted, and in the lines of the local state.
bool staysInItsFolder(std::string_view name)
{
    if (name.starts_with('/') || name.find('\n') != name.npos)
        return false;
    // Only whole ".." steps are refused: "a/../b" and "a/.." fail, while "a..b" passes.
    return name != ".." && !name.starts_with("../") && !name.ends_with("/..") && name.find("/../") == name.npos;
}

// The UUID names a folder on the content host.
bool isUsableUUID(const Header& header)
{
    // The search for the NUL must come first, because turning the array into a view reads on until
    // it finds one. The 37 bytes thus hold at most 36 characters.
    return std::memchr(header.uuid, '\0', sizeof header.uuid) && staysInItsFolder(header.uuid);
}

}

Reader::Reader(std::string bytes)
    : bytes(std::move(bytes))
{
}

// Nothing in a list needs to be aligned, so items are copied out.
template <class Item>
Item Reader::itemAt(uint64_t offset, size_t index) const
{
    // Nothing is checked against the end of `bytes` here; callers pass only places that `holds`
    // has approved, now or when the list was opened.
    Item item;
    std::memcpy(&item, bytes.data() + offset + index * sizeof(Item), sizeof(Item));
    return item;
}

std::unique_ptr<Reader> Reader::fromFile(const std::string& path)
{
    if (auto bytes = engine::files::read(path))
        return fromBytes(std::move(*bytes));

    engine::logWarning("Failed to open asset master file");
    return nullptr;
}

std::unique_ptr<Reader> Reader::fromBytes(std::string bytes)
{
    std::unique_ptr<Reader> list(new Reader(std::move(bytes)));
    const Header& header = list->header;
    // The order matters, and `&&` stops at the first failure: sections are known only after the
    // header, ids can be judged only after the strings, and the last three checks read vectors
    // whose bounds `indexKeys` has checked. `header` is a reference, so it shows what `readHeader`
    // stores.
    const bool isSound = list->readHeader() && list->readStrings()
        && list->indexKeys<ListEntry>(header.relatedFiles, list->filesWithRelatives)
        && list->indexKeys<ListEntry>(header.envFiles, list->filesWithVariants)
        && list->indexKeys<FileEntry>(header.assetFiles, list->files) && list->areListsSound(header.relatedFiles, 1)
        && list->areListsSound(header.envFiles, sizeof(Variant) / sizeof(uint32_t)) && list->areRecordsSound();
    if (isSound)
        return list;

    engine::logWarning("Failed to read asset master file");
    return nullptr;
}

bool Reader::readHeader()
{
    if (!holds(0, sizeof(Header)))
        return false;
    header = itemAt<Header>(0);
    return std::ranges::equal(header.magic, MAGIC) && isUsableUUID(header);
}

bool Reader::readStrings()
{
    const Section& section = header.strings;
    if (!holds(section.vectorOffset, section.listSize * sizeof(uint32_t)))
        return false;

    strings.reserve(section.listSize);
    for (size_t id = 0; id < section.listSize; ++id) {
        // Widened before the addition, since two 32-bit offsets could wrap around: 4,294,967,295 +
        // 2 would become 1 and seem to lie inside.
        const uint64_t start = uint64_t(section.bodyOffset) + itemAt<uint32_t>(section.vectorOffset, id);
        if (!holds(start, 1))
            return false;
        // One byte more than the longest name leaves room for its NUL, so 4,095 characters pass
        // and 4,096 fail. The check above keeps `substr` from throwing on a start beyond the end.
        const std::string_view rest = std::string_view(bytes).substr(start, LONGEST_NAME + 1);
        const size_t length = rest.find('\0');
        if (length == rest.npos || !staysInItsFolder(rest.substr(0, length)))
            return false;
        strings.push_back(rest.substr(0, length));
    }
    return true;
}

template <class Entry>
bool Reader::indexKeys(const Section& section, NameIndex& index) const
{
    if (!holds(section.vectorOffset, section.listSize * sizeof(Entry)))
        return false;

    std::vector<std::string_view> keys;
    keys.reserve(section.listSize);
    for (size_t position = 0; position < section.listSize; ++position) {
        const uint32_t id = itemAt<Entry>(section.vectorOffset, position).key;
        // Keys must rise strictly, so a duplicate damages the list as much as a wrong order does.
        // `NameIndex` needs distinct names, and `enumerateDiffs` needs sorted ones.
        if (id >= strings.size() || (!keys.empty() && keys.back() >= strings[id]))
            return false;
        keys.push_back(strings[id]);
    }
    index = NameIndex(std::move(keys));
    return true;
}

bool Reader::areListsSound(const Section& section, size_t idsPerItem) const
{
    for (size_t position = 0; position < section.listSize; ++position) {
        const auto entry = itemAt<ListEntry>(section.vectorOffset, position);
        const uint64_t start = uint64_t(section.bodyOffset) + entry.listOffset;
        // A variant is two ids, environment and path, so three variants are checked as six ids in
        // a row.
        const size_t idCount = entry.listCount * idsPerItem;
        if (!holds(start, idCount * sizeof(uint32_t)))
            return false;
        for (size_t index = 0; index < idCount; ++index) {
            if (itemAt<uint32_t>(start, index) >= strings.size())
                return false;
        }
    }
    return true;
}

bool Reader::areRecordsSound() const
{
    const Section& section = header.assetFiles;
    for (size_t position = 0; position < section.listSize; ++position) {
        const auto entry = itemAt<FileEntry>(section.vectorOffset, position);
        if (!holds(uint64_t(section.bodyOffset) + entry.infoOffset, sizeof(FileRecord)))
            return false;
    }
    return true;
}

FileInfo Reader::fileInfoAt(size_t position) const
{
    const auto entry = itemAt<FileEntry>(header.assetFiles.vectorOffset, position);
    const auto record = itemAt<FileRecord>(uint64_t(header.assetFiles.bodyOffset) + entry.infoOffset);
    // A type number that the enum doesn't name is passed on unchanged.
    return { record.size, record.crc32, FileType(record.fileType), record.localLock != 0 };
}

template <class Item>
std::vector<Item> Reader::listOf(std::string_view name, const Section& section, const NameIndex& index) const
{
    const auto position = index.find(name);
    // An empty text can be a key, as it passes the checks on opening, so the empty name is turned
    // away separately.
    if (!position || name.empty())
        return {};

    const auto entry = itemAt<ListEntry>(section.vectorOffset, *position);
    std::vector<Item> items(entry.listCount);
    for (size_t item = 0; item < items.size(); ++item)
        items[item] = itemAt<Item>(uint64_t(section.bodyOffset) + entry.listOffset, item);
    return items;
}

std::optional<FileInfo> Reader::getFileInfoForFile(std::string_view name) const
{
    const auto position = files.find(name);
    if (!position || name.empty())
        return std::nullopt;
    return fileInfoAt(*position);
}

std::vector<std::string_view> Reader::getNeededFiles(std::string_view name) const
{
    std::vector<std::string_view> needed;
    for (uint32_t id : listOf<uint32_t>(name, header.relatedFiles, filesWithRelatives))
        needed.push_back(strings[id]);
    return needed;
}

std::set<std::string> Reader::getRelatedFiles(std::string_view name, bool recursive) const
{
    std::set<std::string> found{ std::string(name) };
    // Without `recursive` nothing is added to `unexpanded`, so the loop runs once. With it, only
    // names new to `found` are followed, which ends cycles.
    for (std::vector<std::string_view> unexpanded{ name }; !unexpanded.empty();) {
        const std::string_view next = unexpanded.back();
        unexpanded.pop_back();
        for (std::string_view needed : getNeededFiles(next)) {
            if (found.emplace(needed).second && recursive)
                unexpanded.push_back(needed);
        }
    }
    return found;
}

std::string_view Reader::resolveEnvFile(
    std::string_view name, const std::set<std::string, std::less<>>& environments) const
{
    // The order in the list decides, not that of `environments`: with two active variants, the
    // earlier one wins. The fallback is the caller's own view and lives only as long as the
    // caller's text.
    for (const Variant& variant : listOf<Variant>(name, header.envFiles, filesWithVariants)) {
        if (environments.contains(strings[variant.env]))
            return strings[variant.path];
    }
    return name;
}

void Reader::enumerateAllFiles(const std::function<void(std::string_view, const FileInfo&)>& visit) const
{
    for (size_t position = 0; position < files.getNames().size(); ++position)
        visit(files.getNames()[position], fileInfoAt(position));
}

void Reader::enumerateDiffs(const Reader& newer, const std::function<void(std::string_view, DiffType)>& visit) const
{
    const auto& oldNames = files.getNames();
    const auto& newNames = newer.files.getNames();
    size_t inOld = 0;
    size_t inNew = 0;
    // Both lists are sorted, so one pass suffices: the smaller name is missing from the other
    // list. With a, b, d against b, c, d, it reports a as removed and c as added, and compares the
    // checksums of b and d.
    while (inOld < oldNames.size() && inNew < newNames.size()) {
        if (oldNames[inOld] < newNames[inNew]) {
            visit(oldNames[inOld++], REMOVED);
        } else if (newNames[inNew] < oldNames[inOld]) {
            visit(newNames[inNew++], ADDED);
        } else {
            // A change of size, type or lock alone isn't reported.
            if (fileInfoAt(inOld).crc32 != newer.fileInfoAt(inNew).crc32)
                visit(newNames[inNew], CHANGED);
            ++inOld;
            ++inNew;
        }
    }
    // At most one of these loops has names left, and the other list has none to match them.
    while (inOld < oldNames.size())
        visit(oldNames[inOld++], REMOVED);
    while (inNew < newNames.size())
        visit(newNames[inNew++], ADDED);
}

}
