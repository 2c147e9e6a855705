#pragma once

#include "game/master/elements/Element.h"

#include <memory>
#include <vector>

namespace korvan {

class QuestMaster;
class QuestSupporter;

// Whoever may come along with a unit of this slot: first the game's own helper, for a quest that the player has lost;
// then the friends; then some of the strangers whom the server has proposed, drawn by lot. Where only friends are left
// and all of them rest, their rest ends, since nobody could ride otherwise.
std::vector<std::shared_ptr<QuestSupporter>> listSupporters(const QuestMaster& quest, RentalUnitType slot);

// False when nobody would come along with a unit of any slot.
bool hasLenders(const QuestMaster& quest);

}
