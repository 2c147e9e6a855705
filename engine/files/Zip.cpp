/*
 * Unpacks one named entry of a zip archive into a string by way of minizip. Whatever goes wrong,
 * from a missing archive to a wrong checksum, comes back to `readFromZip` as an empty optional and
 * gives one log line there.
 */
#include "engine/files/Zip.h"

#include "engine/base/Log.h"
#include "engine/files/Files.h"

#include <memory>
#include <minizip/unzip.h>

namespace engine::files {

namespace {
constexpr int CASE_SENSITIVE = 1;
constexpr unsigned CHUNK_BYTES = 32 << 10;

std::optional<std::string> unpackCurrentEntry(unzFile archive, size_t mostBytes)
{
    unz_file_info64 info;
    if (unzGetCurrentFileInfo64(archive, &info, nullptr, 0, nullptr, 0, nullptr, 0) != UNZ_OK)
        return std::nullopt;
    if (info.uncompressed_size > mostBytes || unzOpenCurrentFile(archive) != UNZ_OK)
        return std::nullopt;

    std::string bytes;
    char chunk[CHUNK_BYTES];
    int count = 0;
    // The size in the header is just a claim, so the string grows by chunks and ends at most one
    // chunk beyond it. `<=` leaves room for the last read, whose 0 tells that the entry has ended.
    while (bytes.size() <= info.uncompressed_size && (count = unzReadCurrentFile(archive, chunk, CHUNK_BYTES)) > 0)
        bytes.append(chunk, count);

    // minizip compares the checksum on closing, and that only after the entry was read to its end;
    // hence `count` and the size are tested as well.
    bool checksumFits = unzCloseCurrentFile(archive) == UNZ_OK;
    if (count != 0 || !checksumFits || bytes.size() != info.uncompressed_size)
        return std::nullopt;
    return bytes;
}
}

std::optional<std::string> readFromZip(const std::string& archivePath, const std::string& entryName, size_t mostBytes)
{
    std::unique_ptr<void, decltype(&unzClose)> archive(unzOpen64(fullPath(archivePath).c_str()), unzClose);
    std::optional<std::string> bytes;
    if (archive && unzLocateFile(archive.get(), entryName.c_str(), CASE_SENSITIVE) == UNZ_OK)
        bytes = unpackCurrentEntry(archive.get(), mostBytes);
    if (!bytes)
        logError("Can't read {} from the archive {}", entryName, archivePath);
    return bytes;
}

}
