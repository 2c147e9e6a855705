#pragma once

#include "game/screens/home/hub/board/Board.h"
#include "game/screens/home/hub/contents/WaitingNews.h"

#include <array>

namespace korvan {

class BadgeNode;

// The counts on the smartphone, mission and sign-in buttons.
class HomeBadges {
public:
    explicit HomeBadges(const Board& board);

    // Those of the smartphone close up, so that the first place is never left empty.
    void updateSmartphone(const WaitingNews& news);
    void updateMissions();
    void updateDailySign();

private:
    static constexpr int SMARTPHONE_BADGE_COUNT = 3;

    BadgeNode* addBadge(int holderTag) const;

    const Board& board;
    std::array<BadgeNode*, SMARTPHONE_BADGE_COUNT> smartphoneBadges{};
    std::array<engine::Point, SMARTPHONE_BADGE_COUNT> places;
    BadgeNode* missionBadge = nullptr;
    BadgeNode* dailySignBadge = nullptr;
};

}
