/*
 * Queues events and hands the oldest to the controller, one a frame.
 */
#include "game/screens/gacha/loop/GachaEventWorker.h"

namespace korvan {

GachaEventWorker::GachaEventWorker(GachaState state)
    : controller(std::move(state))
{
    agenda.everyFrame("event", [this](float) { update(); });
}

void GachaEventWorker::addOnce(GachaEvent event)
{
    // Only the last is compared: A, A becomes one event, while A, B, A stays three.
    if (waiting.empty() || waiting.back() != event)
        add(std::move(event));
}

void GachaEventWorker::update()
{
    if (waiting.empty())
        return;
    const auto alive = shared_from_this(); // an event may close the screen that holds it
    // Taken out before the call, as nodes may add events during it.
    const GachaEvent event = std::move(waiting.front());
    waiting.pop_front();
    controller.invoke(event);
}

}
