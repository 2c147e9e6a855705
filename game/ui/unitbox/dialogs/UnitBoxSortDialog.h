#pragma once

#include "game/ui/unitbox/dialogs/SortDialogBase.h"

namespace korvan {

class UnitBoxSortable;

// Sorts a list of units that has no filters, and keeps the choice in the settings.
class UnitBoxSortDialog : public SortDialogBase {
public:
    static engine::Ref<UnitBoxSortDialog> create(const AssetToken& token)
    {
        return engine::create<UnitBoxSortDialog>(token);
    }
    UnitBoxSortDialog();
    bool init(const AssetToken& assets);

    // The list, which outlives the dialog. It is set before the dialog is shown.
    void setUnitBoxLayer(UnitBoxSortable* sorted) { list = sorted; }
    // Follows the choice of an order.
    void setCallback(std::function<void(UnitBoxSortType)> onSorted) { callback = std::move(onSorted); }

private:
    void sortBy(UnitBoxSortType type) override;
    void sortOrderChanged(bool inReverse) override;

    UnitBoxSortable* list = nullptr;
    std::function<void(UnitBoxSortType)> callback;
};

}
