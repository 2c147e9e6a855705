/*
 * Checks the drawing order of nodes, their transforms, and how opacity and colour pass from parent
 * to child. Where drawing matters, Probe nodes write their letter and the place of their origin
 * when the stage draws a frame. The transform and cascade tests ask the nodes directly and need no
 * stage.
 */
#include "tests/support/Stage.h"

#include <climits>

using namespace engine;

namespace {

struct Probe : Node {
    Probe(std::string& story, char name)
        : story(story)
        , name(name)
    {
    }

    void draw(Renderer&, const Transform& toWorld, bool) override
    {
        story += name;
        drawnAt = toWorld.apply(Point());
    }

    std::string& story;
    char name;
    Point drawnAt;
};

}

TEST(Node, DrawsByZOverTheWholeRangeWithTiesInOrderOfAdding)
{
    std::string story;
    support::Stage stage;
    auto parent = stage.add(make<Probe>(story, '|'));
    auto raised = make<Probe>(story, 'd');
    parent->addChild(raised, 1);
    parent->addChild(make<Probe>(story, 'e'), INT_MAX);
    parent->addChild(make<Probe>(story, 'b'), 0);
    parent->addChild(make<Probe>(story, 'a'), INT_MIN);
    parent->addChild(make<Probe>(story, 'c'), 0);
    // Now d shares INT_MAX with e but was added earlier, so it is drawn first. The child at
    // INT_MIN comes before the parent's own '|', those at 0 after it.
    raised->setLocalZOrder(INT_MAX);
    stage.step();
    EXPECT_EQ(story, "a|bcde");
}

TEST(Node, FollowsAParentThatMovedWhileItWasHidden)
{
    std::string story;
    support::Stage stage;
    auto parent = stage.add(Node::create());
    auto child = make<Probe>(story, 'x');
    parent->addChild(child);
    stage.step();
    child->setVisible(false);
    parent->setPosition({ 30, 40 });
    // This frame is drawn with the child hidden, so the parent's move must still reach it when it
    // is shown again.
    stage.step();
    child->setVisible(true);
    stage.step();
    EXPECT_EQ(child->drawnAt, Point(30, 40));
}

TEST(Node, TurnsClockwiseAboutItsAnchorWhileALayerIsPlacedByItsCorner)
{
    auto node = Node::create();
    node->setContentSize({ 100, 20 });
    node->setAnchorPoint({ 0, 0.5 });
    node->setPosition({ 200, 200 });
    node->setRotation(90);
    // The anchor is (0, 10) within the node and sits at (200, 200). The point 100 to its right
    // swings down by a quarter turn to (200, 100).
    EXPECT_NEAR(node->convertToWorldSpace({ 100, 10 }).distanceTo({ 200, 100 }), 0, 0.001f);
    EXPECT_NEAR(node->convertToNodeSpace({ 200, 100 }).distanceTo({ 100, 10 }), 0, 0.001f);

    auto layer = Layer::create();
    layer->setPosition({ 10, 0 });
    layer->setScale(2);
    // The layer is 1136 x 640 and grows about its centre, so doubling it moves the left edge by
    // 568 and the lower one by 320.
    EXPECT_EQ(layer->getBoundingBox(), Rect(10 - 568, -320, 2272, 1280));
}

TEST(Node, OpacityAndColourCascadeOnlyWhereSwitchedOn)
{
    auto parent = Node::create();
    auto child = Node::create();
    auto grandchild = Node::create();
    parent->addChild(child);
    child->addChild(grandchild);
    parent->setOpacity(51);
    parent->setColor(Color::RED);
    EXPECT_EQ(child->getDisplayedOpacity(), 255);

    parent->setCascadeOpacityEnabled(true);
    EXPECT_EQ(child->getDisplayedOpacity(), 51);
    EXPECT_EQ(child->getDisplayedColor(), Color::WHITE);
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 255);

    // Each level has its own switch: the 51 reached the child before, but goes further only from
    // here on.
    child->setCascadeOpacityEnabled(true);
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 51);
    child->removeFromParent();
    EXPECT_EQ(grandchild->getDisplayedOpacity(), 255);
}
