/*
 * Brings the home on screen by the ways a player can reach it, then acts for the player until the
 * board is free. The ways in change the scene and run a frame, so that home() finds the new one
 * afterwards. playThrough() polls closeFrontPopup(), which deals with one pop-up per call and puts
 * its name on the trail. The last three methods prepare data and are meant to be called before the
 * arrival that should show it.
 */
#include "tests/screens/home/arrival/Homecoming.h"

#include "desktop/pilot/readStory.h"
#include "game/app/web/WebViewLayer.h"
#include "game/screens/duel/DeathPartySendInviteLayer.h"
#include "game/screens/duel/letters/DeathPartyReceiveInviteLayer.h"
#include "game/screens/home/bonuses/HomeLoginBonus2Layer.h"
#include "game/screens/home/bonuses/MonthCardLoginBonusLayer.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/social/FriendRequestFromDavoziDialog.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/stories/UnitNovelReleaseConditionQueue.h"
#include "tests/support/Masters.h"

#include <fmt/format.h>

using namespace engine;
using namespace korvan;

namespace {

constexpr char ONE_LINE[] =
    R"({ "layout": "tutorial", "actions": [{ "type": "speak", "target": "left", "value": "Hi" }] })";
const Point CORNER(20, 20);

}

Homecoming::Homecoming(Size display)
    : OnlineScreen(display, "settled")
{
    UserData::getInstance()->deleteByType(UserData::TYPE_LOGIN_BONUS);
    // The id patterns are arguments and not format text, so fmt leaves their braces alone and
    // put() gets them as written. The stories hold a single line, which keeps reading them short.
    for (const char* id : { "s{0..5}", "{first,second,third,grade1}" })
        support::Masters::put("novel", fmt::format(R"([{{ "id": "{}", "items": [{}] }}])", id, ONE_LINE));
}

void Homecoming::comeFromTitle()
{
    HomeScene::openFromTitle(files, Time::now());
    step();
}

void Homecoming::comeBack()
{
    HomeScene::returnToHome();
    step();
}

void Homecoming::comeFromBattle(const HomeArrival& arrival)
{
    const auto home = HomeScene::create(files, HomeScene::getArgumentsAtTime(Time::now()));
    // The arrival is handed over before the scene runs, so it is known when the home enters during
    // step().
    home->arriveFromBattle(arrival);
    Director::getInstance().replaceScene(home);
    step();
}

void Homecoming::letAnotherSceneComeAndGo()
{
    // The home stays on the stack beneath, so the same object leaves and enters again.
    Director::getInstance().pushScene(SceneBase::create());
    step();
    Director::getInstance().popScene();
    step();
}

bool Homecoming::playThrough()
{
    // If a poll closes something, the other conditions are skipped and the next poll looks again.
    // The arrival must be idle as well, since the board can be free between two pop-ups. False
    // means that 60 seconds weren't enough.
    return waitUntil(
        [this] { return !closeFrontPopup() && !home().isBoardCovered() && !home().getArrival().isRunning(); },
        std::chrono::seconds(60));
}

// Returns false when none of the known pop-ups is in front. One that is still closing can be found
// again by the next poll, hence noteOnce(); a story is read within the call and noted directly.
bool Homecoming::closeFrontPopup()
{
    if (auto* story = findFront<NovelLayer>()) {
        note(story->getNovelId());
        EXPECT_TRUE(desktop::readStory(*this));
    } else if (auto* page = findFront<WebViewLayer>()) {
        noteOnce(page, "news");
        tapText("Close");
    } else if (auto* dialog = findFront<CommonDialog>()) {
        noteOnce(dialog, shows("took your unit") ? "supporters" : "dialog");
        tapText("OK");
    } else if (auto* requests = findFront<FriendRequestFromDavoziDialog>()) {
        noteOnce(requests, "friendRequests");
        tapText("No");
    } else if (auto* bonus = findFront<HomeLoginBonus2Layer>()) {
        noteOnce(bonus, bonus->getType() == HomeLoginBonus2Layer::LOGIN_BONUS ? "loginBonus" : "ticketBonus");
        tap(CORNER);
    } else if (auto* card = findFront<MonthCardLoginBonusLayer>()) {
        noteOnce(card, "monthCard");
        tap(CORNER);
    } else if (auto* invitation = findFront<DeathPartySendInviteLayer>()) {
        noteOnce(invitation, "invite");
        invitation->dismiss();
    } else if (auto* letter = findFront<DeathPartyReceiveInviteLayer>()) {
        noteOnce(letter, "invited");
        letter->dismiss();
    } else if (auto* line = findFront<LineMessageNode>()) {
        // A line message is left to go by itself. Returning true makes playThrough() wait for
        // that.
        noteOnce(line, shows("New music") ? "music" : "unitStories");
    } else {
        return false;
    }
    return true;
}

void Homecoming::noteOnce(Node* popup, const std::string& name)
{
    // The weak reference to a destroyed pop-up locks to null, so a new one at the same address is
    // still noted.
    if (std::ranges::any_of(noted, [&](const auto& known) { return known.lock() == popup; }))
        return;
    noted.push_back(popup);
    note(name);
}

bool Homecoming::isBoardAlive()
{
    HomeLayer* board = home().getHomeLayer();
    tap(board->getSmartphoneButton());
    if (!board->getMenu(HomeMenu::Smartphone))
        return false;
    // Removed directly, without a closing animation, so the board is free again for the next tap.
    board->getMenu(HomeMenu::Smartphone)->removeFromParent();
    return true;
}

void Homecoming::clearQuest(const std::string& questId)
{
    device.update("quest_book", fmt::format(R"({{ "a": "cleared", "b": "{}" }})", questId));
}

void Homecoming::releaseStory(const std::string& unitNovelId)
{
    UnitNovelReleaseConditionQueue::getInstance()->enqueueNewReleaseUnitNovelMasterId(unitNovelId);
}

void Homecoming::addSupportedUser(const std::string& name, bool isFriend, int leader)
{
    // The values grow with the id, so users can be told apart: the second has level 34 and was
    // last seen 20000 seconds ago.
    const int id = ++supportedUsers;
    device.update("supported_user_box",
        fmt::format(R"({{ "id": "{}", "name": "{}", "level": {}, "last_accessed_at": "{}", "friend": {},
                          "leader_unit": {{ "a": "1", "b": {}, "c": 1, "g": "{}" }} }})",
            id, name, 17 * id, Time::now() - 5000 * id * id, isFriend, 9 * id, leader));
}
