#pragma once

#include "engine/scene/Director.h"
#include "game/assets/AssetFileUtils.h"

namespace korvan {

template <class Screen>
void addAllAssets(AssetNames& files)
{
    Screen::getRequiredAssets(files);
    Screen::getRequiredContentAssets(files);
}

// Fetches a screen's files, makes it and hands it to `show`. Nothing comes of it when the player has gone elsewhere by
// then, or has already got in by an earlier tap.
template <class Screen, class Show>
void fetchScreen(Show show)
{
    AssetNames files;
    addAllAssets<Screen>(files);
    AssetFileUtils::prepareAssets(files, [=, caller = engine::weak(engine::runningScene())](const AssetToken& token) {
        if (caller.lock() == engine::runningScene())
            show(engine::create<Screen>(token));
    });
}

//     pushScreen<UnitBoxScene>();
template <class Screen>
void pushScreen()
{
    fetchScreen<Screen>([](auto screen) { engine::Director::getInstance().pushScene(screen); });
}

}
