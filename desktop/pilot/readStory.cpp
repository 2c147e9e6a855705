/*
 * Taps through a story at a fixed point, looking for the wanted text before each tap, until that
 * text shows or the story has left the stage.
 */
#include "desktop/pilot/readStory.h"

#include "game/screens/story/NovelLayer.h"

namespace desktop {

namespace {
constexpr engine::Point ANYWHERE{ 568, 20 };
constexpr float SECONDS_BETWEEN_TAPS = 0.25f;
constexpr float SECONDS_TO_SETTLE = 2;
constexpr auto PATIENCE = 5 * Pilot::PATIENCE; // a story may have hundreds of lines
}

bool readStory(Pilot& pilot, std::string_view text)
{
    if (!pilot.waitUntil([&] { return pilot.findFront<korvan::NovelLayer>(); }))
        return false;

    // Held by a `Ref`, so that the layer can still be asked whether it is on stage after the scene
    // has let go of it.
    const engine::Ref<korvan::NovelLayer> story = pilot.findFront<korvan::NovelLayer>();
    const auto showsText = [&](engine::Node& node) { return node.getReadableText().find(text) != text.npos; };
    const auto isThere = [&] { return !text.empty() && pilot.findFront(showsText, story); };
    const bool hasStopped = pilot.waitUntil(
        [&] {
            pilot.wait(SECONDS_BETWEEN_TAPS);
            if (isThere() || !story->isOnStage())
                return true;
            if (!story->getIsDetached())
                pilot.tap(ANYWHERE);
            return false;
        },
        PATIENCE);
    // Without a text, the end of the story is the success; with one, ending before it showed is a
    // failure.
    if (text.empty() || !isThere())
        return hasStopped && text.empty();
    pilot.wait(SECONDS_TO_SETTLE);
    return true;
}

}
