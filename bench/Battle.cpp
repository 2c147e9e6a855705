// The frames of whole runs in the real battle scene: the game's own time, with the automatic rider's on top.
#include "bench/Comparison.h"
#include "engine/graphics/Renderer.h"
#include "game/battle/ride/BikeActionController.h"
#include "game/battle/room/events/DamageReport.h"
#include "game/battle/rules/enemy/BikeEnemy.h"
#include "game/battle/rules/party/BikeUnit.h"
#include "game/battle/stages/BikeActionLayer.h"
#include "game/battle/stages/field/SphereField.h"
#include "game/master/skills/SkillComponentMaster.h"
#include "game/master/skills/SkillMaster.h"
#include "tests/support/SharedBattle.h"

#include <GLES2/gl2.h>

#include <chrono>
#include <malloc.h>
#include <span>

namespace {

using support::BattleScreen;

// 60 seconds of 60 frames.
constexpr int MINUTE = 3600; // frames

// Through the loading scene, which is what has the pictures ready.
void begin(BattleScreen& screen, const std::string& questId)
{
    // The comma expression saves only if the start succeeded, and counts as true whatever
    // saveAndWait gives back.
    const bool isSaved = screen.start(questId) && (screen.state.saveAndWait(), true);
    if (!isSaved || !screen.resume() || !screen.rideTo(korvan::BikeSceneState::Idle))
        throw std::runtime_error("The fight doesn't begin");
}

double megabytesInUse()
{
    // Counts the bytes in allocated blocks, not the free memory that the allocator keeps for
    // later. A megabyte is a million bytes here.
    return static_cast<double>(mallinfo2().uordblks) / 1e6;
}

// Neither side falls, so the fight lasts. A frame's time holds `afterFrame`, but not `prepare`.
std::vector<double> timeFrames(
    BattleScreen& screen, int minutes, const std::function<void()>& afterFrame,
    const std::function<void()>& prepare = [] {})
{
    std::vector<double> frames;
    // Room for all the frames at once, so that no push_back has to move the vector in the middle
    // of a timed frame.
    frames.reserve(minutes * MINUTE);
    auto before = std::chrono::steady_clock::now();
    // The condition doubles as the hook between frames: each time it's asked, it closes one
    // frame's time and opens the next. Filling up both sides' HP falls inside the time, `prepare`
    // between the two clock readings.
    const auto isOver = [&] {
        screen.state.setHp(screen.state.getMaxHp());
        screen.state.getCurrentEnemy()->setHp(INT_MAX);
        afterFrame();
        frames.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - before).count());
        prepare();
        before = std::chrono::steady_clock::now();
        return std::ssize(frames) == minutes * MINUTE;
    };
    // The limit leaves a second of slack for each minute: ten minutes may take 610 seconds for
    // their 36,000 frames.
    if (!screen.rider.rideUntil(isOver, 61.f * minutes))
        throw std::runtime_error("The fight ends early");
    return frames;
}

// The value at `share` of the way through the sorted times: 0.5 of 3,600 frames is index 1800, and
// 1 is the slowest. nth_element reorders the span in place, so whoever needs the frames in their
// order must use them first. The span mustn't be empty.
double quantile(std::span<double> frames, double share)
{
    const auto place = frames.begin() + std::lround(share * (frames.size() - 1));
    std::ranges::nth_element(frames, place);
    return *place;
}

}

MEASUREMENT(BattleFrames)
{
    BattleScreen screen(support::NORMAL_DISPLAY, "settled");
    begin(screen, "10101");
    std::vector<double> megabytes;
    auto frames = timeFrames(screen, 10, [&, frame = 0]() mutable {
        if (++frame % MINUTE == 0)
            megabytes.push_back(megabytesInUse());
    });
    fmt::print("    megabytes in use after each minute: {:.1f}\n", fmt::join(megabytes, " "));
    const std::span all(frames);
    // The first and last minute have to be compared before the quantiles of the whole run, which
    // mix the minutes. These two spans don't overlap, so reordering one leaves the other alone.
    bench::compare("a frame of a run's tenth minute", quantile(all.last(MINUTE), 0.5), "one of its first",
        quantile(all.first(MINUTE), 0.5), 1.1);
    bench::limit("a frame of a run, at the median", quantile(all, 0.5), 1e-3);
    bench::limit("the slowest frame of a run", quantile(all, 1), 4e-3);

    // On a phone ten times slower it must not make the next frame as long again.
    std::vector<double> afterStops;
    for (int stop = 0; stop < 20; ++stop) {
        // The condition is never true, so this rides on for a second between the stops, and its
        // result says nothing.
        std::ignore = screen.rider.rideUntil([] { return false; }, 1);
        screen.state.setHp(screen.state.getMaxHp());
        screen.state.getCurrentEnemy()->setHp(INT_MAX);
        const auto before = std::chrono::steady_clock::now();
        // A single frame that is told a whole second has passed.
        screen.runFrame(1);
        afterStops.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - before).count());
    }
    bench::limit("the frame after the phone stood still for a second", quantile(afterStops, 0.5), 10e-3);
}

namespace {

// More than any course lays: every place on the screen holds a sphere.
constexpr size_t MOST_SPHERES = 300;

// Keeps the run at its heaviest: one fever flight after another at triple speed, through a road full of spheres, and
// a barrage whenever nothing else plays.
class HeaviestRun {
public:
    explicit HeaviestRun(BattleScreen& screen)
        : screen(screen)
    {
        const auto group = std::make_shared<korvan::BikeMapSphereGroupInstance>(INT_MAX);
        group->setCurrentSphereCount(INT_MAX);
        for (auto& column : fullBlock.spheres)
            column.fill({ .group = group });
    }

    // Passed to timeFrames as `prepare`, so laying spheres and starting skills isn't timed, only
    // the frames that result.
    void keepUp()
    {
        korvan::SphereField& spheres = screen.layers().action->getSphereField();
        // Lays full blocks side by side from x = 0 until the count is reached. The last block may
        // take it past 300, and a field that is still full gets nothing.
        for (float x = 0; spheres.getSpheres().size() < MOST_SPHERES; x += korvan::road::BLOCK_WIDTH)
            spheres.lay(fullBlock, x, 0);
        // Waits until both the fever and its flight are over, so that one fever follows another
        // without overlapping.
        if (!screen.state.getFever() && !isFlying())
            screen.ride().startItem(korvan::SkillComponentMaster::create(FEVER), 0);

        const auto& units = screen.state.getUnits();
        const auto shooter =
            std::ranges::find_if(units, [](const auto& unit) { return unit->getSkill()->getID() == BARRAGE; });
        // The counter moves only in frames without an action, so a barrage is queued at the 20th,
        // 40th and 60th idle frame, however long the actions between them last.
        if (!screen.scene().getCurrentAction() && ++idleFrames % FRAMES_BETWEEN_BARRAGES == 0)
            screen.state.getActionQueue().pushSpSkillAction(*shooter);
    }

    bool isFlying() const { return screen.ride().getRideState() == korvan::RideState::FeverFlight; }

private:
    static constexpr auto FEVER = korvan::SkillComponentType::ITEM_FEVER;
    static constexpr char BARRAGE[] = "109";
    static constexpr int FRAMES_BETWEEN_BARRAGES = 20;

    BattleScreen& screen;
    korvan::BikeReadMapData fullBlock;
    int idleFrames = 0;
};

}

MEASUREMENT(BattleAtItsHeaviest)
{
    BattleScreen screen;
    begin(screen, "75001");
    HeaviestRun run(screen);
    // One entry for each frame, added in the same call that records its time, so the same index
    // fits both vectors.
    std::vector<bool> isHeavy;
    auto frames = timeFrames(
        screen, 3, [&] { isHeavy.push_back(run.isFlying() && screen.scene().getCurrentAction()); },
        [&] { run.keepUp(); });
    std::vector<double> heavy;
    for (size_t frame = 0; frame < frames.size(); ++frame) {
        if (isHeavy[frame])
            heavy.push_back(frames[frame]);
    }
    // Without this check, an empty list would reach quantile, which needs at least one frame.
    if (heavy.empty())
        throw std::runtime_error("No barrage plays in a fever flight");
    bench::limit("a frame of fever with 300 spheres and a barrage, at the median", quantile(heavy, 0.5), 1e-3);
    bench::limit("the slowest frame of that run", quantile(frames, 1), 4e-3);
}

namespace {

// Two partners as busy as real ones: each tells of itself three times a second, and strikes every five.
class Partners {
public:
    explicit Partners(SharedBattle& run)
        : run(run)
    {
        // The order matters: the run is opened as host, then each partner is made ready, and only
        // then do all ride to the fight.
        if (!run.startAsHost("20001", 2))
            throw std::runtime_error("The shared run doesn't start");
        for (auto& partner : run.room.getPeers())
            run.makeReady(partner);
        if (!run.rideTogetherTo(korvan::BikeSceneState::Idle))
            throw std::runtime_error("The shared fight doesn't begin");
    }

    void keepUp()
    {
        ++frame;
        for (auto& partner : run.room.getPeers()) {
            // The partner's connection is served in each frame, also in those where it sends
            // nothing.
            partner.client.service();
            // The HP drops by one every 600 frames from 100 to 51 and then starts over; the chain
            // grows by one every 180. Frame 1200 sends 98 HP and a chain of 6.
            if (frame % 20 == 0)
                run.room.sendParty(partner, { .hp = 100 - frame / 600 % 50, .maxHp = 100, .chainCount = frame / 180 });
            if (frame % 300 == 0)
                partner.send(korvan::RoomEvent::DAMAGE_REQUEST, korvan::DamageReport{ .damage = frame }.write());
        }
    }

private:
    SharedBattle& run;
    int frame = 0;
};

}

MEASUREMENT(BattleWithTwoPartners)
{
    // An optional, so that the lone battle can be destroyed before the shared one is set up.
    auto alone = std::make_optional<BattleScreen>();
    begin(*alone, "20001");
    auto frames = timeFrames(*alone, 2, [] {});
    // Taken now, because `frames` is overwritten by the shared run.
    const double solo = quantile(frames, 0.5);
    alone.reset();

    SharedBattle run;
    Partners partners(run);
    // What the partners do themselves is left out of the time; what the game does with their
    // messages is in it.
    frames = timeFrames(run, 2, [] {}, [&] { partners.keepUp(); });
    bench::compare("a frame of a run with two partners", quantile(frames, 0.5), "the same run alone", solo, 1.5);
}

MEASUREMENT(BattleDrawnInSoftware)
{
    BattleScreen screen(support::NORMAL_DISPLAY, "settled");
    begin(screen, "10101");
    screen.capture(); // opens the context
    engine::Renderer& renderer = engine::Renderer::getInstance();
    size_t mostCalls = 0;
    auto frames = timeFrames(screen, 1, [&] {
        renderer.setRasterizing(true);
        // Waits until the driver has finished drawing, so that the frame's time includes the
        // rasterising.
        glFinish();
        mostCalls = std::max(mostCalls, renderer.getStatistics().batches);
    });
    // Of 3,600 frames, 36 may be slower than the one picked here. The budget is one frame at 60 a
    // second.
    bench::limit(fmt::format("99 of 100 frames of a run, drawn in software (at most {} calls)", mostCalls),
        quantile(frames, 0.99), 16.7e-3);
}
