/*
 * Builds a dialog from up to two partners, each an entry with a layout of its own. The entries
 * keep their layouts and the place of their tips, because show and successFriendRequest come back
 * to them later. A tap on a request button only goes out through the callback; whoever sends the
 * request reports back with successFriendRequest, and the matching entry changes its button or
 * text.
 */
#include "game/screens/results/together/BattleResultFriendInfoDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/base/translated.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/results/shared/typography.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/widgets/shownName.h"
#include "game/userdata/UserData.h"
#include "game/userdata/friends/friendBox.h"

namespace korvan {

using namespace engine;

namespace {

constexpr int CLOSE_BUTTON = 9;
enum EntryTag {
    TIP = 1,
    FIRST_CONTACT,
    UNIT,
    NAME,
    LEVEL = 7,
    STATUS = 10,
    REQUEST = 12,
    STATUS_PANEL,
    TIP_OF_FRIEND = 17
};

struct Place {
    int holder;
    const char* fullBoxText;
};
// One row for each place in the layout, so its size also limits the number of entries.
constexpr Place PLACES[] = { { 5, "好友上限" }, { 6, "フレンド上限" } };

}

void BattleResultFriendInfoDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    UnitNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal72, Resources::Layout::Modal72Parts, Resources::QAV::TypographyGetTip);
}

bool BattleResultFriendInfoDialog::init(const AssetToken& granted, const Partners& partners)
{
    // Filled before the base class is set up, because setupContent reads the entries. Partners
    // after the second are dropped.
    for (const FriendInfoParams& partner : partners) {
        if (entries.size() < std::size(PLACES))
            entries.push_back({ partner });
    }
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    setCancelable(false);
    return true;
}

Ref<Node> BattleResultFriendInfoDialog::setupContent(LayoutLoader*)
{
    const auto content = loadLayout(token, Resources::Layout::Modal72);
    for (size_t i = 0; i < std::size(PLACES); ++i) {
        Node* holder = content->child(PLACES[i].holder);
        holder->setVisible(i < entries.size());
        // The first place without an entry ends the loop, as there is nothing at that index to
        // fill it with.
        if (i == entries.size())
            break;
        fillEntry(entries[i], PLACES[i].fullBoxText);
        holder->addChild(entries[i].layout);
    }
    // A lone entry moves halfway between the two places: with heights of 300 and 100 it goes to
    // 200.
    if (entries.size() == 1) {
        Node* only = content->child(PLACES[0].holder);
        only->setPositionY((only->getPositionY() + content->child(PLACES[1].holder)->getPositionY()) / 2);
    }
    content->onTap(CLOSE_BUTTON, [this] { onCancelClicked(); });
    return content;
}

void BattleResultFriendInfoDialog::fillEntry(Entry& entry, const std::string& fullBoxText)
{
    const FriendInfoParams& partner = entry.partner;
    entry.layout = loadLayout(token, Resources::Layout::Modal72Parts);
    LayoutLoaderNode& layout = *entry.layout;
    layout.child(FIRST_CONTACT)->setVisible(partner.isFirstContact);
    layout.write(NAME, shownName(partner.name));
    layout.write(LEVEL, std::to_string(partner.rank));
    if (partner.unit) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(partner.unit);
        thumbnail->setLevelLabelMode(UnitNode::LevelLabelMode::Level);
        UIUtil::fixScaleToNode(layout.child(UNIT), thumbnail);
    }
    offerFriendship(entry, fullBoxText);
}

void BattleResultFriendInfoDialog::offerFriendship(Entry& entry, const std::string& fullBoxText)
{
    LayoutLoaderNode& layout = *entry.layout;
    const bool isKnown = UserData::getInstance()->hasFriendById(entry.partner.id);
    const bool isBoxFull = friendBox::isAtLimit();
    // Kept for show, which plays the tip later; a friend's tip has a different place in the
    // layout.
    entry.tipPlace = isKnown ? TIP_OF_FRIEND : TIP;
    layout.hideChildren({ STATUS, STATUS_PANEL });
    // There are three cases: a friend gets neither button nor text, a stranger gets the button,
    // and a stranger met with a full friend box gets the text in its place.
    layout.child(REQUEST)->setVisible(!isKnown && !isBoxFull);
    // The id is copied into the handler, so a tap doesn't depend on the entry.
    layout.onTap(REQUEST, [this, id = entry.partner.id] { callIfSet(onRequest, id); });
    if (!isKnown && isBoxFull)
        showStatus(layout, translated(fullBoxText));
}

void BattleResultFriendInfoDialog::showStatus(LayoutLoaderNode& layout, const std::string& text)
{
    layout.write(STATUS, text);
    // The text and the button never show together.
    layout.setChildrenVisible({ STATUS, STATUS_PANEL }, true);
    layout.child(REQUEST)->setVisible(false);
}

// Whoever has asked the player before is a friend at once, and there is no more to say.
void BattleResultFriendInfoDialog::successFriendRequest(const std::string& userId)
{
    for (const Entry& entry : entries) {
        if (entry.partner.id != userId)
            continue;
        if (UserData::getInstance()->hasFriendById(userId))
            entry.layout->child(REQUEST)->setVisible(false);
        else
            showStatus(*entry.layout, translated("申請済み"));
    }
}

void BattleResultFriendInfoDialog::show(int zOrder)
{
    AbsDialog::show(zOrder);
    int tips = 0;
    // The tips play inside the entries' layouts, so setupContent must have run by now.
    for (const Entry& entry : entries) {
        if (entry.partner.sc2 > 0)
            playTip(token, entry.layout->child(entry.tipPlace), entry.partner.sc2);
        tips += entry.partner.sc2;
    }
    MenuSound::play(MenuSound::LEVEL_UP);
    // Reported once as a single sum, even if that is 0: tips of 5 and 10 give 15.
    callIfSet(updateReward, 0, 0, tips);
}

}
