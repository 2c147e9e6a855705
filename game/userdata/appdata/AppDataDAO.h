#pragma once

#include <map>
#include <string>

namespace korvan {

// Keeps each key as one encrypted JSON file, named after it, in the directory "app_data". Any thread may call it. A key
// that is no plain file name is refused.
class AppDataDAO {
public:
    static constexpr char DATA_DIR[] = "app_data";

    // Three names for one thing: the file is replaced whole. An empty value is refused.
    bool insertOrUpdate(const std::string& key, const std::string& value);
    bool insert(const std::string& key, const std::string& value) { return insertOrUpdate(key, value); }
    bool update(const std::string& key, const std::string& value) { return insertOrUpdate(key, value); }

    // True also when there was nothing to remove.
    bool deleteByIdentifier(const std::string& key);
    bool deleteAll();

    // "" when the file is missing or unreadable.
    std::string findByIdentifier(const std::string& key);

    // Adds the stored pairs that `values` lacks. False when the directory is missing or empty.
    bool findAll(std::map<std::string, std::string>& values);
};

}
