#pragma once

#include <optional>
#include <string>

namespace engine::files {

constexpr size_t LARGEST_ZIP_ENTRY = 256 << 20;

// The bytes of the entry with exactly this name, checked against its checksum. A missing or damaged archive or entry,
// or one over `mostBytes`, gives nothing and one line in the log. Memory grows with what really unpacks, not with
// what the archive claims.
std::optional<std::string> readFromZip(
    const std::string& archivePath, const std::string& entryName, size_t mostBytes = LARGEST_ZIP_ENTRY);

}
