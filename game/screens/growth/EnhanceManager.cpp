#include "game/screens/growth/EnhanceManager.h"

#include "game/app/pushScreen.h"
#include "game/base/callIfSet.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"
#include "game/screens/growth/enhancing/EnhanceMaterialScene.h"
#include "game/screens/growth/enhancing/EnhanceResultScene.h"
#include "game/screens/growth/enhancing/EnhanceTopScene.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"

namespace korvan {

using namespace engine;

namespace {

void enter(const Ref<Scene>& screen, bool takesPlace)
{
    if (takesPlace)
        Director::getInstance().replaceScene(screen);
    else
        Director::getInstance().pushScene(screen);
}

// After the running screen has slid out.
template <class Screen>
void slideTo(bool takesPlace)
{
    fetchScreen<Screen>([takesPlace](const Ref<Screen>& screen) {
        SceneBase* running = SceneBase::getRunning();
        if (!running)
            return enter(screen, takesPlace);
        running->playPushAnimation([=] { enter(screen, takesPlace); });
    });
}

}

void EnhanceManager::moveInNextFrame(std::function<void()> move)
{
    nextMove = std::move(move);
    agenda.once("move", 0, [this] { callIfSet(std::exchange(nextMove, nullptr)); });
}

void EnhanceManager::showEnhanceTopScene()
{
    moveInNextFrame([] {
        fetchScreen<EnhanceTopScene>([](const auto& screen) {
            EnhanceUnitSelection::getInstance()->clear();
            Director::getInstance().popToRootScene();
            Director::getInstance().pushScene(screen);
        });
    });
}

void EnhanceManager::addTopAssets(AssetNames& files)
{
    addAllAssets<EnhanceTopScene>(files);
}

void EnhanceManager::showEnhanceCheckScene()
{
    moveInNextFrame([] { slideTo<EnhanceCheckScene>(runningSceneAs<EnhanceResultScene>()); });
}

void EnhanceManager::showEnhanceMaterialScene()
{
    moveInNextFrame([] { slideTo<EnhanceMaterialScene>(false); });
}

void EnhanceManager::showEnhanceResultScene()
{
    moveInNextFrame([] {
        fetchScreen<EnhanceResultScene>(
            [](const auto& screen) { Director::getInstance().replaceScene(screen); });
    });
}

void EnhanceManager::endEnhanceResultScene()
{
    auto* selection = EnhanceUnitSelection::getInstance();
    const auto grown = selection->getAfterUnit();
    if (!grown || grown->isLevelAndSkillLevelMax())
        return showEnhanceTopScene();
    selection->clear();
    selection->setBaseUnit(grown);
    showEnhanceCheckScene();
}

}
