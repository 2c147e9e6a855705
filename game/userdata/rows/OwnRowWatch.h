#pragma once

#include "game/userdata/UserData.h"

namespace korvan {

// Notices that one of the player's own rows has been replaced, without reading it. For screens that follow the player's
// state at every frame.
class OwnRowWatch {
public:
    explicit OwnRowWatch(std::initializer_list<std::string_view> types)
    {
        for (const std::string_view type : types)
            seen.emplace_back(type, nullptr);
    }

    // Since the last call. True at the first.
    bool hasChanged()
    {
        bool isNew = std::exchange(isFresh, false);
        for (auto& [type, row] : seen) {
            JsonPtr current = UserData::getInstance()->findOwnRow(type);
            isNew |= current != row;
            row = std::move(current);
        }
        return isNew;
    }

private:
    std::vector<std::pair<std::string_view, JsonPtr>> seen; // rows are shared, and never changed in place
    bool isFresh = true;
};

}
