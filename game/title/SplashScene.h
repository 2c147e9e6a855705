#pragma once

#include "game/app/SceneBase.h"

namespace korvan {

// The first scene: the studio's logo and a notice, one after the other, and then the title. It takes no input.
class SplashScene : public SceneBase {
public:
    static engine::Ref<SplashScene> create() { return engine::create<SplashScene>(); }
    bool init();

    static void goToOpeningScene();

    bool checksMaintenanceOnReturn() const override { return false; }
};

}
