#pragma once

#include "engine/scene/Node.h"

#include <string>

namespace korvan {

class NovelLayer;

struct StoryCallbacks {
    std::function<void()> onFinished;
    std::function<void()> onOffScreen; // before that: when the story has detached, or else at its end
    bool startsMusic = false; // `onFinished` does, so a skipped story doesn't first start the music that it ends with
};

// Fetches a story's files and plays it over `host`. The callbacks come once each, inside this call when there is no
// such story, and not at all once `host` has gone. One that was told to its end before is over at once, unless
// `neverSkips` is set. The back key waits until it is over.
void playStory(
    engine::Node& host, int zOrder, const std::string& novelId, StoryCallbacks callbacks, bool neverSkips = false);

// Where a screen plays a story by itself: until it has gone, the back key doesn't reach what lies below it.
void holdBackKey(NovelLayer& story);

}
