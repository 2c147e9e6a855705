#pragma once

#include "game/userdata/rows/UserRow.h"

namespace korvan {

class Unit2;

// Another player, who has taken one of the player's units along on a quest.
class SupportedUser : public UserRow<SupportedUser, UserData::TYPE_SUPPORTED_USER> {
public:
    explicit SupportedUser(json_t* row);

    std::string getID() const { return text("id"); }
    std::string getName() const { return text("name"); }
    int getLevel() const { return integer("level"); }
    long getLastAccessedAt() const { return time("last_accessed_at"); }
    bool getFriend() const { return flag("friend"); }
    void setFriend(bool value) { put("friend", value); }
    // Null when the row has none.
    const std::shared_ptr<Unit2>& getLeaderUnit() const { return leaderUnit; }

    bool save() const { return saveAs(getID()); }

private:
    std::shared_ptr<Unit2> leaderUnit;
};

}
