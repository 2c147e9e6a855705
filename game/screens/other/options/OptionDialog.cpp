/*
 * Fills a close-only dialog with a scrolling list of option rows. setupContent() walks a fixed
 * list of ids, drops those the player can't have yet and makes a row for each of the rest. The
 * rows read and change their options themselves; the dialog only lends them a way to dismiss it.
 */
#include "game/screens/other/options/OptionDialog.h"

#include "game/assets/assetPath.h"
#include "game/screens/other/options/OptionDialogPartsNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Davozi.h"

namespace korvan {

using engine::Node;
using engine::Ref;

namespace {

enum Tag { LIST = 4 };
constexpr int SCROLL_VIEW = 1;

// Rows appear in this order. An id that is missing here gets no row, even if OptionDialogPartsNode
// can handle it, as with MUSIC or VERTICAL_JUMP.
constexpr int LISTED[] = { OptionDialogPartsNode::STORY_REPLAY, OptionDialogPartsNode::STORY_SKIP,
    OptionDialogPartsNode::FULL_VOICE, OptionDialogPartsNode::UNIT_VOICES, OptionDialogPartsNode::LIGHT_GRAPHICS,
    OptionDialogPartsNode::SERVER_SETTING_2, OptionDialogPartsNode::SERVER_SETTING_1, OptionDialogPartsNode::DAVOZI,
    OptionDialogPartsNode::SOUND_EFFECTS, OptionDialogPartsNode::SPLIT_SCREEN,
    OptionDialogPartsNode::SPLIT_SCREEN_SWAP };

bool isOffered(int id)
{
    const UserData* player = UserData::getInstance();
    switch (id) {
    case OptionDialogPartsNode::SERVER_SETTING_1:
    case OptionDialogPartsNode::SERVER_SETTING_2: return player->isDeathPartyUnlocked();
    // Both must hold: the account may connect, and the player has unlocked friends.
    case OptionDialogPartsNode::DAVOZI: return player->getDavozi()->canConnectDavozi && player->isFriendUnlocked();
    default: return true;
    }
}

}

void OptionDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    OptionDialogPartsNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal44);
}

bool OptionDialog::init(const AssetToken& assets)
{
    if (!AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    return true;
}

Ref<Node> OptionDialog::setupContent(LayoutLoader*)
{
    const auto content = loadLayout(token, Resources::Layout::Modal44);
    MenuListLayer::Nodes rows;
    for (int id : LISTED) {
        if (!isOffered(id))
            continue;
        const auto row = OptionDialogPartsNode::create(token, id);
        // A row calls this after a failure it can't recover from.
        row->setNotifyDismissCallback([this] { dismiss(); });
        rows.push_back(row);
    }

    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(content->child(LIST), SCROLL_VIEW));
    list->setupList(std::move(rows), true);
    // The list is hidden before the dialog goes. The raw pointer holds no reference, so the list
    // has to live until then.
    setWillDismissCallback([list = list.get()] { list->setVisible(false); });
    return content;
}

}
