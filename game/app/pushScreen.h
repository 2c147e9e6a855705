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

// Fetches the files of a screen that `show` makes from the token. Nothing comes of it when the player has gone
// elsewhere by then, or has already got in by an earlier tap.
template <class Show>
void fetchFiles(const AssetNames& files, Show show)
{
    AssetFileUtils::prepareAssets(files, [=, caller = engine::weak(engine::runningScene())](const AssetToken& token) {
        if (caller.lock() == engine::runningScene())
            show(token);
    });
}

// The same for a screen that a token is enough for.
template <class Screen, class Show>
void fetchScreen(Show show)
{
    AssetNames files;
    addAllAssets<Screen>(files);
    fetchFiles(files, [=](const AssetToken& token) { show(engine::create<Screen>(token)); });
}

//     pushScreen<UnitBoxScene>();
template <class Screen>
void pushScreen()
{
    fetchScreen<Screen>([](auto screen) { engine::Director::getInstance().pushScene(screen); });
}

}
