/*
 * Compares the game's storing and loading of user data with the same work done by bare SQLite
 * calls. makeDownload builds an answer from the table DOWNLOAD, applySections stores it the game's
 * way, and PlainFile writes and reads the database files directly. compareInTurns runs both sides
 * alternately and hands the best time of each to bench::compare. PlainFile relies on tables that
 * exist already, so both measurements apply the answer once before it is used.
 */
#include "bench/Comparison.h"
#include "engine/dispatch/Group.h"
#include "engine/files/Files.h"
#include "game/userdata/UserData.h"
#include "game/userdata/rows/DatabaseDAO.h"
#include "game/userdata/sections/Sections.h"
#include "tests/support/Device.h"

#include <sqlite3.h>

using namespace korvan;

namespace {
constexpr int ROUNDS = 25;

JsonPtr unitRow(const std::string& id)
{
    return json::object(
        { { "a", id }, { "b", 40 }, { "c", 3 }, { "d", 123456 }, { "e", 250 }, { "f", "100000001" }, { "g", "1042" },
            { "h", false }, { "i", false }, { "j", json::array({ json::object({ { "k", "12" }, { "l", 2 } }) }) },
            { "m", 2 }, { "n", 1 }, { "o", "1700000000" } });
}

JsonPtr questRow(const std::string& id)
{
    return json::object({ { "a", "cleared" }, { "b", id }, { "c", json::array({ "1", "2", "3" }) }, { "d", 0 },
        { "e", 0 }, { "f", "0" }, { "g", 1 }, { "h", "1700000000" } });
}

JsonPtr otherRow(const std::string& id)
{
    return json::object({ { "id", id }, { "unit_master_id", id }, { "status", "gained" }, { "quantity", 12 } });
}

// One part of the answer: the key it stands under, the type that leads to its database file, and
// the field that serves as a row's identifier. That field has to be one that makeRow sets, since
// PlainFile::write reads it from the row.
struct Section {
    const char* key;
    const char* type;
    const char* idKey;
    JsonPtr (*makeRow)(const std::string& id);
    int count;
};

constexpr Section DOWNLOAD[] = {
    { "unit_box", UserData::TYPE_UNIT, "a", unitRow, 2000 },
    { "quest_book", UserData::TYPE_QUEST_BOOK, "b", questRow, 5000 },
    { "unit_book", UserData::TYPE_UNIT_BOOK, "unit_master_id", otherRow, 200 },
    { "material_box", UserData::TYPE_MATERIAL_UNIT, "unit_master_id", otherRow, 100 },
    { "mail_box", UserData::TYPE_MAIL, "id", otherRow, 100 },
    { "friend_box", UserData::TYPE_FRIENDS, "id", otherRow, 100 },
};

JsonPtr makeDownload()
{
    JsonPtr answer = json::object();
    for (const Section& section : DOWNLOAD) {
        JsonPtr entries = json::array();
        // Ids start at 100000, so they all have six digits; the 5,000 quests end at 104999.
        for (int id = 0; id < section.count; ++id) {
            JsonPtr row = section.makeRow(std::to_string(100000 + id));
            json::append(entries, json::object({ { "operation", "update" }, { "data", row } }));
        }
        json::set(answer, section.key, entries);
    }
    return answer;
}

// One of the game's files, reached through SQLite alone.
class PlainFile {
public:
    // The table's name is the file's name up to "_database": for "/tmp/mail_database.db" the last
    // slash is at 4 and "_database" at 9, which gives the 4 characters from 5, "mail".
    explicit PlainFile(const std::string& path)
        : table(path.substr(path.rfind('/') + 1, path.rfind("_database") - path.rfind('/') - 1))
    {
        sqlite3_open_v2(path.c_str(), &connection, SQLITE_OPEN_READWRITE | SQLITE_OPEN_NOMUTEX, nullptr);
    }
    // The destructor closes the connection, so a copy would close it twice.
    PlainFile(const PlainFile&) = delete;
    ~PlainFile() { sqlite3_close(connection); }

    void write(json_t* entries, const char* idKey)
    {
        // One transaction for all rows; without it SQLite would commit each insert by itself,
        // which is far slower.
        sqlite3_exec(connection, "BEGIN", nullptr, nullptr, nullptr);
        sqlite3_stmt* insert = prepare("INSERT INTO " + table + " (identifier, json_value) VALUES (?, ?)");
        for (json_t* entry : json::items(entries)) {
            json_t* row = json_object_get(entry, "data");
            std::string bytes = DatabaseDAO::getEncryptedString(row);
            // SQLITE_STATIC makes SQLite keep the pointers without copying, so the row and the
            // bytes have to last until the step is done, as they do within one pass.
            sqlite3_bind_text(insert, 1, json_string_value(json_object_get(row, idKey)), -1, SQLITE_STATIC);
            sqlite3_bind_blob64(insert, 2, bytes.data(), bytes.size(), SQLITE_STATIC);
            sqlite3_step(insert);
            sqlite3_reset(insert);
        }
        sqlite3_finalize(insert);
        sqlite3_exec(connection, "COMMIT", nullptr, nullptr, nullptr);
    }

    void read(std::vector<JsonPtr>& rows)
    {
        sqlite3_stmt* select = prepare("SELECT identifier, json_value FROM " + table);
        while (sqlite3_step(select) == SQLITE_ROW) {
            // The view points into SQLite's memory, which the next step may overwrite, so the row
            // is decrypted before that.
            std::string_view bytes(
                static_cast<const char*>(sqlite3_column_blob(select, 1)), sqlite3_column_bytes(select, 1));
            rows.push_back(DatabaseDAO::getDecryptedString(bytes));
        }
        sqlite3_finalize(select);
    }

private:
    sqlite3_stmt* prepare(const std::string& sql)
    {
        sqlite3_stmt* statement = nullptr;
        sqlite3_prepare_v2(connection, sql.c_str(), -1, &statement, nullptr);
        return statement;
    }

    std::string table;
    sqlite3* connection = nullptr;
};

// Each side answers the seconds of its own work, without its set-up. They take turns, so that noise hits both.
void compareInTurns(const char* what, const std::function<double()>& ours, const std::function<double()>& plain)
{
    constexpr double GOAL = 1.3;
    double ourBest = ours();
    double plainBest = plain();
    for (int round = 1; round < ROUNDS; ++round) {
        ourBest = std::min(ourBest, ours());
        plainBest = std::min(plainBest, plain());
    }
    bench::compare(what, ourBest, "plain SQLite", plainBest, GOAL);
}
}

MEASUREMENT(applyingTheFullUserData)
{
    support::Device device;
    UserData* user = UserData::getInstance();
    user->setDeleted(true);
    JsonPtr answer = makeDownload();
    applySections(answer); // the files come with their first rows
    // PlainFile can't be copied, so try_emplace builds it in place. The connections stay open, and
    // opening them is not part of the measured writing.
    std::map<const Section*, PlainFile> files;
    for (const Section& section : DOWNLOAD)
        files.try_emplace(&section, user->getDatabasePathForType(section.type));

    auto writePlainly = [&] {
        engine::Group group;
        for (const Section& section : DOWNLOAD)
            group.async([&] { files.at(&section).write(json_object_get(answer.get(), section.key), section.idKey); });
    };
    auto fromEmpty = [&](const std::function<void()>& work) {
        user->reset();
        return bench::timeOf(work);
    };
    compareInTurns(
        "Applying a user_data of 7,500 rows", [&] { return fromEmpty([&] { applySections(answer); }); },
        [&] { return fromEmpty(writePlainly); });
}

MEASUREMENT(loadingTheUserData)
{
    support::Device device;
    applySections(makeDownload());
    std::string folder = device.host.getJsonFolder();
    std::vector<std::string> names = engine::files::list(folder).value();

    // The call of init is timed; creating and destroying the UserData are not.
    auto load = [] {
        UserData fresh;
        return bench::timeOf([&] { fresh.init(); });
    };
    auto readPlainly = [&] {
        // Declared outside the timed part, so freeing the parsed rows doesn't count.
        std::vector<std::vector<JsonPtr>> rows(names.size());
        return bench::timeOf([&] {
            engine::Group group;
            // Each task gets its own copy of index, as the loop moves on meanwhile, and fills its
            // own element of rows, so the tasks need no lock.
            for (size_t index = 0; index < names.size(); ++index)
                group.async([&, index] { PlainFile(folder + "/" + names[index]).read(rows[index]); });
        });
    };
    compareInTurns("Loading the 62 user types", load, readPlainly);
}
