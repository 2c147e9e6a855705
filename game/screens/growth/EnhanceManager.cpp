#include "game/screens/growth/EnhanceManager.h"

#include "game/app/openScreen.h"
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

void enter(const Ref<SceneBase>& screen, bool takesPlace)
{
    if (takesPlace)
        Director::getInstance().replaceScene(screen);
    else
        Director::getInstance().pushScene(screen);
}

// After the running screen has slid out.
template <class Screen>
void slideTo(bool takesPlace, const Hold& free)
{
    openScreen(Asker(free), filesOf<Screen>(), [takesPlace](const AssetToken& token) {
        const auto screen = engine::create<Screen>(token);
        SceneBase* running = SceneBase::getRunning();
        if (!running)
            return enter(screen, takesPlace);
        running->playPushAnimation([=] { enter(screen, takesPlace); });
    });
}

}

void EnhanceManager::showEnhanceTopScene(const Hold& free)
{
    const auto open = [free] {
        openScreen(Asker(free), filesOf<EnhanceTopScene>(), [](const AssetToken& token) {
            EnhanceUnitSelection::getInstance()->clear();
            Director::getInstance().popToRootScene();
            return engine::create<EnhanceTopScene>(token);
        });
    };
    moveInNextFrame(open, free);
}

void EnhanceManager::addTopAssets(AssetNames& files)
{
    files.merge(filesOf<EnhanceTopScene>());
}

void EnhanceManager::showEnhanceCheckScene(const Hold& free)
{
    moveInNextFrame([free] { slideTo<EnhanceCheckScene>(runningSceneAs<EnhanceResultScene>(), free); }, free);
}

void EnhanceManager::showEnhanceMaterialScene(const Hold& free)
{
    moveInNextFrame([free] { slideTo<EnhanceMaterialScene>(false, free); }, free);
}

void EnhanceManager::showEnhanceResultScene()
{
    moveInNextFrame([] {
        openScreen(filesOf<EnhanceResultScene>(), [](const AssetToken& token) {
            Director::getInstance().replaceScene(engine::create<EnhanceResultScene>(token));
        });
    });
}

void EnhanceManager::endEnhanceResultScene(const Hold& free)
{
    auto* selection = EnhanceUnitSelection::getInstance();
    const auto grown = selection->getAfterUnit();
    if (!grown || grown->isLevelAndSkillLevelMax())
        return showEnhanceTopScene(free);
    selection->clear();
    selection->setBaseUnit(grown);
    showEnhanceCheckScene(free);
}

}
