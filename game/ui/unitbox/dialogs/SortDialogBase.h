#pragma once

#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/unitbox/dialogs/sortPanel.h"
#include "game/userdata/settings/UnitBoxSortType.h"

namespace korvan {

// A window with a button for each order of a list, and the switch that turns the order round. Choosing closes it.
class SortDialogBase : public AbsDialog {
public:
    using Choices = std::vector<SortChoice<UnitBoxSortType>>;

    static void getRequiredAssets(AssetNames& files);

protected:
    SortDialogBase(const Choices& choices)
        : choices(choices)
    {
    }

    bool init(const AssetToken& assets, bool inReverse);
    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

    virtual void sortBy(UnitBoxSortType type) = 0;
    virtual void sortOrderChanged(bool inReverse) = 0;

private:
    const Choices& choices;
    bool startsInReverse = false;
};

}
