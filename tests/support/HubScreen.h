#pragma once

#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/board/HomeTags.h"
#include "tests/support/OnlineScreen.h"

namespace support {

// The home's board, without the arrival in front of it. The player has the five starting units and is past the
// tutorial, but has cleared no chapter.
class HubScreen : public OnlineScreen {
public:
    explicit HubScreen(engine::Size display = NORMAL_DISPLAY);

    // A player at this step of a tutorial that teaches, from 0: quest, deck, gacha, supporter, special quest, friend.
    void setTutorialStep(int step);
    void clearQuests(std::initializer_list<const char*> ids);
    void unlockEverything();
    // So that the museum lists these units' stories.
    void releaseStories(std::initializer_list<const char*> ids);
    static long now();

    // The board alone on a new scene, with its buttons enabled.
    void enter();
    // The real scene around it, with town and header, as it stands once the arrival is over.
    void enterWholeHome();
    // Goes to an empty scene.
    void leave();

    engine::Node* node(int tag) const { return board->getChildByTag(tag); }
    bool isShown(int tag) const { return node(tag)->isVisibleInTree(); }
    // Taps a node of the board and waits out the locks against double taps.
    void push(int tag);

    korvan::HomeLayer* layer = nullptr;

private:
    void take(korvan::HomeLayer* shown);

    engine::Node* board = nullptr;
};

}
