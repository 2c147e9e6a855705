#pragma once

#include "engine/frame/Agenda.h"
#include "engine/scene/Application.h"

namespace korvan {

// The game as its host sees it: the launch, and the trips to the background and back.
class AppDelegate : public engine::Application {
public:
    void initialize() override;
    bool didFinishLaunching() override;
    void didEnterBackground() override;
    void willEnterForeground() override;

private:
    engine::Agenda agenda;
};

}
