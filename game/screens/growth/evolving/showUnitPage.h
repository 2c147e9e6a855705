#pragma once

#include "game/app/pushScreen.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/units/UnitStatusScene.h"

namespace korvan {

// The page of any unit, also of one that the player has never had.
void showUnitPage(const std::shared_ptr<Unit2>& unit);

// Puts the page of a unit that has just evolved in the place of the running screen. Closing it leads to a new `List`,
// which lies `depth` screens under the page and was opened before the unit changed.
template <class List>
void showEvolvedUnit(const std::shared_ptr<Unit2>& unit, int depth)
{
    AssetNames files;
    UnitStatusScene::getRequiredAssets(files);
    UnitStatusScene::getRequiredContentAssets(files, unit);
    UnitVoiceEngine::getRequiredContentAssets(files, unit);
    addAllAssets<List>(files);
    fetchFiles(files, [=](const AssetToken& token) {
        const auto page = UnitStatusScene::create(token, unit, false, false, false);
        page->setBackButtonVisible(false);
        page->setCallback([=] {
            auto& director = engine::Director::getInstance();
            for (int above = 0; above < depth; ++above)
                director.popScene();
            director.replaceScene(engine::create<List>(token));
        });
        unit->sayEvolutionVoice(token);
        engine::Director::getInstance().replaceScene(page);
    });
}

}
