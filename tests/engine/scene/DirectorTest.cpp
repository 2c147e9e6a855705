/*
 * Checks when scenes and nodes hear their enter and exit hooks, using objects that append a sign
 * and their name to one shared string. told() hands that string over and leaves it empty, so an
 * expectation covers what came since the last call. Scene changes asked of the Director show their
 * effect in the following stage.step(), not at the call.
 */
#include "engine/graphics/nodes/ClipBoxNode.h"
#include "tests/support/Stage.h"

using namespace engine;

namespace {

std::string story;

template <class Base>
struct Told : Base {
    explicit Told(std::string name)
        : name(std::move(name))
    {
    }
    ~Told() override { story += "~" + name + " "; }

    // The note is written before the base class runs, so a parent's sign stands ahead of those of
    // the children it passes the hook on to.
    void onEnter() override { tell("+"), Base::onEnter(); }
    void onEnterTransitionDidFinish() override { tell("="), Base::onEnterTransitionDidFinish(); }
    void onExit() override { tell("-"), Base::onExit(); }
    void tell(const char* sign) { story += sign + name + " "; }

    std::string name;
};

std::string told()
{
    return std::exchange(story, "");
}

}

TEST(Director, EnterHooksComeForLateNodesAndAgainAfterEveryPop)
{
    support::Stage stage;
    stage.open(make<Told<Scene>>("home"));
    stage.add(make<Told<Node>>("menu"));
    EXPECT_EQ(told(), "+home =home +menu =menu ");

    Director::getInstance().pushScene(make<Told<Scene>>("shop"));
    EXPECT_EQ(told(), "");
    stage.step();
    EXPECT_EQ(told(), "-home -menu +shop =shop ");

    Director::getInstance().popScene();
    stage.step();
    EXPECT_EQ(told(), "-shop ~shop +home +menu =home =menu ");
}

TEST(Director, PopToRootThenReplaceLeavesOnlyTheNewScene)
{
    support::Stage stage;
    Director& director = Director::getInstance();
    director.pushScene(make<Told<Scene>>("box"));
    director.pushScene(make<Told<Scene>>("unit"));
    stage.step();
    told();

    // Only "unit" is running here, so it alone gets an exit; "box" lies covered beneath it and is
    // just destroyed.
    director.popToRootScene();
    director.replaceScene(make<Told<Scene>>("home"));
    stage.step();
    EXPECT_EQ(told(), "-unit ~unit ~box +home =home ");
    EXPECT_EQ(director.getSceneCount(), 1);

    director.popScene();
    stage.step();
    EXPECT_TRUE(director.hasEnded());
    EXPECT_EQ(runningScene(), nullptr);
}

TEST(Director, DuringATransitionTheNewSceneRunsButHearsNothing)
{
    support::Stage stage;
    auto title = make<Told<Scene>>("title");
    int keys = 0;
    title->addListener({ .onKey = [&](Key) { return ++keys; } });
    stage.add(ClipBoxNode::create({ 100, 100 }));
    stage.tap({ 5, 5 });
    Director::getInstance().replaceScene(title, Transition::fadeThroughBlack(0.5f));
    // This key press is lost although title is already the running scene: keys ends at 1 from the
    // second back() alone.
    stage.back();
    stage.tap({ 5, 5 });
    EXPECT_EQ(runningScene(), title.get());
    EXPECT_EQ(told(), "+title ");

    stage.wait(0.5f);
    stage.back();
    EXPECT_EQ(told(), "=title ");
    EXPECT_EQ(keys, 1);
}
