/*
 * Walks from the home into each area that has a visible button there, and back again. The buttons'
 * tags serve as the list of roads, and comeToRest() separates the steps, so that no tap falls into
 * a running call or a change of screen.
 */
#include "tests/support/visitAllAreas.h"

#include "desktop/pilot/readStory.h"
#include "game/Openers.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/widgets/Button.h"

namespace support {

using namespace korvan;

namespace {

std::vector<int> findRoads(const engine::Node& node)
{
    std::vector<int> roads;
    // Tags of 0 or less are passed over, so 0 is free to stand for the start in visitAllAreas().
    if (dynamic_cast<const Button*>(&node) && node.isVisibleInTree() && node.getTag() > 0)
        roads.push_back(node.getTag());
    for (const auto& child : node.getChildren()) {
        const std::vector<int> below = findRoads(*child);
        roads.insert(roads.end(), below.begin(), below.end());
    }
    return roads;
}

// Until no call, download or animation of a second's length is left.
void comeToRest(Game& game, int road, const desktop::Pilot::Condition& isThere)
{
    constexpr int RESTING_FRAMES = 60;
    const auto hasRested = [&, frames = 0]() mutable {
        // One busy check sets the count back to 0, so the rest has to be unbroken: 59 quiet checks
        // and a busy one count for nothing.
        frames = game.isIdle() && isThere() ? frames + 1 : 0;
        return frames >= RESTING_FRAMES;
    };
    if (!game.waitUntil(hasRested))
        throw std::runtime_error("No rest on the road of the button " + std::to_string(road));
}

}

std::vector<int> findRoadsFromHome()
{
    return findRoads(*engine::runningSceneAs<HomeScene>()->getHomeLayer());
}

void visitAllAreas(Game& game)
{
    // After a tap any screen will do, as each road leads elsewhere; only the quiet counts.
    const auto isAnywhere = [] { return true; };
    const auto isAtHome = [] {
        const auto* home = engine::runningSceneAs<HomeScene>();
        return home && home->isHomeLayerTouchable();
    };
    comeToRest(game, 0, isAtHome);
    // The tags are gathered once, before the first tap, while the button and its layer are looked
    // up anew for each road.
    for (const int road : findRoadsFromHome()) {
        game.tap(game.find({ road }, engine::runningSceneAs<HomeScene>()->getHomeLayer()));
        comeToRest(game, road, isAnywhere);
        // Reading a story sets the game going again, so it needs a second rest before the return.
        if (game.findFront<NovelLayer>() && desktop::readStory(game))
            comeToRest(game, road, isAnywhere);
        openers::returnToHome();
        comeToRest(game, road, isAtHome);
    }
}

}
