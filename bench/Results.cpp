/*
 * Times the two result layers that follow a won run: the one where the units' bars count, and the
 * one where the rewards appear. The run is won once, and its answer is then given 32 dropped units
 * for the second part. Each round adds a fresh layer, so the animation starts from its beginning.
 */
#include "bench/Comparison.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/results/rewards/BikeResultRewardListLayer.h"
#include "game/screens/results/units/BikeResultUnitLayer.h"
#include "tests/support/WonRun.h"

using namespace korvan;

namespace {

// As if the run had dropped that many of the player's units.
void addDrops(BikeQuest& quest, size_t count)
{
    // The drops go into a deep copy, which then replaces the quest's answer, so the old answer
    // isn't edited in place.
    const JsonPtr answer = json::deepCopy(quest.getQuestEndResponse().get());
    const JsonPtr drops = json::array();
    for (const auto& unit : UserData::getInstance()->getUnitBox()) {
        // A box with fewer units than count gives fewer drops.
        if (json_array_size(drops.get()) < count)
            json::append(drops, json::object({ { "id", unit->getID() } }));
    }
    json::set(answer, "drop_unit_list", drops);
    quest.setQuestEndResponse(answer);
}

}

MEASUREMENT(Results)
{
    support::WonRun run;
    if (!run.win("30605"))
        return;

    constexpr int FRAMES = 30; // of the second that the bars take
    double fastest = 1;
    for (int round = 0; round < 20; ++round) {
        const auto units = run.add(BikeResultUnitLayer::create(run.token(), run.quest, false));
        units->startAnimation([] {});
        // Skips the first half second of the animation, untimed.
        run.wait(0.5f);
        fastest = std::min(fastest, bench::timeOf([&] { run.step(FRAMES); }) / FRAMES);
        units->removeFromParent();
    }
    bench::limit("A frame in which five units' bars count", fastest, 0.2e-3);

    addDrops(*run.quest, 32);
    constexpr int FRAMES_TO_THE_LAST = 720;
    // Each slot keeps the best time of one frame number over the rounds. A frame that takes 4, 9
    // and 4 ms counts as 4, while one that is slow in each round stays slow and sets the maximum
    // below.
    std::vector<double> frames(FRAMES_TO_THE_LAST, 1);
    for (int round = 0; round < 3; ++round) {
        const auto rewards = run.add(BikeResultRewardListLayer::create(run.token(), run.quest));
        rewards->startAnimation([] {});
        for (double& frame : frames)
            frame = std::min(frame, bench::timeOf([&] { run.step(); }));
        rewards->removeFromParent();
    }
    bench::limit("The longest frame while 32 rewards come and open", std::ranges::max(frames), 1 / 60.0);
}
