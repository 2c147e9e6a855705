#pragma once

#include <memory>
#include <mutex>
#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

namespace engine {

class Database;

// The device's key-value settings, kept in one SQLite file. Each write is on the disk when it returns; reads come from
// memory and never wait for the disk. Any thread may call it. A key holds one value, whatever its type, and a missing
// key gives the caller's fallback.
class Settings {
public:
    static Settings* getInstance();

    Settings();
    ~Settings();

    // Forgets what it holds and takes the values of this file, which is made when missing and started anew when it is
    // no database. The host calls it at start-up; before that, and after a failure, values live in memory only.
    bool open(const std::string& path);

    bool contains(const std::string& key) const { return find(key).has_value(); }
    bool getBool(const std::string& key, bool fallback = false) const;
    int getInt(const std::string& key, int fallback = 0) const;
    std::string getString(const std::string& key, const std::string& fallback = "") const;

    // False when the disk refused: the value then lasts only as long as the process. A text may hold any bytes.
    bool setBool(const std::string& key, bool value) { return setString(key, value ? "1" : "0"); }
    bool setInt(const std::string& key, int value) { return setString(key, std::to_string(value)); }
    bool setString(const std::string& key, const std::string& value) { return change(key, value); }
    bool remove(const std::string& key) { return change(key, std::nullopt); }

    std::vector<std::string> findKeys(std::string_view beginning) const;

    // Tries again what the disk refused earlier; free when there is nothing.
    bool flush();

private:
    std::optional<std::string> find(const std::string& key) const;
    bool change(const std::string& key, const std::optional<std::string>& value);
    bool saveUnsaved();

    mutable std::mutex valuesMutex;
    std::unordered_map<std::string, std::string> values;

    std::mutex diskMutex; // taken before valuesMutex
    std::unique_ptr<Database> database;
    std::unordered_map<std::string, std::optional<std::string>> unsaved;
};

}
