/*
 * Drives the screens for friends, friend requests and the search for riders against a local server
 * with a veteran's account. The fixture fetches user_data before each test, so that game and
 * server begin with the same friends. open() runs a function that shows a screen and choose() taps
 * a text on it, while Rider and call() go past the interface, as another player or straight to the
 * server. Tests compare the texts shown with the boxes in UserData and with the requests that
 * arrived.
 */
#include "engine/controls/EditBox.h"
#include "game/base/StringResource.h"
#include "game/screens/social/FriendBadgeCount.h"
#include "game/screens/social/FriendMenuLayer.h"
#include "game/screens/social/FriendRequestFromDavoziDialog.h"
#include "game/screens/social/friends/FriendDialog.h"
#include "game/screens/social/friends/FriendListScene.h"
#include "game/screens/social/friends/FriendRequestListScene.h"
#include "game/screens/social/friends/FriendSearchScene.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/FriendRequest.h"
#include "game/userdata/settings/UserSettings.h"
#include "tests/support/GameCalls.h"
#include "tests/support/OnlineScreen.h"
#include "tests/support/Rider.h"

namespace {

using namespace korvan;
using namespace support;

constexpr int FILTER_TAB = 8;

class FriendScreens : public testing::Test, public OnlineScreen {
protected:
    explicit FriendScreens(engine::Size display = NORMAL_DISPLAY)
        : OnlineScreen(display, "veteran")
    {
        call("user_data");
        settle();
    }

    void open(void (*show)())
    {
        show();
        settle();
        wait(0.5f);
    }

    // Waits out the locks against double taps.
    void choose(const std::string& text)
    {
        wait(1.1f);
        EXPECT_TRUE(tapText(text)) << text;
        settle();
        wait(0.5f);
    }

    void search(const std::string& id)
    {
        findFront<engine::EditBox>()->setText(id);
        choose("Search");
    }

    size_t friends() const { return player.getFriendBox().size(); }

    // The steps depend on one another: back() closes what an earlier choice opened, and a dialog
    // left open would be in the way of the text that is chosen next.
    void takePictures()
    {
        FriendMenuLayer::create(token())->show();
        wait(1);
        savePicture("friends-menu");
        choose("Friends");
        savePicture("friends-list");
        choose("Arrange");
        savePicture("friends-order");
        tap(find({ FILTER_TAB }));
        wait(0.5f);
        savePicture("friends-filter");
        back();
        wait(0.5f);
        findFront<FriendListScene>()->sortBy(FriendBoxSortType::ATTACK, false);
        wait(1.2f);
        savePicture("friends-by-attack");
        choose("Osric");
        savePicture("friends-dialog");
        choose("Remove");
        savePicture("friends-remove");
        back();
        wait(0.5f);
        choose("Heron");
        savePicture("friends-favourite");
        back();
        wait(0.5f);
        back();
        wait(0.5f);

        choose("Friend requests");
        savePicture("friends-requests");
        choose("Wren");
        savePicture("friends-request");
        back();
        wait(0.5f);
        back();
        wait(0.5f);

        choose("Find a rider");
        search("90,002");
        savePicture("friends-found");
        choose("Yes");
        savePicture("friends-asked");
        choose("OK");
        savePicture("friends-search");
        back();
        wait(0.5f);

        // The ids are stored before the dialog is asked to open, because it offers these riders
        // and doesn't appear when there are none.
        UserSettings::setFriendRequestIds("90002,90006,90010");
        settle();
        open(FriendRequestFromDavoziDialog::open);
        savePicture("friends-davozi");
    }

    UserData& player = *UserData::getInstance();
};

class WideFriendScreens : public FriendScreens {
protected:
    WideFriendScreens()
        : FriendScreens(WIDE_DISPLAY)
    {
    }
};

}

TEST_F(FriendScreens, LookAsTheyShould)
{
    takePictures();
}

TEST_F(WideFriendScreens, LookAsTheyShould)
{
    takePictures();
}

TEST_F(FriendScreens, ADoubleTapOpensOneOfEach)
{
    // Like choose(), but with a second tap at once. The result of that tap isn't checked, because
    // the text may be gone or covered by then.
    const auto tapTwice = [&](const std::string& text) {
        wait(1.1f);
        EXPECT_TRUE(tapText(text)) << text;
        tapText(text);
        settle();
        wait(0.5f);
    };
    FriendMenuLayer::create(token())->show();
    wait(1);
    tapTwice("Friend requests");
    tapTwice("Wren");
    back();
    wait(0.5f);
    // One back() has to be enough; had the two taps opened two dialogs, the second would still be
    // found.
    EXPECT_FALSE(findFront<FriendDialog>());
    back();
    wait(0.5f);
    EXPECT_FALSE(findFront<FriendRequestListScene>());

    tapTwice("Friends");
    tapTwice("Heron");
    back();
    wait(0.5f);
    EXPECT_FALSE(findFront<FriendDialog>());
    back();
    wait(0.5f);
    EXPECT_FALSE(findFront<FriendListScene>());
}

TEST_F(FriendScreens, AFriendIsMarkedAndRemoved)
{
    const size_t before = friends();
    // The badge starts at the number of friends, and opening the list brings it to 0.
    EXPECT_EQ(FriendBadgeCount::getInstance()->getFriendBadgeCount(), static_cast<int>(before));
    open(FriendMenuLayer::showFriendListScene);
    EXPECT_EQ(FriendBadgeCount::getInstance()->getFriendBadgeCount(), 0);

    // The Ref holds on to the same list while dialogs open and close over it, so its position can
    // be compared afterwards.
    const engine::Ref<FastScrollView> list = findFront<FastScrollView>();
    const float top = list->getScrollLayer()->getPositionY();
    drag({ 500, 200 }, { 500, 260 }, 1);
    wait(1);
    const float place = list->getScrollLayer()->getPositionY();
    // Without a real scroll, the check that the place is kept would also pass for a list that
    // jumps to the top.
    ASSERT_GT(place, top);
    choose("Barnaby");
    choose("Favourite");
    EXPECT_TRUE(player.getFriendById("90003")->isFavorite());
    EXPECT_EQ(list->getScrollLayer()->getPositionY(), place);
    EXPECT_TRUE(shows(tableText("friend_is_favorite")));
    choose("Unfavourite");
    EXPECT_FALSE(player.getFriendById("90003")->isFavorite());
    choose("Remove");
    choose("Yes");
    EXPECT_EQ(friends(), before - 1);
    EXPECT_FALSE(shows("Barnaby"));
}

TEST_F(FriendScreens, ARefreshShowsThemFromTheTop)
{
    open(FriendMenuLayer::showFriendListScene);
    const engine::Ref<FastScrollView> list = findFront<FastScrollView>();
    const float top = list->getScrollLayer()->getPositionY();
    drag({ 500, 200 }, { 500, 260 }, 1);
    wait(1);
    ASSERT_GT(list->getScrollLayer()->getPositionY(), top);
    tap(findFront<HeaderNode>()->getRefreshButton());
    settle();
    wait(0.5f);
    EXPECT_EQ(list->getScrollLayer()->getPositionY(), top);
}

TEST_F(FriendScreens, AFriendWhoHasGoneMeanwhileIsToldAndTheListRenewed)
{
    // The friendship is ended from the other side, so the server knows of it while the game's list
    // still shows the friend.
    const auto leave = [&](const char* id) {
        Rider::withId(server, id).call("friend/delete", server::json::object({ { "user_id", player.getID() } }));
    };
    allowInLog("friend/");
    open(FriendMenuLayer::showFriendListScene);
    choose("Barnaby");
    // The dialog is already open when Barnaby leaves, so the refusal comes with Favourite. Heron,
    // further down, leaves before the dialog is opened, and there the tap on the name already
    // brings the message.
    leave("90003");
    choose("Favourite");
    EXPECT_TRUE(answer("friend_error_friend_not_found"));
    settle();
    EXPECT_FALSE(findFront<FriendDialog>());
    EXPECT_FALSE(shows("Barnaby"));
    EXPECT_FALSE(player.hasFriendById("90003"));

    leave("90040");
    choose("Heron");
    EXPECT_TRUE(answer("friend_error_friend_not_found"));
    settle();
    EXPECT_FALSE(shows("Heron"));
}

TEST_F(FriendScreens, RequestsAreAcceptedOrDeclined)
{
    const size_t before = friends();
    open(FriendMenuLayer::showFriendRequestScene);
    // Of three requests one is accepted and one declined, which leaves 1/50; only the accepted one
    // adds a friend.
    EXPECT_TRUE(shows("3/50"));
    choose("Wren");
    choose("Accept");
    EXPECT_EQ(friends(), before + 1);
    choose("Corvin");
    choose("Remove");
    EXPECT_EQ(friends(), before + 1);
    EXPECT_TRUE(shows("1/50"));
    EXPECT_EQ(UserSettings::getLastFriendUpdatedAt(), 0);
}

TEST_F(FriendScreens, TheNewestRequestIsOnTop)
{
    // The request is made on the server, and the refresh after it brings it into the game's box.
    Rider::withId(server, "90002").call("friend/request", server::json::object({ { "user_id", player.getID() } }));
    call("friend/refresh");
    EXPECT_EQ(player.getFriendRequestBox().front()->getID(), "90002");
}

TEST_F(FriendScreens, OnlyAnothersIdIsSearched)
{
    open(FriendMenuLayer::showSearchFriendScene);
    // No id, a negative number, a number with a blank in it and the player's own id are turned
    // down by the game itself, so no search arrives at the server.
    for (const std::string& id : { std::string(), std::string("-5"), std::string("9 0"), player.getID() }) {
        search(id);
        EXPECT_TRUE(answer("friend_cannot_search")) << id;
    }
    EXPECT_TRUE(server.arrivals("friend/search").empty());
    // A well-formed id does go to the server, which knows nobody by it.
    search("12");
    EXPECT_TRUE(answer("friend_no_user"));

    // The comma is dropped, so this searches for 90003, who is a friend already.
    search("90,003");
    EXPECT_TRUE(answer("friend_error_already_friend"));
    search("90002");
    choose("Yes");
    EXPECT_TRUE(answer("friend_sent_request"));
    EXPECT_EQ(server.arrivals("friend/request").size(), 1u);
    call("friend/refresh");
    // The one who was asked is a friend after the refresh, although no step of the test accepts
    // the request.
    EXPECT_TRUE(player.hasFriendById("90002"));
}

TEST_F(FriendScreens, WhoeverAsksAnAskerReadsThatTheyAreFriends)
{
    // Both have asked the player first, so a request in return finds them friends already. This
    // has to hold for the search as well as for the dialog with the stored ids.
    for (const char* asker : { "90002", "90006" })
        Rider::withId(server, asker).call("friend/request", server::json::object({ { "user_id", player.getID() } }));
    open(FriendMenuLayer::showSearchFriendScene);
    search("90002");
    choose("Yes");
    EXPECT_TRUE(answer("friend_error_already_friend"));

    UserSettings::setFriendRequestIds("90006");
    settle();
    open(FriendRequestFromDavoziDialog::open);
    choose("Yes");
    EXPECT_TRUE(answer("friend_error_already_friend"));
}

TEST_F(FriendScreens, ThoseFromTheCommunityAppAreOfferedOnce)
{
    open(FriendRequestFromDavoziDialog::open);
    EXPECT_FALSE(findFront<FriendRequestFromDavoziDialog>());

    UserSettings::setFriendRequestIds("12"); // whom nobody knows any more
    settle();
    open(FriendRequestFromDavoziDialog::open);
    EXPECT_FALSE(findFront<FriendRequestFromDavoziDialog>());
    EXPECT_TRUE(UserSettings::getFriendRequestIds().empty());

    UserSettings::setFriendRequestIds("90002,90010");
    settle();
    open(FriendRequestFromDavoziDialog::open);
    // back() must not close the dialog, since the offer hasn't been answered yet.
    back();
    EXPECT_TRUE(shows("Tansy"));
    choose("Yes");
    // Of the two who were offered, the result names the one who couldn't be asked; the stored ids
    // are emptied all the same.
    EXPECT_TRUE(shows("Couldn't be asked: Hazel"));
    EXPECT_TRUE(UserSettings::getFriendRequestIds().empty());
    // New ids arrive while the result is still shown. Closing it must not clear them, or 90006
    // would be lost without having been offered.
    UserSettings::setFriendRequestIds("90006");
    settle();
    choose("OK");
    EXPECT_FALSE(findFront<FriendRequestFromDavoziDialog>());
    EXPECT_EQ(UserSettings::getFriendRequestIds(), std::vector<std::string>{ "90006" }) << "they are offered next";
}

TEST_F(FriendScreens, ANameOfAnyKindBreaksNothing)
{
    std::string name;
    // Format braces, a colour tag and characters beyond ASCII, a hundred times over, put the
    // formatting and the width of the text to the test.
    for (int count = 0; count < 100; ++count)
        name += "{0} <#ff0000>✿龙 ";
    const auto rename = [&](const auto& players) {
        for (const auto& other : players) {
            Rider::withId(server, other->getID()).act([&](server::Call& call) {
                call.player.info().set("name", name);
            });
            // Each further player gets two more lines in front than the one before. These names
            // begin with 🙂🙂, and the second line must not show up in the list.
            name = "🙂🙂\nof two lines\n" + name;
        }
    };
    rename(player.getFriendBox());
    rename(player.getFriendRequestBox());
    call("friend/refresh");

    for (auto* show : { FriendMenuLayer::showFriendListScene, FriendMenuLayer::showFriendRequestScene }) {
        const bool areFriends = show == FriendMenuLayer::showFriendListScene;
        open(show);
        savePicture(areFriends ? "friends-odd-names" : "friends-odd-requests");
        EXPECT_FALSE(shows("of two lines"));
        choose("🙂🙂");
        savePicture(areFriends ? "friends-odd-friend" : "friends-odd-request");
        EXPECT_TRUE(findFront<FriendDialog>());
        back();
        wait(0.5f);
        back();
        wait(0.5f);
    }
}
