/*
 * Writes an asset list as one binary file: a header, then sections for files, related files,
 * variants and strings. Each section has a row of fixed-size entries followed by a body that the
 * entries point into. Names are stored once, in the string section, and referred to by number
 * elsewhere. The drafts of the other sections hand out those numbers, so the strings must be
 * appended last.
 */
#include "content/builder/assets/AssetList.h"

#include "game/assets/list/CRC32.h"
#include "game/assets/list/ListFormat.h"

#include <fmt/format.h>
#include <fmt/ranges.h>
#include <openssl/sha.h>

#include <algorithm>
#include <cstring>
#include <unordered_map>

namespace content {

using namespace autoasset::format;

namespace {

template <class Item>
void append(std::string& bytes, const Item& item)
{
    // Copies the item's memory as it is, so it must be a plain type without pointers, and its
    // layout is the file's layout.
    bytes.append(reinterpret_cast<const char*>(&item), sizeof item);
}

// One section of the file while it grows.
struct SectionDraft {
    std::string vector;
    std::string body;
    uint32_t entryCount = 0;

    uint32_t bodyEnd() const { return uint32_t(body.size()); }

    void addEntry(const auto& entry)
    {
        append(vector, entry);
        ++entryCount;
    }

    Section appendTo(std::string& file) const
    {
        // Positions count from the start of the file. If the file has 100 bytes and there are
        // three entries of 4 bytes, the entries start at 100 and the body at 112.
        const Section section{ uint32_t(file.size()), entryCount, uint32_t(file.size() + vector.size()) };
        file.append(vector).append(body);
        return section;
    }
};

struct StringsDraft : SectionDraft {
    std::unordered_map<std::string, uint32_t> ids;

    uint32_t idOf(const std::string& text)
    {
        // The number of a new text is its entry's index, which is the count before it is added.
        const auto [entry, isNew] = ids.emplace(text, entryCount);
        if (isNew) {
            // The entry must be added before the text, as it records where the text starts: "a"
            // and "bc" start at 0 and 2, each ending in a zero byte.
            addEntry(bodyEnd());
            body.append(text).push_back('\0');
        }
        return entry->second;
    }
};

SectionDraft draftRelated(const AssetList& list, StringsDraft& strings)
{
    SectionDraft section;
    for (const auto& [name, related] : list.related) {
        // The end of the body is taken before the numbers below are appended, so it is where this
        // entry's own numbers start.
        section.addEntry(ListEntry{ strings.idOf(name), section.bodyEnd(), uint32_t(related.size()) });
        for (const std::string& other : related)
            append(section.body, strings.idOf(other));
    }
    return section;
}

SectionDraft draftVariants(const AssetList& list, StringsDraft& strings)
{
    SectionDraft section;
    for (const auto& [name, variants] : list.variants) {
        section.addEntry(ListEntry{ strings.idOf(name), section.bodyEnd(), uint32_t(variants.size()) });
        for (const AssetList::Variant& variant : variants)
            append(section.body, Variant{ strings.idOf(variant.environment), strings.idOf(variant.name) });
    }
    return section;
}

SectionDraft draftFiles(const AssetList& list, StringsDraft& strings)
{
    SectionDraft section;
    for (const auto& [name, info] : list.files) {
        section.addEntry(FileEntry{ strings.idOf(name), section.bodyEnd() });
        append(section.body, FileRecord{ info.size, info.crc32, uint32_t(info.fileType), info.localLock, {} });
    }
    return section;
}

std::string uuidOf(const std::string& bytes)
{
    unsigned char digest[SHA256_DIGEST_LENGTH];
    SHA256(reinterpret_cast<const unsigned char*>(bytes.data()), bytes.size(), digest);
    // 32 bytes give 64 hex digits, of which the first 32 are used, in groups of 8, 4, 4, 4 and 12.
    const std::string hex = fmt::format("{:02x}", fmt::join(digest, ""));
    return fmt::format(
        "{}-{}-{}-{}-{}", hex.substr(0, 8), hex.substr(8, 4), hex.substr(12, 4), hex.substr(16, 4), hex.substr(20, 12));
}

}

autoasset::FileInfo& AssetList::add(const std::string& name, std::string_view bytes)
{
    // Replaces an earlier entry of that name entirely. The reference lets the caller set the other
    // fields, and stays valid while more files are added.
    return files[name] = { uint32_t(bytes.size()), autoasset::CRC32::crc32(bytes.data(), bytes.size()) };
}

std::string AssetList::toBytes() const
{
    StringsDraft strings;
    Header header{};
    // Keeps room for the header, so that the section positions are right from the start.
    std::string bytes(sizeof header, '\0');
    header.assetFiles = draftFiles(*this, strings).appendTo(bytes);
    header.relatedFiles = draftRelated(*this, strings).appendTo(bytes);
    header.envFiles = draftVariants(*this, strings).appendTo(bytes);
    header.strings = strings.appendTo(bytes);
    header.timestamp = timestamp;
    std::ranges::copy(MAGIC, header.magic);
    // The header's place still holds zeros here, so the hash covers the sections but not the
    // timestamp. The maps are sorted, which keeps the bytes the same for the same contents.
    std::ranges::copy(uuidOf(bytes), header.uuid);
    std::memcpy(bytes.data(), &header, sizeof header);
    return bytes;
}

}
