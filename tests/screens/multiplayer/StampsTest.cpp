/*
 * Taps a stamp tray on a simulated screen and collects the ids it reports, first closed, then
 * opened through the node tagged 11, then closed through the one tagged 10. The collected string
 * can only grow, so an unchanged value shows that a tap or drag was ignored.
 */
#include "game/screens/multiplayer/StampSelectNode.h"

#include "game/master/rooms/StampMaster.h"
#include "tests/support/Screen.h"

using namespace korvan;

TEST(Stamps, TheTrayHandsOnWhatIsTappedAndNothingElse)
{
    support::Screen screen;
    std::string sent;
    const auto tray = StampSelectNode::create(screen.token());
    tray->setPressedCallback([&](const auto& stamp) { sent += stamp->getId(); });
    tray->setPosition({ 200, 300 });
    engine::runningScene()->addChild(tray);
    // Searched again at each call, so a tap follows the stamp to wherever the tray has it now.
    const auto stamp = [&](int tag) { return screen.centerOf(*screen.find({ tag }, tray)); };

    screen.tap(stamp(6));
    EXPECT_EQ(sent, "") << "it is closed";
    EXPECT_LT(tray->getTouchedArea().size.width, 100);

    screen.tap(screen.find({ 11 }, tray));
    screen.savePicture("stamp-tray");
    EXPECT_GT(tray->getTouchedArea().size.width, 700);
    screen.tap(stamp(6));
    EXPECT_EQ(sent, "2") << "the second place has the second stamp";
    screen.drag(stamp(6), stamp(7));
    EXPECT_EQ(sent, "2") << "a finger that strays sends nothing";

    screen.tap(screen.find({ 10 }, tray));
    screen.tap(stamp(6));
    EXPECT_EQ(sent, "2") << "it is closed again";
}
