#pragma once

#include "engine/scene/Director.h"
#include "game/app/SceneBase.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/ScreenMaker.h"

namespace korvan {

// Whether the screen's area exists; a function, so that tables can hold it.
template <auto& maker>
bool canMake()
{
    return static_cast<bool>(maker.create);
}

// Fetches the files of another area's screen, makes it and hands it to `use`: null when it can't be made.
// Nothing happens when `asker` has left the stage meanwhile, so `use` may capture it.
template <class Screen, class... Details>
void prepareScreen(engine::Node* asker, const ScreenMaker<Screen, Details...>& maker,
    std::type_identity_t<std::function<void(engine::Ref<Screen>)>> use, std::type_identity_t<Details>... details)
{
    AssetNames files;
    maker.addAssets(files, details...);
    AssetFileUtils::prepareAssets(files, engine::whileAlive(asker, [=, &maker](AssetToken token) {
        if (asker->isOnStage())
            use(maker.make(token, details...));
    }));
}

// The same for a screen whose class the caller knows.
template <class Screen>
void prepareScreen(engine::Node* asker, std::type_identity_t<std::function<void(engine::Ref<Screen>)>> use)
{
    AssetNames files;
    Screen::getRequiredAssets(files);
    AssetFileUtils::prepareAssets(files, engine::whileAlive(asker, [=](AssetToken token) {
        if (asker->isOnStage())
            use(Screen::create(token));
    }));
}

inline void pushScene(engine::Ref<SceneBase> scene)
{
    if (scene)
        engine::Director::getInstance().pushScene(scene);
}

}
