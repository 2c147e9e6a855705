#include "game/app/SceneBase.h"
#include "game/net/GameServerRequest.h"
#include "game/ui/layers/ActionModalLayer.h"
#include "game/ui/layers/LoadingLayer.h"
#include "tests/support/GameCalls.h"
#include "tests/support/LocalServer.h"
#include "tests/support/Screen.h"

using namespace engine;
using namespace korvan;

TEST(ModalLayer, StaysOnTheBackKeyUnlessItHasACallbackAndGoesInTheNextFrame)
{
    support::Screen screen;
    auto layer = ModalLayer::create();
    layer->show();
    screen.back();
    screen.step();
    EXPECT_EQ(SceneBase::getRunning()->getTopBackableLayer(), layer.get());

    auto next = ModalLayer::create();
    layer->setOnAndroidBackKeyCallback([&] { layer->dismiss(); });
    layer->setOnDismissedCallback([&] { next->show(); });
    screen.back();
    EXPECT_NE(layer->getParent(), nullptr);
    screen.step();
    EXPECT_EQ(layer->getParent(), nullptr);
    EXPECT_EQ(SceneBase::getRunning()->getTopBackableLayer(), next.get());
}

TEST(ModalLayer, LeavesTheStackHoweverItIsRemovedButNotWhenItsSceneIsCovered)
{
    support::Screen screen;
    SceneBase* scene = SceneBase::getRunning();
    ActionModalLayer::create()->show(scene);
    Director::getInstance().pushScene(SceneBase::create());
    screen.back();
    screen.step();
    ASSERT_EQ(runningScene(), scene);
    EXPECT_TRUE(scene->isShowingDialog());

    screen.back();
    screen.wait(0.25f);
    EXPECT_FALSE(scene->isShowingDialog());
    EXPECT_TRUE(scene->getChildren().empty());
}

TEST(LoadingLayer, CoversTheScreenUntilTheCallbackOfTheOutcomeHasRun)
{
    support::LocalServer server;
    support::Screen screen;
    support::signUp();
    screen.allowInLog("time");
    for (bool succeeds : { true, false }) {
        if (!succeeds)
            server.script("time", server::fault::cut());
        std::optional<bool> outcome;
        auto note = [&](GameServerRequest& request) {
            EXPECT_TRUE(screen.shows("Connecting"));
            outcome = request.isSuccess();
        };
        LoadingLayer::send(std::make_shared<GameServerRequest>("time"), note, note);
        screen.savePicture("loading-layer");
        screen.back();
        ASSERT_TRUE(screen.waitUntil([&] { return outcome.has_value(); }));
        EXPECT_EQ(outcome, succeeds);
        screen.step();
        EXPECT_FALSE(screen.shows("Connecting"));
    }
}

TEST(LoadingLayer, AnAnswerStillArrivesAfterItsSceneHasGoneAndNoRequestShowsNothing)
{
    support::LocalServer server;
    support::Screen screen;
    support::signUp();
    LoadingLayer::create()->showWithRequest(nullptr, {}, {});
    EXPECT_FALSE(SceneBase::getRunning()->isShowingDialog());

    bool isAnswered = false;
    server.script("time", server::fault::slow(std::chrono::milliseconds(200)));
    LoadingLayer::send(std::make_shared<GameServerRequest>("time"), [&](GameServerRequest&) { isAnswered = true; });
    screen.open(SceneBase::create());
    EXPECT_TRUE(screen.waitUntil([&] { return isAnswered; }));
}

TEST(ModalLayer, LeavesNothingBehind)
{
    support::Screen screen;
    screen.expectNothingLeftBehind(1000, [&] {
        for (Ref<ModalLayer> layer :
            std::vector<Ref<ModalLayer>>{ ModalLayer::create(), ActionModalLayer::create(), LoadingLayer::create() }) {
            layer->show();
            layer->dismiss();
        }
        screen.runFrame(0.25f);
        screen.runFrame(0.25f);
    });
}
