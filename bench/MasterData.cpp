/*
 * Measures the master data store against the bare libraries beneath it, once for loading all
 * tables and once for finding rows by id. For loading, generated rows are packed as the game's
 * files are; the store gets them in its folder and the bare version the same bytes in memory. Both
 * sides of a comparison run in one process on the same data, so the limits are ratios and don't
 * depend on the machine's speed.
 */
#include "game/master/MasterData.h"
#include "bench/Comparison.h"
#include "content/builder/Build.h"
#include "content/builder/master/TablePacker.h"
#include "desktop/Folders.h"
#include "engine/dispatch/Group.h"
#include "game/base/Deployment.h"
#include "game/master/schema/units_generated.h"
#include "game/userdata/storage/PackedTable.h"
#include "tests/support/Device.h"
#include "tests/support/Masters.h"

#include <openssl/evp.h>
#include <zlib.h>

namespace {

using namespace korvan;

constexpr int ROW_COUNT = 100'000;

std::string rowsOf(std::string_view type, int count)
{
    const bool isUnit = type == MasterData::TYPE_UNIT;
    std::string rows;
    for (int id = 0; id < count; ++id) {
        // Only units get fields beyond the id: unit 3 is "Rider 23757" with a cost of 3.
        const std::string fields = isUnit
            ? fmt::format(R"(, "name": "Rider {}", "cost": {}, "skill_master_id": "{}")", id * 7919, id % 30, id)
            : "";
        rows += fmt::format(R"({}{{ "id": "{}"{} }})", id ? "," : "", id, fields);
    }
    return "[" + rows + "]";
}

// Straight to the libraries, from bytes already in memory.
bool decryptInflateVerify(const PackedTableInfo& table, const std::string& file)
{
    auto bytesOf = [](const std::string& text) { return reinterpret_cast<const uint8_t*>(text.data()); };
    const auto plain = std::make_unique_for_overwrite<uint8_t[]>(file.size());
    int plainSize = 0;
    EVP_CIPHER_CTX* cipher = EVP_CIPHER_CTX_new();
    EVP_DecryptInit(
        cipher, EVP_aes_128_cbc(), bytesOf(Deployment::current().aesKey), bytesOf(Deployment::current().aesIv));
    // With padding on, OpenSSL holds back the last block until a final call, which isn't made
    // here. It has to follow EVP_DecryptInit, which resets the context; what padding there is
    // stays at the end, where zlib no longer reads.
    EVP_CIPHER_CTX_set_padding(cipher, 0);
    EVP_DecryptUpdate(cipher, plain.get(), &plainSize, bytesOf(file), static_cast<int>(file.size()));
    EVP_CIPHER_CTX_free(cipher);

    // The plain bytes start with the inflated size, highest byte first: 0, 0, 1, 44 means 300. The
    // zlib stream follows from the fifth byte.
    uLongf size = plain[0] << 24 | plain[1] << 16 | plain[2] << 8 | plain[3];
    const auto buffer = std::make_unique_for_overwrite<uint8_t[]>(size);
    // `size` goes in as the room in the buffer and comes out as the length written, which the
    // verifier then needs.
    const bool isInflated = uncompress(buffer.get(), &size, plain.get() + 4, plainSize - 4) == Z_OK;
    flatbuffers::Verifier verifier(buffer.get(), size);
    return isInflated && table.verify(verifier);
}

double timeOverTables(const std::function<bool(const PackedTableInfo&)>& load)
{
    return bench::timeOf([&] {
        // The group lives inside the timed block, so its end counts in the time as well.
        engine::Group group;
        for (const PackedTableInfo& table : PACKED_TABLES) {
            group.async([&] {
                // A table that fails to load would look like a fast one, so the run ends at once.
                // Undelivered tables have no file here and are passed over, as they are when the
                // files are written.
                if (table.isDelivered() && !load(table))
                    std::abort();
            });
        }
    });
}

}

MEASUREMENT(loadingMasterTables)
{
    support::Device device;
    MasterData* store = MasterData::getInstance();
    const content::TablePacker packer(desktop::projectFolder() / "game/master/schema");
    std::vector<std::string> files(PACKED_TABLE_COUNT);
    for (const PackedTableInfo& table : PACKED_TABLES) {
        if (!table.isDelivered())
            continue;
        // 10,000 units, and 90,000 / 106 rounded down plus one, or 850 rows, for each other table:
        // 100,100 rows over 107 tables.
        const int count = table.type == MasterData::TYPE_UNIT ? ROW_COUNT / 10 : ROW_COUNT * 9 / 10 / 106 + 1;
        std::string& file = files[table.getIndex()];
        file = packedTable::pack(packer.pack(table, content::parseSourceTable(rowsOf(table.type, count), "rows")));
        content::writeFile(content::Path(MasterData::getFolderOfVersion(store->getVersion())) / table.fileName, file);
    }

    // Taking turns, so that both meet the same machine.
    double ours = INFINITY;
    double bare = INFINITY;
    for (int turn = 0; turn < 40; ++turn) {
        ours = std::min(
            ours, timeOverTables([&](auto& table) { return store->loadMasterData(table.type, table.fileName); }));
        bare = std::min(
            bare, timeOverTables([&](auto& table) { return decryptInflateVerify(table, files[table.getIndex()]); }));
        // Done between the turns, outside both timings, so that clearing up after the loads is
        // charged to neither side.
        MasterData::releaseReplacedTables();
    }
    bench::compare("Loading 107 master tables, 100,000 rows", ours, "decrypt, inflate, verify", bare, 1.2);
}

MEASUREMENT(findingMasterRows)
{
    constexpr int UNIT_COUNT = 10'000;
    support::Masters::put(MasterData::TYPE_UNIT, rowsOf(MasterData::TYPE_UNIT, UNIT_COUNT));
    // A fixed seed gives the same ids in every run. They lie below UNIT_COUNT, so each lookup
    // finds a row, and a row is sought ten times on average.
    std::mt19937 random(1);
    std::vector<std::string> ids(ROW_COUNT);
    std::ranges::generate(ids, [&] { return std::to_string(random() % UNIT_COUNT); });

    auto timeOfLookups = [&](auto find) {
        return bench::fastestOf(15, [&] {
            for (const std::string& id : ids)
                benchmark::DoNotOptimize(find(id));
        });
    };
    // Fetched once, after the rows were put, so the bare side measures nothing but the binary
    // search, while the store's side also pays for getInstance() in every lookup.
    const auto* units = MasterData::getInstance()->getAllUnit();
    const double ours = timeOfLookups([](const std::string& id) { return MasterData::getInstance()->getUnit(id); });
    const double bare = timeOfLookups([&](const std::string& id) { return units->LookupByKey(id.c_str()); });
    bench::compare("100,000 master rows by id", ours, "FlatBuffers' LookupByKey", bare, 1.1);
}
