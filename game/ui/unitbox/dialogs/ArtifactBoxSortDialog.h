#pragma once

#include "game/ui/unitbox/dialogs/SortDialogBase.h"

namespace korvan {

// Asks how to sort a list of artifacts. The opener does it, and keeps the choice.
class ArtifactBoxSortDialog : public SortDialogBase {
public:
    static engine::Ref<ArtifactBoxSortDialog> create(const AssetToken& token, bool inReverse)
    {
        return engine::create<ArtifactBoxSortDialog>(token, inReverse);
    }
    ArtifactBoxSortDialog();
    using SortDialogBase::init;

    void setSortCallback(std::function<void(UnitBoxSortType)> callback) { sortCallback = std::move(callback); }
    // Follows every turn of the switch.
    void setOrderCallback(std::function<void(bool inReverse)> callback) { orderCallback = std::move(callback); }

    // Writes the order onto the opener's sort button.
    static void updateSortLabel(engine::Label* label, UnitBoxSortType type);

private:
    void sortBy(UnitBoxSortType type) override;
    void sortOrderChanged(bool inReverse) override;

    std::function<void(UnitBoxSortType)> sortCallback;
    std::function<void(bool)> orderCallback;
};

}
