#include "game/master/gacha/GachaUtil.h"
#include "game/screens/gacha/GachaMovieScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/gacha/top/DrawOffer.h"
#include "game/userdata/clock/Time.h"
#include "tests/support/Masters.h"
#include "tests/support/OnlineScreen.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

void openGacha(support::OnlineScreen& screen, int index)
{
    GachaTopSceneFactory::create(index, [](const auto& scene) { Director::getInstance().pushScene(scene); });
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<GachaTopScene>));
    screen.wait(0.5f);
}

// Looked at, not compared.
struct GachaScreens : testing::TestWithParam<Size> {
    support::OnlineScreen screen{ GetParam(), "veteran" };
};

}

TEST_P(GachaScreens, HaveAPageForEachGacha)
{
    const int count = static_cast<int>(GachaUtil::getAvailableGachaList(Time::getInstance()->getCurrentTime()).size());
    for (int index = 0; index < count; ++index) {
        openGacha(screen, index);
        screen.savePicture(fmt::format("gacha-top-{}", index));
        screen.back();
        screen.wait(0.5f);
    }
}

TEST_P(GachaScreens, ShowWhatRingsBuy)
{
    RingShopScene::enter("1", nullptr);
    ASSERT_TRUE(screen.waitUntil(runningSceneAs<RingShopScene>));
    screen.wait(0.5f);
    screen.savePicture("gacha-rings");
    runningSceneAs<RingShopScene>()->selectTab(RingShopScene::EXCHANGE);
    screen.wait(0.2f);
    screen.savePicture("gacha-rings-exchange");
}

INSTANTIATE_TEST_SUITE_P(OnBoth, GachaScreens, testing::Values(support::NORMAL_DISPLAY, support::WIDE_DISPLAY));

TEST(GachaDraw, IsSentOnceAndCanBeMadeAgainAfterItHasFailed)
{
    constexpr int YES = 33;
    constexpr Point DRAW_ONCE{ 428, 158 };
    support::OnlineScreen screen(support::NORMAL_DISPLAY, "veteran");
    openGacha(screen, 1);
    screen.server.script("gacha/v2", support::fault::error(10300113), 1);
    for (const size_t sent : { 1, 2 }) {
        screen.tap(DRAW_ONCE);
        screen.tap(DRAW_ONCE);
        screen.wait(0.5f);
        const Point yes = screen.centerOf(*screen.find({ YES }));
        screen.tap(yes);
        screen.tap(yes);
        screen.back();
        screen.settle();
        EXPECT_EQ(screen.server.arrivals("gacha/v2").size(), sent);
        if (sent == 1)
            EXPECT_TRUE(screen.answer("api_maintenance_gacha"));
        screen.wait(1.2f);
    }
    EXPECT_TRUE(screen.waitUntil(runningSceneAs<GachaMovieScene>));
}

TEST(DrawOffers, FollowThePriceListAndThePurse)
{
    support::Screen screen;
    support::Masters::put("simple_gacha", R"([
        { "id": "one", "spend_unit": "sc2", "spend_unit_price": 300, "special_price_sequence": [150, 200], "max_acquirement": 1 },
        { "id": "many", "spend_unit": "sc2", "spend_unit_price": 300, "max_acquirement": 10 },
        { "id": "free", "spend_unit": "sc2", "spend_unit_price": 0, "max_acquirement": 10 }])");
    support::Masters::put("gacha2", R"([
        { "id": "901", "gacha_details": [{ "ui_type": "single", "type": "simple", "id": "one" }, { "ui_type": "multiple", "type": "simple", "id": "many" }] },
        { "id": "902", "gacha_details": [{ "ui_type": "multiple", "type": "simple", "id": "free" }] }])");
    const struct {
        const char* gacha;
        GachaUiType type;
        int drawnBefore;
        long purse;
        std::string offer; // price, count, discount, and whether it can be paid
    } CASES[] = {
        { "901", GachaUiType::SINGLE, 0, 150, "150 1 50 true" },
        { "901", GachaUiType::SINGLE, 1, 150, "200 1 33 false" },
        { "901", GachaUiType::SINGLE, 2, 300, "300 1 0 true" },
        { "901", GachaUiType::MULTIPLE, 0, 2350, "2100 7 0 true" },
        { "901", GachaUiType::MULTIPLE, 0, 5000, "3000 10 0 true" },
        { "901", GachaUiType::MULTIPLE, 0, 299, "0 0 0 true" },
        { "902", GachaUiType::MULTIPLE, 0, 0, "0 10 0 true" },
    };
    for (const auto& each : CASES) {
        const DrawOffer offer(*Gacha2::get(each.gacha)->getContent(each.type), each.drawnBefore, each.purse);
        EXPECT_EQ(fmt::format("{} {} {} {}", offer.price, offer.count, offer.discount, offer.canPay), each.offer);
    }
}
