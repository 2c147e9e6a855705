#pragma once

#include "game/app/unitbox/dialogs/BoxControlDialog.h"
#include "game/screens/events/invasions/InvasionSectionMenuControlable.h"

namespace korvan {

// Sorts and filters the sections of the invasions.
class InvasionSectionMenuControlDialog : public BoxControlDialog<InvasionSectionSortType, InvasionSectionFilterType> {
public:
    static engine::Ref<InvasionSectionMenuControlDialog> create(const AssetToken& token)
    {
        return engine::create<InvasionSectionMenuControlDialog>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    InvasionSectionMenuControlDialog();
};

}
