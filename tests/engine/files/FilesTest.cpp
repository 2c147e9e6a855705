/*
 * Checks reading, writing, listing, creating and removing files against real temporary folders.
 * Reads must refuse whatever is not a regular file, and a write must leave either the old content
 * or the whole new one, even when the disk is full or several threads write at once. Removal is
 * checked for what it must leave alone: kept names and the targets of links.
 */
#include "engine/files/Files.h"
#include "tests/support/ChildProcess.h"
#include "tests/support/TempFolder.h"

#include <csignal>
#include <filesystem>
#include <gmock/gmock.h>
#include <sys/resource.h>
#include <sys/stat.h>
#include <thread>

namespace files = engine::files;
using support::TempFolder;
using testing::ElementsAre;
using testing::Optional;

TEST(Files, ReadsRelativePathsFromThePackageAndAbsoluteOnesFromTheDevice)
{
    TempFolder package;
    TempFolder device;
    package.write("preload/a.txt", "packaged");
    files::setPackageFolder(package.path());

    EXPECT_EQ(files::read("preload/a.txt"), "packaged");
    EXPECT_TRUE(files::copy("preload/a.txt", device.path("x/y/a.txt")));
    EXPECT_EQ(files::read(device.path("x/y/a.txt")), "packaged");
    EXPECT_FALSE(files::exists(""));
    EXPECT_FALSE(files::copy("preload/missing.txt", device.path("b.txt")));
    EXPECT_FALSE(files::exists(device.path("b.txt")));
}

TEST(Files, ReadsNothingFromWhatIsNoFile)
{
    TempFolder folder;
    // Opening a pipe that nobody writes to can block, and /dev/zero never ends, so reading has to
    // turn both down by their kind instead of trying.
    ASSERT_EQ(mkfifo(folder.path("pipe").c_str(), 0600), 0);
    for (const std::string& path :
        { folder.path(), folder.path("pipe"), folder.path("none"), std::string("/dev/zero") })
        EXPECT_EQ(files::read(path), std::nullopt) << path;
    EXPECT_EQ(files::read(folder.write("empty", "")), "");
}

TEST(Files, KeepsTheOldFileWhenAWriteFailsHalfway)
{
    TempFolder folder;
    std::string path = folder.write("state", "old");
    // The size limit holds for a whole process and the hard limit can't be raised again without
    // privileges, so it is set in a child.
    ASSERT_TRUE(support::runInChildProcess([&] {
        // By default this signal ends the process when a file outgrows the limit. Ignored, it lets
        // the write call fail with an error instead, as on a full disk.
        std::signal(SIGXFSZ, SIG_IGN);
        rlimit fullDisk{ 100'000, 100'000 };
        setrlimit(RLIMIT_FSIZE, &fullDisk);
        // The limit of 100,000 bytes is passed halfway through these 200,000.
        EXPECT_FALSE(files::write(path, std::string(200'000, 'n')));
    }));
    EXPECT_EQ(files::read(path), "old");
    EXPECT_FALSE(files::exists(path + ".unfinished"));
    EXPECT_FALSE(files::write(path + "/below-a-file", "x"));
}

TEST(Files, WritersOfOnePathNeverMixTheirBytes)
{
    TempFolder folder;
    std::string path = folder.path("shared");
    // Declared after folder and path, so the threads are joined before either is destroyed.
    std::vector<std::jthread> writers;
    for (char letter : { 'a', 'b', 'c' }) {
        writers.emplace_back([&, letter] {
            for (int round = 0; round < 50; ++round) {
                // The length depends on the letter, 97,000 bytes for 'a' and 99,000 for 'c', so a
                // mixture shows by its length as well as by its letters.
                EXPECT_TRUE(files::write(path, std::string(1000 * letter, letter)));
                // A failed read fails the check too: "?" is one character, but the comparison then
                // expects 63,000 of them.
                std::string seen = files::read(path).value_or("?");
                EXPECT_TRUE(seen == std::string(1000 * seen[0], seen[0]));
            }
        });
    }
}

TEST(Files, ListsNoLeftoversOfInterruptedWrites)
{
    TempFolder folder;
    folder.write("b/inner", "");
    folder.write("a", "");
    folder.write("c.unfinished", "");
    EXPECT_THAT(files::list(folder.path()), Optional(ElementsAre("a", "b")));
    EXPECT_EQ(files::list(folder.path("none")), std::nullopt);
}

TEST(Files, MakesFoldersForTheOwnerOnly)
{
    TempFolder folder;
    EXPECT_TRUE(files::createDirectories(folder.path("x/y/")));
    EXPECT_EQ(std::filesystem::status(folder.path("x/y")).permissions(), std::filesystem::perms::owner_all);
    EXPECT_FALSE(files::createDirectories(folder.write("file", "")));
    // Longer than the 4096 bytes that Linux allows for a path.
    EXPECT_FALSE(files::createDirectories(folder.path(std::string(5000, '/'))));
}

TEST(Files, RemovesATreeWithoutFollowingLinksOrTouchingKeptNames)
{
    TempFolder folder;
    std::string precious = folder.write("outside/precious", "");
    std::string kept = folder.write("tree/deep/kept", "");
    folder.write("tree/other/file", "");
    std::filesystem::create_directory_symlink(folder.path("outside"), folder.path("tree/link"));
    std::filesystem::create_directory_symlink(folder.path("outside"), folder.path("link"));

    // False because the tree itself remains, as it still holds the kept file. The link and the
    // other branch are gone nonetheless.
    EXPECT_FALSE(files::removeTree(folder.path("tree"), { "kept" }));
    EXPECT_THAT(files::list(folder.path("tree")), Optional(ElementsAre("deep")));
    EXPECT_TRUE(files::exists(kept));
    EXPECT_TRUE(files::removeTree(folder.path("tree")));
    EXPECT_FALSE(files::removeTree(folder.path("tree")));
    // Even with a slash at its end the path means the link, not the folder it leads to.
    EXPECT_TRUE(files::removeTree(folder.path("link/")));
    EXPECT_TRUE(files::exists(precious));
}
