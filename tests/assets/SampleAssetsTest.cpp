#include "tests/support/SampleAssets.h"

#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/TokenInstance.h"
#include "game/assets/list/CRC32.h"
#include "game/assets/list/Reader.h"
#include "game/base/StringResource.h"

#include <gtest/gtest.h>

using namespace autoasset;

TEST(SampleAssets, ResolveEveryFileWithoutADownload)
{
    support::SampleAssets assets;
    const auto token = assets.token();
    ASSERT_FALSE(token->getFiles().empty());
    for (const std::string& name : token->getFiles())
        EXPECT_TRUE(engine::files::exists(engine::files::fullPath(AutoAsset::getInstance()->getAssetPath(token, name))))
            << name;
    EXPECT_TRUE(korvan::StringResource::getInstance()->isInitialized());
}

TEST(SampleAssets, LieInThePackageAndOnTheHostAsTheirListsSay)
{
    const auto expectFiles = [](const Reader& list, const std::filesystem::path& folder) {
        list.enumerateAllFiles(
            [&](auto name, const FileInfo& info) { EXPECT_EQ(CRC32::execute(folder / name), info.crc32) << name; });
    };
    const auto built = desktop::builtContentFolder();
    const auto whole = Reader::fromFile(built / "asset_master.bin");
    const auto packaged = Reader::fromFile(built / "package/preload/asset_master.bin");
    ASSERT_TRUE(whole && packaged);
    expectFiles(*whole, built / "host/assets" / whole->getUUID());
    expectFiles(*packaged, built / "package/preload/files");
    EXPECT_TRUE(packaged->getFileInfoForFile("common/strings_list.json"));
}
