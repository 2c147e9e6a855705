#pragma once

#include "engine/base/Ref.h"
#include "game/battle/rules/BikeSceneState.h"

#include <functional>
#include <optional>
#include <string>

namespace engine {
class Node;
}

namespace korvan {

class NovelLayer;
struct BattleRun;

// How a story lies in the run.
struct StoryKind {
    std::optional<BikeSceneState> state; // while it plays
    bool tellsTheRoom = false; // the others wait for this reader
    bool notesFullVoice = false;
    bool endsTheRun = false; // it plays over a dark and silent battle
};

// The story that is told over the run, one at a time.
class BattleStories {
public:
    using Callback = std::function<void()>;

    explicit BattleStories(BattleRun& run);
    ~BattleStories();

    // A story that can't be made takes the road of its end at once.
    void play(const StoryKind& kind, const std::string& id, const Callback& onFinished, const Callback& onClosed = {});
    // What it would still report leads nowhere.
    void remove();

    // Null when none is there. It may still be going once the run has gone on.
    NovelLayer* getNovelLayer() const { return novelLayer; }

    bool fullVoicePlayed = false; // before this battle

private:
    void addBlackOverlay();

    BattleRun& run;
    engine::Ref<NovelLayer> novelLayer;
    engine::Ref<engine::Node> blackOverlay;
    int count = 0; // tells the story that plays from those that it has replaced
    bool isRoomTold = false;
};

}
