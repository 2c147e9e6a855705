/*
 * Shows the player's friends, filtered and sorted, and lets one be made a favourite or deleted.
 * PlayerList draws the rows and reports through callbacks: onRenewed leads to showChoice, which
 * reads the friend box again, and onPicked asks the server about that friend before a dialog
 * opens. Changes go to the server first, and their success calls readAgain, which comes round to
 * showChoice. Failures pass through handleFailure, which has the list fetched anew if the friend
 * is gone.
 */
#include "game/screens/social/friends/FriendListScene.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/flow/SceneManager.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/social/FriendBadgeCount.h"
#include "game/screens/social/FriendFilter.h"
#include "game/screens/social/FriendSort.h"
#include "game/screens/social/friends/FriendDialog.h"
#include "game/screens/social/friends/PlayerList.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { SORT_LABEL = 4, FILTER_LABEL = 6, CONTROL = 8, COUNT = 10 };

constexpr int NO_SUCH_FRIEND = 10460107;
constexpr char NO_FRIENDS[] = "当前没有好友";

std::shared_ptr<GameServerRequest> requestAbout(const char* path, const std::string& userId)
{
    auto request = std::make_shared<GameServerRequest>(path);
    request->addParam("user_id", userId);
    return request;
}

// The last one that the answer describes, or null.
std::shared_ptr<Friend> readDetail(const GameServerRequest& answered)
{
    std::shared_ptr<Friend> described;
    for (json_t* entry : json::items(json_object_get(answered.getResponse().get(), "friend_detail"))) {
        // A missing key gives null, which json_is_object turns down, so an entry without data is
        // passed over. With updates for A and then C, the result is C.
        json_t* data = json_object_get(entry, "data");
        if (json::text(json_object_get(entry, "operation")) == "update" && json_is_object(data))
            described = Friend::create(data);
    }
    return described;
}

}

void FriendListScene::getRequiredAssets(AssetNames& files)
{
    ControlableFriendLayerBase::getRequiredAssets(files);
    PlayerList::getRequiredAssets(files);
    FriendDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::FriendInfo);
}

bool FriendListScene::init(const AssetToken& granted)
{
    if (!ControlableFriendLayerBase::init(granted))
        return false;
    list = add(PlayerList::create(token, *this, Resources::Layout::FriendInfo));
    list->onRenewed = [this] { showChoice(); };
    list->onPicked = [this](const auto& picked) { onFriendPressed(picked->getID()); };
    list->onMarkPicked = [](const auto& picked) { DavoziUtil::openDavoziProfileScheme(picked->getID()); };

    auto& root = list->getRoot();
    root.onTap(CONTROL, [this] { onControlPressed(); });
    setUpLabels(root.child<Label>(SORT_LABEL), root.child<Label>(FILTER_LABEL));
    showCount();
    showChoice();
    return true;
}

void FriendListScene::showCount()
{
    const auto* player = UserData::getInstance();
    list->getRoot().write(COUNT,
        tableText(
            "common_number2", player->getNumberOfIdentifier(UserData::TYPE_FRIENDS), player->getMaxFriendBoxSize()));
}

void FriendListScene::showChoice()
{
    // A copy, so filtering and sorting leave the order and contents of the friend box as they
    // were.
    auto friends = UserData::getInstance()->getFriendBox();
    // The text is chosen before the filter runs, so it depends on the box holding no friends and
    // not on the filter leaving none.
    const std::string emptyText = friends.empty() ? translated(NO_FRIENDS) : "";
    FriendFilter::filter(friends, filterTypes);
    FriendSort::sort(friends, sortType, isInReverse);

    // The friends and the order are captured by value: rows are filled only when their files have
    // arrived, and sortType may have changed by then.
    const auto fill = [friends, type = sortType](FriendInfoNode& row, int index) {
        row.setFriend(friends[index], PlayerList::isLinked(*friends[index]));
        row.setSortType(type);
    };
    // The last callback runs once the rows are filled. If a newer show overtakes this one, it is
    // dropped together with its rows.
    list->show({ friends.begin(), friends.end() }, emptyText, fill, [this] {
        showCount();
        FriendBadgeCount::getInstance()->readFriends();
    });
}

void FriendListScene::onFriendPressed(const std::string& id)
{
    MenuSound::play(MenuSound::DECIDE01);
    LoadingLayer::send(requestAbout("friend/rental_frame", id),
        whileAlive(this,
            [this](GameServerRequest& answered) {
                // The dialog gets the friend that the answer describes, not the one from the row.
                // An answer without one opens nothing.
                if (const auto shown = readDetail(answered)) {
                    // PlayerList::leave looks at this and refreshes the rental units once, when
                    // the list is left.
                    SceneManager::getInstance()->setNeedRefreshRentalUnit(true);
                    showFriend(shown);
                }
            }),
        whileAlive(this, [this](GameServerRequest& failed) { handleFailure(failed); }));
}

void FriendListScene::showFriend(const FriendPtr& shown)
{
    FriendDialog::open(shown, FriendDialog::NONE, whileAlive(this, [this, shown](FriendDialog& dialog) {
        // The lambdas capture with [=], which would copy the dialog itself if they named the
        // reference, so they take a pointer.
        auto* open = &dialog;
        dialog.setOkCallback(whileAlive(this, [=, this] { setFavorite(*open, shown, false); }));
        dialog.setYesCallback(whileAlive(this, [=, this] { setFavorite(*open, shown, true); }));
        // Deleting asks its question in a dialog of its own, so this one is dismissed. The two
        // favourite buttons leave it open to show the new state.
        dialog.setNoCallback(dialog.dismissAfter(whileAlive(this, [=, this] { askToDelete(shown); })));
    }));
}

void FriendListScene::setFavorite(FriendDialog& dialog, const FriendPtr& shown, bool isFavorite)
{
    auto request = std::make_shared<GameServerRequest>("friend/favorite");
    // Maps the id to the wanted state, for example {"42": true}.
    request->addParam("target_friends", json::object({ { shown->getID(), isFavorite } }));
    LoadingLayer::send(request,
        whileAlive(&dialog,
            [=, this, &dialog](GameServerRequest&) {
                // The friend is changed before the dialog refreshes and the rows are filled, so
                // that both can show the new state.
                shown->setFavorite(isFavorite);
                dialog.refresh();
                list->readAgain();
            }),
        whileAlive(&dialog, [this, &dialog](GameServerRequest& failed) {
            // If the friend is gone, the dialog closes before the notice about it appears.
            handleFailure(failed, whileAlive(&dialog, [&dialog] { dialog.dismiss(); }));
        }));
}

void FriendListScene::askToDelete(const FriendPtr& shown)
{
    FriendDialog::open(shown, FriendDialog::DELETE, whileAlive(this, [this, shown](FriendDialog& dialog) {
        dialog.setYesCallback(dialog.dismissAfter(whileAlive(this, [this, shown] { deleteFriend(shown); })));
    }));
}

void FriendListScene::deleteFriend(const FriendPtr& shown)
{
    // readAgain is enough after a success: it goes through the friend box without another request.
    LoadingLayer::send(requestAbout("friend/delete", shown->getID()),
        whileAlive(this, [this](GameServerRequest&) { list->readAgain(); }),
        whileAlive(this, [this](GameServerRequest& failed) { handleFailure(failed); }));
}

void FriendListScene::handleFailure(GameServerRequest& failed, Callback onGone)
{
    // Only the first error counts. The result is worked out here and copied into the callback,
    // which then needs nothing from the request.
    const bool isGone = !failed.getErrors().empty() && failed.getErrors().front().code == NO_SUCH_FRIEND;
    failed.handleErrors(whileAlive(this, [=, this](bool) {
        if (!isGone)
            return;
        callIfSet(onGone);
        showFriendNotFound();
    }));
}

void FriendListScene::showFriendNotFound()
{
    // renew asks the server, which readAgain doesn't, so a friend who no longer exists can drop
    // out of the list.
    CommonDialog::createNotice(token, tableText("friend_error_friend_not_found"), whileAlive(this, [this] {
        list->renew();
    }))->show();
}

}
