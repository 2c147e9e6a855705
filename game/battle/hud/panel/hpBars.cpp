/*
 * Moves what changes with HP: the sparks over a loss, the running number, and the bar that a
 * curse's limit pushes back. getBarEnd turns a percentage into a place for both the sparks and the
 * limit's marker. Nothing here runs by itself: the owner has to keep calling step and follow.
 */
#include "game/battle/hud/panel/hpBars.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/BikeBattleAnimation.h"
#include "game/ui/animation/movies.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float GLIDE_SECONDS = BikeBattleAnimation::DAMAGE_EFFECT_GAUGE_INTERVAL_DURATION;
constexpr float STREAK_SPACING = 40;
constexpr int STREAK_Z = 6;
}

Point getBarEnd(const ProgressBarNode& bar, float percent)
{
    // A bar from x 100 to 300 at 25 percent ends at 150, or at 250 if it fills from the right.
    const Rect box = bar.getBoundingBox();
    const float filled = box.size.width * std::clamp(percent, 0.f, 100.f) / 100;
    return { bar.getDirectionIsLeft() ? box.maxX() - filled : box.minX() + filled, box.center().y };
}

void HpStreaks::play(
    const AssetToken& token, ProgressBarNode& bar, float fromPercent, float toPercent, Resources::QAV streak)
{
    if (toPercent >= fromPercent || UserSettings::isBattleLightweightMode())
        return;

    const Point oldEnd = getBarEnd(bar, fromPercent);
    const auto [left, right] = std::minmax({ oldEnd.x, getBarEnd(bar, toPercent).x });
    float x = left;
    for (EffectSlot& slot : slots) {
        // A busy slot is passed over without moving x, so it leaves no gap. On a bar 200 wide from
        // x 0, a fall from 80 to 30 percent puts sparks at 60, 100 and 140.
        if (slot.isPlaying() || x >= right)
            continue;
        if (auto* effect = slot.play(*bar.getParent(), createEffect(token, streak), { x, oldEnd.y }, STREAK_Z))
            effect->setScaleX(bar.getDirectionIsLeft() ? -1 : 1);
        x += STREAK_SPACING;
    }
}

void HpStreaks::step(float seconds)
{
    for (EffectSlot& slot : slots)
        slot.step(seconds);
}

void RollingHp::start(int oldValue, int newValue)
{
    from = oldValue;
    to = newValue;
    time = 0;
    isRolling = true;
}

std::optional<int> RollingHp::step(float seconds)
{
    if (!isRolling)
        return std::nullopt;
    time += seconds;
    // The first step past the end still reports the exact final value, and the next ones report
    // nothing until start or refresh.
    isRolling = time <= GLIDE_SECONDS;
    return isRolling ? from + saturatingInt((static_cast<double>(to) - from) * time / GLIDE_SECONDS) : to;
}

bool HpLimit::moveHpBar(float percent, float limitPercent)
{
    const float shownLimit = limitBar->getCurrentValue();
    if (shownLimit == limitPercent) {
        hpBar->setValue(percent, GLIDE_SECONDS);
        return true;
    }
    // The limit has to touch the HP bar before it can push: with HP shown at 70, the limit must
    // show at least 30. It must also be heading for this very limit.
    if (shownLimit < 100 - hpBar->getCurrentValue() || limitBar->getValue() != limitPercent)
        return false;
    hpBar->setForceForegroundProgress(true);
    hpBar->setValue(percent, limitBar->getCurrentDuration());
    return true;
}

void HpLimit::follow()
{
    const float value = limitBar->getCurrentValue();
    // The start value of -1 makes the first call place the marker. The forced foreground ends only
    // in a frame where the limit has stopped at its target.
    if (std::exchange(lastValue, value) != value)
        marker->setPositionX(getBarEnd(*limitBar, value).x);
    else if (value == limitBar->getValue())
        hpBar->setForceForegroundProgress(false);
}

}
