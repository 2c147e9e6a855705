/*
 * Fills a picture row from its section. show sets picture and campaigns first, then works out
 * which time to tell: that of the section's schedules, or what is left of an opening by key. The
 * result, kept in isOpenedByQuestOpenKey, decides whether the time and the key marks blink in
 * turn. The memory lock comes last, because it hides key marks that an earlier step may have
 * shown.
 */
#include "game/ui/menu/rows/MenuItemQuestImageNode.h"

#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/quests/access/QuestOpenMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/menu/rows/MemoryLock.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

namespace {

enum Tag { DEFAULT_NAME = 8, MEMORY_VEIL = 10, MASK = 14, CLEAR_MARK = 15, COMPLETE_MARK = 16, POINT_MISSION = 33 };
constexpr std::initializer_list<int> UNUSED = { 7, 32 };
constexpr MemoryLock MEMORY_LOCK{ .baseTag = 31, .iconHolderTag = 17, .countTag = 18 };

struct KeyMark {
    int tag;
    QuestOpenStatus status;
};

// Each of the three statuses lights two parts. A status without an entry, such as
// QUEST_OPEN_STATUS_CLOSED, matches none and hides all six.
constexpr KeyMark KEY_MARKS[] = {
    { 19, QUEST_OPEN_STATUS_OPENABLE },
    { 21, QUEST_OPEN_STATUS_OPENABLE },
    { 22, QUEST_OPEN_STATUS_DAILY_LIMIT },
    { 24, QUEST_OPEN_STATUS_DAILY_LIMIT },
    { 25, QUEST_OPEN_STATUS_OPENING },
    { 27, QUEST_OPEN_STATUS_OPENING },
};

}

void MenuItemQuestImageNode::getRequiredAssets(AssetNames& files)
{
    MenuItemImageNode::getRequiredAssets(files);
    MemoryLock::getRequiredAssets(files);
    files.insert(Resources::getPath(Resources::Layout::ListRightMenuImage));
}

bool MenuItemQuestImageNode::init(const AssetToken& grant, Section shownSection)
{
    section = std::move(shownSection);
    // Without a section, init fails before anything is loaded; the other methods then use it
    // without a check.
    if (!section || !MenuItemImageNode::init(grant))
        return false;

    setSubject(getSectionId());
    loadPictureFrame(Resources::Layout::ListRightMenuImage,
        { .mask = MASK, .defaultString = DEFAULT_NAME, .clearMark = CLEAR_MARK, .completeMark = COMPLETE_MARK });
    itemFrame->hideChildren({ POINT_MISSION });
    itemFrame->hideChildren(UNUSED);
    displayQuestOpenSectionItem(QUEST_OPEN_STATUS_CLOSED);
    showKiokuLockSprites(false);
    return true;
}

std::string MenuItemQuestImageNode::getSectionId() const
{
    return section->getID();
}

void MenuItemQuestImageNode::show(const Campaigns& campaigns)
{
    if (!beginFilling())
        return;
    updateCampaignMessage(campaigns);
    updateScheduleString();
    updateQuestOpenKeyStatus();
    if (isOpenedByQuestOpenKey)
        runAnimation();
    updateKiokuStatus();
}

bool MenuItemQuestImageNode::beginFilling()
{
    // clear resets this flag, but replaceImage has one of its own, so a second filling renews
    // texts and locks and keeps the first picture.
    if (std::exchange(shown, true))
        return false;
    replaceImage(section->getImagePath(), section->getName());
    return true;
}

void MenuItemQuestImageNode::updateCampaignMessage(const Campaigns& campaigns)
{
    std::string text;
    // Two campaigns A and B give "A, B"; the first has no separator before it.
    for (size_t index = 0; index < campaigns.size(); ++index)
        text += (index == 0 ? "" : ", ") + campaigns[index]->getDescription();
    if (!text.empty())
        setCampaignMessage(text);
}

void MenuItemQuestImageNode::updateScheduleString()
{
    // needsKey comes first because showTimeOfOpening uses the quest open master without a check
    // and reports the opening to EventPointManager.
    isOpenedByQuestOpenKey = needsKey() && showTimeOfOpening();
    // An empty list of ids has no open schedule, so it gives an empty text and hides the label.
    if (!isOpenedByQuestOpenKey)
        setScheduleString(scheduleLabelVisible ? section->getScheduleIds() : Schedule::Ids());
}

bool MenuItemQuestImageNode::needsKey() const
{
    return section->getQuestOpenMaster() && !Schedule::canPlay(section->getScheduleIds());
}

bool MenuItemQuestImageNode::showTimeOfOpening()
{
    std::string questId = section->getQuestOpenMaster()->getID();
    if (!QuestOpenUtil::isOpening(questId))
        return false;

    // The function below keeps just this number, so it needs neither the section nor the quest's
    // record later.
    long openedAt = QuestBook::get(questId)->getOpenedAt();
    showTimeLeft([openedAt] { return QuestOpenUtil::getLimitTime(openedAt); });
    EventPointManager::getInstance()->pushQuestKeyOpenId(questId, QuestOpenUtil::getLimit(openedAt));
    return true;
}

void MenuItemQuestImageNode::updateQuestOpenKeyStatus()
{
    displayQuestOpenSectionItem(needsKey() ? QuestOpenUtil::getOpenStatus(section) : QUEST_OPEN_STATUS_CLOSED);
}

void MenuItemQuestImageNode::displayQuestOpenSectionItem(QuestOpenStatus status)
{
    // These statuses leave the marks as they are, while QUEST_OPEN_STATUS_CLOSED goes on and hides
    // them.
    if (status == QUEST_OPEN_STATUS_MEMORY_REQUIRED || status > QUEST_OPEN_STATUS_CLOSED)
        return;
    for (const KeyMark& mark : KEY_MARKS)
        itemFrame->child(mark.tag)->setVisible(mark.status == status);
}

void MenuItemQuestImageNode::updateKiokuStatus()
{
    bool isLocked = MEMORY_LOCK.update(*itemFrame, token, section.get());
    // update has already set the lock's own three parts; this brings the veil in line with them.
    showKiokuLockSprites(isLocked);
    if (isLocked)
        displayQuestOpenSectionItem(QUEST_OPEN_STATUS_CLOSED);
}

void MenuItemQuestImageNode::showKiokuLockSprites(bool visible)
{
    MEMORY_LOCK.setVisible(*itemFrame, visible);
    itemFrame->child(MEMORY_VEIL)->setVisible(visible);
}

void MenuItemQuestImageNode::runAnimation()
{
    MenuItemImageNode::runAnimation();
    for (const KeyMark& mark : KEY_MARKS)
        UIUtil::runTakingTurns(itemFrame->child(mark.tag), UIUtil::Turn::Second);
}

void MenuItemQuestImageNode::showPointMissionLabel()
{
    itemFrame->child(POINT_MISSION)->setVisible(!EventPointManager::getInstance()->getIsAccomplished());
}

}
