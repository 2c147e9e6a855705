/*
 * Sets up the asset system on the built sample package, then loads the font and texts through it.
 * The order matters: the package folder and environments come before the lists, and asset paths
 * are looked up only once the lists are loaded. After that, token hands out a single grant for all
 * listed files.
 */
#include "tests/support/SampleAssets.h"

#include "desktop/Folders.h"
#include "engine/files/Files.h"
#include "engine/text/FontCache.h"
#include "game/assets/AutoAsset.h"
#include "game/assets/list/Reader.h"
#include "game/base/Json.h"
#include "game/base/StringResource.h"

#include <stdexcept>

namespace support {

using autoasset::AutoAsset;

namespace {
constexpr char LIST[] = "preload/asset_master.bin";
constexpr char TEXT_TABLE[] = "common/strings_list.json";
constexpr char SYSTEM_FONT[] = "fonts/default.ttf";
}

SampleAssets::SampleAssets()
{
    engine::files::setPackageFolder(desktop::builtContentFolder() / "package-full");
    AutoAsset& assets = *AutoAsset::getInstance();
    assets.setPreloadPath("preload/files/");
    assets.addEnvironment("android");
    assets.addEnvironment("def");
    // One list serves as both the preload and the current master, so what is current is also what
    // is packaged.
    if (!assets.loadMaster(LIST, AutoAsset::MASTER_PRELOAD) || !assets.loadMaster(LIST, AutoAsset::MASTER_CURRENT))
        throw std::runtime_error("the sample content hasn't been built");
    assets.prepareLocalState(folder.path("localstate.bin"));

    engine::FontCache::getInstance().setSystemFontPath(assets.getAssetPath(nullptr, SYSTEM_FONT));
    const auto texts = engine::files::read(assets.getAssetPath(nullptr, TEXT_TABLE));
    korvan::StringResource::getInstance()->init(korvan::json::parse(texts.value_or("")).get());
}

korvan::AssetToken SampleAssets::token() const
{
    // The first call collects the names from the list and requests them together; later calls
    // return the same token.
    if (!everything) {
        korvan::AssetNames names;
        autoasset::Reader::fromFile(LIST)->enumerateAllFiles(
            [&](std::string_view name, const auto&) { names.emplace(name); });
        everything = AutoAsset::getInstance()->requestAssets(names, autoasset::Dispatcher::PRIORITY_SCREEN);
    }
    return everything;
}

}
