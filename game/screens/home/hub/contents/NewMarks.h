#pragma once

namespace korvan {

// Whether a gacha is on offer that the player hasn't seen in the menu.
bool hasUnseenGacha();

// Whether a special section with something to offer is unread. Forgets the marks of those that have nothing left.
bool updateSpecialQuestNew();

}
