/*
 * Fades a glow in over the stage's background when fever starts and out again when it ends. A
 * small state machine runs from HIDDEN through FADING_IN and SHOWN to FADING_OUT: the show and
 * hide calls only start a fade, and updateFeverBackground, called with the frame's time, carries
 * it through. There are two looks, of which isBoost picks the current one. The stage's background
 * is switched off only while the glow is fully opaque, so hiding turns it on again before the fade
 * begins.
 */
#include "game/battle/stages/BikeFeverBackgroundLayer.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/ui/animation/loadTexture.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float FADE_SECONDS = 0.5f;
constexpr Point STRETCH{ 14, 2 }; // the picture is small, since it is only a glow
}

void BikeFeverBackgroundLayer::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::Image::FeverBg, Resources::QAV::FeverBg, Resources::Image::FeverBoostBg,
        Resources::QAV::FeverBoostBg);
}

Ref<BikeFeverBackgroundLayer> BikeFeverBackgroundLayer::create(const AssetToken& token)
{
    return engine::create<BikeFeverBackgroundLayer>(token);
}

bool BikeFeverBackgroundLayer::init(const AssetToken& token)
{
    const auto& quest = BikeState::getInstance()->getQuest();
    const bool isRaid = quest && quest->isRaid();
    // The boost look is loaded for raids only. Elsewhere its sprite stays null, which
    // showFeverBackground takes as a sign to use the fever look.
    return load(feverLook, token, Resources::Image::FeverBg, Resources::QAV::FeverBg)
        && (!isRaid || load(boostLook, token, Resources::Image::FeverBoostBg, Resources::QAV::FeverBoostBg));
}

bool BikeFeverBackgroundLayer::load(
    Look& look, const AssetToken& token, Resources::Image picture, Resources::QAV animation)
{
    const bool isLightweight = UserSettings::isBattleLightweightMode();
    look = { Sprite::createWithTexture(loadTexture(token, picture)),
        isLightweight ? nullptr : createEffect(token, animation) };
    // A null animation is expected in the lightweight mode and a failure otherwise.
    if (!look.sprite || (!isLightweight && !look.animation))
        return false;

    look.sprite->setScale(STRETCH.x, STRETCH.y);
    for (const Ref<Node>& node : { look.sprite, look.animation }) {
        if (node) {
            node->setPosition(visibleSize().center());
            addChild(node);
        }
    }
    look.show(false, 0);
    return true;
}

void BikeFeverBackgroundLayer::showFeverBackground(bool boost)
{
    // Calls made while the glow is coming or there are ignored, even if `boost` differs. A call
    // during a fade-out starts a new fade-in from nothing.
    if (state == State::FADING_IN || state == State::SHOWN)
        return;

    // Hides the old look before isBoost changes, since getLook could no longer reach it afterwards
    // and it would stay on screen.
    getLook().show(false, 0);
    isBoost = boost && boostLook.sprite;
    state = State::FADING_IN;
    elapsed = 0;
    getLook().show(true, 0);
}

void BikeFeverBackgroundLayer::hideFeverBackground(Node* stageBackground)
{
    if (state == State::HIDDEN || state == State::FADING_OUT)
        return;

    state = State::FADING_OUT;
    elapsed = 0;
    // Fading out starts from full opacity, even if the fade-in had only got halfway.
    getLook().show(true, 1);
    // Undoes Blend::OFF from the end of the fade-in; without blending, the falling opacity would
    // not let the stage show through.
    getLook().sprite->setBlend(Blend::NORMAL);
    stageBackground->setVisible(true);
}

void BikeFeverBackgroundLayer::updateFeverBackground(Node* stageBackground, float dt)
{
    if (state == State::HIDDEN)
        return;

    const Look& look = getLook();
    if (look.animation)
        look.animation->update(dt);
    if (state == State::SHOWN)
        return;

    elapsed += dt;
    const bool isOver = elapsed > FADE_SECONDS;
    // Capped, because the last frame usually overshoots: two frames of 0.3 s give 0.6 and then 1,
    // not 1.2.
    const float progress = std::min(elapsed / FADE_SECONDS, 1.f);
    if (state == State::FADING_OUT) {
        look.show(!isOver, 1 - progress);
        state = isOver ? State::HIDDEN : state;
        return;
    }

    look.show(true, progress);
    if (isOver) {
        // The glow now covers everything behind it, so neither blending nor drawing the stage's
        // background is needed.
        look.sprite->setBlend(Blend::OFF);
        stageBackground->setVisible(false);
        state = State::SHOWN;
    }
}

void BikeFeverBackgroundLayer::Look::show(bool isVisible, float share) const
{
    for (Node* node : { sprite.get(), animation.get() }) {
        if (node) {
            node->setVisible(isVisible);
            // A share from 0 to 1 becomes an opacity from 0 to 255, rounded down: 0.5 gives 127.
            node->setOpacity(static_cast<int>(share * 255));
        }
    }
}

}
