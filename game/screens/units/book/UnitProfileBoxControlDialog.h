/*
 * Declares the profile book's form of the shared control dialog, which differs from its base in
 * the setup that the constructor passes on and in the filter page.
 */
#pragma once

#include "game/screens/units/book/UnitProfileBoxControlable.h"
#include "game/ui/unitbox/dialogs/BoxControlDialog.h"

namespace korvan {

// Sorts and filters the profile book.
class UnitProfileBoxControlDialog : public BoxControlDialog<UnitProfileBoxSortType, UnitProfileBoxFilterType> {
public:
    static engine::Ref<UnitProfileBoxControlDialog> create(const AssetToken& token)
    {
        return engine::create<UnitProfileBoxControlDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    UnitProfileBoxControlDialog();

private:
    // Extends the base's page instead of replacing it.
    engine::Ref<LayoutLoaderNode> createFilterPage() override;
};

}
