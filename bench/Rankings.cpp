/*
 * Measures a ranking of 1,000 riders in two ways: how long its layer takes to open, and whether a
 * frame of scrolling costs much more than with 20 riders. Riders are written to the user data
 * first, and a layer opened afterwards shows them. Each layer is removed again before the next is
 * opened.
 */
#include "bench/Comparison.h"
#include "game/master/events/rankings/RankingMaster.h"
#include "game/screens/events/rankings/RankingLayer.h"
#include "game/screens/events/rankings/RankingListLayer.h"
#include "game/userdata/events/RankingDetail.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

using namespace korvan;

namespace {

constexpr char RANKING[] = "2";
constexpr double BUDGET = 0.03;
constexpr int ROUNDS = 20;
constexpr int FRAMES = 100;

// Replaces the stored riders with count new ones, the best first. Of 1,000 riders, rank 1 scores
// 999,000 and rank 1,000 scores 0. The leader units go round the ids 1 to 5: rank 4 gets 5, rank 5
// gets 1.
void putRiders(int count)
{
    UserData* player = UserData::getInstance();
    const std::string type = UserData::getTypeOfRankingDetail(RANKING);
    player->registerCreaterAndCacheRankingDataByType(type);
    // Otherwise 20 riders put after 1,000 would leave the other 980 in the list.
    player->deleteByType(type);
    for (int rank = 1; rank <= count; ++rank) {
        RankingDetail(json::object({ { "ranking_id", RANKING }, { "user_id", fmt::format("r{}", rank) },
                                       { "name", fmt::format("Rider {}", rank) }, { "score", 1000 * (count - rank) },
                                       { "rank", rank }, { "leader_unit_master_id", std::to_string(rank % 5 + 1) } })
                          .get())
            .save();
    }
}

// The layer joins the running scene before its lists are shown. The caller has to remove it.
engine::Ref<RankingLayer> open(support::Screen& screen)
{
    auto layer = RankingLayer::create(screen.token(), RankingMaster::get(RANKING));
    engine::runningScene()->addChild(layer);
    layer->showLists(screen.token());
    return layer;
}

// The seconds of a frame while the middle of the list passes up and down.
double timeScrolling(support::Screen& screen, int riders)
{
    putRiders(riders);
    const auto layer = open(screen);
    screen.step();
    auto* view = screen.findFront<UserRankingListLayer>()->getScroll();
    const float middle = view->getScrollLayer()->getPositionY() / 2;
    const double seconds = bench::fastestOf(ROUNDS, [&] {
        for (int frame = 0; frame < FRAMES; ++frame) {
            // The distance from the turning point falls from 50 to 0 and rises to 49, so the
            // offset goes from middle + 250 down to middle - 250 and back to middle + 240, ten
            // points a frame.
            view->scrollToPoint({ 0, middle - 250 + 10.f * static_cast<float>(std::abs(frame - FRAMES / 2)) }, false);
            screen.step();
        }
    });
    layer->removeFromParent();
    return seconds / FRAMES;
}

}

MEASUREMENT(RankingOfManyRiders)
{
    support::Screen screen;
    putRiders(1000);
    open(screen)->removeFromParent();
    bench::limit("Opening a ranking of 1,000 riders",
        bench::fastestOf(ROUNDS, [&] { open(screen)->removeFromParent(); }), BUDGET);

    double few = INFINITY;
    double many = INFINITY;
    // Short and long lists take turns, so that a slow spell of the machine is likely to touch
    // both, and the best of each is kept.
    for (int turn = 0; turn < 5; ++turn) {
        few = std::min(few, timeScrolling(screen, 20));
        many = std::min(many, timeScrolling(screen, 1000));
    }
    bench::compare("A frame of a scrolling ranking of 1,000 riders", many, "one of 20", few, 1.2);
}
