/*
 * Runs the login bonus, the monthly ticket bonus and the month card over a background that counts
 * the touches reaching it. A test writes the player's record, shows a layer and taps; the layer
 * should swallow the touch, report its dismissal once and leave the scene. The record decides
 * whether there is anything to show, and closing the layer marks it as seen.
 */
#include "engine/graphics/nodes/Sprite.h"
#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/screens/home/bonuses/HomeLoginBonus2Layer.h"
#include "game/screens/home/bonuses/MonthCardLoginBonusLayer.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bonuses/LoginBonus2.h"
#include "tests/support/Masters.h"
#include "tests/support/Screen.h"

#include <fmt/format.h>

namespace {

using namespace korvan;
using namespace support;
using Layer = HomeLoginBonus2Layer;

// The layers close on a tap wherever it lands, so one point serves for them and for the background
// behind.
constexpr engine::Point ANYWHERE{ 500, 50 };

class Bonuses : public testing::Test, public Screen {
protected:
    explicit Bonuses(engine::Size display = NORMAL_DISPLAY)
        : Screen(display)
    {
        auto background = add(UIBackgroundNode::create(token(), HeaderType::Normal));
        background->setType(Resources::Background::Bg0051);
        // The listener returns true for each touch it counts, and so claims it. A count of 0
        // proves that the layer in front let nothing through.
        background->addListener({ .onBegan = [this](const engine::Touch&) { return ++touchesBehind > 0; } });
    }

    // With no more files than it has asked for.
    engine::Ref<Layer> show(Layer::LoginBonusType type, std::string_view campaign, int day, std::string_view rest)
    {
        // The rest is passed as text because it may be null, which stands for no limit.
        device.update(type == Layer::LOGIN_BONUS ? "login_bonus2" : "monthly_ticket_login_bonus",
            fmt::format(R"({{"login_bonus_campaign_id":"{}","login_day_count":{},"rest_login_bonus_count":{}}})",
                campaign, day, rest));
        AssetNames files;
        Layer::getRequiredAssets(files);
        engine::Ref<Layer> layer;
        // The layer is made inside the callback and used right below, so this relies on the files
        // being granted before the call returns.
        AssetFileUtils::prepareAssets(files, [&](AssetToken granted) { layer = add(Layer::create(granted)); });
        layer->setType(type);
        layer->setDissmissCallback([this] { ++dismissals; });
        layer->show();
        // The reference keeps the layer alive after it has removed itself, so a test can still ask
        // for its parent.
        return layer;
    }

    // Writes no record of its own: whether there is a card to tell about is up to the test.
    engine::Ref<MonthCardLoginBonusLayer> showMonthCard()
    {
        auto layer = add(MonthCardLoginBonusLayer::create());
        layer->setDissmissCallback([this] { ++dismissals; });
        layer->show();
        return layer;
    }

    // An item is "o", an arrow ">".
    std::string describeStrip(Layer& layer)
    {
        // Seven places give 14 characters, an item and then its arrow, with a dot for what is
        // missing. Items carry the tags 200 to 206.
        std::string strip;
        for (int number = 1; number <= 7; ++number) {
            auto* arrow = findFront<engine::QAVNode>()->findMovie(fmt::format("arrow{}", number));
            strip += layer.getChildByTag(199 + number) ? "o" : ".";
            strip += arrow->GetLabel() == "hidden" ? "." : ">";
        }
        return strip;
    }

    UserData& player = *UserData::getInstance();
    int dismissals = 0;
    int touchesBehind = 0;
};

TEST_F(Bonuses, TheStripReachesFromYesterdayToTheLastDayThatIsLeft)
{
    // The first place is yesterday and the second today. On day 1 there is no yesterday, so the
    // strip starts with two dots. On day 9 with 5 left, 1 + 1 + 5 fill the seven places exactly
    // and the last arrow is hidden; with 6 left it shows, since one more day follows outside the
    // strip.
    const struct {
        int day;
        const char* rest;
        const char* strip;
    } cases[] = {
        { 1, "null", "..o>o>o>o>o>o>" }, // no limit
        { 2, "0", "o>o..........." },
        { 9, "5", "o>o>o>o>o>o>o." },
        { 9, "6", "o>o>o>o>o>o>o>" },
        { -4, "-1", "..o..........." },
    };
    for (auto [day, rest, strip] : cases) {
        auto layer = show(Layer::LOGIN_BONUS, "1", day, rest);
        step();
        EXPECT_EQ(describeStrip(*layer), strip) << day << " " << rest;
        // Otherwise the old strip would stay on screen while the next one is searched for.
        layer->removeFromParent();
    }
}

TEST_F(Bonuses, EachKindIsClosedByOneTapAfterItsShowAndThenCountsAsSeen)
{
    // The other kind's record, which has to survive the closing of this one.
    device.update("monthly_ticket_login_bonus", R"({"login_bonus_campaign_id":"2"})");
    auto layer = show(Layer::LOGIN_BONUS, "1", 2, "null");
    // Comes too early: it must neither close the layer nor hurry the text along.
    tap(ANYWHERE);
    EXPECT_FALSE(shows("Today's gift"));
    wait(3);
    ASSERT_TRUE(shows("Good to see you!\nToday's gift: 200 Chips"));
    // Extra taps during the closing must not report a second dismissal.
    for (int taps = 0; taps < 3; ++taps)
        tap(ANYWHERE);
    wait(0.5f);
    EXPECT_EQ(dismissals, 1);
    EXPECT_EQ(touchesBehind, 0);
    EXPECT_FALSE(layer->getParent());

    // Read again from storage, to show that the blanked campaign was saved and not just changed in
    // memory. A rest of null comes back as the largest int.
    player.reloadDataToCache();
    EXPECT_EQ(json::dump(player.getLoginBonus2()->toJson()),
        R"({"login_bonus_campaign_id":"","login_day_count":2,"rest_login_bonus_count":2147483647})");
    EXPECT_EQ(player.getMonthlyTicketLoginBonus()->getLoginBonusCampaignId(), "2");

    // A campaign without words has no title, but its gift is still named.
    Masters::put("login_bonus_campaign2", R"([{ "id": "wordless", "cycle_id": "2" }])");
    EXPECT_FALSE(show(Layer::MONTHLY_TICKET, "wordless", 1, "3")->getTitle());
    wait(3);
    EXPECT_EQ(findText("Today's gift")->getReadableText(), "Today's gift: 5 gems");
    tap(ANYWHERE);
    wait(0.5f);
    EXPECT_EQ(player.getMonthlyTicketLoginBonus()->getLoginBonusCampaignId(), "");
}

TEST_F(Bonuses, WhatCannotBeShownEndsAtOnceAndKeepsItsRecord)
{
    Masters::put("login_bonus_campaign2", R"([{ "id": "empty", "cycle_id": "none" }])");
    // No campaign, one without a row, and one whose cycle leads to no gifts.
    for (const char* campaign : { "", "unknown", "empty" }) {
        dismissals = 0;
        EXPECT_FALSE(show(Layer::LOGIN_BONUS, campaign, 1, "1")->getParent()) << campaign;
        EXPECT_EQ(dismissals, 1);
        EXPECT_EQ(player.getLoginBonus2()->getLoginBonusCampaignId(), campaign);
    }
}

TEST_F(Bonuses, TheMonthCardIsToldOnce)
{
    wait(0.3f); // until the scene takes touches
    // No card has been recorded yet, so this one ends at once.
    EXPECT_FALSE(showMonthCard()->getParent());
    device.update("month_card_bonus", R"({"hc":30,"expire_date":"2040-01-01"})");
    auto layer = showMonthCard();
    tap(ANYWHERE);
    wait(1);
    ASSERT_TRUE(shows(tableText("dialog_monthly_card_bonus")));
    tap(ANYWHERE);
    tap(ANYWHERE);
    wait(0.3f);
    EXPECT_FALSE(layer->getParent());
    EXPECT_FALSE(showMonthCard()->getParent());
    // One for the missing card, one for the card that was tapped away, one for the card that had
    // already been told.
    EXPECT_EQ(dismissals, 3);
    EXPECT_EQ(touchesBehind, 0);
}

class BonusPictures : public Bonuses, public testing::WithParamInterface<bool> {
protected:
    BonusPictures()
        : Bonuses(GetParam() ? WIDE_DISPLAY : NORMAL_DISPLAY)
    {
    }

    void drawAndClose(const std::string& name)
    {
        // Long enough for the show to finish; before that the closing tap would be ignored and the
        // next picture would have two layers.
        wait(3.2f);
        savePicture(name);
        tap(ANYWHERE);
        wait(0.5f);
    }
};

TEST_P(BonusPictures, AreDrawn)
{
    show(Layer::LOGIN_BONUS, "1", 4, "null");
    drawAndClose("login-bonus");
    show(Layer::MONTHLY_TICKET, "2", 1, "4");
    drawAndClose("login-bonus-ticket");
    device.update("month_card_bonus", R"({"hc":30,"expire_date":"2040-01-01"})");
    showMonthCard();
    drawAndClose("month-card");
    EXPECT_EQ(dismissals, 3);
}

// Runs on the normal display for false and on the wide one for true.
INSTANTIATE_TEST_SUITE_P(, BonusPictures, testing::Bool());

}
