/*
 * Shows a single line across the screen while the player has an active month card with a bonus
 * waiting, and dismisses itself otherwise. The touch handler is there from init, but a touch has
 * an effect only after the show animation has ended and set isReady. The touch then fades the line
 * out, and the end of that fade calls back and removes the layer.
 */
#include "game/screens/home/bonuses/MonthCardLoginBonusLayer.h"

#include "engine/scene/View.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/platform/sound/MenuSound.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

bool MonthCardLoginBonusLayer::init()
{
    registerTouchHandler();
    return true;
}

void MonthCardLoginBonusLayer::show()
{
    UserData* player = UserData::getInstance();
    if (!player->hasBuyMonthCard() || player->getMonthCardCount() < 1)
        return dismiss();

    MenuSound::play(MenuSound::DECIDE01);
    banner = add(LineMessageNode::create(nullptr), ZOrder::TOP);
    banner->setPosition({ visibleSize().width / 2, visibleSize().height / 2 });
    banner->playShowAnimation(tableText("dialog_monthly_card_bonus"), UIUtil::KEEP_LINE_FADE_DURATION, [this, player] {
        // The count is cleared when the line has fully appeared, so a layer that goes away sooner
        // leaves the message for another time.
        player->setMonthCardCount(0);
        isReady = true;
    });
}

void MonthCardLoginBonusLayer::registerTouchHandler()
{
    auto onBegan = [this](const Touch&) {
        // Resetting the flag here keeps a second tap during the fade from dismissing the layer
        // twice.
        if (std::exchange(isReady, false))
            banner->playHideAnimation(0, UIUtil::KEEP_LINE_FADE_DURATION, [this] { dismiss(); });
        return true;
    };
    addListener({ .swallows = true, .onBegan = onBegan });
}

void MonthCardLoginBonusLayer::dismiss()
{
    Ref<Node> keptAlive = this;
    callIfSet(dismissCallback);
    removeFromParent();
}

}
