#pragma once

#include "game/userdata/friends/OtherPlayer.h"

namespace korvan {

// A lender whom the server proposes, and who is no friend.
class Supporter : public OtherPlayer {
public:
    using OtherPlayer::OtherPlayer;
    static std::shared_ptr<Supporter> create(json_t* row) { return std::make_shared<Supporter>(row); }
    // Blank for an id that isn't proposed.
    static std::shared_ptr<Supporter> get(const std::string& id);

    bool save() const;
};

}
