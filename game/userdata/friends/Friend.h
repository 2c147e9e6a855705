#pragma once

#include "game/userdata/friends/FriendRequest.h"

namespace korvan {

enum class FriendStatus { UNAVAILABLE, COOLING_DOWN, AVAILABLE };

// A player whose request was accepted, and who can be taken along on quests.
class Friend : public FriendRequest {
public:
    explicit Friend(json_t* row);
    static std::shared_ptr<Friend> create(json_t* row) { return std::make_shared<Friend>(row); }
    // Null for no id, and blank for one that is no friend's.
    static std::shared_ptr<Friend> get(const std::string& id);

    static std::string convertToString(RentalUnitType type) { return rentalWordOf(type); }

    bool getFavorite() const { return favorite; }
    bool isFavorite() const { return favorite; }
    void setFavorite(bool value) { favorite = value; }

    // A friend helps once an hour; one who hasn't played for a day, once a day.
    FriendStatus isAvailableAsSupporter() const;
    long getDeadLineAsSupporter() const;

    JsonPtr toJson() const override;
    bool save() const;

private:
    bool favorite;
};

}
