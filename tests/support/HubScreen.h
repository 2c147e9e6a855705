#pragma once

#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/board/HomeTags.h"
#include "tests/support/OnlineScreen.h"

#include <set>

namespace support {

// The home's board, without the arrival in front of it. The player has the five starting units and is past the
// tutorial, but has cleared no chapter. The trail names the areas that open from it.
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

    // The sample's gachas are on offer, an invasion and a special quest are new, and the lantern festival has three
    // days left.
    void startFestival();
    void setEventPoints(int total);
    // These gachas alone are on offer, in this order.
    static void offerGachas(const std::vector<std::string>& ids);
    // Schedule `id` is open from `opensIn` until `closesIn` seconds from now.
    static void putSchedule(const std::string& id, long opensIn, long closesIn);
    void putDuel(int status, long secondsLeft);
    void putFriendRequests(int count);
    void setFinishedRaids(int count);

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

    // All that the labels in and below a node show, with spaces between.
    static std::string textOf(engine::Node* node);
    std::string textOf(int tag) const { return textOf(node(tag)); }
    // The file name of a sprite's picture or of a button's background; "" for a hidden node.
    std::string pictureOf(int tag) const { return pictureOf(node(tag)); }
    static std::string pictureOf(engine::Node* node);

    korvan::HomeLayer* layer = nullptr;

private:
    void take(korvan::HomeLayer* shown);
    void noteAreas();

    engine::Node* board = nullptr;
    std::set<std::string> areasOnShow;
};

}
