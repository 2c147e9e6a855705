// Small things that the screens of a duel share.
#pragma once

#include "game/assets/AssetToken.h"
#include "game/userdata/duels/DeathPartyCurrent.h"

namespace engine {
class Node;
}

namespace korvan {

class Unit2;

// The leader of one side's deck; null when the record doesn't tell.
std::shared_ptr<Unit2> createDuelLeader(const std::shared_ptr<DeathPartyUnits>& deck);

// Whether both players are in the partner's app, so that one can visit the other there.
bool areBothInDavozi(const DeathPartyCurrent& duel);
// Puts the app's mark into its place, or hides the place.
void showDavoziMark(engine::Node* place, const AssetToken& token, bool isVisible);

// Whether a win would exchange all silver, of which each side has so many pieces.
bool wouldExchangeSilver(int ownSilver, int otherSilver);
// The mark of such a chance comes and goes.
void blinkReverseChance(engine::Node& mark);

// The music is quiet while a letter is read.
void lowerMusic();
void restoreMusic();

// The event's page of rules. `onClosed` may be empty.
void showDuelHelp(const AssetToken& token, const std::string& eventId, std::function<void()> onClosed = {});

}
