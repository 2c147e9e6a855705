#pragma once

#include "game/Openers.h"
#include "game/screens/events/EventPointStanding.h"
#include "game/ui/menu/AbsMenuLayer.h"
#include "tests/support/HubScreen.h"

#include <set>

namespace support {

// The board in a town where every area exists. The areas are stand-ins, which note in the trail that they were made.
class Town : public HubScreen {
public:
    explicit Town(engine::Size display = NORMAL_DISPLAY);

    // The sample's gachas are on offer, invasions and special quests are under way, and so is the lantern festival.
    void startFestival();

    // These gachas alone are on offer, in this order.
    static void offerGachas(const std::vector<std::string>& ids);
    // Schedule `id` is open from `opensIn` until `closesIn` seconds from now.
    static void putSchedule(const std::string& id, long opensIn, long closesIn);
    void putDuel(int status, long secondsLeft);
    void putFriendRequests(int count);
    void setFinishedRaids(int count);

    // All that the labels in and below a node show, with spaces between.
    static std::string textOf(engine::Node* node);
    std::string textOf(int tag) const { return textOf(node(tag)); }
    // The file name of a sprite's picture or of a button's background; "" for a hidden node.
    std::string pictureOf(int tag) const;
    static std::string pictureOf(engine::Node* node);

    // What the events answer.
    std::shared_ptr<korvan::EventPointStanding> festival;
    // The menu that an area has made last.
    engine::WeakRef<korvan::AbsMenuLayer> lastMenu;

private:
    template <class Screen, class... Details>
    void standIn(korvan::ScreenMaker<Screen, Details...>& maker);

    // Of an area that is real.
    void noteArrival(const std::string& area, bool isThere);

    std::set<std::string> areasOnShow;
};

}
