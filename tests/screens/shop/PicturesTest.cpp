/*
 * Tours the shop menu on two display sizes and saves a picture at each stop. Every stop builds on
 * the dialog that the tap before it opened, so the order of look() and press() follows the way
 * through the menu. The assertions check only that the texts appear and that each offer sends one
 * request.
 */
#include "game/net/GameServerRequest.h"
#include "game/screens/shop/ShopMenuLayer.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "tests/support/OnlineScreen.h"

#include <gtest/gtest.h>

using namespace korvan;

namespace {

// Looked at, not compared.
struct ShopTour : testing::TestWithParam<engine::Size> {
    support::OnlineScreen screen{ GetParam(), "veteran" };

    void look(const std::string& name)
    {
        screen.wait(0.5f);
        screen.savePicture("shop-" + name);
    }
    void press(const std::string& text)
    {
        ASSERT_TRUE(screen.waitForText(text)) << text;
        screen.wait(0.5f);
        screen.tapText(text);
        screen.settle();
    }
};

}

TEST_P(ShopTour, ThroughTheMenu)
{
    // The player is changed on the server first and user_data is fetched afterwards; without the
    // fetch the game would go on with the stamina it already had.
    screen.server.editPlayer([](server::Player& player) { player.info().set("current_stamina", 12); });
    LoadingLayer::send(std::make_shared<GameServerRequest>("user_data"), nullptr);
    screen.settle();
    ShopMenuLayer::create(screen.token())->showWithBlack();
    look("menu");
    const struct {
        const char* row;
        const char* yes;
        const char* name;
        const char* path;
    } OFFERS[] = {
        { "Refill stamina", "Refill", "stamina", "shop/stamina" },
        { "More room for units", "Enlarge", "units", "shop/unit_box" },
        { "More room for friends", "Enlarge", "friends", "shop/friend_box" },
    };
    for (const auto& offer : OFFERS) {
        press(offer.row);
        look(std::string(offer.name) + "-offer");
        UserData::getInstance()->setHC(1); // exactly the price
        press(offer.yes);
        // A purchase that leaves no gems over still has to reach the server, and a request sent
        // twice would count 2 here.
        EXPECT_EQ(screen.server.arrivals(offer.path).size(), 1u);
        look(std::string(offer.name) + "-done");
        press("OK");
    }
    press("Gems");
    look("gems");
    press("12 gems");
    look("gems-bought");
    press("OK");
    look("gems-after");
    screen.drag({ 800, 300 }, { 200, 300 });
    screen.wait(1);
    look("gems-right");
}

INSTANTIATE_TEST_SUITE_P(, ShopTour, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));
