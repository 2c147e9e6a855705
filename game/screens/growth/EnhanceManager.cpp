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
void slideTo(bool takesPlace, const std::function<void()>& free)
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

void EnhanceManager::showEnhanceTopScene(std::function<void()> free)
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

void EnhanceManager::showEnhanceCheckScene(std::function<void()> free)
{
    moveInNextFrame([free] { slideTo<EnhanceCheckScene>(runningSceneAs<EnhanceResultScene>(), free); }, free);
}

void EnhanceManager::showEnhanceMaterialScene(std::function<void()> free)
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

void EnhanceManager::endEnhanceResultScene(std::function<void()> free)
{
    auto* selection = EnhanceUnitSelection::getInstance();
    const auto grown = selection->getAfterUnit();
    if (!grown || grown->isLevelAndSkillLevelMax())
        return showEnhanceTopScene(std::move(free));
    selection->clear();
    selection->setBaseUnit(grown);
    showEnhanceCheckScene(std::move(free));
}

}
