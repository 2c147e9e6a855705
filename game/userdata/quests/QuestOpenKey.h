#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The player's keys, each of which opens a locked quest for an hour.
class QuestOpenKey : public UserRow<QuestOpenKey, UserData::TYPE_QUEST_OPEN_KEY> {
public:
    using UserRow::UserRow;

    int getCount() const { return integer("count"); }

    bool save() const { return saveAs(UserData::getInstance()->getID()); }
};

}
