#pragma once

#include "game/app/openScreen.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/units/UnitStatusScene.h"

namespace korvan {

// A unit after its show. Closing its page leads to a fresh list in the place of the one where it was chosen.
struct GrownUnit {
    std::shared_ptr<Unit2> unit;
    int depth = 1; // how many screens the page lies above that list
    std::string message = {}; // that the page plays; without one the unit speaks
    AssetNames files = {};
    std::function<void(const AssetToken&)> onReturned = {}; // over the new list; the token grants those files too
};

// Puts the page in the place of the running screen.
template <class List>
void showGrownUnit(GrownUnit grown)
{
    grown.files.merge(filesOf<UnitStatusScene>(grown.unit));
    grown.files.merge(filesOf<List>());
    if (grown.message.empty())
        UnitVoiceEngine::getRequiredContentAssets(grown.files, grown.unit);
    openScreen(grown.files, [grown](const AssetToken& token) {
        const auto page = UnitStatusScene::create(token, grown.unit, false, false, false);
        page->setBackButtonVisible(false);
        if (!grown.message.empty())
            page->setupWakeupMessage(grown.message);
        else
            grown.unit->sayEvolutionVoice(token);
        page->setCallback([grown, token] {
            auto& director = engine::Director::getInstance();
            for (int above = 0; above < grown.depth; ++above)
                director.popScene();
            director.replaceScene(engine::create<List>(token));
            callIfSet(grown.onReturned, token);
        });
        engine::Director::getInstance().replaceScene(page);
    });
}

}
