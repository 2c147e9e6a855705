#include "game/screens/results/player/BikeResultUserLayer.h"

#include "engine/actions/Actions.h"
#include "game/battle/rules/BikeState.h"
#include "game/screens/results/BikeBattleResultLayer.h"

namespace korvan {

engine::Ref<BikeResultUserLayer> BikeResultUserLayer::create(
    const AssetToken& token, std::shared_ptr<BikeQuest> quest, bool isTraining)
{
    const Run run{ std::move(quest), isTraining, BikeState::getInstance()->getTotalPlayTime() };
    return engine::create<BikeResultUserLayer>(token, run, Resources::Layout::BikeResult01);
}

void BikeResultUserLayer::getRequiredAssets(AssetNames& files)
{
    ResultUserPanel::getRequiredAssets(files, Resources::Layout::BikeResult01);
}

void BikeResultUserLayer::onCounted()
{
    waitsForFirstClear = isFirstClear();
    if (!waitsForFirstClear)
        finish();
}

void BikeResultUserLayer::goNext()
{
    if (std::exchange(waitsForFirstClear, false))
        playFirstClear([this] { finish(); });
}

void BikeResultUserLayer::finish()
{
    runAction(engine::actions::after(BikeBattleResultLayer::TAP_TO_NEXT_DELAY, [this] { end(); }));
}

}
