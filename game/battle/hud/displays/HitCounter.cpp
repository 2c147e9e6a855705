/*
 * Shows a count in an animation that is loaded on the first play and kept for later ones. Each
 * digit remembers its label, so a play restarts only the digits that differ, while the title
 * starts again each time.
 */
#include "game/battle/hud/displays/HitCounter.h"

#include "engine/scene/View.h"
#include "game/battle/hud/effects/digitLabels.h"

namespace korvan {

namespace {
constexpr int HIGHEST_COUNT = 999;
constexpr int PLACE_VALUES[] = { 1, 10, 100 };
constexpr int COUNTER_Z = 3;
}

void HitCounter::play(int count)
{
    if (count < 1)
        return;
    if (!animation) {
        // A failed load leaves the pointer null, so the next play tries again.
        if (!(animation = createEffect(token, kind.file)))
            return;
        animation->setPosition({ 0, engine::visibleSize().height });
        parent.addChild(animation, COUNTER_Z);
    }

    animation->setVisible(true);
    playLabel(animation, kind.title, "show");
    count = std::min(count, HIGHEST_COUNT);
    // Leading places stay blank: 42 gives labels for 2 and 4 and "" for the hundreds. 1205 has
    // been capped to 999.
    for (size_t index = 0; index < shownDigits.size(); ++index)
        showDigit(index, count >= PLACE_VALUES[index] ? getDigitLabel(count, PLACE_VALUES[index]) : "");
}

void HitCounter::hide()
{
    if (!animation)
        return;
    // Forgetting the labels makes every digit appear afresh at the next play.
    for (size_t index = 0; index < shownDigits.size(); ++index)
        showDigit(index, "");
    animation->setVisible(false);
}

void HitCounter::update(float seconds)
{
    if (animation && animation->isVisible())
        animation->update(seconds);
}

void HitCounter::showDigit(size_t index, std::string_view label)
{
    // Stores the new label and compares the old one. Only views are kept, so the labels must
    // outlive the counter.
    if (std::exchange(shownDigits[index], label) == label)
        return;

    const auto named = [index](std::string_view movie) { return fmt::format("{}{}", movie, index + 1); };
    stopAtLabel(animation, named(kind.appearance), "hidden");
    if (label.empty())
        return;
    playLabel(animation, named(kind.appearance), "show");
    // The barrage names one face; its other two are empty and skipped.
    for (std::string_view face : kind.faces) {
        if (!face.empty())
            stopAtLabel(animation, named(face), label);
    }
}

}
