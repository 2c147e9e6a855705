/*
 * Copies an account's limits from its master row into fields that can be changed, and keeps the
 * table of levels beside them as JSON. getByLevel makes a UserInfoLevelMaster from that table on
 * request. The setters of that level change only its own fields, not the table.
 */
#pragma once

#include "game/master/player/UserInfoLevelMaster.h"
#include "game/master/row/JsonRow.h"

namespace korvan {

// The limits of an account, and those that grow with the player's level. An unknown id gives a row without levels.
class UserInfoMaster : public JsonRow<UserInfoMaster, MasterTypes::TYPE_USER_INFO_MASTER> {
public:
    using JsonRow::JsonRow;

    const std::string& getId() const { return id; }
    int getBaseUnitBoxSize() const { return baseUnitBoxSize; }
    int getMaxLevel() const { return maxLevel; }
    int getMaxDeckBoxSize() const { return maxDeckBoxSize; }
    int getMaxUnitBoxSize() const { return maxUnitBoxSize; }
    int getMaxFriendBoxSize() const { return maxFriendBoxSize; }
    int getMaxSupporterSize() const { return maxSupporterSize; }
    // Borrowed: the caller mustn't release it, and it is valid only while something holds the
    // table, which setLevelTable may end. Null without a table.
    json_t* getLevelTable() const { return levelTable.get(); }

    void setId(std::string value) { id = std::move(value); }
    void setBaseUnitBoxSize(int value) { baseUnitBoxSize = value; }
    // Doesn't cut or extend the level table, and getByLevel doesn't check this limit: with 50
    // here, a row "51" is still found.
    void setMaxLevel(int value) { maxLevel = value; }
    void setMaxDeckBoxSize(int value) { maxDeckBoxSize = value; }
    void setMaxUnitBoxSize(int value) { maxUnitBoxSize = value; }
    void setMaxFriendBoxSize(int value) { maxFriendBoxSize = value; }
    void setMaxSupporterSize(int value) { maxSupporterSize = value; }

    // Takes over the caller's reference.
    void setLevelTable(json_t* table);

    // Null for a level that the table lacks.
    std::shared_ptr<UserInfoLevelMaster> getByLevel(int level) const;

    std::shared_ptr<json_t> toJson() const;

private:
    std::string id = text("id");
    int baseUnitBoxSize = integer("base_unit_box_size");
    int maxLevel = integer("max_level");
    int maxDeckBoxSize = integer("max_deck_box_size");
    int maxUnitBoxSize = integer("max_unit_box_size");
    int maxFriendBoxSize = integer("max_friend_box_size");
    int maxSupporterSize = integer("max_supporter_size");
    std::shared_ptr<json_t> levelTable = JsonFields(value("level_table")).getSource();
};

}
