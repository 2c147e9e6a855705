/*
 * Times the dispatch of one touch to a scene with 1,000 listening nodes, as the fastest of 200
 * tries, against a limit of 0.1 milliseconds.
 */
#include "bench/Comparison.h"
#include "engine/input/Input.h"
#include "tests/support/Stage.h"

using namespace engine;

MEASUREMENT(TouchDispatch)
{
    support::Stage stage;
    for (int index = 0; index < 1000; ++index) {
        Node* thumbnail = stage.add(Node::create()).get();
        thumbnail->setContentSize({ 25, 25 });
        // A grid of 40 columns, 28 apart, and rows 25 apart: index 999 is column 39 of row 24, at
        // 1092, 600.
        thumbnail->setPosition({ index % 40 * 28, index / 40 * 25 });
        auto isHit = [thumbnail](
                         const Touch& touch) { return thumbnail->getWorldBoundingBox().contains(touch.location); };
        thumbnail->addListener({ .onBegan = isHit });
    }

    double seconds = bench::fastestOf(200, [] {
        Input::getInstance().postTouch(Input::TouchPhase::Began, 0, { 500, 300 });
        Input::getInstance().dispatch(runningScene());
    });
    bench::limit("One touch among 1,000 listeners that each test their box", seconds, 0.1e-3);
}
