#pragma once

#include "engine/frame/Agenda.h"
#include "game/screens/gacha/loop/GachaEventController.h"

#include <deque>

namespace korvan {

// The events that wait. Each frame it has the controller carry out one of them.
class GachaEventWorker : public std::enable_shared_from_this<GachaEventWorker> {
public:
    explicit GachaEventWorker(GachaState state);

    void add(GachaEvent event) { waiting.push_back(std::move(event)); }
    // Unless the last that waits is the same.
    void addOnce(GachaEvent event);

    GachaEventController& getController() { return controller; }

private:
    void update();

    GachaEventController controller;
    std::deque<GachaEvent> waiting;
    engine::Agenda agenda;
};

}
