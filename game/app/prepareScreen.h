#pragma once

#include "engine/scene/Director.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"

namespace korvan {

// Fetches the files of another area's screen, makes it and hands it to `use`. Nothing happens when `asker` has left the
// stage meanwhile, so `use` may capture it.
template <class Screen, class... Details>
void prepareScreen(engine::Node* asker, std::type_identity_t<std::function<void(engine::Ref<Screen>)>> use,
    const Details&... details)
{
    AssetNames files;
    Screen::getRequiredAssets(files, details...);
    AssetFileUtils::prepareAssets(files, engine::whileAlive(asker, [=](AssetToken token) {
        if (asker->isOnStage())
            use(Screen::create(token, details...));
    }));
}

inline void pushScene(engine::Ref<SceneBase> scene)
{
    if (scene)
        engine::Director::getInstance().pushScene(scene);
}

}
