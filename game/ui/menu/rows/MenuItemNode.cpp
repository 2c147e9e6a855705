/*
 * Holds what rows share: loadFrame puts a layout into the row, looks up marks and labels by tag
 * and hides them, and the setters write to those later. The time left is kept as a function:
 * showTimeLeft stores and shows it, and updateTimeLeft asks it again until it has nothing more to
 * tell. init only stores the token, so loadFrame has to run before texts, time or badge are set.
 */
#include "game/ui/menu/rows/MenuItemNode.h"

#include "game/assets/AutoAsset.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/BadgeNode.h"
#include "game/ui/widgets/showText.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int FRAME_Z = 2; // over a picture row's background
constexpr int LAST_LOOKS = 2; // what ends is still open in a last second, in which no time is left
}

void MenuItemNode::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    BadgeNode::getRequiredAssets(files);
}

bool MenuItemNode::init(const AssetToken& grant)
{
    token = grant;
    return true;
}

void MenuItemNode::loadFrame(Resources::Layout layout, const SharedTags& tags)
{
    itemFrame = addLayout(*this, token, layout, FRAME_Z);
    itemFrame->setAnchorPoint(ANCHOR_CENTER);
    itemFrame->setPosition(getContentSize().center());

    newSprite = takeMark(tags.newMark);
    clearSprite = takeMark(tags.clearMark);
    clearByLoseSprite = takeMark(tags.clearByLoseMark);
    completeSprite = takeMark(tags.completeMark);
    scheduleLabel = itemFrame->child<Label>(tags.schedule);
    campaignMessageLabel = itemFrame->child<Label>(tags.campaign);
    badgeHolder = itemFrame->child(tags.badgeHolder);
    // Both calls are virtual and reach a subclass's override, so frame and labels have to be set
    // before them.
    setScheduleString("");
    setCampaignMessage("");
}

Node* MenuItemNode::takeMark(int tag)
{
    if (tag == NO_TAG)
        return nullptr;
    Node* mark = itemFrame->child(tag);
    mark->setVisible(false);
    return mark;
}

std::string MenuItemNode::resolve(const std::string& path) const
{
    return autoasset::AutoAsset::getInstance()->getAssetPath(token, path);
}

void MenuItemNode::setCampaignMessage(const std::string& text)
{
    showTextUnlessEmpty(campaignMessageLabel, text);
}

void MenuItemNode::setScheduleString(const std::string& text)
{
    showTextUnlessEmpty(scheduleLabel, text);
}

void MenuItemNode::setScheduleString(const std::vector<std::string>& scheduleIds)
{
    showTimeLeft([scheduleIds] {
        // The ids are searched again at each asking, so when the first open schedule ends, a later
        // one that is open takes over.
        auto open = std::ranges::find_if(scheduleIds, [](const std::string& id) { return Schedule::canPlay(id); });
        return open == scheduleIds.end() ? "" : Schedule(*open).getLimitTime();
    });
}

void MenuItemNode::showTimeLeft(std::function<std::string()> describe)
{
    describeTimeLeft = std::move(describe);
    setScheduleString(describeTimeLeft());
}

bool MenuItemNode::updateTimeLeft()
{
    if (!describeTimeLeft || !scheduleLabel->isVisible())
        return false;
    const std::string text = describeTimeLeft();
    // The first two empty answers bring looksAtEnd to 1 and 2 and leave the old text; the third
    // makes it 3, hides the text and returns true. With the label hidden, later calls stop at the
    // check above and return false.
    if (text.empty() && ++looksAtEnd <= LAST_LOOKS)
        return false;
    setScheduleString(text);
    return text.empty();
}

// Few rows ever have a count, so the badge is built at the first.
void MenuItemNode::setBadgeCount(int count)
{
    if (!badge)
        badge = badgeHolder->add(BadgeNode::create(token));
    badgeHolder->setVisible(true);
    badge->setSimpleCount(count);
}

void MenuItemNode::showLockedMessage()
{
    if (lockedMessage.empty())
        return;
    CommonDialog::createNotice(token, lockedMessage)->show();
}

}
