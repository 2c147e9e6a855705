#pragma once

#include "game/assets/list/FileInfo.h"
#include "game/assets/list/ListFormat.h"
#include "game/assets/list/NameIndex.h"

#include <functional>
#include <memory>
#include <set>
#include <string>

namespace autoasset {

// Answers questions about one asset list, which it holds whole and reads in place. Everything that a look-up relies
// on is checked once, when the list is opened, so a Reader that exists is sound and names only files below one folder.
// The names it hands out live as long as it does.
class Reader {
public:
    enum DiffType { ADDED, REMOVED, CHANGED };

    // Null when the list is damaged.
    static std::unique_ptr<Reader> fromBytes(std::string bytes);
    // Null when the file is unreadable, too.
    static std::unique_ptr<Reader> fromFile(const std::string& path);

    Reader(const Reader&) = delete;
    Reader& operator=(const Reader&) = delete;

    std::string getUUID() const { return header.uuid; }
    uint32_t getTimestamp() const { return header.timestamp; }

    bool lists(const HashedName& name) const { return !name.text.empty() && files.find(name); }
    void expect(const HashedName& name) const { files.expect(name); }
    std::optional<FileInfo> getFileInfoForFile(std::string_view name) const;

    // The files that this one needs itself, as views of the list's own names.
    std::vector<std::string_view> getNeededFiles(std::string_view name) const;
    // The name itself and the files that it needs; with `recursive`, also what those need.
    std::set<std::string> getRelatedFiles(std::string_view name, bool recursive) const;

    // The name's first variant whose environment is active, or else the name itself.
    std::string_view resolveEnvFile(
        std::string_view name, const std::set<std::string, std::less<>>& environments) const;

    void enumerateAllFiles(const std::function<void(std::string_view name, const FileInfo&)>& visit) const;

    // Reports, in name order, what `newer` has added, removed, or lists with another checksum.
    void enumerateDiffs(const Reader& newer, const std::function<void(std::string_view name, DiffType)>& visit) const;

private:
    explicit Reader(std::string bytes);

    bool readHeader();
    bool readStrings();
    template <class Entry>
    bool indexKeys(const format::Section& section, NameIndex& index) const;
    bool areListsSound(const format::Section& section, size_t idsPerItem) const;
    bool areRecordsSound() const;

    bool holds(uint64_t offset, uint64_t size) const { return offset + size <= bytes.size(); }
    template <class Item>
    Item itemAt(uint64_t offset, size_t index = 0) const;
    template <class Item>
    std::vector<Item> listOf(std::string_view name, const format::Section& section, const NameIndex& index) const;
    FileInfo fileInfoAt(size_t position) const;

    std::string bytes;
    format::Header header{};
    std::vector<std::string_view> strings;
    NameIndex filesWithRelatives;
    NameIndex filesWithVariants;
    NameIndex files;
};

}
