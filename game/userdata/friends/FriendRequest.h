#pragma once

#include "game/userdata/friends/Davozi.h"
#include "game/userdata/friends/OtherPlayer.h"

namespace korvan {

// A player who has asked to be a friend, or whom a search has found.
class FriendRequest : public OtherPlayer {
public:
    explicit FriendRequest(json_t* row);
    static std::shared_ptr<FriendRequest> create(json_t* row) { return std::make_shared<FriendRequest>(row); }

    const std::shared_ptr<Davozi>& getDavozi() const { return davozi; } // never null
    long getCreatedAt() const { return createdAt; }
    void setCreatedAt(long value) { createdAt = value; }

    JsonPtr toJson() const override;

private:
    std::shared_ptr<Davozi> davozi;
    long createdAt;
};

}
