#pragma once

#include "game/userdata/rows/RowChanges.h"

// The row sections that mean more than their rows. Each stores the changes and, only when that worked, passes the news
// on: to the unit stories' queues, the mail counters, or the screens.
namespace korvan::sections {

bool storeUnitBook(const RowChanges& changes);
bool storeQuestBook(const RowChanges& changes);
bool storeArtifactBook(const RowChanges& changes);
bool storeUnitNovelBook(const RowChanges& changes);
bool storeMail(const RowChanges& changes);
bool storeFriends(const RowChanges& changes);

}
