/*
 * Announces goods with a sound and a line of text that stays for the long duration. The files of
 * both are collected by addTellingAssets, so a screen that calls tellOfGoods names them among its
 * own beforehand.
 */
#pragma once

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/playEffect.h"
#include "game/ui/UIUtil.h"
#include "game/ui/widgets/LineMessageNode.h"

namespace korvan {

inline void addTellingAssets(AssetNames& files)
{
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, Resources::Sound::Success01);
}

// One line across the screen about what the player has got.
inline void tellOfGoods(
    const AssetToken& token, engine::Node& screen, const std::string& name, int count, std::function<void()> onTold)
{
    playEffect(token, Resources::Sound::Success01);
    LineMessageNode::playEach(token, &screen, nullptr, { tableText("raid_shop_exchange_success", name, count) },
        std::move(onTold), UIUtil::KEEP_LINE_MESSAGE_LONG_DURATION);
}

}
