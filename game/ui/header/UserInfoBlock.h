#pragma once

#include "engine/text/Label.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <optional>

namespace korvan {

// Writes the player's name, level, stamina and money into the header's user-info layout. It remembers what it
// shows and writes only what has changed.
class UserInfoBlock {
public:
    enum Tag {
        STAMINA_BUTTON = 1,
        HC_BUTTON = 2,
        NAME = 3,
        EXP_BAR = 4,
        STAMINA_BAR = 6,
        LEVEL = 8,
        STAMINA_TIME = 10,
        STAMINA = 12,
        HC = 14,
        SC2 = 16,
        HC_AREA = 21,
        SC1 = 23,
        STAMINA_AREA = 24,
        NAME_AREA = 103,
    };

    explicit UserInfoBlock(engine::Ref<LayoutLoaderNode> root = nullptr)
        : root(std::move(root))
    {
    }

    LayoutLoaderNode* getRoot() const { return root; }
    bool isIn(Tag area, engine::Point location) const;

    void updateUserName(const std::string& name);
    void updateLevel(long level);
    // Against the level that was written last.
    void updateExp(long experience);
    void updateHc(long amount);
    void updateSc1(long amount);
    void updateSc2(long amount);
    void updateStaminaLabel(long stamina, long maximum);
    void updateStaminaTimeLabel(long secondsToNextPoint);

private:
    using Shown = std::optional<long>;

    void updateBar(Tag bar, long value, long maximum);

    engine::Ref<LayoutLoaderNode> root;
    std::optional<std::string> lastUserName;
    Shown lastLevel;
    Shown lastExp;
    Shown lastHc;
    Shown lastSc1;
    Shown lastSc2;
    Shown lastSeconds;
};

}
