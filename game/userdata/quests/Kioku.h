#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

// The memories that the player has gathered in quests. They open sections, and none is spent by that.
class Kioku : public UserRow<Kioku, UserData::TYPE_KIOKU> {
public:
    using UserRow::UserRow;

    int getCurrentKioku() const { return integer("current_kioku"); }

    bool save() const { return saveAs(UserData::getInstance()->getID()); }
};

}
