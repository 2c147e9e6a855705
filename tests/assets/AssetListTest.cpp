/*
 * Writes asset lists to bytes and checks what Reader answers from them: files, relations, variants
 * and differences, also when the bytes are damaged. Most of this rests on sampleList(), so a
 * change there moves many expected values. The other tests cover LocalState, which keeps a text
 * file of names, and content::catalogue(), which makes a list from a folder.
 */
#include "content/builder/assets/Catalogue.h"
#include "game/assets/LocalState.h"
#include "game/assets/list/CRC32.h"
#include "game/assets/list/Reader.h"

#include "engine/files/Files.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

#include <gmock/gmock.h>

using namespace autoasset;
using content::AssetList;
using testing::ElementsAre;
using testing::Pair;

namespace {

AssetList sampleList()
{
    AssetList list;
    list.timestamp = 77;
    // Each file holds its own name, so sizes can be counted: the last has two bytes for its letter
    // and four for `.png`, 6 in all.
    for (const char* name : { "x", "y", "z", "sky.png", "sky.pvr", "\xc3\xa9.png" })
        list.add(name, name);
    // Sets the well-known CRC-32 of these nine digits by hand, so CRC32 is held against a number
    // from outside.
    list.add("digits.fnt", "123456789") = { 9, 0xcbf43926, FileType::BITMAP_FONT, true };
    // A ring: whoever follows it has to stop at a name already seen.
    list.related = { { "x", { "y" } }, { "y", { "z" } }, { "z", { "x" } } };
    list.variants["sky"] = { { "ktx", "sky.ktx" }, { "pvr", "sky.pvr" }, { "android", "sky.png" } };
    return list;
}

// Follows every offset that the list holds.
void askEverything(const Reader& list)
{
    list.enumerateAllFiles([&](std::string_view name, const FileInfo&) {
        list.getFileInfoForFile(name);
        list.getRelatedFiles(name, true);
    });
    list.resolveEnvFile("sky", { "none" });
    // A list never differs from itself, not even a corrupted one that was accepted.
    list.enumerateDiffs(list, [](std::string_view name, auto) { ADD_FAILURE() << name; });
}

}

TEST(AssetList, AnswersWhatWasWritten)
{
    const auto list = Reader::fromBytes(sampleList().toBytes());
    ASSERT_TRUE(list);
    EXPECT_THAT(list->getUUID(), testing::MatchesRegex("[0-9a-f]{8}(-[0-9a-f]{4}){3}-[0-9a-f]{12}"));
    EXPECT_EQ(list->getTimestamp(), 77u);

    const FileInfo font = list->getFileInfoForFile("digits.fnt").value();
    // The checksum of the first five digits is the start for the other four, so this also tests
    // summing in pieces.
    EXPECT_EQ(font.crc32, CRC32::crc32("6789", 4, CRC32::crc32("12345", 5)));
    EXPECT_EQ(font.fileType, FileType::BITMAP_FONT);
    EXPECT_TRUE(font.localLock);
    EXPECT_EQ(list->getFileInfoForFile("\xc3\xa9.png")->size, 6u);
    // The beginning of a name isn't a match.
    EXPECT_FALSE(list->getFileInfoForFile("digits"));

    EXPECT_THAT(list->getRelatedFiles("x", false), ElementsAre("x", "y"));
    EXPECT_THAT(list->getRelatedFiles("x", true), ElementsAre("x", "y", "z"));
    // The order in the list decides, not the order asked for: `pvr` stands before `android` there.
    EXPECT_EQ(list->resolveEnvFile("sky", { "android", "pvr" }), "sky.pvr");
    EXPECT_EQ(list->resolveEnvFile("sky", { "def" }), "sky");
}

TEST(AssetList, DiffersFromANewerOneByNamesAndChecksumsOnly)
{
    AssetList newer = sampleList();
    newer.add("a", "first");
    newer.add("y", "other");
    // The checksum stays the same, so `x` may not turn up among the differences.
    newer.files["x"].size = 99;
    newer.files.erase("\xc3\xa9.png");

    std::vector<std::pair<std::string, Reader::DiffType>> diffs;
    const auto older = Reader::fromBytes(sampleList().toBytes());
    older->enumerateDiffs(
        *Reader::fromBytes(newer.toBytes()), [&](auto name, auto type) { diffs.emplace_back(name, type); });
    // Sorted by unsigned bytes, which puts \xc3 after the ASCII letters.
    EXPECT_THAT(diffs,
        ElementsAre(Pair("a", Reader::ADDED), Pair("y", Reader::CHANGED), Pair("\xc3\xa9.png", Reader::REMOVED)));
    EXPECT_NE(older->getUUID(), Reader::fromBytes(newer.toBytes())->getUUID());
}

TEST(AssetList, IsRefusedWhenANameCouldLeaveItsFolder)
{
    support::LogCapture quiet;
    // Two dots are refused only as a whole part of the path: `a/..` is, `a/..b` isn't.
    const std::pair<const char*, bool> names[] = { { "../x", false }, { "a/../b", false }, { "a/..", false },
        { "..", false }, { "/etc/x", false }, { "a\nb", false }, { "a..b", true }, { "a/..b", true } };
    for (const auto& [name, isAccepted] : names) {
        AssetList list;
        list.add(name, "");
        EXPECT_EQ(Reader::fromBytes(list.toBytes()) != nullptr, isAccepted) << name;
    }
}

TEST(AssetList, IsNeverReadOutsideItsBytesWhenCutOrCorrupted)
{
    support::LogCapture quiet;
    const std::string whole = sampleList().toBytes();
    for (size_t place = 0; place < whole.size(); ++place) {
        EXPECT_FALSE(Reader::fromBytes(whole.substr(0, place))) << "cut at " << place;
        // Flips the lowest bit, the bit between small and capital letters, and all eight.
        for (char flipped : { '\x01', '\x20', '\xff' }) {
            std::string corrupted = whole;
            corrupted[place] ^= flipped;
            // Damaged bytes may still be accepted; then no question may lead outside them.
            if (const auto list = Reader::fromBytes(corrupted))
                askEverything(*list);
        }
    }
    EXPECT_FALSE(Reader::fromBytes("ASX" + whole.substr(3)));
}

TEST(LocalState, AppendsEachNameOnceAndRewritesAFileThatHasVanished)
{
    support::TempFolder folder;
    const std::string path = folder.write("state", "U1\nU2\nb.png\n");
    LocalState state(path);
    state.addFileAndSave("a.png");
    state.addFileAndSave("a.png");
    // The new name goes to the end, unsorted, and the second call adds nothing.
    EXPECT_EQ(engine::files::read(path), "U1\nU2\nb.png\na.png\n");

    engine::files::remove(path);
    state.addFileAndSave("c.png");
    // Written afresh from memory: the two head lines first, then the names in order.
    EXPECT_EQ(engine::files::read(path), "U1\nU2\na.png\nb.png\nc.png\n");
}

TEST(LocalState, NeverTakesATornLineForAName)
{
    support::TempFolder folder;
    // The last line has no line break, as after a write that broke off. Appending to it would give
    // `x.pngb.png`.
    const std::string path = folder.write("state", "U1\nU2\na.png\nx.png");
    LocalState state(path);
    EXPECT_FALSE(state.fileExists("x.png"));
    state.addFileAndSave("b.png");
    EXPECT_EQ(engine::files::read(path), "U1\nU2\na.png\nb.png\n");
}

TEST(Catalogue, FindsKindsRelativesLocksAndVariantsInAFolder)
{
    support::TempFolder folder;
    for (const char* name : { "ui/bg.png", "ui/unused.png", "common/image/common_ok.png",
             "common/image/common_ok.cap.txt", "fonts/UI_0.png", "sky.jpg", "sea@pvr.png", "sea@def.png" })
        folder.write(name, name);
    folder.write("fonts/UI.fnt", "info size=24\npage id=0 file=\"UI_0.png\"\n");
    folder.write("sky.jpg.plist", "<plist/>");
    folder.write("ui/menu.json.txt", R"({"image": "bg.png", "normal": "common_ok.png", "font": "UI"})");
    folder.write("ui/wave.qav", "picture sea.png");

    const AssetList list = content::catalogue(folder.path());
    // The plist's text names no picture, so the relation comes from its file name.
    EXPECT_THAT(list.related.at("sky.jpg.plist"), ElementsAre("sky.jpg"));
    EXPECT_EQ(list.files.at("ui/wave.qav").fileType, FileType::ANIMATION);
    EXPECT_TRUE(list.files.at("fonts/UI.fnt").localLock);
    EXPECT_FALSE(list.files.at("ui/menu.json.txt").localLock);

    const auto package = Reader::fromBytes(content::selectFiles(list, { "*.json.txt", "*.qav" }).toBytes());
    std::vector<std::string> packaged;
    package->enumerateAllFiles([&](std::string_view name, const FileInfo&) { packaged.emplace_back(name); });
    // Two patterns bring in nine files. The menu leads to its picture, the shared one and the
    // font, the font to its page, and `sea.png` to both variants. `ui/unused.png` and `sky.jpg`
    // stay out.
    EXPECT_THAT(packaged,
        ElementsAre("common/image/common_ok.cap.txt", "common/image/common_ok.png", "fonts/UI.fnt", "fonts/UI_0.png",
            "sea@def.png", "sea@pvr.png", "ui/bg.png", "ui/menu.json.txt", "ui/wave.qav"));
    EXPECT_EQ(package->resolveEnvFile("sea.png", { "pvr" }), "sea@pvr.png");
}
