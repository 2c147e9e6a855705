#pragma once

#include "engine/frame/Agenda.h"
#include "game/platform/Singleton.h"

#include <functional>
#include <memory>

namespace korvan {

// Shows the letter of a received invitation over whatever runs: a moment after it is asked to, and one at a time.
class DeathPartyManager : public Singleton<DeathPartyManager> {
public:
    using Callback = std::function<void()>;

    // The callback follows the letter. While another one is on its way, the request is dropped, and its callback too.
    void showReceiveInvitationCard(Callback onFinished);

private:
    engine::Agenda agenda;
    std::weak_ptr<Callback> underWay; // held by the letter, and so gone with it in whatever way it goes
};

}
