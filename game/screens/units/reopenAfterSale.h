#pragma once

#include "game/app/openScreen.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

// Puts a new screen in the place of the one that has sold something, so that all of it shows what is left. When the
// player's purse is full, a line says so first.
template <class Screen>
void reopenAfterSale(Screen& seller, const AssetToken& token, std::function<void(Screen& fresh)> prepare)
{
    auto reopen = engine::whileAlive(&seller, [prepare = std::move(prepare)] {
        openScreen(filesOf<Screen>(), [prepare](const AssetToken& granted) {
            const auto fresh = engine::create<Screen>(granted);
            prepare(*fresh);
            engine::Director::getInstance().replaceScene(fresh);
        });
    });
    std::vector<std::string> news;
    if (UserData::getInstance()->getSC() >= CurrencyUtil::MAX_SC1)
        news.push_back(tableText("common_shizuku_is_over"));
    LineMessageNode::playEach(token, &seller, nullptr, news, reopen, UIUtil::KEEP_LINE_MESSAGE_DURATION);
}

}
