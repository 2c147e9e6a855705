/*
 * Leads from the end of a draw to the screen that follows. gotoNextScene() first shows the extra
 * reward, if there is one, and then chooses among the scratch scene, the ring shop and the gacha
 * page, in that order. The token must be set beforehand, as the sound and the message use it.
 */
#include "game/screens/gacha/GachaNextSceneParameters.h"

#include "game/app/SceneBase.h"
#include "game/assets/assetPath.h"
#include "game/master/gacha/GachaReward.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/gacha/GachaScratchScene.h"
#include "game/screens/gacha/RingShopScene.h"
#include "game/screens/gacha/returnToGacha.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/LineMessageNode.h"

namespace korvan {

using namespace engine;

void GachaNextSceneParameters::getRequiredAssets(AssetNames& files)
{
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, Resources::Sound::Success01);
}

void GachaNextSceneParameters::gotoNextScene() const
{
    // The callback holds a copy, so it does not depend on these parameters still existing when the
    // message ends.
    showExtraRewardInfo([next = *this] { next.leavePresentation(); });
}

void GachaNextSceneParameters::showExtraRewardInfo(std::function<void()> onShown) const
{
    // An empty or unknown id skips the message, but onShown still runs.
    const auto reward = extraRewardId.empty() ? nullptr : GachaReward::get(extraRewardId);
    if (!reward)
        return onShown();
    playEffect(token, Resources::Sound::Success01);
    LineMessageNode::playEach(token, runningScene(), nullptr, { reward->getDesctiption() }, std::move(onShown),
        2 * UIUtil::KEEP_LINE_MESSAGE_DURATION);
}

void GachaNextSceneParameters::leavePresentation() const
{
    const GachaPlace place{ gachaMasterId, totalGachaInfoNum };
    if (GachaScratchScene::canReplaceToScratchScene(gachaMasterId, scratchMasterId, uiType))
        GachaScratchScene::replaceRunningScene(scratchMasterId, place);
    else if (!ringShopId.empty())
        RingShopScene::returnTo(ringShopId, gachaMasterId);
    else
        returnToGacha(place);
}

}
