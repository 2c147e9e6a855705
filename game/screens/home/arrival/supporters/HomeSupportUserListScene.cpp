/*
 * Shows the list of users whom the player has supported, one row for each record in the supported
 * user box. The files of the layout and those of the single users are asked for separately, and
 * both have to be there before init() builds the rows. The records may be deleted once the scene
 * has fully entered, so anything that reads the box has to run before that. The OK button closes
 * the list and reports back to whoever opened it.
 */
#include "game/screens/home/arrival/supporters/HomeSupportUserListScene.h"

#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/arrival/supporters/HomeSupportUserNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

// These numbers find the nodes in the StartingFriendlist layout and have to match it.
enum Tag { OK = 3, LIST = 5 };
constexpr int SCROLL = 1; // in the list

MenuListLayer::Nodes createRows(const AssetToken& token)
{
    MenuListLayer::Nodes rows;
    for (const auto& user : UserData::getInstance()->getSupportedUserBox()) {
        auto row = HomeSupportUserNode::create(token);
        row->setSupportedUser(*user);
        rows.push_back(row);
    }
    return rows;
}

}

void HomeSupportUserListScene::getRequiredAssets(AssetNames& files)
{
    HomeSupportUserNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::StartingFriendlist));
}

// Walks the same box as createRows(), so each row finds its files fetched.
void HomeSupportUserListScene::getRequiredContentAssets(AssetNames& files)
{
    for (const auto& user : UserData::getInstance()->getSupportedUserBox())
        HomeSupportUserNode::getRequiredContentAssets(files, *user);
}

bool HomeSupportUserListScene::init(const AssetToken& token)
{
    if (!ModalLayer::init())
        return false;

    auto* root = addScreenLayout(*this, token, Resources::Layout::StartingFriendlist);
    root->onTap(OK, [this] { onOkPressed(); });

    auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(root->child(LIST), SCROLL));
    list->setupList(createRows(token), true);
    listLayer = list;
    return true;
}

void HomeSupportUserListScene::onEnterTransitionDidFinish()
{
    ModalLayer::onEnterTransitionDidFinish();
    // The flag is lowered as it is read, so entering again doesn't delete records that have
    // arrived since. init() is too early for this, as it still reads the box.
    if (std::exchange(clearSupportedUsersOnEnter, false))
        UserData::getInstance()->deleteByType(UserData::TYPE_SUPPORTED_USER);
}

void HomeSupportUserListScene::onOkPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    close();
}

void HomeSupportUserListScene::close()
{
    dismiss();
    // The callback is taken out before it is called, so a second close() doesn't report twice.
    callIfSet(std::exchange(callback, nullptr));
}

}
