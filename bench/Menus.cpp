/*
 * Times building a menu, and then the frames of an open one while nothing is touched. The clock is
 * set before the stamina and its time, so the header starts from a fixed state. The second menu
 * has every extra of a row switched on, to make its frames as costly as they get here.
 */
#include "bench/Comparison.h"
#include "game/ui/header/HeaderNode.h"
#include "game/userdata/UserData.h"
#include "tests/ui/menus/SampleMenus.h"

using namespace engine;
using namespace korvan;

namespace {
constexpr int ROWS = 20;
constexpr int FRAMES = 120;
constexpr double FRAME_SECONDS = 1. / 60;
}

MEASUREMENT(MenuOverHeader)
{
    support::Screen screen;
    menus::setClock();
    UserData::getInstance()->setStamina(3);
    UserData::getInstance()->setStaminaUpdatedAt(menus::NOW);
    screen.add(HeaderNode::create(screen.token()))->setCurrencyMode(HeaderNode::USER_INFO);

    // The token is fetched once, outside the timing; taking the menu away again is timed with the
    // building.
    double opening = bench::fastestOf(10, [token = screen.token()] {
        auto menu = menus::TextMenu::create(token, ROWS);
        menu->show();
        menu->removeFromParent();
    });
    bench::limit("Building a menu of 20 rows", opening, FRAME_SECONDS);

    auto menu = menus::openMenu(screen, ROWS);
    for (int index = 0; index < ROWS; ++index) {
        MenuItemSimpleNode* row = menu->row(index);
        row->setStaminaString("Stamina 15");
        row->setBattleCountString("Battles 3");
        row->setMissionLabel(3, 1);
        row->setBadgeCount(index);
        row->getNewSprite()->setVisible(true);
        row->setNewSpriteAction();
    }
    // A round is 120 frames, so the result is divided to give the average of one.
    double frames = bench::fastestOf(10, [&] { screen.step(FRAMES); });
    bench::limit("A frame of a full menu over the header at rest", frames / FRAMES, 0.001);
}
