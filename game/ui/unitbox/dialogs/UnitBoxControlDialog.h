/*
 * Binds BoxControlDialog to the sort and filter types of owned units. After create, setScrollView
 * has to come before show, since it builds the pages.
 */
#pragma once

#include "game/ui/unitbox/UnitBoxControlable.h"
#include "game/ui/unitbox/dialogs/BoxControlDialog.h"

namespace korvan {

// Sorts and filters a list of owned units.
class UnitBoxControlDialog : public BoxControlDialog<UnitBoxSortType, UnitBoxFilterType> {
public:
    static engine::Ref<UnitBoxControlDialog> create(const AssetToken& token)
    {
        return engine::create<UnitBoxControlDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    UnitBoxControlDialog();
};

}
