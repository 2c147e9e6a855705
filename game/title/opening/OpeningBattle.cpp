/*
 * Stages the effects laid over the opening's battle and bends its speed. The rate is the shared
 * state: setRate passes it to the running ride, and the frost reads it each frame to advance its
 * own animation. The closing effects are separate steps, slowDown, playNoise and playCollapse, and
 * each reports its end through a callback, so that the caller decides what follows. Frost and
 * pillars are held weakly, as the scene owns them and may drop them first.
 */
#include "game/title/opening/OpeningBattle.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/View.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/battle/scene/BikeScene.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/SoundCore.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/ZOrder.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>
#include <cmath>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr Rgba WHITE{ 255, 255, 255, 255 };
constexpr Rgba CLEAR_WHITE{ 255, 255, 255, 0 };

constexpr float SLOW_DOWN_SECONDS = 2.4f;
constexpr float SLOWEST = 0.01f;
// With 3, the music leaves its usual speed only once the ride's rate falls below a third.
constexpr float MUSIC_LAG = 3; // it keeps its speed for the first part of the way
constexpr float STILL_SECONDS = 2;
constexpr float SECONDS_AFTER_NOISE = 1.5f;
constexpr float OLD_FROST_SECONDS = 2;
constexpr float SLOWEST_FROST = 1.f / 30; // one of its frames a second, also when all else stands still
constexpr float PILLARS_SHARE_OF_SPEED = 0.06f;

// It leaves at its "end". Without the file, the end comes at once.
Ref<QAVNode> play(const AssetToken& token, Resources::QAV name, Node& host, Point topLeft, std::function<void()> onEnd)
{
    auto animation = QAVNode::create(assetPath(token, name));
    if (!animation) {
        onEnd();
        return nullptr;
    }
    animation->setPosition(topLeft);
    // onEnd comes before the removal, since removing the node may free it and this handler with
    // it. The node is captured as a plain pointer, because a Ref held by its own animation would
    // keep it alive for good.
    animation->getAnimation().AddEventHandler("end", [playing = animation.get(), onEnd] {
        onEnd();
        playing->removeFromParent();
    });
    return host.add(animation, ZOrder::TOP);
}

void playOverScreen(const AssetToken& token, Resources::QAV name, std::function<void()> onEnd)
{
    const Point topLeft{ ScreenResolution::getOffsetXForSuperWideScreen(), visibleSize().height };
    play(token, name, *runningScene(), topLeft, std::move(onEnd));
}

void playSound(const AssetToken& token, Resources::Sound sound)
{
    SoundCore::getInstance()->playEffect(assetPath(token, sound));
}

}

void OpeningBattle::playIn(const AssetToken& token, Node& hudEffectLayer)
{
    // slowDown leaves the rate at 0, and the frost reads it, so a new battle has to start from
    // full speed again.
    rate = 1;
    if (auto light = play(token, Resources::QAV::GodRay, hudEffectLayer, { 0, visibleSize().height }, [] {}))
        light->runAction(easeIn(fadeOut(2), 2));

    auto white = ColorLayer::create(WHITE);
    white->setPositionX(-ScreenResolution::getOffsetXForSuperWideScreen());
    white->runAction(sequence({ fadeOut(0.2f), removeSelf() }));
    hudEffectLayer.addChild(white, ZOrder::TOP);
}

Ref<Node> OpeningBattle::createFrost(const AssetToken& token, int change)
{
    using enum Resources::QAV;
    if (change != 1 && change != 2)
        return nullptr;
    auto created = QAVNode::create(assetPath(token, change == 1 ? DiamondDust01 : DiamondDust02), true);
    if (!created)
        return nullptr;

    // The earlier frost stays two seconds longer, so that the screen isn't bare while the new one
    // builds up.
    if (auto old = frost.lock())
        old->runAction(sequence({ delay(OLD_FROST_SECONDS), removeSelf() }));
    created->getAnimation().AddEventHandler("end", [ended = created.get()] { ended->removeFromParent(); });
    created->setPosition({ 0, visibleSize().height });
    // The frost is driven by hand so that its time can be stretched. At a rate of 0.25, a tenth of
    // a second moves it on by 0.025 seconds; at a rate of 0 the lower limit still gives it 1/30 of
    // a second for each real one.
    created->scheduleEveryFrame("play",
        [this, playing = created.get()](float seconds) { playing->update(seconds * std::max(rate, SLOWEST_FROST)); });
    frost = created;
    return created;
}

void OpeningBattle::slidePillars(const AssetToken& token, Node& background, float distance)
{
    // The first pillar stands for all three, since they are added together to one background. When
    // it is gone, as on the first call or with a new background, the row is laid anew and this
    // frame's distance is not applied.
    if (!pillars.front().lock())
        return addPillars(token, background);
    // In this mode the pillars are still placed, but stay where they are.
    if (UserSettings::isBattleLightweightMode())
        return;

    for (const auto& each : pillars) {
        auto pillar = each.lock();
        const float width = pillar->getContentSize().width;
        const float middle = width / 2; // of the row, which begins one pillar before the screen
        const float x = pillar->getPositionX() - distance * PILLARS_SHARE_OF_SPEED;
        // Wraps a pillar that has left on one side round to the other. The remainder lies within
        // half a row of the middle, so positions stay between one width before 0 and two after it.
        // With a width of 100 the middle is 50 and the row 300: x = -101 gives -151, which wraps
        // to 149, and the pillar goes to 199, exactly one row further on.
        pillar->setPositionX(middle + std::remainder(x - middle, width * pillars.size()));
    }
}

void OpeningBattle::addPillars(const AssetToken& token, Node& background)
{
    float x = 0;
    for (auto& each : pillars) {
        auto pillar =
            AssetFileUtils::getSprite(token, Resources::getPath(Resources::Image::BgCrystalBridgeMorningIcePillar1));
        pillar->setAnchorPoint({});
        pillar->setPositionX(x);
        x += pillar->getContentSize().width;
        background.addChild(pillar, ZOrder::TOP);
        each = pillar;
    }
}

void OpeningBattle::setRate(float newRate)
{
    rate = newRate;
    if (auto* ride = BikeScene::getRunning())
        ride->setUpdateRate(rate);
}

void OpeningBattle::slowDown(Callback onStopped)
{
    // From now on the player only watches.
    auto shield = Node::create();
    swallowTouches(shield);
    runningScene()->addChild(shield, ZOrder::MODAL);

    auto slow = [this](Node&, float progress) {
        // The square makes the ride brake hard at first and then creep. Halfway the rate is 0.25
        // and the music plays at 0.75; at nine tenths the rate reaches 0.01 and is held there, so
        // that only the stop below brings it to 0.
        setRate(std::max((1 - progress) * (1 - progress), SLOWEST));
        BgmEngine::getInstance()->changeSpeed(std::min(1.f, MUSIC_LAG * rate));
    };
    auto stop = [this, onStopped] {
        setRate(0);
        BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
        onStopped();
    };
    runningScene()->runAction(sequence({ tween(SLOW_DOWN_SECONDS, slow), call(stop) }));
}

void OpeningBattle::playNoise(const AssetToken& token, Callback onEnd)
{
    // Counted from the standstill: two seconds of silence, then the frost fades while sound and
    // noise begin together. onEnd waits for the animation's end, not for the sound's.
    runningScene()->runAction(after(STILL_SECONDS, [=, this] {
        if (auto shown = frost.lock())
            shown->runAction(fadeOut(0.5f));
        playSound(token, Resources::Sound::WorldRewrite);
        playOverScreen(token, Resources::QAV::Noise, onEnd);
    }));
}

void OpeningBattle::playCollapse(const AssetToken& token, Callback onEnd)
{
    runningScene()->runAction(after(SECONDS_AFTER_NOISE, [=] {
        auto white = ColorLayer::create(CLEAR_WHITE);
        white->runAction(easeIn(fadeIn(2), 2));
        runningScene()->addChild(white, ZOrder::DIALOG);

        playSound(token, Resources::Sound::OpeningIcetower);
        // The white has covered the battle by degrees while this plays. It stays 0.32 seconds
        // beyond onEnd, which hides the change to whatever the caller shows next.
        playOverScreen(token, Resources::QAV::Lost2, [white, onEnd] {
            BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
            white->runAction(sequence({ delay(0.32f), removeSelf() }));
            onEnd();
        });
    }));
}

void OpeningBattle::fadeToBlack(Callback onEnd)
{
    runningScene()->addChild(ColorLayer::create(WHITE), ZOrder::DIALOG);
    auto black = ColorLayer::create();
    // The black is added after the white at the same depth, so the screen goes from white to
    // black. The short delay holds the full black for a moment before onEnd.
    black->runAction(sequence({ easeIn(fadeIn(1), 2), delay(0.16f), call(std::move(onEnd)) }));
    runningScene()->addChild(black, ZOrder::DIALOG);
}

}
