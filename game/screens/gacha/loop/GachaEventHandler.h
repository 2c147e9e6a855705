#pragma once

#include "engine/controls/Control.h"
#include "game/screens/gacha/loop/GachaEventWorker.h"

namespace korvan {

// The one way in which the gacha screens change. Their controls and nodes never touch one another: they send events
// here, each frame carries one of them out, and then every node shows the new state. It ends with the last holder.
class GachaEventHandler : public std::enable_shared_from_this<GachaEventHandler> {
public:
    static std::shared_ptr<GachaEventHandler> create(GachaState state)
    {
        return std::make_shared<GachaEventHandler>(std::move(state));
    }
    explicit GachaEventHandler(GachaState state)
        : worker(std::make_shared<GachaEventWorker>(std::move(state)))
    {
    }

    void notify(GachaEvent event) { worker->add(std::move(event)); }
    // Unless the last that waits is the same.
    void notifyOnce(GachaEvent event) { worker->addOnce(std::move(event)); }

    // A tap on the control sends the event.
    void map(engine::Control& control, GachaEvent event);

    // The node must live as long as this.
    void addRenderableNode(GachaRenderableNode* node) { worker->getController().addRenderableNode(node); }
    const GachaStatePtr& getState() const { return worker->getController().getState(); }

private:
    std::shared_ptr<GachaEventWorker> worker;
};

using GachaEvents = std::shared_ptr<GachaEventHandler>;

}
