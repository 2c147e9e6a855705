/*
 * Gives reward pictures and stamps one common look; both functions work only on the node they are
 * handed and keep no state.
 */
#include "game/screens/home/signin/rewardLook.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AutoAsset.h"
#include "game/master/bonuses/DailySignBonusMaster.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {
constexpr float LIFTED_STAMP_SCALE = 2.5f;
constexpr float STAMP_EASING = 5;
}

void showRewardPicture(Sprite& sprite, const AssetToken& token, const DailySignBonusMaster& reward)
{
    const std::string name = reward.geticonPath();
    // An empty name ends the check before a path is looked up.
    sprite.setVisible(
        !name.empty() && sprite.initWithFile(autoasset::AutoAsset::getInstance()->getAssetPath(token, name)));
}

void dropStamp(Node& mark, float pause)
{
    mark.setVisible(true);
    mark.setScale(LIFTED_STAMP_SCALE);
    // The pause holds back only the fall: the mark is already visible at 2.5 times its size.
    mark.runAction(sequence({ delay(pause), easeIn(scaleTo(STAMP_SECONDS, 1), STAMP_EASING) }));
}

}
