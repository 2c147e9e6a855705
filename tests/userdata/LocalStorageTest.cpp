/*
 * Checks what the game keeps on disk: encrypted strings and JSON files, files taken out of a zip,
 * packed tables and the app data built on them. A Device is set up first in each test, before the
 * storage is used. Several tests go round the storage and write or read files directly through
 * jsonPath(), to plant damaged content or to see the bytes that were really written.
 */
#include "game/userdata/storage/LocalStorage.h"
#include "engine/files/Files.h"
#include "game/userdata/appdata/AppDataSnapshot.h"
#include "game/userdata/appdata/AppDataVersion.h"
#include "game/userdata/storage/Cipher.h"
#include "game/userdata/storage/PackedTable.h"
#include "tests/support/Device.h"
#include "tests/support/Pump.h"
#include "tests/support/ZipFile.h"

#include <gmock/gmock.h>

using namespace korvan;
using namespace std::string_literals;
using support::Device;
namespace files = engine::files;

namespace {
std::string jsonPath(const std::string& name)
{
    return LocalStorage::getInstance()->getJsonFilePath(name);
}
}

TEST(LocalStorage, StringsComeBackWithoutTheirPadding)
{
    Device device;
    struct Case {
        std::string plain;
        size_t encryptedSize;
        std::string decrypted;
    };
    // Padding fills up blocks of 16 bytes, so 15 letters take one block and 16 take two. Reading
    // back strips the trailing padding bytes even if they were part of the text, as with the two
    // at the end of "twelve bytes", and stops at a zero byte. An empty string stays empty.
    const Case cases[] = {
        { "", 0, "" },
        { "fifteen letters", 16, "fifteen letters" },
        { "sixteen letters!", 32, "sixteen letters!" },
        { "twelve bytes\2\2", 16, "twelve bytes" },
        { "cut\0here"s, 16, "cut" },
        { "月卡", 16, "月卡" },
    };
    for (const Case& each : cases) {
        std::string encrypted = LocalStorage::getEncryptedString(each.plain);
        EXPECT_EQ(encrypted.size(), each.encryptedSize);
        EXPECT_EQ(LocalStorage::getDecryptedString(encrypted), each.decrypted);
    }
    // These are 17 bytes, and whole blocks are needed to decrypt.
    EXPECT_EQ(LocalStorage::getDecryptedString("not a whole block"), "");
}

TEST(LocalStorage, OnlyObjectsAndArraysReadBackFromJsonFiles)
{
    Device device;
    ASSERT_TRUE(LocalStorage::writeJsonToFile(json::array({ 1 }).get(), "a/b/list"));
    EXPECT_EQ(json::dump(LocalStorage::newJsonFromFile("a/b/list")), "[1]");
    EXPECT_FALSE(LocalStorage::writeJsonToFile(nullptr, "a/b/list"));
    // The parent here is the file written above, so no directory can be made for it.
    EXPECT_FALSE(LocalStorage::writeJsonToFile(json::object().get(), "a/b/list/below-a-file"));

    ASSERT_TRUE(LocalStorage::writeJsonToFile(json::Value(5).get(), "number"));
    files::write(jsonPath("empty"), "");
    // Exactly 16 bytes, so its length alone does not show that it was never encrypted.
    files::write(jsonPath("plain"), "{\"sixteen\":1234}");
    for (const char* name : { "number", "empty", "plain", "missing" })
        EXPECT_EQ(LocalStorage::newJsonFromFile(name), nullptr) << name;
}

TEST(LocalStorage, BackgroundWorkAnswersOnTheEngineThread)
{
    Device device;
    JsonPtr read;
    EXPECT_FALSE(LocalStorage::newJsonFromFileAsync("later", nullptr));
    EXPECT_FALSE(LocalStorage::writeJsonToFileAsync(json::object(), "", nullptr));
    // The read starts inside the callback of the write, so it cannot run ahead of it.
    EXPECT_TRUE(LocalStorage::writeJsonToFileAsync(json::array({ 2 }), "later", [&](bool isWritten) {
        EXPECT_TRUE(isWritten && engine::isEngineThread());
        LocalStorage::newJsonFromFileAsync("later", [&](JsonPtr value) { read = value; });
    }));
    // Keeps the engine going until the answer is there; the callbacks refer to local variables, so
    // the test must not end before them.
    ASSERT_TRUE(support::pumpUntil([&] { return read != nullptr; }));
    EXPECT_EQ(json::dump(read), "[2]");
}

TEST(LocalStorage, ExtractsNoFileForAMissingOrEscapingEntry)
{
    Device device;
    LocalStorage* storage = LocalStorage::getInstance();
    std::string zip = support::writeZip(jsonPath("a.zip"), { { "table", "rows" }, { "../escaped", "x" } });
    std::string folder = jsonPath("7/");

    EXPECT_TRUE(storage->copyFromZip(zip, "table", folder));
    EXPECT_EQ(files::read(folder + "table"), "rows");
    // The second name does exist in the zip, but leads out of the folder.
    for (const char* name : { "missing", "../escaped" }) {
        EXPECT_FALSE(storage->copyFromZip(zip, name, folder));
        EXPECT_FALSE(files::exists(folder + name));
    }
}

TEST(PackedTable, RefusesEveryKindOfDamage)
{
    Device device;
    const std::string table(300, 't');
    const std::string good = packedTable::pack(table);
    ASSERT_THAT(packedTable::unpack(good), testing::ElementsAreArray(table));

    // Decrypted, a table is its length in four bytes, highest first, then a zlib stream and the
    // padding. 0x012c is 300, and the last byte tells how much padding to cut off to get the bare
    // stream.
    std::string plain = cipher::decrypt(good);
    ASSERT_EQ(plain.substr(0, 4), "\0\0\x01\x2c"s);
    std::string stream = plain.substr(4, plain.size() - 4 - plain.back());
    // Most of these are encrypted again after the damage, so that they get past the cipher and
    // fail on the length or the stream. 0x012b and 0x012d are 299 and 301, one off on either side.
    const std::pair<const char*, std::string> damaged[] = {
        { "empty", "" },
        { "no whole block", good.substr(0, good.size() - 1) },
        { "cut", good.substr(0, 16) },
        { "only padding", cipher::encrypt("") },
        { "only a length", cipher::encrypt("\0\0\0\1"s) },
        { "length 0", cipher::encrypt("\0\0\0\0"s + stream) },
        { "length too small", cipher::encrypt("\0\0\x01\x2b"s + stream) },
        { "length too large", cipher::encrypt("\0\0\x01\x2d"s + stream) },
        { "length of 4 GiB", cipher::encrypt("\xff\xff\xff\xff"s + stream) },
        { "no zlib stream", cipher::encrypt("\0\0\x01\x2c"s + table) },
    };
    for (const auto& [what, bytes] : damaged)
        EXPECT_TRUE(packedTable::unpack(bytes).empty()) << what;
}

TEST(AppData, WritesTheSameFileAsTheOpensslTool)
{
    Device device;
    EXPECT_TRUE(AppData::getInstance()->put("k", "v"));
    // Fixed bytes catch a change of the file format that writing and reading back with the same
    // code would not notice.
    EXPECT_EQ(files::read(jsonPath("app_data/k")), "\x66\xb0\xec\x38\x68\xa9\xb6\xfa\x20\xb4\xcd\x15\xe7\xac\x16\xd1"s);
}

TEST(AppData, KeepsAcrossARestartAllButEmptyAndUnwritableValues)
{
    struct Run : AppDataSnapshot {
        std::string getIdentifier() override { return "run"; }
        std::string toString() override { return "lap 3"; }
    } run;

    Device device;
    AppData* data = AppData::getInstance();
    EXPECT_TRUE(run.save());
    // Larger than 32 bits can hold, so a narrower type on the way would lose it.
    EXPECT_TRUE(AppDataVersion::setMasterDataVersion(1LL << 40));
    data->put("deleted", "x");
    data->deleteData("deleted");
    data->put("k", "kept");
    // Bytes that are not UTF-8, a zero byte inside and an empty value are refused. Afterwards "k"
    // reads as empty in memory, while its file still holds "kept".
    for (const std::string& value : { "\xff"s, "a\0b"s, ""s })
        EXPECT_FALSE(data->put("k", value));
    EXPECT_EQ(data->get("k"), "");
    EXPECT_FALSE(data->put("../outside", "x"));

    // Stands for the restart: the values are read from the disk again, which brings "kept" back.
    data->init();
    EXPECT_EQ(run.load(), "lap 3");
    EXPECT_EQ(AppDataVersion::getMasterDataVersion(), 1LL << 40);
    EXPECT_EQ(AppDataVersion::getAssetDataVersion(), 0);
    EXPECT_EQ(data->get("deleted"), "");
    EXPECT_EQ(data->get("k"), "kept");
}

TEST(AppData, VersionSettersReportADiskThatRefuses)
{
    Device device;
    // A file takes the place of the directory, so that the write below has to fail.
    files::write(jsonPath("app_data"), "a file where the directory should be");
    EXPECT_FALSE(AppDataVersion::setMasterDataVersion(2));
}
