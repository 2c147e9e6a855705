/*
 * Leads a shared result from the counting to the end without a tap: a first clear if there is one,
 * then the gems for assisting, then end().
 */
#include "game/screens/results/player/BattleResultUserLayer.h"

#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"

namespace korvan {

void BattleResultUserLayer::getRequiredAssets(AssetNames& files)
{
    ResultUserPanel::getRequiredAssets(files, Resources::Layout::MultiResult01);
}

bool BattleResultUserLayer::init(const AssetToken& granted, Run finished, int paid)
{
    assistHc = paid;
    return ResultUserPanel::init(granted, std::move(finished), Resources::Layout::MultiResult01);
}

void BattleResultUserLayer::onCounted()
{
    if (isFirstClear())
        playFirstClear([this] { announceAssist(); });
    else
        announceAssist();
}

void BattleResultUserLayer::announceAssist()
{
    // Without such gems there is no message to wait for.
    if (assistHc == 0)
        return end();
    playMessages({ tableText("bike_bike_multi_assist_bonus_hc", assistHc) }, [this] { end(); });
    // The header changes as the message starts, not after it.
    callIfSet(updateHeader, 0, 0, 0, assistHc, 0, 0);
}

}
