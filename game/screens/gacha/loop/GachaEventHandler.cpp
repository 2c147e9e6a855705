/*
 * Turns taps on a control into queued events, through a weak pointer that doesn't keep the loop
 * alive.
 */
#include "game/screens/gacha/loop/GachaEventHandler.h"

namespace korvan {

void GachaEventHandler::map(engine::Control& control, GachaEvent event)
{
    control.addTapHandler([weak = weak_from_this(), event] {
        if (const auto handler = weak.lock())
            handler->notify(event);
    });
}

}
