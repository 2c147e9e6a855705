/*
 * Checks the grid of artifacts in a scrolling list: taps, limited ticks, reloading, the empty
 * notice, an extra first cell and long presses that open details. The fixture builds the grid on a
 * screen and keeps the last pressed cell, which getPressedId() turns into an id and forgets, so a
 * tap can be read only once.
 */
#include "game/Openers.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/unitbox/ArtifactBoxLayer.h"
#include "game/userdata/units/Artifact.h"
#include "tests/ui/unitbox/ListScreen.h"

using namespace engine;
using namespace korvan;

namespace {

// Twenty-four artifacts, "1" and on, of the sample's six kinds, listed by acquisition.
struct ArtifactGrid : testing::Test {
    ArtifactGrid()
    {
        grid->setOnPressed([this](Node* cell) { pressed = cell; });
        screen.step(2);
    }

    static ArtifactBoxLayer::Items makeArtifacts()
    {
        ArtifactBoxLayer::Items artifacts;
        for (int id = 1; id <= 24; ++id) {
            // Kinds repeat every six, so artifact 7 is of kind 1 again; the ids set below tell
            // them apart.
            artifacts.push_back(Artifact::create(std::to_string((id - 1) % 6 + 1)));
            artifacts.back()->setID(std::to_string(id));
        }
        return artifacts;
    }

    std::string getPressedId()
    {
        auto* cell = dynamic_cast<ArtifactNode*>(std::exchange(pressed, nullptr));
        return cell ? cell->getArtifact()->getID() : "";
    }

    // The screen has to stand before the grid, which is created with its token and view.
    ListScreen screen;
    Ref<ArtifactBoxLayer> grid =
        ArtifactBoxLayer::create(screen.token(), screen.view, makeArtifacts(), UnitBoxSortType::ACQUIRE, false);
    Node* pressed = nullptr;
};

}

TEST_F(ArtifactGrid, AFingerThatScrollsTapsNothing)
{
    for (auto [distance, id] : { std::pair{ 19.f, "2" }, { 20.f, "" } }) {
        screen.press(screen.placeOf(1));
        screen.moveTo(screen.placeOf(1) + Point(0, distance));
        screen.release();
        EXPECT_EQ(getPressedId(), id) << distance;
        screen.wait(1);
        screen.view->scrollToTop();
    }
}

TEST_F(ArtifactGrid, TicksAreLimitedAndFollowTheirArtifactsThroughAReload)
{
    grid->setMaxCheckable(2);
    // A copy, so it still holds the old objects after the reload. With two ticks allowed, 4 and 0
    // keep 1 out until 4 is unticked, which leaves 0 first and 1 second.
    const auto items = grid->getItems();
    EXPECT_TRUE(grid->toggleCheck(items[4]) && grid->toggleCheck(items[0]));
    EXPECT_FALSE(grid->toggleCheck(items[1]));
    EXPECT_TRUE(grid->toggleCheck(items[4]) && grid->toggleCheck(items[1]));

    grid->reload(makeArtifacts());
    grid->sort(UnitBoxSortType::ACQUIRE, true);
    screen.step(2);
    screen.view->scrollToPoint({}, false); // the first ones are at the bottom now
    screen.step(2);
    EXPECT_EQ(grid->getChecked()[0], grid->getItems()[23]) << "the new object of artifact 1";
    // In reverse order artifact 2 is at 22, and it was ticked second, hence sprite 1.
    auto* cell = static_cast<ArtifactNode*>(grid->getCell(22));
    EXPECT_TRUE(cell->getCheckSprites()[1]->isVisible());
}

TEST_F(ArtifactGrid, SaysSoWhenTheLastOneHasGone)
{
    EXPECT_FALSE(screen.shows("You have no artifacts"));
    grid->reload({});
    EXPECT_TRUE(screen.shows("You have no artifacts"));
}

TEST_F(ArtifactGrid, ANodeOfTheScreensOwnIsTappedLikeACell)
{
    auto extra = ArtifactNode::create(screen.token());
    grid->setExtraFirstNode(extra);
    screen.step(2);
    screen.tap(screen.placeOf(0));
    // The extra node was given no artifact, so it is compared by pointer and not by id.
    EXPECT_EQ(std::exchange(pressed, nullptr), extra.get());
    screen.tap(screen.placeOf(1));
    EXPECT_EQ(getPressedId(), "1");
}

TEST_F(ArtifactGrid, ItIsDeafFromTheOpeningOfTheDetailsUntilItsScreenComesBack)
{
    int opened = 0;
    // This opener shows nothing, so the grid stays in front and only its own deafness can stop the
    // second hold.
    openers::showArtifactStatus = [&](const auto&, bool, const auto&) { ++opened; };
    grid->setOnLongPressed(grid->showStatusScene(true, {}));
    screen.hold(screen.placeOf(1), 0.6f);
    screen.hold(screen.placeOf(2), 0.6f);
    EXPECT_EQ(opened, 1);
    EXPECT_EQ(getPressedId(), "") << "a long press is no tap";

    Director::getInstance().pushScene(Scene::create());
    screen.step(2);
    Director::getInstance().popScene();
    screen.wait(0.35f);
    screen.hold(screen.placeOf(2), 0.6f);
    EXPECT_EQ(opened, 2);
}
