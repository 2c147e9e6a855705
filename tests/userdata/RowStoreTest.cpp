/*
 * Follows a row through three layers: JsonCache holds rows in memory up to a size and evicts the
 * least recently used, UserSimpleDAO reads and writes one SQLite table, and DataStore keeps the
 * two in step for each registered type. Types are registered before initAll() loads their tables.
 * Writes named AndResize let the cache grow, while the plain ones keep its limit and evict. Tests
 * call load() again to see what the disk kept, or open their own DAO to look or write behind the
 * store's back.
 */
#include "engine/files/Database.h"
#include "engine/files/Files.h"
#include "game/base/LazyJSON.h"
#include "game/userdata/player/UserSimpleDAO.h"
#include "game/userdata/rows/DataStore.h"
#include "game/userdata/rows/JsonCache.h"
#include "game/userdata/storage/LocalStorage.h"
#include "tests/support/Device.h"
#include "tests/support/LogCapture.h"

#include <gmock/gmock.h>
#include <thread>

using namespace korvan;
using testing::ElementsAre;

namespace {
JsonPtr row(int number)
{
    return json::object({ { "n", number } });
}

// Gives -1 for a missing row, so a lookup that fails shows up as a wrong number instead of a
// crash.
int numberIn(const JsonPtr& found)
{
    return found ? LazyJSON::getIntegerByPath(found.get(), "n") : -1;
}

// Cache limits are given as multiples of it: with room for two rows, a third forces one out.
constexpr long ROW_BYTES = 14; // under an identifier of one letter

struct Rows : testing::Test {
    Rows() { load(); }

    // Run again within a test, it stands for a restart: the types are registered anew and the rows
    // come from the disk.
    void load()
    {
        for (const char* type : { "a", "b" })
            store.registerCreater(type, std::make_shared<UserSimpleDAOCreater>(std::string("table_") + type));
        // The limit holds for plain writes. Loading goes beyond it when the table is longer, as
        // the test with 1000 rows shows.
        store.initAll(2 * ROW_BYTES);
    }

    // Asks the table through a DAO of its own, so rows that exist only in the store's cache don't
    // appear.
    std::vector<std::string> storedIdentifiers()
    {
        std::vector<std::string> identifiers;
        UserSimpleDAO("table_a").getAllIdentifier(identifiers);
        return identifiers;
    }

    support::Device device;
    DataStore store;
};
}

TEST(JsonCache, EvictsWhatWasUsedLeastRecently)
{
    std::vector<std::string> removals;
    JsonCache cache(2 * ROW_BYTES);
    cache.setEntryRemovedCallback([&](bool evicted, std::string_view key, auto&&...) {
        removals.push_back((evicted ? "evicted " : "removed ") + std::string(key));
    });
    cache.put("a", row(1));
    cache.put("b", row(2));
    // Replacing a row hands back the old one and reports it as removed, not as evicted.
    EXPECT_EQ(numberIn(cache.put("b", row(3))), 2);
    // Makes "b" the row used longest ago, so "c" pushes out "b" and not "a".
    cache.get("a");
    cache.put("c", row(4));
    // An empty key, a null row, a missing key and a size of 0 are ignored without a call to the
    // callback. The limit stays too, or the row of 16 bytes at the end wouldn't fit.
    cache.put("", row(5));
    cache.put("d", nullptr);
    cache.remove("missing");
    cache.resize(0);
    EXPECT_EQ(json::dump(cache.getAllKeyValue()), R"({"c":{"n":4},"a":{"n":1}})");

    // Larger than the whole limit, so everything goes from the oldest on, a, c and at last the new
    // row itself, and the total is back at 0.
    cache.put("e", json::array({ std::string(100, 'x') }));
    EXPECT_EQ(cache.getTotalSize(), 0);
    EXPECT_THAT(removals, ElementsAre("removed b", "evicted b", "evicted a", "evicted c", "evicted e"));

    cache.put("a", json::object({ { "b", "xy" } }));
    EXPECT_EQ(cache.getTotalSize(), 16);
}

TEST_F(Rows, DatabaseReadersSeeTheLastOfDuplicatesAndSkipWhatIsNoRow)
{
    const std::string quoted = "it's\"; DROP TABLE x; --";
    // Quotes and a space in the table's name, and SQL in the identifier, have to come through as
    // plain data.
    UserSimpleDAO dao("odd \"name\"");
    ASSERT_TRUE(dao.createTable());
    EXPECT_EQ(json::dump(dao.findAll()), "{}");
    // A plain insert doesn't replace: the identifier is there twice, and readers take the later
    // row.
    dao.insert(quoted, row(1));
    dao.insert(quoted, row(2));
    dao.insert("text", json::adopt(json_string("bare")));
    // No matching row is no error for the DAO, and none is added. The store is stricter and
    // refuses to update what its cache lacks.
    EXPECT_TRUE(dao.update("missing", row(3)));
    EXPECT_FALSE(dao.insert("", row(4)));
    EXPECT_FALSE(dao.insertObjectAsRow(json::array()));

    EXPECT_EQ(numberIn(dao.findByIdentifier(quoted)), 2);
    EXPECT_EQ(dao.findByIdentifier("text"), nullptr);
    EXPECT_EQ(json::dump(dao.findAll()), json::dump(json::object({ { quoted, row(2) } })));
    // Searches the raw file, as the lookups above can't tell a value that was refused from one
    // that is skipped on reading.
    EXPECT_THAT(*engine::files::read(dao.getDatabasePath()), testing::Not(testing::HasSubstr("bare")));

    // An empty table reads as "{}" but a missing one as null, so callers can tell no rows from a
    // failure.
    EXPECT_TRUE(dao.dropTable());
    EXPECT_FALSE(dao.deleteAll());
    EXPECT_EQ(dao.findAll(), nullptr);
}

TEST_F(Rows, MixedWritesSurviveAReload)
{
    EXPECT_TRUE(
        store.insertObjectAsRowAndResize("a", json::object({ { "1", row(1) }, { "2", row(2) }, { "3", row(3) } })));
    EXPECT_TRUE(store.updateAndResize("a", "1", row(10)));
    EXPECT_TRUE(store.deleteByIdentifier("a", "2"));
    // Rows 4 and 5 go to the cache alone. Row 5 is then written by a call that reaches the disk as
    // well, so after the reload 5 is there with 50 and 4 is lost.
    EXPECT_TRUE(store.putAndResizeOnCache("a", "4", row(4)));
    EXPECT_TRUE(store.putAndResizeOnCache("a", "5", row(5)));
    EXPECT_TRUE(store.insertOrUpdateAndResize("a", "5", row(50)));
    EXPECT_FALSE(store.updateAndResize("a", "6", row(6)));
    EXPECT_FALSE(store.insertAndResize("a", "7", json::adopt(json_integer(7))));
    EXPECT_FALSE(store.insertAndResize("unknown", "1", row(1)));
    EXPECT_TRUE(store.insertAndResize("b", "1", row(100)));

    load();
    EXPECT_THAT(storedIdentifiers(), testing::UnorderedElementsAre("1", "3", "5"));
    EXPECT_EQ(numberIn(store.findByIdentifier("a", "1")), 10);
    EXPECT_EQ(numberIn(store.findByIdentifier("a", "5")), 50);
    // Rows of all types are merged by identifier. Both types have a "1", and the 100 of "b" wins
    // over the 10 of "a".
    for (const JsonPtr& all : { store.findAll(), store.findAllFromCache(), store.findAllFromDB() })
        EXPECT_EQ(LazyJSON::getIntegerByPath(all.get(), "1.n"), 100);
    // Counts distinct identifiers across the types: 1, 3 and 5, with the shared 1 counted once.
    EXPECT_EQ(store.getNumberOfIdentifier(), 3);
}

TEST_F(Rows, ALongTableLoadsWholeAndItsLastDuplicateWins)
{
    constexpr int COUNT = 1000;
    JsonPtr rows = json::object();
    for (int number = 0; number < COUNT; ++number)
        json::set(rows, std::to_string(number), row(number));
    // Comes before the batch, so that 900 is written twice. If the load took the earlier row, it
    // would read -5.
    store.insertAndResize("a", "900", row(-5));
    store.insertObjectAsRowAndResize("a", rows);

    load();
    EXPECT_TRUE(json_equal(store.findByType("a").get(), rows.get()));
}

TEST_F(Rows, PlainWritesEvictAndGrowingWritesDoNot)
{
    for (const char* id : { "1", "2", "3" }) {
        store.insertOrUpdate("a", id, row(1));
        store.insertOrUpdateAndResize("b", id, row(1));
    }
    // Both types got three rows with room for two. The growing writes kept them all in "b"; the
    // plain ones pushed row 1 out of the cache of "a", though not off the disk, where
    // findEvenIfEvicted() still finds it.
    EXPECT_EQ(store.getNumberOfIdentifier("b"), 3);
    EXPECT_EQ(store.findByIdentifier("a", "1"), nullptr);
    EXPECT_EQ(numberIn(store.findEvenIfEvicted("a", "1")), 1);
    EXPECT_FALSE(store.update("a", "1", row(2)));

    // Makes the table match the cache, so the evicted row 1 now disappears from the disk too.
    EXPECT_TRUE(store.syncCacheToDatabase());
    EXPECT_THAT(storedIdentifiers(), testing::UnorderedElementsAre("2", "3"));
}

TEST_F(Rows, AMissingRowIsNotLookedForOnTheDiskWhileTheCacheIsComplete)
{
    // Written past the store, which has evicted nothing and so takes its cache for complete. The
    // lookup answers null without asking the table.
    ASSERT_TRUE(UserSimpleDAO("table_a").insert("behind", row(1)));
    EXPECT_EQ(store.findEvenIfEvicted("a", "behind"), nullptr);
}

TEST_F(Rows, ChangesThatTheDiskRefusesHalfwayLeaveNoTrace)
{
    store.insertAndResize("a", "old", row(1));
    auto saboteur = engine::Database::open(store.getDatabasePathForType("a"));
    // In SQLite, FAIL stops the statement but undoes nothing and leaves the transaction open. By
    // then "old" is removed and "new" inserted, so the store itself has to roll back, and must
    // leave its cache as it was.
    ASSERT_TRUE(saboteur->execute("CREATE TRIGGER refuse BEFORE INSERT ON table_a WHEN NEW.identifier = 'bad' "
                                  "BEGIN SELECT RAISE(FAIL, 'no'); END;"));
    RowChanges changes;
    changes.remove("old");
    changes.put("new", row(2));
    changes.put("bad", row(3));
    EXPECT_FALSE(store.apply("a", changes));
    EXPECT_THAT(storedIdentifiers(), ElementsAre("old"));
    EXPECT_EQ(json::dump(store.findByType("a")), R"({"old":{"n":1}})");
}

TEST_F(Rows, ABatchWritesOnlyWhatTheDiskLacksWhateverTheCacheHolds)
{
    RowChanges batch;
    // Clearing first makes the batch a full replacement: whatever it doesn't name has to go.
    batch.removeAll();
    for (int number : { 1, 2, 3 })
        batch.put(std::to_string(number), row(number));
    EXPECT_TRUE(store.apply("a", batch));

    const std::string path = store.getDatabasePathForType("a");
    const auto bytes = engine::files::read(path);
    // The rows are already on the disk, so the second run must write nothing. Comparing the bytes
    // also catches a write that puts back the same content.
    EXPECT_TRUE(store.apply("a", batch));
    EXPECT_TRUE(engine::files::read(path) == bytes) << "a write would count the file's changes on";

    UserSimpleDAO behind("table_a");
    // Changes only the disk: row 2 is gone, row 1 has a later duplicate with -1, and row 4 is
    // extra. The cache still matches the batch, so comparing with it would miss all three; the
    // comparison has to be with the table.
    EXPECT_TRUE(behind.deleteByIdentifier("2") && behind.insert("1", row(-1)) && behind.insert("4", row(4)));
    EXPECT_TRUE(store.apply("a", batch));
    EXPECT_THAT(storedIdentifiers(), testing::UnorderedElementsAre("1", "2", "3"));
    EXPECT_EQ(numberIn(behind.findByIdentifier("1")), 1);
}

TEST_F(Rows, ADroppedTypeIsUnregistered)
{
    store.insertAndResize("a", "1", row(1));
    EXPECT_TRUE(store.dropTableByType("a"));
    EXPECT_FALSE(store.isRegistered("a"));
    EXPECT_FALSE(store.insertAndResize("a", "2", row(2)));
    // Registers the type again, which brings it back with an empty table.
    load();
    EXPECT_EQ(json::dump(store.findByType("a")), "{}");
}

TEST_F(Rows, EveryWayToChangeARowMakesANewRevisionAndNoWayToReadIt)
{
    const auto makesNewRevision = [&](auto&& work) {
        const auto before = store.getRevision();
        work();
        return store.getRevision() != before;
    };
    RowChanges batch;
    batch.put("x", row(4));
    // Order matters here: the row has to exist before it is deleted, and reset() comes last. The
    // writes give it a different number each time, so none of them repeats what is there.
    const std::function<void()> changes[] = {
        [&] { store.insertOrUpdateAndResize("a", "x", row(1)); },
        [&] { store.putAndResizeOnCache("a", "x", row(2)); },
        [&] { store.changeRow("a", "x", [](json_t* changed) { json::set(changed, "n", 3); }); },
        [&] { store.apply("a", batch); },
        [&] { store.syncDatabaseToCache(); },
        [&] { store.deleteByIdentifier("a", "x"); },
        [&] { store.reset(); },
    };
    for (const auto& change : changes)
        EXPECT_TRUE(makesNewRevision(change)) << &change - changes;

    // Row "x" is gone by now, so this also covers lookups that find nothing, including those that
    // go to the disk.
    EXPECT_FALSE(makesNewRevision([&] {
        store.findByIdentifier("a", "x");
        store.findEvenIfEvicted("a", "x");
        store.findByIdentifierFromDB("a", "x");
        store.findRows("a");
    }));
}

TEST_F(Rows, AreListedInTheSameOrderWhateverWasUsedLast)
{
    for (int number : { 10, 9, 100, 2 })
        store.insertOrUpdateAndResize("a", std::to_string(number), row(number));
    // Reading 9 and writing 2 again change which rows were used last. The list must still run by
    // number from high to low; sorted as text, 9 would stand before 100.
    store.findByIdentifier("a", "9");
    store.insertOrUpdateAndResize("a", "2", row(2));
    std::vector<int> listed;
    std::ranges::transform(store.findRows("a"), std::back_inserter(listed), numberIn);
    EXPECT_THAT(listed, ElementsAre(100, 10, 9, 2));
}

TEST_F(Rows, ThreadsOnOneTypeLoseNothing)
{
    constexpr int ROUNDS = 50;
    // Reads, adds and writes back, so two threads inside it at once would lose a step. The counter
    // has no row at first and starts from 0, as the exact total of 200 shows.
    auto count = [](json_t* counter) { json::set(counter, "n", LazyJSON::getIntegerByPath(counter, "n") + 1); };
    std::vector<std::jthread> writers;
    for (std::string name : { "w", "x", "y", "z" }) {
        // The name is copied, because the loop's variable is gone before the thread is done with
        // it.
        writers.emplace_back([&, name] {
            for (int round = 0; round < ROUNDS; ++round) {
                EXPECT_TRUE(store.changeRow("a", "counter", count));
                EXPECT_TRUE(store.insertOrUpdateAndResize("a", name + std::to_string(round), row(round)));
            }
        });
    }
    // Destroying a jthread joins it, so all writes are finished before anything is counted: 4
    // times 50 rows and the counter make 201.
    writers.clear();
    EXPECT_EQ(store.getNumberOfIdentifier("a"), 4 * ROUNDS + 1);
    load();
    EXPECT_EQ(numberIn(store.findByIdentifier("a", "counter")), 4 * ROUNDS);
    EXPECT_EQ(storedIdentifiers().size(), 4u * ROUNDS + 1);
}

TEST_F(Rows, ATypesFileComesWithItsFirstRow)
{
    // Deleting from a type that has no file yet succeeds, and reading gives no rows. Neither
    // creates the file.
    EXPECT_TRUE(store.deleteByType("a") && store.deleteByIdentifier("a", "1"));
    EXPECT_EQ(json::dump(store.findByTypeFromDB("a")), "{}");
    EXPECT_FALSE(engine::files::exists(store.getDatabasePathForType("a")));
    EXPECT_TRUE(store.insertAndResize("a", "1", row(1)));
    EXPECT_THAT(storedIdentifiers(), ElementsAre("1"));
}

TEST_F(Rows, ADamagedFileStartsAnewInsteadOfRefusingForEver)
{
    support::LogCapture log;
    // Not a database at all, not even in its header. The store has to start a new file at this
    // path, or each later write would fail as well; the log mentions it once.
    engine::files::write(store.getDatabasePathForType("a"), std::string(8192, 'x'));
    load();
    EXPECT_TRUE(store.insertAndResize("a", "1", row(1)));
    EXPECT_EQ(log.count("table_a_database"), 1);
}

TEST_F(Rows, DamageBehindASoundFirstPageCostsOneOperationWhetherTheFileIsKeptOpenOrNot)
{
    constexpr size_t PAGE_BYTES = 4096;
    for (auto connection : { DatabaseDAO::Connection::KeptOpen, DatabaseDAO::Connection::PerOperation }) {
        support::LogCapture log;
        // Opens the file for each operation only, so no connection is held while the bytes are
        // overwritten below.
        UserSimpleDAO before("damaged", DatabaseDAO::Connection::PerOperation);
        ASSERT_TRUE(before.createTable() && before.insert("1", row(1)));
        std::string bytes = *engine::files::read(before.getDatabasePath());
        // Spares the first page, which holds SQLite's header and schema. The file therefore opens
        // normally, and the damage shows only when the rows are read.
        std::fill(bytes.begin() + PAGE_BYTES, bytes.end(), 'x');
        engine::files::write(before.getDatabasePath(), bytes);

        UserSimpleDAO after("damaged", connection);
        // This is the one operation lost: it gives null, and the write after it already works on a
        // new file. Row 1 isn't recovered.
        EXPECT_EQ(after.findAll(), nullptr);
        EXPECT_TRUE(after.insertOrUpdate("2", row(2)));
        EXPECT_EQ(numberIn(after.findByIdentifier("2")), 2);
        EXPECT_EQ(log.count("damaged_database"), 1);
    }
}
