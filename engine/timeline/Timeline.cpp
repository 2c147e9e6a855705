/*
 * Finds what a keyed value is at a given time, by taking the keys on both sides of it and blending
 * them with the later key's easing, and looks up labels among a part's marks.
 */
#include "engine/timeline/Timeline.h"

#include <algorithm>

namespace engine::QAV {

namespace {

float ease(Track::Easing easing, float share)
{
    constexpr float OVERSHOOT = 1.7f;
    const float left = 1 - share;
    switch (easing) {
    case Track::Easing::Linear: return share;
    case Track::Easing::In: return share * share;
    case Track::Easing::Out: return 1 - left * left;
    case Track::Easing::InOut: return share * share * (3 - 2 * share);
    // Passes the target and comes back: at share 0.5 this is 1 - 0.25 * (1.35 - 1.7) = 1.0875,
    // while shares 0 and 1 still give 0 and 1.
    case Track::Easing::Back: return 1 - left * left * ((OVERSHOOT + 1) * left - OVERSHOOT);
    case Track::Easing::Step: return 0;
    }
    return share;
}

}

void Track::add(Key key)
{
    keys.insert(std::ranges::upper_bound(keys, key.time, {}, &Key::time), key);
}

float Track::valueAt(double time, float withoutKeys) const
{
    if (keys.empty())
        return withoutKeys;
    // The first key strictly after `time`. Of several keys at one time the last added therefore
    // wins, and the division below can't be by zero.
    const auto next = std::ranges::upper_bound(keys, time, {}, &Key::time);
    if (next == keys.begin())
        return next->value;
    const Key& last = *(next - 1);
    if (next == keys.end())
        return last.value;

    const auto share = static_cast<float>((time - last.time) / (next->time - last.time));
    return last.value + (next->value - last.value) * ease(next->easing, share);
}

int Part::findLabel(std::string_view label) const
{
    const auto found = std::ranges::find_if(
        marks, [label](const Mark& mark) { return mark.kind == Mark::Kind::Label && mark.name == label; });
    return found == marks.end() ? NONE : static_cast<int>(found - marks.begin());
}

}
