/*
 * Checks that reading an entry from a zip gives exactly its bytes or nothing, and that each
 * refusal logs one line with the name of the archive. The damage test tries this at every byte of
 * a small archive.
 */
#include "engine/files/Zip.h"
#include "engine/files/Files.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"
#include "tests/support/ZipFile.h"

#include <gmock/gmock.h>

using engine::files::readFromZip;

TEST(Zip, FindsAnEntryByItsExactNameWithinTheLimit)
{
    support::TempFolder folder;
    support::LogCapture log;
    std::string large(200'000, 'x');
    std::string path = support::writeZip(folder.path("a.zip"), { { "dir/Large", large }, { "empty", "" } });

    EXPECT_EQ(readFromZip(path, "dir/Large"), large);
    EXPECT_EQ(readFromZip(path, "empty"), "");
    EXPECT_EQ(readFromZip(path, "dir/large"), std::nullopt);
    EXPECT_EQ(readFromZip(path, "dir/Large", large.size() - 1), std::nullopt);
    EXPECT_EQ(readFromZip(folder.path("none.zip"), "empty"), std::nullopt);
    // One line each for the name in the wrong case, the limit one byte too small and the missing
    // archive.
    EXPECT_EQ(log.count(".zip"), 3);
}

TEST(Zip, AnyCutOrChangedByteGivesTheRightBytesOrNothingAndOneLine)
{
    support::TempFolder folder;
    const std::string text = "The quick rider passes the quick rider who passes the slow rider.";
    const std::string good = *engine::files::read(support::writeZip(folder.path("good.zip"), { { "text", text } }));

    std::vector<std::string> damaged;
    // Each place gives three files: one cut off before it, one with its lowest bit flipped and one
    // with all its bits flipped.
    for (size_t place = 0; place < good.size(); ++place) {
        damaged.push_back(good.substr(0, place));
        for (char flip : { '\x01', '\xff' })
            damaged.emplace_back(good)[place] ^= flip;
    }

    support::LogCapture log;
    size_t refused = 0;
    for (const std::string& bytes : damaged) {
        auto entry = readFromZip(folder.write("damaged.zip", bytes), "text");
        refused += !entry;
        // A refused entry passes here, so this fails just for wrong bytes.
        EXPECT_EQ(entry.value_or(text), text);
    }
    // The cuts are a third of the files, so some changed bytes must have been refused too.
    EXPECT_GT(refused, damaged.size() / 2);
    EXPECT_EQ(log.count("damaged.zip"), static_cast<int>(refused));
}
