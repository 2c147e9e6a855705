/*
 * Runs the solo panel's last steps. When the counting is over, a usual clear ends by itself after
 * a short delay, while a first clear waits until goNext() is called, and ends after its
 * announcement.
 */
#include "game/screens/results/player/BikeResultUserLayer.h"

#include "engine/actions/Actions.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/net/identity/RegisterUser.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sdk/SdkJniHelper.h"
#include "game/screens/results/BikeBattleResultLayer.h"

namespace korvan {

engine::Ref<BikeResultUserLayer> BikeResultUserLayer::create(
    const AssetToken& token, std::shared_ptr<BikeQuest> quest, bool isTraining)
{
    if (quest->getFirstClearHc() > 0)
        TDCCVirtualCurrency::onReward(1, "初次通关");
    // This moves the quest away, so its first-clear gems have to be read before.
    const Run run{ std::move(quest), isTraining, BikeState::getInstance()->getTotalPlayTime() };
    return engine::create<BikeResultUserLayer>(token, run, Resources::Layout::BikeResult01);
}

void BikeResultUserLayer::getRequiredAssets(AssetNames& files)
{
    ResultUserPanel::getRequiredAssets(files, Resources::Layout::BikeResult01);
}

// Some stores want to hear of it.
void BikeResultUserLayer::onRankUp()
{
    const std::string store = RegisterUser::getInstance()->getChannelId();
    if (store != "qihoo" && store != "uc")
        return;
    RoleParams role;
    RegisterUser::getInstance()->GetRoleParams(&role);
    // Set after GetRoleParams(), which is given the whole struct to fill.
    role.submitState = RoleParams::LEVELLED_UP;
    SdkJniHelper::getInstance()->submitRoleData(role);
}

void BikeResultUserLayer::onCounted()
{
    waitsForFirstClear = isFirstClear();
    if (!waitsForFirstClear)
        finish();
}

void BikeResultUserLayer::goNext()
{
    // The flag is cleared before the announcement starts, so a second tap can't play it again. A
    // tap before the counting is over finds it false and does nothing.
    if (std::exchange(waitsForFirstClear, false))
        playFirstClear([this] { finish(); });
}

void BikeResultUserLayer::finish()
{
    runAction(engine::actions::after(BikeBattleResultLayer::TAP_TO_NEXT_DELAY, [this] { end(); }));
}

}
