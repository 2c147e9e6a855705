#pragma once

namespace korvan {

class DeckChoice;
struct PendingQuest;

// What the start button asks before anything begins. Whatever says no tells the player why.
bool checkStart(PendingQuest& pending, const DeckChoice& decks);

}
