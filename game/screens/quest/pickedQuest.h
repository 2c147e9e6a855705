// The roads from a quest that the player has picked to its confirmation.
#pragma once

#include "game/battle/rules/QuestChoice.h"

namespace engine {
class Node;
}

namespace korvan {

class ModalLayer;

// From a list: to the choice between riding alone and together, to that of a supporter, or straight to the
// confirmation. The list's own checks have passed.
void openPickedQuest(engine::Node& list, const QuestChoice& choice);

// To the list of supporters or, where nobody can be chosen, to the confirmation. The opener may be hidden behind that.
void chooseSupporter(engine::Node& opener, const QuestChoice& choice, bool hidesOpener = false);

// To the special quests, where the practice ride for company is.
void goToMultiplayTutorial();

// What the home button of these screens does first. The world of memories has a way home of its own, and then this is
// true; from everywhere else the header leads home.
bool goHomeFromMemories(ModalLayer& screen);

}
