#pragma once

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/ui/followRefetches.h"

namespace korvan {

// For a screen that holds what it read of the player's rows. Whenever these have been fetched anew after a lost answer,
// `renew` reads them again. By then its token also grants the files of what has come since it opened.
//
//     renewAfterRefetches(*this, token, [this] { showBikes(); });
template <class Screen, class... Details>
void renewAfterRefetches(
    Screen& screen, const AssetToken& token, std::function<void()> renew, const Details&... details)
{
    followRefetches(screen, [=, &screen] {
        AssetFileUtils::prepareMore(token, filesOf<Screen>(details...), engine::whileAlive(&screen, renew));
    });
}

}
