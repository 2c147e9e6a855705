/*
 * Shows the sort orders of one GarageSort and saves the player's choice through it. open() ties
 * onSorted to the dialog's dismissal, so the caller sorts after the window has closed, even if
 * only the direction was changed or nothing at all.
 */
#include "game/screens/garage/flow/BikeGarageSortDialog.h"
#include "game/app/openScreen.h"
#include "game/ui/layout/setOptionalVisible.h"

namespace korvan {

using namespace engine;

namespace {
constexpr SortPanel PANEL{
    .layout = Resources::Layout::Modal04_3, .orderSwitch = 2, .firstButton = 28, .firstCaption = 4, .buttonCount = 12
};
// Beside the buttons, in a layout that has any: these orders have no use for them.
constexpr int FIRST_MARK = 40;
constexpr int LAST_MARK = 70;
}

void BikeGarageSortDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addSortPanelAssets(files, PANEL);
}

// The lambda and the dialog refer to sort without copying it, so it must outlive both, as the
// constants in GarageSort.cpp do.
void BikeGarageSortDialog::open(const GarageSort& sort, std::function<void()> onSorted)
{
    openScreen(filesOf<BikeGarageSortDialog>(),
        [&sort, onSorted = whileAlive(runningScene(), std::move(onSorted))](const AssetToken& token) {
            const auto dialog = create(token, sort);
            dialog->setDismissedCallback(onSorted);
            return dialog;
        });
}

bool BikeGarageSortDialog::init(const AssetToken& assets, const GarageSort& sorted)
{
    sort = &sorted;
    return AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY);
}

Ref<Node> BikeGarageSortDialog::setupContent(LayoutLoader*)
{
    auto window =
        createSortPanel(token, PANEL, sort->isReversed(), [this](bool reversed) { sort->setReversed(reversed); });
    offerOrders<int>(*window, PANEL, sort->choices, [this](int type) {
        // A second tap during the closing must not change the order again.
        if (isDismissing)
            return;
        sort->setType(type);
        dismiss();
    });
    // Runs over the even tags 40, 42 and so on up to 70.
    for (int mark = FIRST_MARK; mark <= LAST_MARK; mark += 2)
        setOptionalVisible(*window, { mark }, false);
    return window;
}

}
