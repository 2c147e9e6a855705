/*
 * Runs a single action sequence on the scene, which fades the pictures in and out in turn and then
 * changes to the title.
 */
#include "game/title/SplashScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/Input.h"
#include "engine/scene/View.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"
#include "game/screens/shop/GemPurchase.h"
#include "game/title/scene/OpeningScene.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr Resources::Image PICTURES[] = { Resources::Image::QuorlithLogo, Resources::Image::OpenAttention };
constexpr float HAND_OVER_SECONDS = 0.5f;

// One picture takes 0.3 + 1 + 0.5 + 0.3 = 2.1 seconds, so the two of them hand over after 4.2.
Ref<Action> appearAndGo()
{
    return sequence({ fadeIn(0.3f), delay(1), fadeOut(0.5f), delay(0.3f) });
}

}

bool SplashScene::init()
{
    if (!SceneBase::init())
        return false;

    Input::getInstance().setMultiTouchEnabled(true);
    setAndroidBackKeyEnabled(false);
    setSkipReboot(true);
    GemPurchase::keepEarlierPayments();

    std::vector<Ref<Action>> steps;
    for (Resources::Image image : PICTURES) {
        auto picture = AssetFileUtils::getSprite(nullptr, Resources::getPath(image));
        picture->setPosition(visibleSize().center());
        // The pictures are all added at once, so each has to be invisible until its turn comes.
        picture->setOpacity(0);
        addChild(picture);
        steps.push_back(on(picture, appearAndGo()));
    }
    steps.push_back(call(goToOpeningScene));
    runAction(sequence(std::move(steps)));
    return true;
}

void SplashScene::goToOpeningScene()
{
    // Replaces the splash instead of pushing over it, so nothing can lead back to it.
    Director::getInstance().replaceScene(OpeningScene::create(false), Transition::fadeThroughBlack(HAND_OVER_SECONDS));
}

}
