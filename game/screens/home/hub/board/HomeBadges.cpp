/*
 * Puts count badges on holder nodes of the board and refreshes them from three sources: the
 * waiting news that the caller passes in, the mission orders and the sign-in bonus. The
 * constructor has to add the badges and note where the smartphone holders stand before any update,
 * because updateSmartphone() deals those places out again.
 */
#include "game/screens/home/hub/board/HomeBadges.h"

#include "game/screens/home/missions/HomeOrderBadge.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/ui/menu/BadgeNode.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

using namespace homeTags;

namespace {

constexpr char MISSION_SCHEDULE_ID[] = "120000";
constexpr engine::Point DAILY_SIGN_BADGE_OFFSET{ -100, 25 };

struct SmartphoneBadge {
    int holder;
    // A pointer to the setter lets one loop serve all three kinds, though each is set by a
    // different method of BadgeNode.
    void (BadgeNode::*setCount)(int);
    int (*count)(const WaitingNews&);
};

constexpr SmartphoneBadge SMARTPHONE_BADGES[] = {
    { MAIL_BADGE, &BadgeNode::setMailCount, [](const WaitingNews& news) { return news.mail; } },
    { FRIEND_BADGE, &BadgeNode::setFriendCount, [](const WaitingNews& news) { return news.friends; } },
    { ALERT_BADGE, &BadgeNode::setAlertCount,
        [](const WaitingNews& news) { return news.unplayedMusic + news.unitStories.unread; } },
};

}

HomeBadges::HomeBadges(const Board& board)
    : board(board)
{
    for (int index = 0; index < SMARTPHONE_BADGE_COUNT; ++index) {
        smartphoneBadges[index] = addBadge(SMARTPHONE_BADGES[index].holder);
        places[index] = board.find(SMARTPHONE_BADGES[index].holder)->getPosition();
    }
    missionBadge = addBadge(MISSIONS_BADGE);

    const engine::Node* signButton = board.find(DAILY_SIGN);
    // The sign-in badge gets a holder made here instead of one from the layout. It must be on the
    // board under its tag before addBadge() looks for it, and it lies one step above the button so
    // as to be drawn over it.
    auto holder = engine::Node::create();
    holder->setPosition(signButton->getPosition() + DAILY_SIGN_BADGE_OFFSET);
    board.root->addChild(holder, signButton->getLocalZOrder() + 1, DAILY_SIGN_BADGE);
    dailySignBadge = addBadge(DAILY_SIGN_BADGE);
}

void HomeBadges::updateSmartphone(const WaitingNews& news)
{
    // The pointer moves on only for a count above zero. With counts 0, 3 and 2 the friend badge
    // takes places[0] and the alert badge places[1], while the mail holder is not moved.
    auto nextPlace = places.begin();
    for (int index = 0; index < SMARTPHONE_BADGE_COUNT; ++index) {
        const SmartphoneBadge& kind = SMARTPHONE_BADGES[index];
        const int count = kind.count(news);
        (smartphoneBadges[index]->*kind.setCount)(count);
        if (count > 0)
            board.find(kind.holder)->setPosition(*nextPlace++);
    }
}

void HomeBadges::updateMissions()
{
    const bool isOpen = Schedule::canPlay(MISSION_SCHEDULE_ID);
    // While the schedule is closed the current orders are not asked for, and a default badge
    // supplies both the count and the limited mark.
    const HomeOrderBadge missions = isOpen ? HomeOrderBadge::current() : HomeOrderBadge();
    missionBadge->setAlertCount(missions.count);
    board.show({ MISSIONS, MISSIONS_BADGE }, isOpen);
    board.show({ MISSIONS_MARK }, missions.hasLimitedGroup);
}

void HomeBadges::updateDailySign()
{
    dailySignBadge->setAlertCount(DailySignBonusMgr::getInstance()->getBadgeCount());
}

BadgeNode* HomeBadges::addBadge(int holderTag) const
{
    auto badge = BadgeNode::create(board.token);
    badge->setAlertCount(0);
    return board.find(holderTag)->add(badge);
}

}
