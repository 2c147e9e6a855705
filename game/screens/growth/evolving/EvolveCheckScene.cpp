#include "game/screens/growth/evolving/EvolveCheckScene.h"

#include "game/assets/assetPath.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/EvolveComposeScene.h"
#include "game/screens/growth/common/showGrownUnit.h"
#include "game/screens/growth/evolving/EvolveUnitSelection.h"
#include "game/screens/story/lessons.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

namespace {
constexpr auto TITLE = Resources::Image::HeaderLabel0030;
constexpr int STORY = 2;
}

void EvolveCheckScene::getRequiredAssets(AssetNames& files)
{
    EvolveCheckSceneBase::getRequiredAssets(files);
    addAssets(files, TITLE);
}

void EvolveCheckScene::getRequiredContentAssets(AssetNames& files)
{
    EvolveCheckSceneBase::getRequiredContentAssets(files, readSelection());
}

EvolveCheckSceneBase::Evolution EvolveCheckScene::readSelection()
{
    const auto* selection = EvolveUnitSelection::getInstance();
    return { .selection = selection,
        .materialUnitMasterIds = selection->getEvolveMaster()->getMaterialUnitMasterIDList(),
        .title = TITLE,
        .unusedTags = { 1, 32 } };
}

const char* EvolveCheckScene::findObstacle() const
{
    const auto* selection = EvolveUnitSelection::getInstance();
    if (UserData::getInstance()->getSC() < costs.coins)
        return "dialog_error_sc1_shortage";
    if (!beforeUnit->isLevelMax())
        return "dialog_error_level_not_max";
    if (!selection->hasAllMaterials() || !selection->canEvolve(beforeUnit))
        return "dialog_error_not_have_all_material";
    return nullptr;
}

void EvolveCheckScene::goToResult()
{
    showGrownUnit<EvolveComposeScene>({ .unit = afterUnit, .depth = 1 });
}

// The lesson

bool EvolveCheckScene::shouldStartTutorial()
{
    return isTeaching(TutorialType::EVOLVE);
}

void EvolveCheckScene::startTutorial()
{
    lessons::playStory(*this, STORY, [this] {
        lessons::pointAt(*this, okButton->getWorldBoundingBox(), [this] {
            okButton->disableButtonForWhile();
            onStartPressed();
        });
    });
}

void EvolveCheckScene::onStartPressed()
{
    if (!shouldStartTutorial())
        return EvolveCheckSceneBase::onStartPressed();
    if (lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    sendTutorialRequest();
}

// The server evolves the lent unit, and gives it to the player.
void EvolveCheckScene::sendTutorialRequest()
{
    setAndroidBackKeyEnabled(false);
    sendTutorialAPI(
        "",
        [this, hold = lock.hold()](const std::shared_ptr<HttpRequest>& request) {
            if (const Unit given = getUnitFromTutorialResponse(request))
                afterUnit = given;
            playShow();
        },
        true);
}

}
