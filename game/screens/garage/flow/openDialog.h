#pragma once

#include "engine/scene/Director.h"
#include "game/assets/AssetFileUtils.h"

namespace korvan {

// Fetches a dialog's files, has it made and shows it, unless the player has left the scene by then.
template <class Make>
void openDialog(const AssetNames& files, Make make)
{
    engine::Scene* scene = engine::runningScene();
    AssetFileUtils::prepareAssets(files, engine::whileAlive(scene, [=](const AssetToken& token) {
        if (scene == engine::runningScene())
            make(token)->show();
    }));
}

}
