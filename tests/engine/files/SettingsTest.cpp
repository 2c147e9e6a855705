/*
 * Checks that settings survive a restart, a disk that refuses them and a damaged file. A restart
 * is played by opening the same path again, with a second Settings or with the same one, so that
 * values come from the disk. A separate Database on that path gets in the way of writes.
 */
#include "engine/settings/Settings.h"
#include "engine/files/Database.h"
#include "engine/files/Files.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TempFolder.h"

#include <gmock/gmock.h>

using engine::Settings;

TEST(Settings, TellsAMissingKeyFromFalseZeroAndEmptyAfterARestart)
{
    support::TempFolder folder;
    // The length is given because the bytes contain a zero, at which the literal would otherwise
    // end.
    const std::string bytes("a\0\xff'", 4);
    Settings before;
    ASSERT_TRUE(before.open(folder.path("new/settings")));
    before.setBool("flag", false);
    before.setInt("zero", 0);
    before.setInt("lowest", INT_MIN);
    before.setString("empty", "");
    before.setString("'; DROP TABLE settings; --", bytes);
    before.setInt("removed", 1);
    before.remove("removed");

    // The first object is still open and was not flushed, so each set call must have stored its
    // value by itself.
    Settings after;
    ASSERT_TRUE(after.open(folder.path("new/settings")));
    EXPECT_FALSE(after.getBool("flag", true));
    EXPECT_EQ(after.getInt("zero", 7), 0);
    EXPECT_EQ(after.getInt("lowest"), INT_MIN);
    EXPECT_EQ(after.getString("empty", "fallback"), "");
    EXPECT_EQ(after.getString("'; DROP TABLE settings; --"), bytes);
    EXPECT_EQ(after.getInt("removed", 7), 7);
    EXPECT_TRUE(after.getBool("never", true));
}

TEST(Settings, FlushStoresWhatTheDiskHadRefused)
{
    support::TempFolder folder;
    Settings settings;
    ASSERT_TRUE(settings.open(folder.path("settings")));
    auto saboteur = engine::Database::open(folder.path("settings"));
    // With its table renamed, storing fails, yet the new value must stay readable from memory.
    ASSERT_TRUE(saboteur->execute("ALTER TABLE settings RENAME TO away;"));
    EXPECT_FALSE(settings.setInt("volume", 3));
    EXPECT_EQ(settings.getInt("volume"), 3);

    ASSERT_TRUE(saboteur->execute("ALTER TABLE away RENAME TO settings;"));
    EXPECT_TRUE(settings.flush());
    // Opening again shows that flush reached the disk; before this the 3 could still come from
    // memory.
    ASSERT_TRUE(settings.open(folder.path("settings")));
    EXPECT_EQ(settings.getInt("volume"), 3);
}

TEST(Settings, StartsAnewOverADamagedFile)
{
    support::TempFolder folder;
    support::LogCapture log;
    Settings settings;
    ASSERT_TRUE(settings.open(folder.write("settings", std::string(5000, 'x'))));
    EXPECT_TRUE(settings.setBool("works", true));
    EXPECT_EQ(log.count("damaged"), 1);
}

TEST(Settings, StartsAnewAlsoWhenTheFirstPageIsSound)
{
    constexpr size_t PAGE_BYTES = 4096;
    support::TempFolder folder;
    support::LogCapture log;
    const std::string path = folder.write("settings", "");
    // The temporary object turns the empty file into a sound database and is gone before the bytes
    // are read.
    ASSERT_TRUE(Settings().open(path));
    std::string bytes = *engine::files::read(path);
    // The first 4096 bytes stay sound, so opening alone may not notice the damage. The file must
    // be at least one page long, or this would start past its end.
    std::fill(bytes.begin() + PAGE_BYTES, bytes.end(), 'x');

    Settings settings;
    ASSERT_TRUE(settings.open(folder.write("settings", bytes)));
    EXPECT_TRUE(settings.setBool("works", true));
}
