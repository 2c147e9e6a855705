/*
 * Adds a clock to the loading screen. init fixes the type and schedules update, which adds up the
 * seconds and weighs them against the progress until it starts the tips, once. Power saving is
 * switched off as the layer enters and on again as it leaves.
 */
#include "game/app/loading/AssetDownloadLayer.h"

#include "engine/input/Input.h"
#include "game/platform/host/SystemControl.h"
#include "game/ui/ZOrder.h"
#include "game/ui/swallowTouches.h"

namespace korvan {

bool AssetDownloadLayer::init(const AssetToken& assetToken)
{
    if (!RichLoadingLayer::init(assetToken))
        return false;
    swallowTouches(this);
    setLocalZOrder(ZOrder::TOP);
    setType(RICH_LOADING_TIPS_AND_PROGRESS);
    scheduleUpdate();
    return true;
}

void AssetDownloadLayer::onEnter()
{
    RichLoadingLayer::onEnter();
    SystemControl::getInstance()->setPowerSavingMode(false);
}

void AssetDownloadLayer::onExit()
{
    RichLoadingLayer::onExit();
    SystemControl::getInstance()->setPowerSavingMode(true);
    engine::Input::getInstance().setEnabled(true);
}

void AssetDownloadLayer::update(float seconds)
{
    if (!token || tipsState == Tips::Activated)
        return;
    elapsed += seconds;
    if (elapsed < UNAVAILABLE_TIME)
        return;

    // At 3 seconds, 40 percent starts the tips at once, while 75 percent defers them. From then on
    // only the time counts: past 5 seconds they start, whatever the progress.
    if (tipsState == Tips::Waiting && getProgress() >= UNAVAILABLE_SKIP_PERCENTAGE) {
        tipsState = Tips::Deferred;
    } else if (tipsState == Tips::Waiting || elapsed > UNAVAILABLE_LIMIT_TIME) {
        tipsState = Tips::Activated;
        activateTips();
    }
}

void AssetDownloadLayer::activateTips()
{
    std::vector<rows::Tips> shown;
    for (const rows::Tips row : rows::Tips::all()) {
        if (row.show_on_download())
            shown.push_back(row);
    }
    setTipsList(shown);
}

}
