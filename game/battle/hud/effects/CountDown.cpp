/*
 * Stages the end of a time limit with a screen tint, a clock and a ringing sound. playCountDown
 * starts it once, and updateCountDown does nothing before that. Each update reads the remaining
 * time afresh from BikeState and derives the tint, the ringing and the digits from it, so only the
 * tint after time-up depends on the length of the steps. playTurnOffMonitorEffect and blackOut
 * turn the same tint black.
 */
#include "game/battle/hud/effects/CountDown.h"

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"
#include "game/battle/hud/effects/digitLabels.h"
#include "game/battle/rules/BikeState.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float COUNT_DOWN_SECONDS = 10;
constexpr float LOUD_FROM_SECONDS = 5;
constexpr float SOUND_FADE_SECONDS = 2;
constexpr float OPACITY_AT_TIME_UP = 76;
constexpr float OPACITY_PER_SECOND_AFTER = 100;

// The ones and the tens of the minutes, the seconds and the hundredths.
constexpr std::string_view DIGIT_MOVIES[] = { "minute1", "minute2", "second1", "second2", "milliSecond1",
    "milliSecond2" };

}

CountDown::CountDown(const AssetToken& token, Node& layer)
    : token(token)
    , layer(layer)
{
    // Made beforehand and fully transparent, so that blackOut can use it even when no countdown
    // has begun.
    tint = layer.add(ColorLayer::create({ 255, 255, 255, 0 }));
    tint->setScale(2); // to cover the screen wherever the layer lies
    tint->setVisible(false);
}

void CountDown::playCountDown()
{
    if (std::exchange(hasStarted, true))
        return;
    BgmEngine::getInstance()->stop(SOUND_FADE_SECONDS);
    tint->setVisible(true);
    // Without the clock the tint and the ringing still run; the digits stay null and showDigits
    // passes over them.
    if (!(clock = createEffect(token, Resources::QAV::TimeLimit)))
        return;

    clock->setPosition({ 0, visibleSize().height });
    layer.addChild(clock);
    std::ranges::transform(DIGIT_MOVIES, digits.begin(), [this](auto name) { return clock->findMovie(name); });
    showDigits();
}

void CountDown::updateCountDown(float seconds)
{
    if (!hasStarted)
        return;

    const BikeState& state = *BikeState::getInstance();
    const float remaining = static_cast<float>(state.getTimeLimit()) - state.getTotalPlayLimitTime();
    // With 10 seconds left the opacity is 0, with 5 it is 38, and it nears 76 at time-up. From
    // there it grows by 100 a second and gets to 255 after about 1.8 seconds.
    if (remaining > 0)
        tintOpacity = (1 - remaining / COUNT_DOWN_SECONDS) * OPACITY_AT_TIME_UP;
    else
        tintOpacity += seconds * OPACITY_PER_SECOND_AFTER;
    tint->setOpacity(saturatingInt(tintOpacity));

    updateRinging(remaining);
    if (!areDigitsFrozen)
        showDigits();
    if (clock)
        clock->update(seconds);
}

void CountDown::updateRinging(float remainingSeconds)
{
    BgmEngine& music = *BgmEngine::getInstance();
    const bool isTimeUp = remainingSeconds <= 0;
    // At most one stage is passed per update. A countdown that starts with 4 seconds left is SOFT
    // after the first update and LOUD after the second.
    if (ringing == Ringing::NOT_YET && !isTimeUp) {
        music.play(assetPath(token, Resources::Sound::Tinnitus), true, 0, 0, 0, 0.3f, SOUND_FADE_SECONDS);
        ringing = Ringing::SOFT;
    } else if (ringing == Ringing::SOFT && !isTimeUp && remainingSeconds < LOUD_FROM_SECONDS) {
        music.changeVolume(0.75f, SOUND_FADE_SECONDS);
        ringing = Ringing::LOUD;
    } else if (ringing == Ringing::LOUD && isTimeUp) {
        music.changeVolume(1, SOUND_FADE_SECONDS);
        ringing = Ringing::DEAFENING;
    }
}

void CountDown::showDigits()
{
    const BikeState& state = *BikeState::getInstance();
    const int numbers[] = { state.getTotalRemainMinutes(), state.getTotalRemainSeconds(),
        state.getTotalRemainCentiSeconds() };
    // Each number fills two movies, ones first. 47 hundredths put "num_7" at index 4 and "num_4"
    // at index 5.
    for (size_t index = 0; index < digits.size(); ++index) {
        if (digits[index])
            digits[index]->GotoAndStop(getDigitLabel(numbers[index / 2], index % 2 == 0 ? 1 : 10));
    }
}

void CountDown::playTurnOffMonitorEffect()
{
    tint->setColor(Color::BLACK);
    playLabel(clock, "scene", "timeUp");
    // The clock keeps the time it shows now, while updateCountDown goes on with the tint and the
    // clock's animation.
    areDigitsFrozen = true;
}

void CountDown::blackOut()
{
    // Once the time is up, updateCountDown adds to this value, so it has to match the opacity
    // given to the node.
    tintOpacity = 255;
    tint->setColor(Color::BLACK);
    tint->setOpacity(255);
    tint->setVisible(true);
}

}
