/*
 * Follows links from the news on the home screen, checks that each opens its screen and then goes
 * back as a player would. A link enters through the native bridge on another thread, as the host
 * does it, and the result is awaited on the game's side. A second suite sends two of the links
 * while their screens are still locked and expects a message instead. The home screen must end up
 * free, with no menu, dialog or video on it.
 */
#include "desktop/pilot/readStory.h"
#include "game/app/web/WebViewLayer.h"
#include "game/app/web/YouTubeViewLayer.h"
#include "game/base/StringResource.h"
#include "game/master/gacha/Gacha2.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/host/ActivityEntries.h"
#include "game/screens/events/RankingScene.h"
#include "game/screens/gacha/GachaTopScene.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"
#include "game/screens/growth/enhancing/EnhanceTopScene.h"
#include "game/screens/quest/QuestMenuLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/NovelPlaybackScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/screens/home/arrival/Homecoming.h"

#include <thread>

using namespace engine;
using namespace korvan;

namespace {

// Takes the screen without using it, so that it fits the same function pointer as isOpen below.
template <class Kind>
bool runs(Homecoming&)
{
    return runningSceneAs<Kind>() != nullptr;
}

template <class Kind>
bool isOpen(Homecoming& screen)
{
    return screen.findFront<Kind>() != nullptr;
}

struct Link {
    // Names the test and its picture. For locked links it is the key of the message that has to
    // appear.
    const char* name;
    const char* address;
    bool (*hasArrived)(Homecoming&);
};

// The lambdas capture nothing, which lets them become plain function pointers. They check more
// than the type of the screen: the right gacha or the right quest has to be shown as well.
constexpr Link LINKS[] = {
    { "gacha", "gacha?gacha_id=2",
        [](Homecoming& screen) {
            return runs<GachaTopScene>(screen) && screen.shows(Gacha2::get("2")->getDescription());
        } },
    { "rates", "gacha_provision_percentage?gacha_id=1", isOpen<GachaProvisionPercentageDialog> },
    { "enhance", "enhance?enhance_campaign_id=1=2", runs<EnhanceTopScene> },
    { "quest", "special_quest?section_id=2001",
        [](Homecoming& screen) {
            return isOpen<QuestMenuLayer>(screen) && screen.findFront<QuestMenuLayer>()->hasQuest("20001");
        } },
    { "ranking", "ranking?ranking_id=1", runs<RankingScene> },
    { "story", "novel?novel_id=101", runs<NovelPlaybackScene> },
    { "video", "youtube?video_id=sampleVideo", isOpen<YouTubeViewLayer> },
    { "community", "lobi?group=riders", isOpen<CommonDialog> },
};

class PageLinks : public testing::TestWithParam<Link> {
protected:
    // The host reports on a thread of its own.
    void follow(const std::string& link)
    {
        // Joining keeps the captured link alive for the thread and makes sure that the report has
        // been handed over before the test looks for its effect.
        std::thread([&] {
            desktop::callNative(KORVAN_ACTIVITY_ENTRY(onNativeBridge), "korvan-native://" + link);
        }).join();
    }

    // Leaves, as a player would, whatever the link has opened.
    bool goBack()
    {
        // Runs again and again until home is bare. A story is read on instead of being left with
        // back, so it is checked first; otherwise one layer is closed per round, with half a
        // second for it to go.
        return screen.waitUntil([this] {
            if (isOpen<NovelLayer>(screen))
                return !desktop::readStory(screen);
            if (runs<HomeScene>(screen) && !isOpen<AbsMenuLayer>(screen) && !isOpen<AbsDialog>(screen)
                && !isOpen<YouTubeViewLayer>(screen))
                return true;
            screen.back();
            screen.wait(0.5f);
            return false;
        });
    }

    Homecoming screen;
};

}

TEST_P(PageLinks, LeadFromTheNewsToTheirScreenAndBackToAFreeBoard)
{
    // The video service stays silent, so the video layer has to open and close without an answer
    // from it.
    screen.device.host.script(desktop::Host::Service::VIDEO, desktop::Host::Outcome::NO_ANSWER);
    // Prepares what two of the links need: quest 20001 is open but not played, and story 101
    // counts as read.
    screen.device.update("quest_book", R"({ "b": "20001", "a": "not_played" })");
    UserSettings::setAlreadyReadNovelIds("101");
    screen.comeFromTitle();
    ASSERT_TRUE(screen.waitUntil([&] { return isOpen<WebViewLayer>(screen); }));

    follow(GetParam().address);
    ASSERT_TRUE(screen.waitUntil([&] { return GetParam().hasArrived(screen); }));
    screen.settle();
    screen.wait(1);
    screen.savePicture(std::string("link-") + GetParam().name);
    // Asked a second time after a pause, because a screen that opens and is at once replaced would
    // pass the first check. The news must be gone by then, too.
    EXPECT_TRUE(GetParam().hasArrived(screen));
    EXPECT_FALSE(isOpen<WebViewLayer>(screen));

    ASSERT_TRUE(goBack());
    // Coming back resumes what home still had to show after the news.
    EXPECT_TRUE(screen.playThrough());
    EXPECT_TRUE(screen.isBoardAlive());
}

// A class of its own, because a suite is tied to its instantiations: under PageLinks these tests
// would also run with the table above.
class LockedPageLinks : public PageLinks {};

TEST_P(LockedPageLinks, SayWhenTheirScreenOpens)
{
    const int gachaLesson = UserData::getInstance()->getTargetProgressByTutorialType(TutorialType::GACHA);
    UserData::getInstance()->setLocalTutorialProgress(gachaLesson); // which waits for a quest
    screen.comeFromTitle();
    ASSERT_TRUE(screen.waitUntil([&] { return isOpen<WebViewLayer>(screen); }));
    follow(GetParam().address);
    EXPECT_TRUE(screen.waitUntil([&] { return screen.shows(tableText(GetParam().name)); }));
    screen.wait(1);
    // The message alone isn't enough; a second later the screen must still not have opened.
    EXPECT_FALSE(GetParam().hasArrived(screen));
}

// No name generator here: these names contain dots, which GoogleTest doesn't allow in the name of
// a test.
INSTANTIATE_TEST_SUITE_P(All, LockedPageLinks,
    testing::Values(Link{ "dialog_modal69.1", "gacha?gacha_id=2", runs<GachaTopScene> },
        Link{ "dialog_modal69.12", "enhance?enhance_campaign_id=1=2", runs<EnhanceTopScene> }));

INSTANTIATE_TEST_SUITE_P(
    All, PageLinks, testing::ValuesIn(LINKS), [](const auto& link) { return std::string(link.param.name); });
