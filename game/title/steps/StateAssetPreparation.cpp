/*
 * Brings the downloaded asset lists into use, has the fonts, the text table and the loading
 * layer's files prepared, and sets up the string resource from that table before it reports
 * success. The font check prepares the fonts alone, then looks for each on the disk.
 */
#include "game/title/steps/StateAssetPreparation.h"

#include "engine/files/Files.h"
#include "game/app/loading/RichLoadingLayer.h"
#include "game/assets/AssetDelivery.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AssetPreloader.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"
#include "game/title/steps/Installation.h"

namespace korvan {

using autoasset::AutoAsset;

namespace {

AssetNames getFontNames()
{
    AssetNames names;
    for (Resources::Font font : Resources::getFontTypeAll())
        names.insert(Resources::getPath(font));
    return names;
}

}

void StateAssetPreparation::update(std::function<void(bool)> done, bool showLoading)
{
    if (!AssetDelivery::loadDownloadedLists()) {
        // A list file that still exists leaves the master data as it is; only when it is gone must
        // a new archive bring another.
        if (!engine::files::exists(AssetFileUtils::getNewDefinitionPath()))
            installation::requireMasterUpdate();
        return done(false);
    }

    const std::string textTable = Resources::getPath(Resources::Misc::StringsList);
    AssetNames files = getFontNames();
    files.insert(textTable);
    RichLoadingLayer::getRequiredAssets(files);

    auto onReady = [textTable, done](const AssetToken& token) {
        AssetFileUtils::initializeStringResource(AutoAsset::getInstance()->getAssetPath(token, textTable));
        done(true);
    };
    AssetFileUtils::prepareAssets(files, onReady, true, showLoading);
    // Called right after the request above, without waiting for onReady.
    AssetPreloader::executeBasicPreload();
}

void StateAssetPreparation::checkFont(std::function<void(const std::vector<std::string>&)> done)
{
    AssetFileUtils::prepareAssets(getFontNames(), [done](const AssetToken& token) {
        std::vector<std::string> missing;
        for (const std::string& name : getFontNames()) {
            // Looked up only after the preparation has called back, so a name that is reported is
            // absent even then.
            if (!engine::files::exists(AutoAsset::getInstance()->getAssetPath(token, name)))
                missing.push_back(name);
        }
        done(missing);
    });
}

}
