/*
 * Turns strings, JSON values and archive entries into files and back, on top of the engine's file
 * functions and the cipher. The JSON calls come down to one pair: writeJsonToPath() dumps,
 * encrypts and stores, and newJsonFromPath() goes the other way round. The calls by name make a
 * path first, and the Async ones run the same pair on the global queue and bring the answer to the
 * main queue.
 */
#include "game/userdata/storage/LocalStorage.h"

#include "engine/dispatch/Queue.h"
#include "engine/files/Files.h"
#include "engine/files/Zip.h"
#include "game/userdata/storage/Cipher.h"
#include "game/userdata/storage/PackedTable.h"

namespace korvan {

namespace files = engine::files;

namespace {
constexpr int64_t LEAST_ROOM = 1 << 20; // with less, an answer with all of the player's rows may not be stored

std::string inDirectory(const std::string& directory, const std::string& name)
{
    // An empty directory must not add a slash, which would make the name a path from the root.
    return directory.empty() || directory.ends_with('/') ? directory + name : directory + "/" + name;
}

std::string jsonPathOf(const std::string& name)
{
    // An empty name stays empty here, because getJsonFilePath() would give the directory itself.
    // The Async calls then refuse the empty path.
    return name.empty() ? "" : LocalStorage::getInstance()->getJsonFilePath(name);
}

bool leadsUpward(const std::string& name)
{
    // The added slashes let one search find ".." at the start, in the middle and at the end:
    // "../a" becomes "/../a/" and is found, while "a..b" becomes "/a..b/" and isn't.
    return ("/" + name + "/").find("/../") != std::string::npos;
}
}

int64_t LocalStorage::getShortage(int64_t neededBytes)
{
    const int64_t available = getAvailableSize();
    // Room runs short below 1 MiB, but the answer aims at 2 MiB: with 0.5 MiB free and nothing
    // more needed it is 1.5 MiB, and with 1.5 MiB free it is 0.
    return available < LEAST_ROOM + neededBytes ? OWN_ROOM + neededBytes - available : 0;
}

bool LocalStorage::copyResource(
    const std::string& sourceDirectory, const std::string& fileName, const std::string& destinationDirectory)
{
    return files::copy(inDirectory(sourceDirectory, fileName), inDirectory(destinationDirectory, fileName));
}

std::optional<std::string> LocalStorage::getResourcesFileData(const std::string& path)
{
    return files::read(path);
}

std::vector<uint8_t> LocalStorage::loadPackedMasterdata(const std::string& path)
{
    return packedTable::unpack(files::read(path).value_or(""));
}

bool LocalStorage::copyFromZip(
    const std::string& archivePath, const std::string& entryName, const std::string& destinationDirectory)
{
    if (leadsUpward(entryName))
        return false;

    auto bytes = getFileDataFromZip(archivePath, entryName);
    // Unlike inDirectory(), this adds no slash, so the directory has to end with its own.
    std::string destination = destinationDirectory + entryName;
    if (!bytes || !files::write(destination, *bytes, files::Sync::BytesOnly))
        return false;
    disableBackup(destination);
    return true;
}

std::optional<std::string> LocalStorage::getFileDataFromZip(
    const std::string& archivePath, const std::string& entryName)
{
    return files::readFromZip(archivePath, entryName);
}

std::string LocalStorage::getEncryptedString(std::string_view plain)
{
    // Encrypting an empty text would give a full block of padding, so it is kept empty instead.
    return plain.empty() ? "" : cipher::encrypt(plain);
}

// Lenient on purpose: rows that were packed elsewhere may be padded with zeros, or with too many pad bytes.
std::string LocalStorage::getDecryptedString(std::string_view encrypted)
{
    std::string text = cipher::decrypt(encrypted);
    // Without a zero byte, find() gives npos and the smaller value is the full length.
    text.resize(std::min(text.find('\0'), text.size()));
    // Takes off the whole run of bytes equal to the last one, whatever number it holds: "ab" and
    // fourteen bytes of 14 leave "ab". If nothing but padding is there, npos + 1 wraps to 0 and
    // the text becomes empty.
    if (!text.empty() && static_cast<unsigned char>(text.back()) <= cipher::BLOCK_BYTES)
        text.resize(text.find_last_not_of(text.back()) + 1);
    return text;
}

bool LocalStorage::writeJsonToPath(const json_t* value, const std::string& path)
{
    std::string encrypted = getEncryptedString(json::dump(value));
    // An empty result means failure and must not be written, or it would replace the old file.
    return !encrypted.empty() && files::write(path, encrypted);
}

bool LocalStorage::writeJsonToFile(const json_t* value, const std::string& name)
{
    return writeJsonToPath(value, jsonPathOf(name));
}

JsonPtr LocalStorage::newJsonFromPath(const std::string& path)
{
    // A file that can't be read is treated like an empty one: the parser gets an empty text.
    return json::parse(getDecryptedString(files::read(path).value_or("")));
}

JsonPtr LocalStorage::newJsonFromFile(const std::string& name)
{
    return newJsonFromPath(jsonPathOf(name));
}

bool LocalStorage::writeJsonToPathAsync(JsonPtr value, const std::string& path, std::function<void(bool)> onWritten)
{
    // After false the callback is never called. True says only that the write was queued; how it
    // went is told to the callback.
    if (path.empty())
        return false;

    // The value is read on another thread, so the caller must not change it after handing it over.
    engine::globalQueue().async([value = std::move(value), path, onWritten = std::move(onWritten)]() mutable {
        bool isWritten = writeJsonToPath(value.get(), path);
        // Moving the callback out of the task lets what it holds be released on the main queue,
        // not on the worker.
        if (onWritten)
            engine::mainQueue().async(std::bind_front(std::exchange(onWritten, nullptr), isWritten));
    });
    return true;
}

bool LocalStorage::writeJsonToFileAsync(JsonPtr value, const std::string& name, std::function<void(bool)> onWritten)
{
    return writeJsonToPathAsync(std::move(value), jsonPathOf(name), std::move(onWritten));
}

bool LocalStorage::newJsonFromPathAsync(const std::string& path, std::function<void(JsonPtr)> onRead)
{
    if (path.empty() || !onRead)
        return false;

    engine::globalQueue().async([path, onRead = std::move(onRead)]() mutable {
        // The file is read and parsed here on the worker, as the argument is made; only the
        // finished value goes to the main queue.
        engine::mainQueue().async(std::bind_front(std::exchange(onRead, nullptr), newJsonFromPath(path)));
    });
    return true;
}

bool LocalStorage::newJsonFromFileAsync(const std::string& name, std::function<void(JsonPtr)> onRead)
{
    return newJsonFromPathAsync(jsonPathOf(name), std::move(onRead));
}

bool LocalStorage::exists(const std::string& path)
{
    return files::exists(path);
}

bool LocalStorage::createDirectory(const std::string& path)
{
    return files::createDirectories(path);
}

void LocalStorage::removeFile(const std::string& path)
{
    files::remove(path);
}

int LocalStorage::removeDirectory(const std::string& path, const std::set<std::string>& keep)
{
    return files::removeTree(path, keep) ? 0 : -1;
}

bool LocalStorage::lookupFileInDirectory(const std::string& path, std::vector<std::string>& names)
{
    auto listed = files::list(path);
    // An empty directory gives true and adds nothing, while one that can't be listed gives false
    // and leaves `names` as it was.
    if (listed)
        names.insert(names.end(), listed->begin(), listed->end());
    return listed.has_value();
}

}
