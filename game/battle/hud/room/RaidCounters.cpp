/*
 * Shows the raid's nodes in the centre panel, moves them towards the left edge of the screen, and
 * then writes the counters from the battle state at each update.
 */
#include "game/battle/hud/room/RaidCounters.h"

#include "game/base/saturatingInt.h"
#include "game/battle/hud/panel/CentrePanelTags.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/ui/ScreenResolution.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { TIME_LIMIT = 243, SCORE = 249, PLAYER_COUNT = 255 };
}

RaidCounters::RaidCounters(LayoutLoaderNode& root)
    : timeLimit(root.child<Label>(TIME_LIMIT))
    , score(root.child<Label>(SCORE))
    , playerCount(root.child<Label>(PLAYER_COUNT))
{
    // The shift is added to the nodes' current positions, so a second RaidCounters on the same
    // layout would move them again.
    const float toLeftEdge = static_cast<float>(ScreenResolution::getSuperWideScreenMarginLeft())
        - ScreenResolution::getOffsetXForSuperWideScreen();
    for (int tag : centre::RAID_NODES) {
        Node* node = root.child(tag);
        node->setVisible(true);
        node->setPositionX(node->getPositionX() + toLeftEdge);
    }
    update();
}

void RaidCounters::update()
{
    const BikeState& state = *BikeState::getInstance();
    score.set(state.getRaidScore());
    const auto& boss = state.getQuest()->getRaidEnemyMaster();
    // Without a raid boss there is no limit to show: the score is already set, and the other two
    // labels keep their text.
    if (!boss)
        return;

    // The time left stops at 0: with a limit of 180 seconds, 55 played give 02:05, and 200 played
    // give 00:00.
    const int seconds = std::max(boss->getBattleTimeLimit() - saturatingInt(state.getTotalPlayRaidLimitTime()), 0);
    timeLimit->setString(fmt::format("{:02}:{:02}", seconds / 60, seconds % 60));
    if (const PhotonManager& room = *PhotonManager::getInstance(); room.isInRoom())
        playerCount->setString(fmt::format("{}/{}", room.getCurrentRoomMemberCount(), boss->getBattleMemberLimit()));
}

}
