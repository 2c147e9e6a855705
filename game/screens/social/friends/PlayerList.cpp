/*
 * Shows players for a scene that supplies the data and writes the rows. The scene calls show,
 * which fetches the files; fillList then reuses or creates rows and has the scene's fill write
 * into them. readAgain notes the scroll place and calls onRenewed, from where the scene calls show
 * again. renew does the same after a request to the server.
 */
#include "game/screens/social/friends/PlayerList.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/flow/SceneManager.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/social/friends/FriendDialog.h"
#include "game/screens/social/socialHeader.h"
#include "game/ui/createEmptyText.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/FriendRequest.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { LIST = 12 };
constexpr int SCROLL_VIEW = 1;
enum Z { CONTENT_Z = 1, HEADER_Z };

}

void PlayerList::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    FriendInfoNode::getRequiredAssets(files);
}

bool PlayerList::isLinked(const FriendRequest& player)
{
    return UserData::getInstance()->getDavozi()->isConnectedDavozi && player.getDavozi()->isConnectedDavozi;
}

bool PlayerList::init(const AssetToken& granted, ModalLayer& owner, Resources::Layout layout)
{
    token = granted;
    screen = &owner;
    // The back key takes the same way as the header's button, so it too respects the lock and
    // refreshes the rental units.
    screen->setOnAndroidBackKeyCallback([this] { leave(); });
    root = addScreenLayout(*this, token, layout, CONTENT_Z);
    addChild(createSocialHeader(token, [this] { leave(); }, [this] { renew(true); }), HEADER_Z);
    buildList();
    return true;
}

void PlayerList::buildList()
{
    const auto menu = MenuListLayer::create(token);
    list = menu;
    list->setupScroll(getListView());
    list->setOnSelectedCallback([this](int, Node* node, Point location) {
        // The text of an empty list is no such row, so the cast gives null and a tap does nothing.
        // A tap on the mark counts as one on the row if the scene has set no onMarkPicked.
        const auto* row = dynamic_cast<FriendInfoNode*>(node);
        if (row && onMarkPicked && row->containsPointInDavoziNode(location))
            onMarkPicked(row->getPlayer());
        else if (row)
            callIfSet(onPicked, row->getPlayer());
    });
    followRefetches(*this, [this] { readAgain(); });
}

FastScrollView* PlayerList::getListView() const
{
    return childOf<FastScrollView>(root->child(LIST), SCROLL_VIEW);
}

void PlayerList::readAgain(bool isFromTop)
{
    // Has to come before onRenewed, since show empties the list at once and the place would be
    // lost.
    place.keep(*getListView());
    returnsToPlace = !isFromTop;
    callIfSet(onRenewed);
}

void PlayerList::show(
    std::vector<Player> players, const std::string& emptyText, Fill fill, std::function<void()> onListed)
{
    // While the files load, no outdated row is left to be tapped.
    list->setupList({}, true);

    AssetNames files;
    FriendInfoNode::getRequiredAssets(files);
    addAssets(files, Resources::Font::UI);
    for (const Player& player : players)
        FriendDialog::getRequiredContentAssets(files, player);
    // Two shows in a row get 1 and 2. If the files of the first arrive last, 1 no longer matches
    // and it stops, so older players can't replace newer ones.
    const int thisShow = ++showCount;
    AssetFileUtils::prepareAssets(files, whileAlive(this, [=, this](const AssetToken& granted) {
        if (thisShow != showCount)
            return;
        token = granted;
        fillList(players, emptyText, fill);
        callIfSet(onListed);
    }));
}

void PlayerList::fillList(const std::vector<Player>& players, const std::string& emptyText, const Fill& fill)
{
    // Rows are only added here: after 30 players, a list of 20 uses the first 20 rows and keeps
    // ten for later.
    while (rows.size() < players.size())
        rows.push_back(FriendInfoNode::create(token));

    MenuListLayer::Nodes nodes;
    for (size_t index = 0; index < players.size(); ++index) {
        // The new token comes first, because fill sets the unit whose picture it covers.
        rows[index]->updateToken(token);
        fill(*rows[index], static_cast<int>(index));
        nodes.push_back(rows[index]);
    }
    if (nodes.empty() && !emptyText.empty())
        nodes.push_back(createEmptyText(token, emptyText));
    list->setupList(std::move(nodes), true);
    // Restored only now that the new rows are in the list. The exchange clears the wish, so it
    // holds for one filling.
    if (std::exchange(returnsToPlace, false))
        place.restore(*getListView());
}

void PlayerList::renew(bool isFromTop)
{
    if (lock.isHeld())
        return;
    // The callback carries the hold, so the lock lasts as long as the callback is kept. Until then
    // another renew or leave does nothing.
    const auto show = [=, this, hold = lock.hold()](GameServerRequest&) { readAgain(isFromTop); };
    LoadingLayer::send(std::make_shared<GameServerRequest>("friend/refresh"), whileAlive(this, show));
}

void PlayerList::leave()
{
    if (lock.isHeld())
        return;
    // Refreshed once on the way out, however many friends have been opened.
    auto* lenders = SceneManager::getInstance();
    if (lenders->getNeedRefreshRentalUnit())
        lenders->refreshRentalUnitMap();
    screen->dismiss();
}

}
