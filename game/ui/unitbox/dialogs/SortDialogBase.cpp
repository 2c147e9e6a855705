/*
 * Builds a window of sort buttons and a reverse switch, and passes what is tapped to the derived
 * class through sortBy and sortOrderChanged.
 */
#include "game/ui/unitbox/dialogs/SortDialogBase.h"
#include "game/ui/layout/setOptionalVisible.h"

namespace korvan {

using namespace engine;

namespace {

constexpr SortPanel PANEL{
    .layout = Resources::Layout::Modal04_3,
    .orderSwitch = 2,
    .firstButton = 28,
    .firstCaption = 4,
    .buttonCount = 12,
};

// Older lists marked the present order with these.
constexpr int FIRST_MARK = 40;
constexpr int LAST_MARK = 70;

}

void SortDialogBase::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addSortPanelAssets(files, PANEL);
}

bool SortDialogBase::init(const AssetToken& assets, bool inReverse)
{
    // Kept before the base's init, because setupContent needs it for the switch's first state.
    startsInReverse = inReverse;
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> SortDialogBase::setupContent(LayoutLoader*)
{
    auto window =
        createSortPanel(token, PANEL, startsInReverse, [this](bool inReverse) { sortOrderChanged(inReverse); });
    offerOrders<UnitBoxSortType>(*window, PANEL, choices, [this](UnitBoxSortType type) {
        // A second tap while the window is closing must not sort again.
        if (isDismissing)
            return;
        sortBy(type);
        dismiss();
    });
    // Goes through the even tags 40, 42 and so on to 70, sixteen in all.
    for (int mark = FIRST_MARK; mark <= LAST_MARK; mark += 2)
        setOptionalVisible(*window, { mark }, false);
    return window;
}

}
