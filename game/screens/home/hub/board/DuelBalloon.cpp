/*
 * Hangs a balloon on the board's duel holder and switches it between a result text and a
 * countdown. The constructor attaches it and runs update(), which reads the current duel afresh,
 * so the countdown moves only as often as update() is called.
 */
#include "game/screens/home/hub/board/DuelBalloon.h"

#include "engine/text/Label.h"
#include "game/base/StringResource.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace korvan {

using namespace homeTags;

namespace {
constexpr int LABEL = 10;
}

DuelBalloon::DuelBalloon(const Board& board)
    : board(board)
    , balloon(loadLayout(board.token, Resources::Layout::HomeBalloonDeath))
{
    board.find(DUEL_HOLDER)->addChild(balloon);
    update();
}

void DuelBalloon::update() const
{
    const auto duel = UserData::getInstance()->getDeathPartyCurrent();
    const bool hasResult = duel && duel->isVisibleResultBadge();
    // A waiting result wins over the countdown, so the two flags are never both true. Without a
    // duel both are false, and the hidden label simply keeps its last text.
    const bool isRunning = duel && !hasResult && duel->isVisibleTimeAtHome();
    balloon->setVisible(hasResult || isRunning);
    board.show({ DUEL_DECORATION }, isRunning);
    board.show({ SPECIAL_DECORATION }, !isRunning);

    auto* label = balloon->child<engine::Label>(LABEL);
    if (hasResult)
        label->setString(tableText("death_Death_Party_Result_Home"));
    else if (isRunning)
        label->setString(UIUtil::delimitColonTime(duel->getMatchingTimeout() - Time::now()));
}

}
