/*
 * Turns keys into file paths and keeps one value in each file. Writing, reading and deleting a key
 * all go through `pathOf`, so its check on the key holds for each of them. Nothing is cached here:
 * a read goes to the file each time.
 */
#include "game/userdata/appdata/AppDataDAO.h"

#include "engine/files/Files.h"
#include "game/userdata/storage/LocalStorage.h"

namespace korvan {

namespace {
constexpr char KEY_VALUE[] = "val";

std::string getDirectory()
{
    return LocalStorage::getInstance()->getJsonFilePath(AppDataDAO::DATA_DIR);
}

// "" for a key that would lead out of the directory.
std::string pathOf(const std::string& key)
{
    // `save.1` passes, while `a/b`, `..` and the empty key don't.
    bool isFileName = !key.empty() && key != "." && key != ".." && key.find('/') == std::string::npos;
    return isFileName ? getDirectory() + "/" + key : "";
}

std::optional<std::string> readValue(const std::string& key)
{
    JsonPtr file = LocalStorage::newJsonFromPath(pathOf(key));
    json_t* value = json_object_get(file.get(), KEY_VALUE);
    // A missing file, a missing value and a value that isn't a string all end as no value, since
    // Jansson's lookup and type check accept null.
    return json_is_string(value) ? std::optional<std::string>(json::text(value)) : std::nullopt;
}
}

bool AppDataDAO::insertOrUpdate(const std::string& key, const std::string& value)
{
    // What JSON can't carry back (a zero byte, text that isn't UTF-8) must not replace a good file.
    json::Value text(value);
    if (value.empty() || value.find('\0') != std::string::npos || !json_is_string(text.get()))
        return false;

    std::string path = pathOf(key);
    if (!LocalStorage::writeJsonToPath(json::object({ { KEY_VALUE, text } }).get(), path))
        return false;
    LocalStorage::getInstance()->disableBackup(path);
    return true;
}

bool AppDataDAO::deleteByIdentifier(const std::string& key)
{
    return engine::files::remove(pathOf(key));
}

bool AppDataDAO::deleteAll()
{
    // A directory that doesn't exist counts as deleted.
    return !LocalStorage::exists(getDirectory()) || LocalStorage::removeDirectory(getDirectory()) == 0;
}

std::string AppDataDAO::findByIdentifier(const std::string& key)
{
    return readValue(key).value_or("");
}

bool AppDataDAO::findAll(std::map<std::string, std::string>& values)
{
    std::vector<std::string> keys;
    LocalStorage::lookupFileInDirectory(getDirectory(), keys);
    for (const std::string& key : keys) {
        // An unreadable file is skipped but still counts for the result, so true doesn't promise
        // that a pair was added.
        if (auto value = readValue(key))
            values.emplace(key, std::move(*value));
    }
    return !keys.empty();
}

}
