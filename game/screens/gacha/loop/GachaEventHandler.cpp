#include "game/screens/gacha/loop/GachaEventHandler.h"

namespace korvan {

GachaEventHandler::GachaEventHandler(GachaState state)
    : controller(std::move(state))
{
    agenda.everyFrame("event", [this](float) { carryOutNext(); });
}

void GachaEventHandler::notifyOnce(GachaEvent event)
{
    if (waiting.empty() || waiting.back() != event)
        notify(std::move(event));
}

void GachaEventHandler::map(engine::Control& control, GachaEvent event)
{
    control.addTapHandler([weak = weak_from_this(), event] {
        if (const auto handler = weak.lock())
            handler->notify(event);
    });
}

void GachaEventHandler::carryOutNext()
{
    if (waiting.empty())
        return;
    const GachaEvents alive = shared_from_this(); // an event may close the screen that holds it
    const GachaEvent event = std::move(waiting.front());
    waiting.pop_front();
    controller.invoke(event);
}

}
