#pragma once

#include "game/app/loading/AsyncResourceLoader.h"
#include "game/net/GameServerError.h"

#include <vector>

namespace korvan {

struct TitleMachine;

// The last steps, which lead out of the title: back into a run that was interrupted, to the first lesson, or home.
class HandOver {
public:
    explicit HandOver(TitleMachine& title)
        : title(title)
    {
    }

    // Its states
    void doResumeBikeScene();
    void doUpdateLastSignatureSuccess();
    void doUpdateLastSignatureFailure();
    void doBeforeRunningApp();
    void doCheckTutorial();
    void doStartTutorial();
    void doRunningApp();

private:
    void goHome();

    TitleMachine& title;
    engine::Ref<AsyncResourceLoader> pictureLoader;
    std::vector<GameServerError> lastErrors;
};

}
