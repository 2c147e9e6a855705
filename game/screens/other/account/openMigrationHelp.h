#pragma once

#include "game/app/web/WebViewLayer.h"
#include "game/platform/sound/MenuSound.h"

namespace korvan {

// The page that explains how to move to another device.
inline void openMigrationHelp(const AssetToken& token)
{
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPage(token, WebViewLayer::MIGRATION);
}

}
