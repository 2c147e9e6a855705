/*
 * Builds a text row from one layout whose parts are picked by tag. init hides what is optional,
 * adds the balloon and wires the three bases; the setters then show single parts. Campaign and
 * deck rule texts share their lines with other parts, so several setters fit them again after a
 * change. Key state and memory lock meet in displayQuestOpenQuestItem, where the lock takes
 * precedence.
 */
#include "game/ui/menu/rows/MenuItemSimpleNode.h"

#include "engine/actions/Actions.h"
#include "game/base/StringResource.h"
#include "game/master/quests/access/QuestOpenMaster.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/rows/MemoryLock.h"
#include "game/ui/menu/rows/growUnderFinger.h"
#include "game/ui/widgets/showText.h"
#include "game/ui/widgets/shrinkToFit.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr MemoryLock MEMORY_LOCK{ .baseTag = 58, .iconHolderTag = 61, .countTag = 62 };
constexpr std::initializer_list<int> UNUSED = { 24, 32, 42, 44, 45, 47, 48, 50 };

constexpr int BALLOON_COUNT = 1;
constexpr int BALLOON_Z = 100;
constexpr float BALLOON_DROP = 50;
constexpr int ICON = 1; // tag and z in its frame
constexpr float ICON_SCALE = 0.75f;
constexpr int LOCKED_OPACITY = 96;
constexpr float PRESSED_HEIGHT = 1.25f;
constexpr int LINES = 3; // marks and campaigns, the message, costs and rules

}

void MenuItemSimpleNode::getRequiredAssets(AssetNames& files)
{
    MenuItemNode::getRequiredAssets(files);
    MemoryLock::getRequiredAssets(files);
    files.insert(
        { Resources::getPath(Resources::Layout::ListContents), Resources::getPath(Resources::Layout::HomeBalloon),
            Resources::getPath(Resources::Image::CompletedSmall01), EVENT_POINT_ON, EVENT_POINT_OFF });
}

bool MenuItemSimpleNode::init(const AssetToken& grant)
{
    MenuItemNode::init(grant);
    loadFrame(Resources::Layout::ListContents,
        { .schedule = SCHEDULE,
            .campaign = CAMPAIGN,
            .badgeHolder = 9,
            .newMark = 23,
            .clearMark = 18,
            .clearByLoseMark = 64,
            .completeMark = 25 });
    // lock and unlock set only the frame's opacity; through the cascade its children fade along
    // with it.
    itemFrame->setCascadeOpacityEnabled(true);
    if (auto* complete = dynamic_cast<Sprite*>(getCompleteSprite()))
        complete->initWithFile(resolve(Resources::getPath(Resources::Image::CompletedSmall01)));

    hideOptionalParts();
    setUpBalloon();
    setUpBases();
    // This stops and hides the balloon, so it has to follow setUpBalloon. The null section in the
    // next call puts in the lock's icon and hides the lock.
    displayQuestOpenQuestItem(QUEST_OPEN_STATUS_CLOSED);
    isKiokuRequired(nullptr);
    return true;
}

void MenuItemSimpleNode::hideOptionalParts()
{
    itemFrame->hideChildren({ MESSAGE, SALE, MISSION_ON_1, MISSION_ON_2, MISSION_ON_3, MISSION_OFF_1, MISSION_OFF_2,
        MISSION_OFF_3, MISSION_ON_COUNT, MISSION_OFF_COUNT, BATTLE_COUNT, CONTROLLER, STAMINA, DECK_RULE, QUEST_LIMIT,
        DISABLED_BASE, DEATH_PARTY_BASE, BALLOON_PLACE, UNIT_NOVEL_NEW, ICON_FRAME, ICON_TITLE, MULTI_ONLY,
        MULTI_AND_SINGLE, CAMPAIGN_WINDOW });
    itemFrame->hideChildren(UNUSED);
}

void MenuItemSimpleNode::setUpBalloon()
{
    Node* place = part(BALLOON_PLACE);
    balloon = loadLayout(token, Resources::Layout::HomeBalloon);
    // A place at (200, 100) sized 40 by 20 puts the balloon at (180, 40): half the size is taken
    // off, then 50 more from the height.
    balloon->setPosition(place->getPosition() - place->getContentSize().center() - Point(0, BALLOON_DROP));
    itemFrame->addChild(balloon, BALLOON_Z, NO_TAG);
}

void MenuItemSimpleNode::setUpBases()
{
    for (Tag tag : { BASE, DISABLED_BASE, DEATH_PARTY_BASE }) {
        Button* base = part<Button>(tag);
        // setDeathParty later swaps BASE for DEATH_PARTY_BASE, so all three get the handler now.
        // The button's own zoom is off because growUnderFinger answers the press.
        base->setEnabled(tag == BASE);
        base->setZoomOnTouchDown(false);
        base->addHandler(
            PRESS_EVENTS, [this](Control& sender, ControlEvent event) { onButtonEventHandler(sender, event); });
    }
}

void MenuItemSimpleNode::onButtonEventHandler(Control& base, ControlEvent event)
{
    // A locked row still grows under the finger if it has a message, because a tap will show it.
    // DISABLED_BASE ignores presses when locked, with or without one, and replaced contents
    // silence the other bases.
    bool isDeaf = base.getTag() == DISABLED_BASE ? isLocked() : isReplace || (isLocked() && getLockedMessage().empty());
    if (!isDeaf)
        growUnderFinger(base, event, PRESSED_HEIGHT);
}

void MenuItemSimpleNode::showTextAt(Tag tag, const std::string& text)
{
    showText(part<Label>(tag), text);
}

void MenuItemSimpleNode::setCampaignMessage(const std::string& text)
{
    MenuItemNode::setCampaignMessage(text);
    fitCampaign();
}

void MenuItemSimpleNode::setScheduleString(const std::string& text)
{
    MenuItemNode::setScheduleString(text);
    // The schedule text stands beside the campaign text, so showing or hiding it changes the room
    // left.
    fitCampaign();
}

void MenuItemSimpleNode::fitCampaign()
{
    fitIntoLine(CAMPAIGN, { SCHEDULE, MULTI_ONLY, MULTI_AND_SINGLE });
}

void MenuItemSimpleNode::setDeckRuleString(const std::string& text)
{
    showTextAt(DECK_RULE, text);
    fitDeckRule();
}

void MenuItemSimpleNode::fitDeckRule()
{
    fitIntoLine(DECK_RULE, { MISSION_ON_COUNT, MISSION_OFF_COUNT, MEMORY_COUNT });
}

// It ends before whichever of these stands on its line, and else with the row.
void MenuItemSimpleNode::fitIntoLine(Tag text, std::initializer_list<Tag> neighbours)
{
    auto* label = part<Label>(text);
    const Size row = itemFrame->getContentSize();
    // The first neighbour is made up: a box of the row's size that starts at its right edge, so
    // the text is held within the row even when no real one shows. In a row 600 by 90 it starts at
    // x 600, and a line is 30 high.
    shrinkBeside(*label, { { row.width, 0 }, row }, row.height / LINES);
    for (Tag neighbour : neighbours)
        if (part(neighbour)->isVisible())
            shrinkBeside(*label, part(neighbour)->getBoundingBox(), row.height / LINES);
}

void MenuItemSimpleNode::setIconSprite(const std::string& path)
{
    Ref<Sprite> icon = Sprite::create(resolve(path));
    if (!icon)
        return;
    Node* frame = part(ICON_FRAME);
    icon->setScale(ICON_SCALE);
    icon->setPosition(frame->getContentSize().center());
    // The tag finds the icon of an earlier call, which would otherwise stay under the new one.
    frame->removeChildByTag(ICON);
    frame->addChild(icon, ICON, ICON);
    frame->setVisible(true);
}

void MenuItemSimpleNode::setStaminaAndBattleColor(Color color)
{
    part(STAMINA)->setColor(color);
    part(BATTLE_COUNT)->setColor(color);
}

void MenuItemSimpleNode::setNewSpriteAction()
{
    UIUtil::runTakingTurns(getNewSprite(), UIUtil::Turn::First);
}

void MenuItemSimpleNode::setClearSpriteAction()
{
    // Call this after the marks have been shown or hidden, since the choice between them is made
    // here, once.
    Node* mark = getClearByLoseSprite()->isVisible() ? getClearByLoseSprite() : getClearSprite();
    UIUtil::runTakingTurns(mark, UIUtil::Turn::First);
}

void MenuItemSimpleNode::setCompleteSpriteAction()
{
    UIUtil::runTakingTurns(getCompleteSprite(), UIUtil::Turn::First);
}

void MenuItemSimpleNode::setQuestLimitAction()
{
    UIUtil::runTakingTurns(part(QUEST_LIMIT), UIUtil::Turn::Second);
}

void MenuItemSimpleNode::setUnitNovelNewSpriteVisible(bool visible)
{
    Node* mark = part(UNIT_NOVEL_NEW);
    // A repeated call would otherwise run a second loop over the first. One round takes 1.6
    // seconds: 0.2 in, 1.2 held, 0.2 out.
    mark->stopAllActions();
    if (visible)
        mark->runAction(forever(sequence({ fadeIn(0.2f), delay(1.2f), fadeOut(0.2f) })));
    mark->setVisible(visible);
}

void MenuItemSimpleNode::showEventPointIcon(int achieved, int total)
{
    if (total < 1)
        return;
    getMissionOnSprite1()->initWithFile(resolve(achieved >= 1 ? EVENT_POINT_ON : EVENT_POINT_OFF));
    getMissionOnSprite1()->setVisible(true);
    showMissionCount(achieved, total);
}

// The total comes first here and the achieved count second, the reverse of showEventPointIcon.
void MenuItemSimpleNode::setMissionLabel(int total, int achieved)
{
    if (total < 1)
        return;
    itemFrame->hideChildren({ MISSION_ON_2, MISSION_ON_3, MISSION_OFF_2, MISSION_OFF_3 });
    part(MISSION_ON_1)->setVisible(achieved >= 1);
    part(MISSION_OFF_1)->setVisible(achieved < 1);
    showMissionCount(achieved, total);
}

void MenuItemSimpleNode::showMissionCount(int achieved, int total)
{
    itemFrame->hideChildren({ MISSION_ON_COUNT, MISSION_OFF_COUNT });
    // MISSION_ON_COUNT needs all of them, the mark in setMissionLabel just one: 1 of 3 shows
    // MISSION_ON_1 beside MISSION_OFF_COUNT, and 3 of 3 switches to MISSION_ON_COUNT.
    showTextAt(achieved == total ? MISSION_ON_COUNT : MISSION_OFF_COUNT, fmt::format("{0}/{1}", achieved, total));
    fitDeckRule();
}

void MenuItemSimpleNode::setSingleAndMultiQuestSprite(QuestMaster::PlayType type)
{
    using enum QuestMaster::PlayType;
    if (type < SINGLE || type > BOTH)
        return;
    part(MULTI_AND_SINGLE)->setVisible(type == BOTH);
    part(MULTI_ONLY)->setVisible(type == MULTI);
    fitCampaign();
}

void MenuItemSimpleNode::setDeathParty()
{
    for (Tag tag : { BASE, DEATH_PARTY_BASE }) {
        part<Button>(tag)->setVisible(tag == DEATH_PARTY_BASE);
        part<Button>(tag)->setEnabled(tag == DEATH_PARTY_BASE);
    }
}

Label* MenuItemSimpleNode::getQuestOpenKeyOpenBalloonCountLabel() const
{
    return balloon->child<Label>(BALLOON_COUNT);
}

void MenuItemSimpleNode::displayQuestOpenQuestItem(const Section& section)
{
    if (auto rule = section->getQuestOpenMaster()) {
        getQuestOpenKeyOpenBalloonCountLabel()->setString(
            tableText("dialog_quest_open_count_label", QuestOpenUtil::getOpeningsLeftToday(*rule)));
    }
    // isKiokuRequired redraws the lock as it answers. For a locked section the key state doesn't
    // matter, so getOpenStatus is not asked.
    displayQuestOpenQuestItem(
        isKiokuRequired(section) ? QUEST_OPEN_STATUS_MEMORY_REQUIRED : QuestOpenUtil::getOpenStatus(section));
}

void MenuItemSimpleNode::displayQuestOpenQuestItem(QuestOpenStatus status)
{
    if (status > QUEST_OPEN_STATUS_CLOSED)
        return;

    // The balloon bounces only while it shows, so that a row at rest costs nothing.
    bool canOpen = status == QUEST_OPEN_STATUS_OPENABLE;
    balloon->setVisible(canOpen);
    // Stopping first keeps a repeated QUEST_OPEN_STATUS_OPENABLE from starting a second bounce on
    // top.
    UIUtil::stopPuyoPuyo(balloon);
    if (canOpen)
        UIUtil::runPuyoPuyo(balloon);

    itemFrame->setChildrenVisible({ CAN_OPEN_LABEL, CAN_OPEN_SPRITE, CAN_OPEN_BASE }, canOpen);
    itemFrame->setChildrenVisible(
        { CANNOT_OPEN_LABEL, CANNOT_OPEN_SPRITE, CANNOT_OPEN_BASE }, status == QUEST_OPEN_STATUS_DAILY_LIMIT);
    // A closed status clears the key's parts and leaves the rest of the row alone. Past this point
    // the arrow, base and battle count show only during an opening.
    if (status == QUEST_OPEN_STATUS_CLOSED)
        return;
    itemFrame->setChildrenVisible({ ARROW, BASE, BATTLE_COUNT }, status == QUEST_OPEN_STATUS_OPENING);
    // updateTimeLeft skips a row whose schedule label is hidden, so this also ends the renewal of
    // its text.
    getScheduleLabel()->setVisible(false);
}

void MenuItemSimpleNode::updateKiokuStatus(const Section& section)
{
    // An unlocked section keeps the key state it had; only its lock is hidden, by isKiokuRequired.
    if (isKiokuRequired(section))
        displayQuestOpenQuestItem(QUEST_OPEN_STATUS_MEMORY_REQUIRED);
}

bool MenuItemSimpleNode::isKiokuRequired(const Section& section)
{
    return MEMORY_LOCK.update(*itemFrame, token, section.get());
}

void MenuItemSimpleNode::replaceContents(Ref<Node> node)
{
    part(ARROW)->setVisible(false);
    // The node becomes the button's only child, whatever the layout or an earlier call put there.
    getBaseButton()->removeAllChildren();
    getBaseButton()->addChild(std::move(node));
    isReplace = true;
}

void MenuItemSimpleNode::lock()
{
    MenuItemNode::lock();
    // This leaves about 38 percent of the full 255 that unlock restores.
    itemFrame->setOpacity(LOCKED_OPACITY);
}

void MenuItemSimpleNode::unlock()
{
    MenuItemNode::unlock();
    itemFrame->setOpacity(255);
}

}
