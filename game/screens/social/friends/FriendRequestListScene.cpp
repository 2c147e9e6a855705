/*
 * Lists those who ask for friendship and answers them one at a time. A tap opens a dialog whose
 * Yes leads to accept and whose No leads to sendDeny; what goes to the server from here passes
 * through send. Its success calls readAgain on the list, which comes back through onRenewed to
 * updateRequestList and draws the requests that the user data holds then.
 */
#include "game/screens/social/friends/FriendRequestListScene.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/shop/ShopExpandFriendBoxDialog.h"
#include "game/screens/social/FriendBadgeCount.h"
#include "game/screens/social/friends/FriendDialog.h"
#include "game/screens/social/friends/PlayerList.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/FriendRequest.h"
#include "game/userdata/friends/friendBox.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int COUNT = 6;
constexpr int USUAL_CAP = 50;
constexpr int NO_SUCH_REQUEST = 10460108;
constexpr char NO_REQUESTS[] = "当前无好友申请";

// A full box of 50 with a limit of 100 gives true; a full box of 100 with the same limit gives
// false.
bool canEnlargeFullBox()
{
    const auto* player = UserData::getInstance();
    return friendBox::isFull() && player->getMaxFriendBoxSize() < player->getLimitFriendBoxSize();
}

}

void FriendRequestListScene::getRequiredAssets(AssetNames& files)
{
    PlayerList::getRequiredAssets(files);
    FriendDialog::getRequiredAssets(files);
    ShopExpandFriendBoxDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::FriendAcceptation);
}

bool FriendRequestListScene::init(const AssetToken& token)
{
    if (!ModalLayer::init())
        return false;
    list = add(PlayerList::create(token, *this, Resources::Layout::FriendAcceptation));
    list->onRenewed = [this] { updateRequestList(); };
    list->onPicked = [this](const Request& picked) { onFriendPressed(picked); };
    showCount();
    // Called directly for the first filling; later ones come through onRenewed.
    updateRequestList();
    return true;
}

void FriendRequestListScene::showCount()
{
    const int count = UserData::getInstance()->getFriendRequestBoxSize();
    // 3 requests are shown against 50, but 57 against 57, so the count never exceeds the number
    // beside it.
    list->getRoot().write(COUNT, tableText("common_number4", count, std::max(count, USUAL_CAP)));
}

// The next quest asks for the friends anew, since one may have been won here.
void FriendRequestListScene::updateRequestList()
{
    // The rows are filled later, when their files are there. The callback keeps this copy, so an
    // index still means the same request if the box changes meanwhile.
    const auto requests = UserData::getInstance()->getFriendRequestBox();
    const auto fill = [requests](FriendInfoNode& row, int index) {
        row.setFriendRequest(requests[index], PlayerList::isLinked(*requests[index]));
    };
    list->show(requests, translated(NO_REQUESTS), fill, [this] {
        showCount();
        FriendBadgeCount::getInstance()->refresh();
        UserSettings::setLastFriendUpdatedAt(0);
    });
}

void FriendRequestListScene::onFriendPressed(const Request& request)
{
    MenuSound::play(MenuSound::DECIDE01);
    FriendDialog::open(request, FriendDialog::PROCESS_REQUEST, whileAlive(this, [this, request](FriendDialog& dialog) {
        dialog.setYesCallback(dialog.dismissAfter(whileAlive(this, [=, this] { accept(request); })));
        dialog.setNoCallback(dialog.dismissAfter(whileAlive(this, [=, this] { sendDeny(request); })));
    }));
}

// A full box that can't grow any more is the server's to refuse.
void FriendRequestListScene::accept(const Request& request)
{
    // Nothing is sent in this case. The request stays in the list and has to be accepted again
    // once the box has grown.
    if (canEnlargeFullBox())
        ShopExpandFriendBoxDialog::open();
    else
        sendAccept(request);
}

void FriendRequestListScene::sendAccept(const Request& request)
{
    send("friend/accept", "user_id", request->getID());
}

void FriendRequestListScene::sendDeny(const Request& request)
{
    // Declining takes an array of ids, such as ["42"], where accepting takes a single one. That is
    // why send is given both key and value.
    send("friend/deny", "user_ids", json::array({ request->getID() }));
}

void FriendRequestListScene::send(const std::string& path, const std::string& key, const json::Value& value)
{
    auto request = std::make_shared<GameServerRequest>(path);
    request->addParam(key, value);
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest&) { list->readAgain(); }),
        whileAlive(this, [this](GameServerRequest& failed) {
            // Worked out before the error dialogs, and copied into the callback that follows them.
            const bool isGone = !failed.getErrors().empty() && failed.getErrors().front().code == NO_SUCH_REQUEST;
            failed.handleErrors(whileAlive(this, [=, this](bool) {
                // A request that no longer exists has to be cleared by a refresh from the server,
                // since readAgain would draw the same user data again. Other errors leave the list
                // as it is.
                if (isGone)
                    list->renew();
            }));
        }));
}

}
