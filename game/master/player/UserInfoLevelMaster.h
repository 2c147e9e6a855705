/*
 * Reads the limits of one level out of a JSON row into plain fields when the object is built. From
 * then on the getters, setters and toJson work on the fields alone, so a change stays in this
 * object until someone writes it out.
 */
#pragma once

#include "game/master/row/JsonRow.h"

namespace korvan {

// The limits of a player at one level.
class UserInfoLevelMaster : public NestedJsonRow<UserInfoLevelMaster> {
public:
    using NestedJsonRow::NestedJsonRow;

    const std::string& getLevel() const { return level; }
    int getMaxStamina() const { return maxStamina; }
    int getMaxNumberOfFriends() const { return maxNumberOfFriends; }
    int getMaxCost() const { return maxCost; }
    int getNextExperience() const { return nextExperience; }
    int getMaxDeckBoxSize() const { return maxDeckBoxSize; }

    void setLevel(std::string value) { level = std::move(value); }
    void setMaxStamina(int value) { maxStamina = value; }
    void setMaxNumberOfFriends(int value) { maxNumberOfFriends = value; }
    void setMaxCost(int value) { maxCost = value; }
    void setNextExperience(int value) { nextExperience = value; }
    void setMaxDeckBoxSize(int value) { maxDeckBoxSize = value; }

    std::shared_ptr<json_t> toJson() const;

private:
    // These initialisers run after the base class is built, which they need, as text and integer
    // come from it.
    std::string level = text("level");
    int maxStamina = integer("max_stamina");
    int maxNumberOfFriends = integer("max_number_of_friends");
    int maxCost = integer("max_cost");
    int nextExperience = integer("next_experience");
    int maxDeckBoxSize = integer("max_deck_box_size");
};

}
