#pragma once

#include "game/screens/story/balloon/NovelBalloon.h"

namespace korvan {

// The lines that are on the screen: the newest, the one before it, which has moved up, or else a narration.
class NovelConversation {
public:
    // The number of the next line that a character speaks.
    int getCount() const { return count; }

    // Makes room for it and starts its entrance; the caller adds it to the screen.
    void push(const engine::Ref<NovelBalloon>& balloon, bool isEnemyLayout);
    void clear();

    // The newest line, or null.
    NovelBalloon* getLatest() const { return current ? current : narration; }
    bool showsNarration() const { return narration != nullptr; }
    // For the caller to fade out.
    engine::Ref<NovelBalloon> takeNarration() { return std::exchange(narration, nullptr); }

private:
    float getExitDistance(const NovelBalloon& newcomer) const;

    engine::Ref<NovelBalloon> older;
    engine::Ref<NovelBalloon> current;
    engine::Ref<NovelBalloon> narration;
    int count = 0;
};

}
