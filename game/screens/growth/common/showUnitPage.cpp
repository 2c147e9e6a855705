/*
 * Fetches the files of a unit's page, then pushes the page over the running screen, so that
 * closing it pops back to where the player was.
 */
#include "game/screens/growth/common/showUnitPage.h"

#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/platform/sound/MenuSound.h"

namespace korvan {

void showUnitPage(const std::shared_ptr<Unit2>& unit)
{
    MenuSound::play(MenuSound::DECIDE01);
    AssetNames files;
    UnitStatusScene::getRequiredAssets(files);
    UnitStatusScene::getRequiredContentAssets(files, unit);
    fetchFiles(files, [unit](const AssetToken& token) {
        // A unit without an entry in the book is passed on as unknown, as can happen with a
        // material never met.
        const bool isUnknown = !UnitBook::get(unit->getUnitMasterId());
        const auto page = UnitStatusScene::create(token, unit, false, isUnknown, false);
        page->setCallback(UnitStatusScene::popRunningScene);
        engine::Director::getInstance().pushScene(page);
    });
}

}
