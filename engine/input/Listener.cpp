/*
 * Decides whether a listener may be asked, from its own switches and its node's state.
 */
#include "engine/input/Listener.h"

#include "engine/scene/Node.h"

namespace engine {

Listener::Listener(InputHandlers handlers)
    : handlers(std::move(handlers))
{
}

void Listener::setEnabled(bool enable)
{
    enabled = enable;
    if (!enable)
        ++interruptions;
}

void Listener::remove()
{
    removed = true;
    // Detached before the node is told, so a second call does nothing more.
    if (node)
        std::exchange(node, nullptr)->forgetListener(this);
}

bool Listener::isListening() const
{
    return enabled && !removed && (!node || (node->isOnStage() && !node->areListenersPaused()));
}

}
