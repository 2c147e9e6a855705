#pragma once

#include "game/screens/decks/editor/ReplaceConfirmDialog.h"

namespace korvan {

class Unit2;

// Asks whether a unit may take a slot: `create`, `setReplaceUnit`, the callbacks, `show`.
class UnitReplaceConfirmDialog : public ReplaceConfirmDialog {
public:
    using Unit = std::shared_ptr<Unit2>;

    static engine::Ref<UnitReplaceConfirmDialog> create(const AssetToken& token)
    {
        return engine::create<UnitReplaceConfirmDialog>(token);
    }

    // `current` is null for an empty slot. The thumbnails can show who has a multi skill, and take turns with the cost.
    void setReplaceUnit(const Unit& current, const Unit& next, bool showsMultiSkillIcon, bool showsCost);

private:
    void setReplaceNode(const Unit& unit, bool showsMultiSkillIcon, bool showsCost);
};

}
