/*
 * Builds the friends menu from a table that gives each row its title, its screen and its badge
 * count. The row's index is the only link between the menu and the table, so the table must follow
 * the Row enumeration. A tap passes through the supporter request manager on its way to the
 * screen, while a scheduled update keeps copying the counts of FriendBadgeCount into the rows.
 */
#include "game/screens/social/FriendMenuLayer.h"

#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/social/FriendBadgeCount.h"
#include "game/screens/social/friends/FriendListScene.h"
#include "game/screens/social/friends/FriendRequestListScene.h"
#include "game/screens/social/friends/FriendSearchScene.h"

namespace korvan {

namespace {

constexpr auto TITLE = Resources::Image::ListHeaderBtfFriends;

// Gives the search row a count like the others, so that callers need no null check.
int getNothing()
{
    return 0;
}

// In the order of the menu's rows.
constexpr struct {
    // A key for tableText, not the text itself.
    const char* title;
    void (*open)();
    // A function instead of a number, because the count is asked for again at each update.
    int (*getBadgeCount)();
} ROWS[] = {
    { "menu_friend_list", FriendMenuLayer::showFriendListScene,
        [] { return FriendBadgeCount::getInstance()->getFriendBadgeCount(); } },
    { "menu_friend_request_list", FriendMenuLayer::showFriendRequestScene,
        [] { return FriendBadgeCount::getInstance()->getFriendRequestBadgeCount(); } },
    { "menu_friend_search", FriendMenuLayer::showSearchFriendScene, getNothing },
};

}

void FriendMenuLayer::getRequiredAssets(AssetNames& files)
{
    AbsMenuLayer::getRequiredAssets(files);
    FriendListScene::getRequiredAssets(files);
    FriendRequestListScene::getRequiredAssets(files);
    FriendSearchScene::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
}

bool FriendMenuLayer::init(const AssetToken& menuToken)
{
    if (!AbsMenuLayer::init(menuToken))
        return false;
    setTitleImage(TITLE);
    // The menu polls the counts: after FriendBadgeCount::readFriends the badge drops at the next
    // update, without a call from there.
    schedule("updateBadge", 0, [this] { updateBadge(); });
    return true;
}

void FriendMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* item)
{
    item->setMessage(tableText(ROWS[index].title));
    item->setBadgeCount(ROWS[index].getBadgeCount());
}

void FriendMenuLayer::updateBadge()
{
    for (int index = 0; index < ROW_COUNT; ++index) {
        // A row without a node is passed over; updateSimpleItemNode sets the count when its node
        // is filled.
        if (MenuItemNode* item = getItemByIndex(index))
            item->setBadgeCount(ROWS[index].getBadgeCount());
    }
}

// The list of friends is being replaced while supporters are renewed.
void FriendMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    MenuSound::play(MenuSound::DECIDE01);
    // The function is handed over, not called, so the manager decides when the screen opens.
    QuestSupporterRequestManager::getInstance()->waitForRefresh(ROWS[index].open);
}

void FriendMenuLayer::showFriendListScene()
{
    openScreen<FriendListScene>();
}

void FriendMenuLayer::showFriendRequestScene()
{
    openScreen<FriendRequestListScene>();
}

void FriendMenuLayer::showSearchFriendScene()
{
    openScreen<FriendSearchScene>();
}

}
