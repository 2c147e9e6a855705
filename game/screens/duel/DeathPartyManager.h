#pragma once

#include "engine/frame/Agenda.h"
#include "game/platform/Singleton.h"
#include "game/userdata/player/OfPlayer.h"

#include <functional>
#include <memory>

namespace korvan {

// Shows the letter of a received invitation over whatever runs: a moment after it is asked to, and one at a time. Of
// one that has run out behind other screens it says so.
class DeathPartyManager : public Singleton<DeathPartyManager> {
public:
    using Callback = std::function<void()>;

    DeathPartyManager();

    // Whether there is a letter to show, or to tell of.
    bool hasLetter() const;

    // The callback follows the letter. While another one is on its way, the request is dropped, and its callback too.
    void showReceiveInvitationCard(Callback onFinished);

private:
    void lookForLetter();
    bool hasMissedLetter() const;
    void showLetter(const std::shared_ptr<Callback>& onFinished);

    engine::Agenda agenda;
    OfPlayer<long> lastLetter; // a letter is known by the time at which it runs out
    OfPlayer<long> lastShown;
    std::weak_ptr<Callback> underWay; // held by the letter, and so gone with it in whatever way it goes
};

}
