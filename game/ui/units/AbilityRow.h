#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <array>

namespace korvan {

class AbilityIconNode;
class AbilityInfoNode;
class Unit2;

// The abilities of a unit on a page about it, each with its icon and level. The one under the finger tells what it
// does.
class AbilityRow {
public:
    static constexpr int MOST_SHOWN = 8;

    // The holders in the page's layout.
    struct Tags {
        std::array<int, MOST_SHOWN> icons;
        std::array<int, MOST_SHOWN> levels;
        int info;
    };

    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const std::shared_ptr<Unit2>& unit);

    // Once, for a page that outlives the row. `isOther`: another player's unit.
    void build(LayoutLoaderNode& layout, const Tags& holders, const AssetToken& granted,
        const std::shared_ptr<Unit2>& shown, bool isOther = false);

    bool isEmpty() const { return icons.empty(); }
    bool isAt(engine::Point location) const { return findAt(location) != NONE; }
    // Explains the ability at that point. False when none is there, or the one that is explained already.
    bool select(engine::Point location);
    void hideInfo();
    // Null until an ability is asked about.
    AbilityInfoNode* getInfoNode() const { return info; }

private:
    static constexpr int NONE = -1;

    int findAt(engine::Point location) const;
    void explain(const AbilityIconNode& icon);

    LayoutLoaderNode* page = nullptr;
    Tags tags{};
    AssetToken token;
    std::shared_ptr<Unit2> unit;
    std::vector<AbilityIconNode*> icons;
    AbilityInfoNode* info = nullptr;
    int selected = NONE;
    bool isOthersUnit = false;
};

}
