#include "game/screens/garage/flow/BikeGarageSortDialog.h"
#include "game/app/openScreen.h"

namespace korvan {

using namespace engine;

namespace {
constexpr SortPanel PANEL{
    .layout = Resources::Layout::Modal04_3, .orderSwitch = 2, .firstButton = 28, .firstCaption = 4, .buttonCount = 12
};
}

void BikeGarageSortDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addSortPanelAssets(files, PANEL);
}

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
    if (!AbsDialog::init(assets))
        return false;
    setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    return true;
}

Ref<Node> BikeGarageSortDialog::setupContent(LayoutLoader*)
{
    auto window =
        createSortPanel(token, PANEL, sort->isReversed(), [this](bool reversed) { sort->setReversed(reversed); });
    offerOrders<int>(*window, PANEL, sort->choices, [this](int type) {
        if (isDismissing)
            return;
        sort->setType(type);
        dismiss();
    });
    return window;
}

}
