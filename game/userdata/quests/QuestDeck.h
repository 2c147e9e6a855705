#pragma once

#include "game/userdata/decks/RecordedParty.h"

namespace korvan {

class BikeBox;

// A deck with which some player has cleared a quest.
class QuestDeck : public RecordedParty {
public:
    explicit QuestDeck(json_t* deck = nullptr);
    // Null for no object.
    static std::shared_ptr<QuestDeck> create(json_t* deck)
    {
        return deck ? std::make_shared<QuestDeck>(deck) : nullptr;
    }

    int getDifficulty() const { return fields.integer("difficulty"); }
    int getRank() const { return fields.integer("rank"); }
    std::string getUserId() const { return fields.text("user_id"); }
    std::string getName() const { return fields.text("name"); }
    int getClearTime() const { return fields.integer("clear_time"); }
    const std::shared_ptr<BikeBox>& getBikeBox() const { return bike; } // may be null
    void setBikeBox(std::shared_ptr<BikeBox> value) { bike = std::move(value); }

    // The decks of one shared run have the same token. None of these is written by `toJson`.
    bool getIsMulti() const { return getPlayerNumber() > 0; }
    int getPlayerNumber() const { return fields.integer("player_number"); }
    int getTotalDamage() const { return fields.integer("total_damage"); }
    std::string getMultiToken() const { return fields.text("multi_token"); }
    int getDamageRank() const { return damageRank; }
    void setDamageRank(int value) { damageRank = value; }

    JsonPtr toJson() const;

private:
    JsonFields fields;
    std::shared_ptr<BikeBox> bike;
    int damageRank = 0;
};

}
