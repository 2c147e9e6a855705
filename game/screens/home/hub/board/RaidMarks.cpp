/*
 * Keeps the marks on the raid button up to date. poll() asks the server and only records that an
 * answer came and when; update() reads the player and master data, sets what is visible and hands
 * the visible marks to TakingTurns. An answer therefore shows up at the next update(), not by
 * itself.
 */
#include "game/screens/home/hub/board/RaidMarks.h"

#include "engine/actions/Actions.h"
#include "game/base/StringResource.h"
#include "game/flow/SceneManager.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/screens/home/hub/navigation/TapGuard.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace homeTags;
using namespace engine::actions;

namespace {

constexpr long POLL_SPACING = 30;
constexpr int COUNT_LABEL = 1;
constexpr int TOO_MANY = 99;
constexpr int PULSE_ACTION = 1;

engine::Ref<engine::Action> makePulse()
{
    // One pulse lasts 1.9 s: a jump to 85% size and low opacity, 0.2 s of growing and fading in,
    // 0.7 s of rest and 1 s of fading out.
    return sequence(
        { scaleTo(0, 0.85f), fadeTo(0, 64), parallel({ scaleTo(0.2f, 1), fadeIn(0.2f) }), delay(0.7f), fadeOut(1) });
}

}

RaidMarks::RaidMarks(const Board& board)
    : board(board)
    , badge(loadLayout(board.token, Resources::Layout::HomeRaidbadgeIcon))
{
    const engine::Point place = board.find(RAID_MARK_PLACE)->getPosition();
    board.find(RAID_BADGE)->addChild(badge);
    board.find(RAID_BADGE)->setPosition(place);
    board.find(RAID_NEW)->setPosition(place + board.find(RAID_NEW)->getContentSize().center());
    board.show({ RAID_BOOST, RAID_BOOST_LABEL }, false);
    showCount(0);
    UserSettings::resetRaidBadgeUpdatedAt();
}

void RaidMarks::poll(TapGuard& guard)
{
    if (!isPollDue(guard))
        return;
    guard.lock();
    // Blocks a second request until this one ends. Both callbacks clear the flag, but only success
    // saves the time, so a failed request does not start a new wait of 30 s.
    isRequesting = true;

    auto onAnswer = [this](const JsonPtr&) {
        UserSettings::setRaidBadgeUpdatedAt(Time::getInstance()->getCurrentTime(true));
        isRequesting = false;
        hasAnswer = true;
    };
    RaidRequestUtility().sendRequest(
        RaidQueryType::BADGE, board.whileAlive(onAnswer), board.whileAlive([this] { isRequesting = false; }));
}

void RaidMarks::update()
{
    const UserData* player = UserData::getInstance();
    // For a player without raids the marks are left as they stand, and the constructor has already
    // hidden the count and the boost.
    if (!player->isRaidQuestUnlocked())
        return;

    const bool isBoostTime = RaidCampaignMaster::isBoostTime();
    showBoostLabel(isBoostTime);
    showCount(player->getRaidFinishedCount());
    board.show({ RAID_NEW }, hasSomethingNew());
    board.show({ RAID_BOOST }, isBoostTime);

    TakingTurns::Marks marks = { badge, board.find(RAID_NEW), board.find(RAID_BOOST) };
    // Visibility must be settled before this line, which drops the hidden marks so that they get
    // no empty turn. The boost label is not among them, as it pulses on its own.
    std::erase_if(marks, std::not_fn(&engine::Node::isVisible));
    turns.play(marks);
}

bool RaidMarks::isPollDue(const TapGuard& guard) const
{
    SceneManager* scenes = SceneManager::getInstance();
    // The absolute value also makes a poll due when the saved time lies ahead: saved 100 and now
    // 40 gives 60, which is past the spacing.
    const long age = std::abs(Time::now() - UserSettings::getRaidBadgeUpdatedAt());
    return !isRequesting && age >= POLL_SPACING && guard.isOpen() && UserData::getInstance()->isRaidQuestUnlocked()
        && !scenes->isDayToDay(false) && !scenes->isFetchingRentalUnits();
}

bool RaidMarks::hasSomethingNew() const
{
    // New areas count at once, but new section stories only after this object has had its first
    // answer from the server.
    return RaidIdeaAreaController::hasNewArea()
        || (hasAnswer
            && std::ranges::any_of(RaidStoryChapterMaster::getAll(), &RaidStoryChapterMaster::hasNewSectionStory));
}

void RaidMarks::showCount(int count) const
{
    badge->setVisible(count > 0);
    // A count of 98 is still written out; from 99 on the text for too many is used.
    badge->write(
        COUNT_LABEL, count < TOO_MANY ? tableText("raid_badge_count", count) : tableText("raid_badge_count_over"));
}

void RaidMarks::showBoostLabel(bool isBoostTime) const
{
    engine::Node* label = board.find(RAID_BOOST_LABEL);
    label->setVisible(isBoostTime);
    if (!isBoostTime)
        label->stopActionByTag(PULSE_ACTION);
    else if (!label->getActionByTag(PULSE_ACTION))
        label->runAction(forever(makePulse()), PULSE_ACTION);
}

}
