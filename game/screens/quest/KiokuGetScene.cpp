/*
 * Shows the player's Kioku count with an animation and music, then waits for a tap to leave. The
 * scene opens from black; events in the animation fade the count in and later start the listening
 * for taps. A short tap leads to close(), which fades picture and music out before it calls
 * onFinished. The same cover serves both fades.
 */
#include "game/screens/quest/KiokuGetScene.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/input/fingers.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/ScreenLayoutUtil.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { CAPTION = 1, ICON = 3, COUNT = 4, DECORATION_1 = 6, DECORATION_2 = 7 };
enum Z { ANIMATION_Z = 1, LAYOUT_Z, COVER_Z };

// The parts that start invisible and fade in together in showCount().
constexpr auto PARTS = { CAPTION, ICON, COUNT, DECORATION_1, DECORATION_2 };
constexpr float FADE_SECONDS = 0.5f;
constexpr float LONGEST_TAP_MOVE = 425.6f;

}

void KiokuGetScene::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::GetMemory, Resources::Image::WorldMemory38,
        Resources::QAV::AnotherWorldGetMemoryX, Resources::Music::WorldMemoryGet);
}

bool KiokuGetScene::init(const AssetToken& newToken, const Callback& callback)
{
    onFinished = callback;
    if (!SceneBase::init(newToken))
        return false;
    // Leaving is left to close(), so that the fade and the callback aren't bypassed.
    setIsAndroidBackKeyEnabled(false);
    buildLayout();

    cover = add(ColorLayer::create({ 0, 0, 0, 255 }), COVER_Z);
    cover->runAction(fadeOut(FADE_SECONDS));
    playAnimation();
    return true;
}

void KiokuGetScene::buildLayout()
{
    layout = addScreenLayout(*this, token, Resources::Layout::GetMemory, LAYOUT_Z);
    fitPictureIn(layout->child(ICON), token, Resources::getPath(Resources::Image::WorldMemory38));
    layout->write(CAPTION, tableText("dialog_modal45.5"));
    layout->write(COUNT, std::to_string(UserData::getInstance()->getKioku()));
    for (int tag : PARTS) {
        // Opacity must cascade, or children of these parts would stay visible while the parts
        // themselves are at 0.
        layout->child(tag)->setCascadeOpacityEnabled(true);
        layout->child(tag)->setOpacity(0);
    }
}

void KiokuGetScene::playAnimation()
{
    const auto animation = QAVNode::create(assetPath(token, Resources::QAV::AnotherWorldGetMemoryX));
    // Without the animation its events never come, so the count and the tap are made available
    // right away; otherwise the player would be stuck here.
    if (!animation) {
        showCount();
        return listenForTap();
    }
    ScreenLayoutUtil::setQAVPositionToCenter(animation);
    // The names have to match the events in the animation file. Taps are ignored until "end",
    // since no listener exists before it.
    animation->getAnimation().AddEventHandler("showCount", [this] { showCount(); });
    animation->getAnimation().AddEventHandler("end", [this] { listenForTap(); });
    addChild(animation, ANIMATION_Z);
}

void KiokuGetScene::showCount()
{
    for (int tag : PARTS)
        layout->child(tag)->runAction(fadeIn(1));
}

void KiokuGetScene::listenForTap()
{
    addListener({ .onBegan =
                      [this](const Touch&) {
                          // Each touch starts as a tap. It turns into a hold when the timer runs
                          // out or the finger strays more than LONGEST_TAP_MOVE from its start,
                          // and moving back doesn't undo that.
                          isHeld = false;
                          scheduleOnce("hold", LONG_PRESS_SECONDS, [this] { isHeld = true; });
                          return true;
                      },
        .onMoved = [this](const Touch& touch) { isHeld |= touch.getDistanceFromStart() > LONGEST_TAP_MOVE; },
        .onEnded =
            [this](const Touch&) {
                // A timer left running could mark the next touch as held too early.
                unschedule("hold");
                if (!isHeld)
                    close();
            } });
}

// The music goes before the next screen asks for its own.
void KiokuGetScene::close()
{
    // Further taps during the half-second fade end here, so onFinished is called just once.
    if (std::exchange(isClosing, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
    cover->runAction(fadeIn(FADE_SECONDS));
    // The wait equals the cover's fade, so the next step begins when the screen is black.
    runAction(after(FADE_SECONDS, [this] { callIfSet(onFinished); }));
}

void KiokuGetScene::onEnter()
{
    SceneBase::onEnter();
    // The music starts on entering and not in init(), so building the scene leaves the current
    // music alone.
    BgmEngine::getInstance()->play(assetPath(token, Resources::Music::WorldMemoryGet), false);
}

}
