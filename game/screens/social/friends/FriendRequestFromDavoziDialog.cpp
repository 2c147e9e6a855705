/*
 * Offers to ask several players for friendship at once, with ids taken from UserSettings. open
 * stops if there are none or the friend box is full; otherwise show looks the ids up, and the
 * panel appears only when the server has described users and their files are there. Yes sends one
 * request for them all and reports the result, while No just closes. Both ways, an empty answer
 * and a failure end in dismiss, which forgets the ids that were offered.
 */
#include "game/screens/social/FriendRequestFromDavoziDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/social/friends/FriendInfoNode.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"
#include "game/userdata/friends/friendBox.h"
#include "game/userdata/settings/UserSettings.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { NO = 5, YES, LIST = 11 };
constexpr int SCROLL_VIEW = 1;
constexpr int PANEL_Z = 5;

}

void FriendRequestFromDavoziDialog::open()
{
    // Comes first, so that the message about a full box is shown only if ids are waiting.
    if (UserSettings::getFriendRequestIds().empty())
        return;
    if (friendBox::isFull()) {
        // The dialog that would forget the ids never opens here. If they stayed, the same message
        // would return with each call while the box is full.
        UserSettings::removeFriendRequestIds();
        return CommonDialog::create(nullptr, tableText("friend_error_accept_by_your_box_2"))->show();
    }
    openScreen<FriendRequestFromDavoziDialog>();
}

void FriendRequestFromDavoziDialog::getRequiredAssets(AssetNames& files)
{
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    FriendInfoNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::FriendDAVOZIApproval);
}

bool FriendRequestFromDavoziDialog::init(const AssetToken& granted)
{
    token = granted;
    setAndroidBackButtonEnabled(false); // only the two buttons lead out
    return ModalLayer::init();
}

void FriendRequestFromDavoziDialog::show(Scene* scene)
{
    ModalLayer::show(scene);
    // Starts only after the layer is shown, since an empty or failed answer dismisses it.
    lookUp();
}

void FriendRequestFromDavoziDialog::dismiss()
{
    forgetOffered();
    ModalLayer::dismiss();
}

// Whoever has been named since then is offered next time.
void FriendRequestFromDavoziDialog::forgetOffered()
{
    // With 7 and 8 offered and 7, 8 and 9 in the settings by now, the lists differ and all three
    // stay, so 7 and 8 are offered again as well.
    if (UserSettings::getFriendRequestIds() == offeredIds)
        UserSettings::removeFriendRequestIds();
}

void FriendRequestFromDavoziDialog::fail(GameServerRequest& failed)
{
    // The layer goes first, so the error dialogs don't appear over an empty one.
    dismiss();
    failed.handleErrors(nullptr);
}

void FriendRequestFromDavoziDialog::lookUp()
{
    // Kept for forgetOffered, which compares it with what the settings hold by then.
    offeredIds = UserSettings::getFriendRequestIds();
    auto request = std::make_shared<GameServerRequest>("friend/multiple_search");
    request->addParam("user_ids", offeredIds);
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest& answered) { listUsers(answered); }),
        whileAlive(this, [this](GameServerRequest& failed) { fail(failed); }));
}

void FriendRequestFromDavoziDialog::listUsers(const GameServerRequest& answered)
{
    // The dialog's own files are asked for again along with the players' pictures, since showUsers
    // replaces the token and uses the new one for both.
    AssetNames files;
    getRequiredAssets(files);
    for (json_t* user : json::items(json_object_get(answered.getResponse().get(), "users"))) {
        users.push_back(Friend::create(user));
        FriendInfoNode::getRequiredContentAssets(files, users.back());
    }
    // If none of the ids led to a user, the dialog closes without having shown a panel, and the
    // ids are forgotten.
    if (users.empty())
        return dismiss();
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this](const AssetToken& granted) { showUsers(granted); }));
}

void FriendRequestFromDavoziDialog::showUsers(const AssetToken& granted)
{
    token = granted;
    panel = addScreenLayout(*this, token, Resources::Layout::FriendDAVOZIApproval, PANEL_Z);
    panel->onTap(YES, [this] { onFriendRequestDavoziYes(); });
    panel->onTap(NO, [this] { onFriendRequestDavoziNo(); });

    MenuListLayer::Nodes rows;
    for (const auto& user : users) {
        const auto row = FriendInfoNode::create(token);
        // The mark is shown on each row here, without the check that PlayerList::isLinked makes.
        row->setFriend(user, true);
        row->setSortType(FriendBoxSortType::FAVORITE);
        rows.push_back(row);
    }
    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(panel->child(LIST), SCROLL_VIEW));
    list->setupList(std::move(rows), true);
}

void FriendRequestFromDavoziDialog::onFriendRequestDavoziYes()
{
    MenuSound::play(MenuSound::DECIDE01);
    std::vector<std::string> ids;
    std::ranges::transform(users, std::back_inserter(ids), [](const auto& user) { return user->getID(); });
    auto request = std::make_shared<GameServerRequest>("friend/multiple_request");
    request->addParam("user_ids", ids);
    request->addParam("reason", "davozi");
    // Forgotten before the request goes out, so the offer doesn't return even if no answer comes.
    // dismiss calls this again later, and then it finds the lists different unless the same ids
    // have been named anew.
    forgetOffered();
    // Only the panel makes way for the result. The layer stays, because describeResult still needs
    // the users.
    panel->setVisible(false);
    LoadingLayer::send(request,
        whileAlive(this,
            [this](GameServerRequest& answered) {
                CommonDialog::create(nullptr, describeResult(answered), whileAlive(this, [this] {
                    dismiss();
                }))->show();
            }),
        whileAlive(this, [this](GameServerRequest& failed) { fail(failed); }));
}

void FriendRequestFromDavoziDialog::onFriendRequestDavoziNo()
{
    MenuSound::play(MenuSound::CANCEL);
    dismiss();
}

// The answer names those who couldn't be asked.
std::string FriendRequestFromDavoziDialog::describeResult(const GameServerRequest& answered) const
{
    std::string names;
    // The comma goes before each name but the first, as in "Ann, Bo".
    const auto add = [&names](const std::string& name) { names += (names.empty() ? "" : ", ") + shownName(name); };
    const auto* player = UserData::getInstance();
    for (json_t* refused : json::items(json_object_get(answered.getResponse().get(), "users"))) {
        const std::string id(json::text(json_object_get(refused, "id")));
        // Only the id is read from the answer. The name comes from the users offered, and an id
        // that isn't among them adds nothing here.
        const auto listed = std::ranges::find(users, id, [](const auto& user) { return user->getID(); });
        if (listed != users.end())
            add((*listed)->getName());
        if (id == player->getID())
            add(player->getName());
    }
    // One name is enough for this text, even if the others could be asked.
    if (!names.empty())
        return tableText("friend_error_friend_davozi_multipule", names);
    // Whoever has asked the player before is a friend at once.
    const bool areFriends =
        std::ranges::all_of(users, [&](const auto& user) { return player->hasFriendById(user->getID()); });
    // If three were asked and only two are friends now, the text says that the request was sent.
    // all_of would be true for no users at all, but listUsers lets no empty list get this far.
    return tableText(areFriends ? "friend_error_already_friend" : "friend_sent_request");
}

}
