/*
 * Sends requests from a running scene and checks how failures, repeats and updates are told to the
 * caller. Most tests concern the tutorial's progress, which must count up once for each step
 * however often it is sent. Others pick a unit out of an answer and open loading scenes with and
 * without a request. Callbacks note a word in the screen's trail, so a missing or doubled report
 * shows in the text.
 */
#include "game/Openers.h"
#include "game/app/LoadingScene.h"
#include "game/master/owned/Unit2.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"

#include "engine/graphics/TextureCache.h"

namespace {

using namespace korvan;
using namespace support;

constexpr const char* PROGRESS = "tutorial/progress";

class SceneRequestsTest : public testing::Test {
protected:
    SceneRequestsTest()
    {
        // Server and game must start from the same progress. The first request then carries 3, and
        // its success moves the game on to 4.
        screen.server.editPlayer([](server::Player& player) { player.info().set("tutorial_progress", 3); });
        UserData::getInstance()->setTutorialProgress(3);
    }

    SceneBase::RequestCallback noting(const std::string& event)
    {
        return [=, this](auto) { screen.note(event); };
    }

    OnlineScreen screen{ NORMAL_DISPLAY, "veteran" };
    // Fetched after the screen above is built, which has to have a scene running by then.
    SceneBase* scene = SceneBase::getRunning();
};

TEST_F(SceneRequestsTest, TutorialProgressCarriesItsExtraFieldOnlyForAGacha)
{
    // Progress rises by one per row, since each success counts. The extra field needs both a gacha
    // and a value: the first row has only the value and the second only the gacha, so neither
    // sends it.
    const std::array<std::string, 4> cases[] = {
        { "", "ticket", "2", R"({ "current_tutorial_progress": 3 })" },
        { "g1", "ticket", "", R"({ "current_tutorial_progress": 4, "gacha_id": "g1" })" },
        { "g1", "ticket", "2", R"({ "current_tutorial_progress": 5, "gacha_id": "g1", "ticket": "2" })" },
    };
    for (const auto& [gachaId, key, value, params] : cases) {
        scene->sendTutorialAPI(gachaId, key, value, noting("sent"), true);
        screen.settle();
        // The expected text is parsed and dumped the same way, so spacing makes no difference.
        EXPECT_EQ(json::dump(screen.server.arrivals(PROGRESS).back().params()), json::dump(parseJson(params)));
    }
    EXPECT_EQ(screen.trail, "sent sent sent");
}

TEST_F(SceneRequestsTest, TutorialProgressIsOfferedAgainUntilItArrivesAndCountsOnce)
{
    screen.server.script(PROGRESS, fault::lostAnswer(), 1);
    screen.server.script(PROGRESS, fault::error({ 10380101, 10200102 }), 1);
    scene->sendTutorialAPI("", noting("sent"), true);
    // The messages have to come in this order, and each must be answered before the next. The
    // caller hears nothing of them and gets its one report at the end.
    for (const char* text : { "api_stamina_is_not_enough_error", "api_hard_currency_is_not_enough_error",
             "10380101, 10200102", "api_generic_error_communication_traffic", "dialog_retry_minus_one" }) {
        ASSERT_TRUE(screen.answer(text));
    }
    EXPECT_EQ(screen.trail, "sent");
    // From 3 to 4 only, though the request went out more than once.
    EXPECT_EQ(UserData::getInstance()->getTutorialProgress(), 4);
}

TEST_F(SceneRequestsTest, AfterAnUpdateTutorialProgressIsSentAgainUnlessTheGameGoesHome)
{
    openers::pushMasterDataUpdate = [](bool, std::function<void()> onFinished) {
        auto download = SceneBase::create();
        download->scheduleOnce("download", 0, onFinished);
        engine::Director::getInstance().pushScene(download);
    };
    // The first pass sends again after the update and reports "sent". The second goes home
    // instead, and its callback is never called.
    for (bool returnHome : { false, true }) {
        screen.server.script(PROGRESS, fault::error(10100205), 1);
        scene->sendTutorialAPI("", noting("sent"), returnHome);
        ASSERT_TRUE(screen.answer("api_master_update_required_error"));
        EXPECT_FALSE(screen.findFront<LoadingLayer>());
    }
    EXPECT_EQ(screen.trail, "sent returnToHome");
}

TEST_F(SceneRequestsTest, TheTutorialsUnitIsTheFirstThatTheAnswerUpdates)
{
    // The deleted unit comes first and must be passed over. Of the two updates the earlier one,
    // "77", wins.
    screen.server.script(PROGRESS, fault::answer(R"({ "unit_box": [
        { "operation": "delete", "data": { "a": "1", "g": "5" } },
        { "operation": "update", "data": { "a": "77", "g": "2" } },
        { "operation": "update", "data": { "a": "78", "g": "3" } }] })"),
        1);
    auto unit = SceneBase::getUnitFromTutorialResponse(call(PROGRESS));
    ASSERT_TRUE(unit);
    EXPECT_EQ(unit->getID(), "77");
    // The script was good for one answer, and the usual one updates no unit, so the result is
    // null.
    EXPECT_FALSE(SceneBase::getUnitFromTutorialResponse(call(PROGRESS)));
}

TEST_F(SceneRequestsTest, ALoadingSceneReportsOnceAndOnlyThenFreesUnusedPictures)
{
    auto& textures = engine::TextureCache::getInstance();
    // Set inside the success callback, so that the count afterwards can show whether pictures were
    // freed before or after the report.
    size_t cachedAtAnswer = 0;
    auto open = [&](const char* path) {
        auto request = path ? std::make_shared<GameServerRequest>(path) : nullptr;
        auto onSuccess = [&](auto) {
            screen.note("answered");
            cachedAtAnswer = textures.getCount();
        };
        screen.open(LoadingScene::createWithRequest(request, onSuccess, noting("failed")));
        screen.settle();
        EXPECT_TRUE(screen.findFront<LoadingLayer>());
    };
    // Without a request the scene stays up and reports nothing, and the back key must not end the
    // game.
    open(nullptr);
    screen.back();
    EXPECT_FALSE(engine::Director::getInstance().hasEnded());

    // A dialog's pictures, which nothing holds once its scene has gone.
    GameServerRequest::showNextError(nullptr, 0, { { 10380101 } }, true);
    open("time");
    // Fewer pictures than during the callback, so they were freed only after it.
    EXPECT_LT(textures.getCount(), cachedAtAnswer);

    screen.server.script("time", fault::status(500));
    open("time");
    EXPECT_EQ(screen.trail, "answered failed");
}

}
