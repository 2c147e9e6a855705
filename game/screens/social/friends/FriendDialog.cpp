/*
 * Shows a player with the units lent in six slots, and asks the question that belongs to the mode.
 * When opened, the dialog is created for that player's files, then gets the player, then the mode,
 * and last whatever the caller sets up. That order is needed: the mode's question depends on the
 * stored player and on whether it is a friend, and the caller's changes must not be overwritten by
 * it.
 */
#include "game/screens/social/friends/FriendDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/links/DavoziUtil.h"
#include "game/screens/social/friends/PlayerList.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/Friend.h"

namespace korvan {

using namespace engine;

namespace {

// Tags of the nodes in one slot's part; they must match the Modal78Parts layout.
enum PartTag { SKILL_LEVEL = 4, LEVEL = 6, EMPTY = 17, UNIT = 19 };

struct Slot {
    RentalUnitType type;
    int place; // in the dialog
    int icon; // in the slot's part
};

constexpr Slot SLOTS[] = {
    { RentalUnitType::FIRE, 11, 15 },
    { RentalUnitType::WATER, 10, 14 },
    { RentalUnitType::FOREST, 9, 13 },
    { RentalUnitType::LIGHT, 8, 12 },
    { RentalUnitType::DARK, 7, 11 },
    { RentalUnitType::FREE, 12, 16 },
};

}

// The lambda captures copies, so it doesn't depend on the caller's arguments if it runs after open
// has returned. setUp must hold a function, since calling an empty std::function throws.
void FriendDialog::open(const Player& player, Mode mode, std::function<void(FriendDialog&)> setUp)
{
    openScreen(filesOf<FriendDialog>(player), [=](const AssetToken& token) {
        const auto dialog = create(token);
        // The cast looks at the object itself: a Player that isn't a Friend gives null and is
        // shown as a request.
        if (const auto asFriend = std::dynamic_pointer_cast<Friend>(player))
            dialog->setFriend(asFriend);
        else
            dialog->setFriendRequest(player);
        dialog->setMode(mode);
        setUp(*dialog);
        return dialog;
    });
}

void FriendDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal78, Resources::Layout::Modal78Parts);
}

// These files depend on the player's units, unlike the fixed ones above. Slots that lend nothing
// add none.
void FriendDialog::getRequiredContentAssets(AssetNames& files, const Player& player)
{
    UnitNode::getRequiredContentAssets(files, player->getLeaderUnit());
    for (const Slot& slot : SLOTS) {
        if (const auto unit = player->getRentalUnit(slot.type))
            UnitNode::getRequiredContentAssets(files, unit);
    }
}

Ref<Node> FriendDialog::setupContent(LayoutLoader* loader)
{
    content = loader->loadFromJson(token, Resources::Layout::Modal78);
    getUserNameLabel()->setOutline({ 255, 255, 255, 255 }, 1);
    // Reads player at the time of the tap, as open stores it only after the dialog is created.
    content->onTap(DAVOZI, [this] { DavoziUtil::openDavoziProfileScheme(player->getID()); });
    return content;
}

void FriendDialog::setFriend(const std::shared_ptr<Friend>& shown)
{
    // Both point to the same object; friendShown keeps the type that knows about favourites.
    player = friendShown = shown;
    showPlayer(PlayerList::isLinked(*shown));
}

void FriendDialog::setFriendRequest(const Player& shown)
{
    player = shown;
    // Forgets a friend shown before, whose favourite mark would otherwise decide the question in
    // setMode.
    friendShown = nullptr;
    showPlayer(false);
}

void FriendDialog::showPlayer(bool isLinked)
{
    getUserNameLabel()->setString(shownName(player->getName()));
    getUserIdLabel()->setString(player->getID());
    content->child(DAVOZI)->setVisible(isLinked);
    for (const Slot& slot : SLOTS) {
        // Emptying the place first lets another player be shown without parts piling up.
        content->child(slot.place)->removeAllChildren();
        content->child(slot.place)->addChild(createModalPartsNode(slot.type));
    }
}

Ref<Node> FriendDialog::createModalPartsNode(RentalUnitType type) const
{
    const auto part = loadLayout(token, Resources::Layout::Modal78Parts);
    // The part carries the icons of all six types, so all but one are hidden: for WATER only node
    // 14 of 11 to 16 stays visible.
    for (const Slot& slot : SLOTS)
        part->child(slot.icon)->setVisible(slot.type == type);

    const auto unit = player->getRentalUnit(type);
    const auto picture = UnitNode::create(token);
    picture->setUnit(unit);
    part->child(UNIT)->addChild(picture);
    part->child(EMPTY)->setVisible(!unit);
    part->write(LEVEL, unit ? std::to_string(unit->getLevel()) : "");
    // Each test protects the next from a null pointer. A unit whose skill the tables don't know
    // still shows its level, but an empty text for the skill.
    const bool hasSkill = unit && unit->getUnitMaster() && unit->getUnitMaster()->getSkillMaster();
    part->write(SKILL_LEVEL, hasSkill ? std::to_string(unit->getSkillLevel()) : "");
    // An empty slot gets no handler, as there is no unit whose status could be shown.
    if (unit)
        picture->setOnLongPressed([](const auto& pressed) { UnitStatusScene::showUnitStatus(pressed, false, true); });
    return part;
}

// A key that is null leaves the text as it is.
void FriendDialog::ask(DialogType type, const char* messageKey, const char* yesKey, const char* noKey)
{
    setupButtons(type);
    // An empty key differs from a null one: it clears the message and isn't looked up in the
    // table.
    if (messageKey)
        getMessageLabel()->setString(*messageKey ? tableText(messageKey) : "");
    // A dialog with a single button has its own label, so the text for "yes" goes there.
    if (yesKey)
        (type == DIALOG_TYPE_OK ? getOkLabel() : getYesLabel())->setString(tableText(yesKey));
    if (noKey)
        getNoLabel()->setString(tableText(noKey));
}

void FriendDialog::setMode(Mode mode)
{
    switch (mode) {
    case NONE:
        // A favourite gets one button, which takes the mark away; deleting is offered in this mode
        // only to those without the mark. friendShown is null for a player shown as a request.
        if (friendShown && friendShown->isFavorite())
            return ask(DIALOG_TYPE_OK, "friend_is_favorite", "friend_favorite_off");
        return ask(DIALOG_TYPE_YES_NO, "", "friend_favorite_on", "friend_delete");
    // Has to come after showPlayer, which sets the visibility of the same node by whether the
    // friend is linked.
    case DELETE: content->child(DAVOZI)->setVisible(false); return ask(DIALOG_TYPE_YES_NO, nullptr);
    case ACCEPT_REQUEST: return ask(DIALOG_TYPE_YES_NO, "friend_confirm_accept_2");
    case DELETE_REQUEST: return ask(DIALOG_TYPE_YES_NO, "friend_confirm_delete_2");
    case SEND_REQUEST:
        // Someone who is a friend already can't be asked again, so the dialog only says so and
        // offers a single button.
        if (UserData::getInstance()->hasFriendById(player->getID()))
            return ask(DIALOG_TYPE_OK, "friend_error_already_friend");
        return ask(DIALOG_TYPE_YES_NO, "friend_confirm_request");
    case PROCESS_REQUEST:
        return ask(DIALOG_TYPE_YES_NO, "friend_confirm_accept_3", "friend_Friend_Acceptation_Info.6", "friend_delete");
    }
}

}
