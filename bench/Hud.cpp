#include "bench/Comparison.h"
#include "tests/support/HudStage.h"
#include "tests/support/SharedRoom.h"

using namespace korvan;

MEASUREMENT(Hud)
{
    constexpr int FRAMES = 12; // the motes fly for eighteen
    support::HudStage stage;
    support::SharedRoom room;
    room.host();
    room.addPeer("Ann");
    room.addPeer("Bo");
    // A room has no supporter, so the ninth face that moves is the enemy's.
    stage.open({ .artifacts = { "1", "3", "5" }, .isMultiplay = true });
    stage.addManyBuffs();

    double fastest = 1;
    for (int round = 0; round < 20; ++round) {
        stage.wait(2);
        for (int label = 0; label < 10; ++label)
            stage.hit({ .position = { 100 * label, 300 }, .damage = 12345 });
        for (int sphere = 0; sphere < 64; ++sphere)
            stage.effects->playGotEnergy(stage.hud, { 500, 300 }, Element::HEAL);
        fastest = std::min(fastest, bench::timeOf([&] { stage.step(FRAMES); }) / FRAMES);
    }
    bench::limit("A frame of the HUD: 9 faces, 28 buffs, 64 motes, 10 labels, 2 panels", fastest, 0.3e-3);
}

MEASUREMENT(BarrageLabels)
{
    support::HudStage stage;
    stage.open({});

    // Each frame counts with its fastest round, so that a disturbance isn't taken for the slowest frame.
    std::vector<double> frames(90, 1);
    for (int round = 0; round < 5; ++round) {
        for (int frame = 0; double& fastest : frames) {
            const auto play = [&] {
                if (frame % 3 == 0) {
                    stage.hit({ .position = { 850, 300 }, .damage = 54321, .isCritical = true, .isInstant = true });
                    stage.hud->playBarrageCount(frame / 3 + 1);
                }
                stage.step();
            };
            fastest = std::min(fastest, bench::timeOf(play));
            ++frame;
        }
        stage.wait(1);
    }
    bench::limit("The HUD's slowest frame in 30 critical hits", std::ranges::max(frames), 2e-3);
}
