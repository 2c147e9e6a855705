/*
 * Turns a plain layout bar into a gauge with additive light laid over it. replace() copies the
 * bar, ties in the glow and the label, builds the overlays and swaps the gauge into the scene.
 * From then on the play methods and setIsDecreasing() start actions in slots, and update() steps
 * those slots after the base class has moved the fill. The overlays take their shape from the
 * foreground sprite, and the effects use them unchecked, so setUpContent() has to come before any
 * effect.
 */
#include "game/battle/hud/SoulGaugeNode.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/effects/pulse.h"
#include "game/ui/animation/movies.h"
#include "game/userdata/settings/UserSettings.h"

#include <climits>

namespace korvan {

using namespace engine;

namespace {
constexpr Color FINISH_SOON_COLOR{ 220, 10, 10 };
constexpr int FULL_FLICKER_OPACITY = 200;
}

void SoulGaugeNode::getRequiredAssets(AssetNames& names)
{
    addAssets(names, Resources::QAV::TransformationBarIncrement);
}

Ref<SoulGaugeNode> SoulGaugeNode::createFromProgressBar(ProgressBarNode* bar, const AssetToken& token)
{
    auto gauge = make<SoulGaugeNode>();
    gauge->token = token;
    // An empty sprite stands in for a missing foreground, because setUpContent() and coverFill()
    // use the foreground without a check.
    gauge->setForegroundSprite(bar->getForegroundSprite() ? Ref(bar->getForegroundSprite()) : Sprite::create());
    if (bar->getFollowupSprite())
        gauge->setFollowupSprite(bar->getFollowupSprite());
    gauge->setContentSize(bar->getContentSize());
    gauge->setAnchorPoint(bar->getAnchorPoint());
    gauge->setPosition(bar->getPosition());
    gauge->setScale(bar->getScaleX(), bar->getScaleY());
    gauge->setTag(bar->getTag());
    gauge->setLocalZOrder(bar->getLocalZOrder());
    return gauge;
}

SoulGaugeNode* SoulGaugeNode::replace(ProgressBarNode* bar, const AssetToken& token, Node* glow, Label* label)
{
    const auto gauge = createFromProgressBar(bar, token);
    gauge->setGlow(glow);
    gauge->setGaugeLabel(label);
    gauge->setUpContent();
    // The parent must hold the gauge before this method returns, since the local reference ends
    // here and the caller gets a bare pointer. The old bar goes last: its parent can be asked for
    // only while it is still attached.
    bar->getParent()->addChild(gauge);
    bar->removeFromParent();
    return gauge;
}

void SoulGaugeNode::setGaugeLabel(Label* label)
{
    gaugeLabel = label;
    if (label)
        label->setString("");
}

void SoulGaugeNode::setUpContent()
{
    flash.sprite = createGaugeEffectSpriteWithBlend(Color::WHITE, INT_MAX);
    drain.sprite = createGaugeEffectSpriteWithBlend(Color::WHITE, INT_MAX);
    // Lies one step below the fill and keeps the size of the whole bar, whereas the flash and the
    // drain lie on top and are cut to the filled part.
    finishSoon.sprite =
        createGaugeEffectSpriteWithBlend(FINISH_SOON_COLOR, getForegroundSprite()->getLocalZOrder() - 1);
    glow->setVisible(true);
    glow->setOpacity(0);
    glow->setBlend(Blend::ADDITIVE);
}

Sprite* SoulGaugeNode::createGaugeEffectSpriteWithBlend(Color color, int z)
{
    const auto overlay = Sprite::createWithRect({ {}, getContentSize() });
    overlay->setAnchorPoint({});
    overlay->setColor(color);
    overlay->setOpacity(0);
    overlay->setBlend(Blend::ADDITIVE);
    overlay->setVisible(false);
    return add(overlay, z);
}

void SoulGaugeNode::setValue(float value, float max, float seconds)
{
    if (gaugeLabel)
        gaugeLabel->setString(fmt::format("{}/{}", saturatingInt(value), saturatingInt(max)));
    // The base class takes per cent: 30 of 120 gives 25. A maximum of 0 shows an empty bar instead
    // of dividing by zero.
    setValue(max > 0 ? value * 100 / max : 0, seconds);
}

void SoulGaugeNode::update(float seconds)
{
    ProgressBarNode::update(seconds);
    // The fill shrinks while the drain pulses, so its light is cut anew each frame, after the base
    // class has moved the fill. The flash is cut just once, when it starts.
    if (drain.sprite && drain.sprite->isVisible())
        coverFill(*drain.sprite);
    for (ActionSlot* action : { &drain.action, &finishSoon.action, &flash.action, &glowAction })
        action->step(seconds);
    if (increment)
        increment->update(seconds);
}

void SoulGaugeNode::playEffect(bool withIncrement)
{
    // Lets the base class update with no time passing, before the fill's rectangle is read below
    // for the flash and the increment effect.
    ProgressBarNode::update(0);
    if (UserSettings::isBattleLightweightMode())
        return;

    startFlash(255, actions::easeOut(actions::fadeOut(0.5f), 2));
    if (!withIncrement)
        return;
    // Made at the first need and kept for later calls. If it can't be made, the pointer stays null
    // and the next call tries again.
    if (const auto made = increment ? nullptr : createEffect(token, Resources::QAV::TransformationBarIncrement))
        increment = add(made, INT_MAX);
    // The right edge of the fill is the width of its texture rectangle, so the effect plays where
    // the bar has just grown to.
    if (playLabel(increment, "effect", "show"))
        increment->setPositionX(getForegroundSprite()->getTextureRect().size.width);
}

void SoulGaugeNode::playGaugeMaxEffect()
{
    if (UserSettings::isBattleLightweightMode() || !isVisible())
        return;
    // Uses the same sprite and slot as the flash in playEffect().
    startFlash(FULL_FLICKER_OPACITY, actions::blink(0.05f, 90));
    glowAction.start(glow, createFlare());
}

void SoulGaugeNode::playFinishSoonEffect()
{
    startPulse(finishSoon);
}

void SoulGaugeNode::setIsDecreasing(bool isDecreasing)
{
    if (isDecreasing)
        return startPulse(drain);
    // The end of the drain also ends the red warning. Both must be hidden here, since startPulse()
    // takes a visible overlay for one that is already pulsing.
    for (Overlay* overlay : { &drain, &finishSoon }) {
        overlay->action.clear();
        overlay->sprite->setVisible(false);
    }
}

void SoulGaugeNode::coverFill(Sprite& overlay) const
{
    overlay.setTextureRect(getForegroundSprite()->getTextureRect());
}

void SoulGaugeNode::startFlash(int opacity, Ref<Action> action)
{
    coverFill(*flash.sprite);
    flash.sprite->setOpacity(opacity);
    flash.sprite->setVisible(true);
    flash.action.start(flash.sprite, actions::sequence({ std::move(action), actions::hide() }));
}

void SoulGaugeNode::startPulse(Overlay& overlay)
{
    // Being visible means that the pulse runs, so repeated calls don't throw it back to its
    // beginning.
    if (overlay.sprite->isVisible() || UserSettings::isBattleLightweightMode())
        return;
    overlay.sprite->setVisible(true);
    overlay.action.start(overlay.sprite, createPulse());
}

}
