#pragma once

#include "engine/files/Database.h"
#include "server/game/Row.h"

#include <filesystem>
#include <map>

namespace server {

// All that the server remembers: JSON records by kind and id, in one SQLite file. A call changes the records that it
// has found in place; `commit` then writes those that differ in one transaction, and `rollBack` forgets them. So a
// call costs what it touches, however much is stored.
class Store {
public:
    // Without a file the records live in memory. Throws std::runtime_error, and leaves the file as it is, when it
    // can't be opened, is damaged or is in use by another server.
    explicit Store(const std::filesystem::path& file);

    Row find(const std::string& kind, const std::string& id);

    // The same, but a missing record is made, empty.
    Row open(const std::string& kind, const std::string& id);

    void remove(const std::string& kind, const std::string& id);

    // Ordered by id. It reads them all, so it is for kinds that have few.
    std::vector<Row> all(const std::string& kind);

    // 1, 2, 3 and so on, for ids that never come again.
    int64_t count(const std::string& counter);

    // Whether there is anything to commit.
    bool hasChanged() const;

    // False when the disk has failed the call, which then has changed nothing.
    bool commit();
    void rollBack();

private:
    struct Touched {
        std::string storedText; // "" for a record that isn't stored
        Row record;
    };
    using Key = std::pair<std::string, std::string>;

    Touched& touch(const std::string& kind, const std::string& id);
    bool write(const Key& key, const std::string& text);

    std::unique_ptr<engine::Database> database;
    std::map<Key, Touched> touched;
    bool hasReadFailed = false;
};

}
