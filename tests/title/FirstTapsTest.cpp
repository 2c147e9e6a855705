#include "game/app/SceneBase.h"
#include "game/app/loading/AssetDownloadLayer.h"
#include "game/screens/quest/world/MainStoryScene.h"
#include "game/userdata/UserData.h"
#include "tests/support/visitAllAreas.h"
#include "tests/title/RestlessPlayer.h"

using namespace korvan;
using namespace support;

namespace {

// Notes the scenes that a download has held up. The story about the worlds is fetched when it is told.
class ImpatientGame : public Game {
public:
    void runFrame(float seconds) override
    {
        Game::runFrame(seconds);
        const auto* scene = engine::runningSceneAs<SceneBase>();
        if (!scene)
            return;
        const bool isWaiting = dynamic_cast<AssetDownloadLayer*>(scene->getTopBackableLayer());
        if (std::exchange(wasWaiting, isWaiting) && !isWaiting && !dynamic_cast<const MainStoryScene*>(scene))
            waitedFor.emplace_back(typeid(*scene).name());
    }

    std::vector<std::string> waitedFor;

private:
    bool wasWaiting = false;
};

class FirstTaps : public testing::TestWithParam<const char*> {};

}

TEST_P(FirstTaps, OpenEachAreaOfAFreshPhoneWithoutADownload)
{
    ImpatientGame game;
    game.server.startAs(GetParam());
    ASSERT_TRUE(game.reachHome());
    ASSERT_TRUE(RestlessPlayer(game, "first-taps", 1).findWayHome());
    game.settle();

    game.waitedFor.clear();
    visitAllAreas(game);
    if (UserData::getInstance()->isBikeGarageUnlocked())
        EXPECT_TRUE(game.walk("to-garage")); // no road of the board leads there
    EXPECT_THAT(game.waitedFor, testing::IsEmpty());
}

INSTANTIATE_TEST_SUITE_P(
    Of, FirstTaps, testing::Values("graduate", "veteran"), [](const auto& player) { return player.param; });
