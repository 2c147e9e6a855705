/*
 * Checks that the built sample content agrees with its lists and that the game's helpers can use
 * it. SampleAssets sets up the delivery, so files resolve through its token or through a request
 * made while it lives. One test instead reads both lists straight from the build folder and
 * compares checksums.
 */
#include "tests/support/SampleAssets.h"

#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/TokenInstance.h"
#include "game/assets/list/CRC32.h"
#include "game/assets/list/Reader.h"
#include "game/base/StringResource.h"
#include "tests/support/Stage.h"

#include <gtest/gtest.h>

using namespace autoasset;

TEST(SampleAssets, ResolveEveryFileWithoutADownload)
{
    support::SampleAssets assets;
    const auto token = assets.token();
    // Without any names the loop below would pass without checking a thing.
    ASSERT_FALSE(token->getFiles().empty());
    for (const std::string& name : token->getFiles())
        EXPECT_TRUE(engine::files::exists(engine::files::fullPath(AutoAsset::getInstance()->getAssetPath(token, name))))
            << name;
    EXPECT_TRUE(korvan::StringResource::getInstance()->isInitialized());
}

TEST(SampleAssets, LieInThePackageAndOnTheHostAsTheirListsSay)
{
    const auto expectFiles = [](const Reader& list, const std::filesystem::path& folder) {
        // The checksum of each listed file is computed from the disk, so a missing or stale file
        // shows up by name.
        list.enumerateAllFiles(
            [&](auto name, const FileInfo& info) { EXPECT_EQ(CRC32::execute(folder / name), info.crc32) << name; });
    };
    const auto built = desktop::builtContentFolder();
    const auto whole = Reader::fromFile(built / "asset_master.bin");
    const auto packaged = Reader::fromFile(built / "package/preload/asset_master.bin");
    ASSERT_TRUE(whole && packaged);
    // The host keeps its files in a folder named after the list's UUID, while the package uses a
    // fixed one.
    expectFiles(*whole, built / "host/assets" / whole->getUUID());
    expectFiles(*packaged, built / "package/preload/files");
    EXPECT_TRUE(packaged->getFileInfoForFile("common/strings_list.json"));
}

TEST(SampleAssets, GiveASpriteForAPictureThatComesAsASheetAndAnEmptyOneForNone)
{
    support::Stage stage;
    support::SampleAssets assets;
    // The picture exists as a sheet, so the request must name the sheet, while getSprite() below
    // still takes the picture's own name.
    const std::string sheet = korvan::AssetFileUtils::resolveCompressedTexturePath("common/bg/0061.jpg");
    EXPECT_EQ(sheet, "common/bg/0061.jpg.plist");
    const auto token = AutoAsset::getInstance()->requestAssets({ sheet }, Dispatcher::PRIORITY_SCREEN);

    EXPECT_GE(korvan::AssetFileUtils::getSprite(token, "common/bg/0061.jpg")->getContentSize().height, 640);
    // A picture that isn't granted or doesn't exist still gives a sprite, just without a texture,
    // so callers can go on using the pointer.
    EXPECT_FALSE(korvan::AssetFileUtils::getSprite(token, "common/bg/QuestMap_01.jpg")->getTexture()) << "not granted";
    EXPECT_FALSE(korvan::AssetFileUtils::getSprite(token, "missing.png")->getTexture());
}

TEST(SampleAssets, KeepTheTextTableWhenAnotherCannotBeRead)
{
    support::SampleAssets assets;
    support::TempFolder folder;
    EXPECT_TRUE(korvan::AssetFileUtils::initializeStringResource(folder.write("good", R"({"hello": {"text": "Hi"}})")));
    // The JSON breaks off after the key. The failure must be noticed before the table is replaced,
    // so the text read first is still found.
    EXPECT_FALSE(korvan::AssetFileUtils::initializeStringResource(folder.write("cut", R"({"hello": )")));
    EXPECT_EQ(korvan::tableText("hello"), "Hi");
}
