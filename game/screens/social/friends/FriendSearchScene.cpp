/*
 * Looks a player up by a typed id and sends that player a friend request. The text is checked on
 * the device before the search goes out; a user in the answer opens a dialog, and its Yes leads to
 * sendRequest. The answers are guarded by whileAlive, so one that arrives after the screen is gone
 * isn't handled.
 */
#include "game/screens/social/friends/FriendSearchScene.h"

#include "engine/controls/EditBox.h"
#include "game/assets/assetPath.h"
#include "game/base/Clipboard.h"
#include "game/base/StringResource.h"
#include "game/base/StringUtil.h"
#include "game/base/leadingNumber.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/social/friends/FriendDialog.h"
#include "game/screens/social/socialHeader.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/FriendRequest.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { SEARCH = 20, COPY = 23, OWN_ID = 33, EDIT = 37 };
// The header gets 3 and so lies above the content with 2.
enum Z { CONTENT_Z = 2, HEADER_Z };

// Counts typed commas too: 15 digits with 4 commas make 19 characters and fit, while 16 digits
// with 5 commas make 21 and don't.
constexpr int LONGEST_ID = 20;

}

void FriendSearchScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    FriendDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::FriendSearch);
}

bool FriendSearchScene::init(const AssetToken& granted)
{
    if (!ModalLayer::init())
        return false;
    // Kept before the header and the content are built, as both need it.
    token = granted;
    const auto header = createSocialHeader(token, [this] { dismiss(); });
    header->setHomeVisibility(true);
    addChild(header, HEADER_Z);
    buildContent();
    return true;
}

void FriendSearchScene::buildContent()
{
    root = addScreenLayout(*this, token, Resources::Layout::FriendSearch, CONTENT_Z);
    // Without an edit box the screen still opens, and onSearchPressed then takes the text as empty
    // and refuses it.
    if (auto* edit = root->getChildByTag<EditBox>(EDIT)) {
        edit->setInputMode(EditBox::InputMode::Numeric);
        edit->setMaxLength(LONGEST_ID);
        edit->setFontColor(Color::BLACK);
    }
    // An int ends at 2147483647, too low for the longer ids that the edit box admits.
    const long long id = leadingNumber<long long>(UserData::getInstance()->getID());
    root->write(OWN_ID, LayoutLoader::getFormatedNumber(id));
    root->onTap(SEARCH, [this] { onSearchPressed(); });
    root->onTap(COPY, [this] { onCopyPressed(); });
}

void FriendSearchScene::showMessage(const char* textKey)
{
    CommonDialog::create(token, tableText(textKey))->show();
}

// An id may be typed as it is shown, with commas.
void FriendSearchScene::onSearchPressed()
{
    const auto* edit = root->getChildByTag<EditBox>(EDIT);
    std::string id = edit ? StringUtil::trim(edit->getText()) : "";
    std::erase(id, ',');
    // " 1,234,567 " has become "1234567" by now and passes, while "12a" doesn't. The test for
    // empty is needed because find_first_not_of finds nothing wrong in an empty text, such as
    // commas alone leave behind.
    const bool isNumber = !id.empty() && id.find_first_not_of("0123456789") == std::string::npos;
    // The player's own id is refused here as well, without asking the server.
    if (!isNumber || id == UserData::getInstance()->getID()) {
        MenuSound::play(MenuSound::CANCEL);
        return showMessage("friend_cannot_search");
    }

    MenuSound::play(MenuSound::DECIDE01);
    auto request = std::make_shared<GameServerRequest>("friend/search");
    request->addParam("user_id", id);
    LoadingLayer::send(request, whileAlive(this, [this](GameServerRequest& answered) {
        json_t* user = json_object_get(answered.getResponse().get(), "user");
        // An unknown id is told by a "user" that is missing or no object; json_is_object turns
        // down null too.
        if (json_is_object(user))
            showSendRequestDialog(FriendRequest::create(user));
        else
            showMessage("friend_no_user");
    }));
}

void FriendSearchScene::showSendRequestDialog(const std::shared_ptr<FriendRequest>& found)
{
    // The callbacks share ownership of the player found, so the id is still there when Yes is
    // tapped.
    FriendDialog::open(found, FriendDialog::SEND_REQUEST, whileAlive(this, [this, found](FriendDialog& dialog) {
        dialog.setYesCallback(dialog.dismissAfter(whileAlive(this, [=, this] { sendRequest(found->getID()); })));
    }));
}

void FriendSearchScene::sendRequest(const std::string& userId)
{
    auto request = std::make_shared<GameServerRequest>("friend/request");
    request->addParam("user_id", userId);
    request->addParam("reason", "search");
    request->addParam("supporter_is_strong", 0);
    // Whoever has asked the player before is a friend at once.
    LoadingLayer::send(request, whileAlive(this, [=, this](GameServerRequest&) {
        // Looked up only after the answer, since a check before sending couldn't tell what the
        // request has brought about.
        const bool areFriends = UserData::getInstance()->hasFriendById(userId);
        showMessage(areFriends ? "friend_error_already_friend" : "friend_sent_request");
    }));
}

void FriendSearchScene::onCopyPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    Clipboard::copy(UserData::getInstance()->getID());
    showMessage("friend_copied_my_id");
}

}
