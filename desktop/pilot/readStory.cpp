#include "desktop/pilot/readStory.h"

#include "game/screens/story/NovelLayer.h"

namespace desktop {

namespace {
constexpr engine::Point ANYWHERE{ 568, 20 };
constexpr float SECONDS_BETWEEN_TAPS = 0.25f;
constexpr float SECONDS_TO_SETTLE = 2;
constexpr int MOST_TAPS = 2000;
}

bool readStory(Pilot& pilot, std::string_view text)
{
    if (!pilot.waitUntil([&] { return pilot.findFront<korvan::NovelLayer>(); }))
        return false;

    const engine::Ref<korvan::NovelLayer> story = pilot.findFront<korvan::NovelLayer>();
    const auto showsText = [&](engine::Node& node) { return node.getReadableText().find(text) != text.npos; };
    const auto isThere = [&] { return !text.empty() && pilot.findFront(showsText, story); };
    const auto hasStopped = [&] { return isThere() || !story->isOnStage(); };
    // The patience is for one tap, since a story may have hundreds of lines.
    for (int taps = 0; taps < MOST_TAPS && !hasStopped(); ++taps) {
        if (!pilot.waitUntil([&] { return hasStopped() || !story->getIsDetached(); }))
            return false;
        pilot.tap(ANYWHERE);
        pilot.wait(SECONDS_BETWEEN_TAPS);
    }
    if (text.empty() || !isThere())
        return hasStopped() && text.empty();
    pilot.wait(SECONDS_TO_SETTLE);
    return true;
}

}
