/*
 * Binds the general box dialog to the sort and filter types of invasion sections; the constructor
 * supplies the fixed description of the pages itself, so create needs only the token.
 */
#pragma once

#include "game/screens/events/invasions/InvasionSectionMenuControlable.h"
#include "game/ui/unitbox/dialogs/BoxControlDialog.h"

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
