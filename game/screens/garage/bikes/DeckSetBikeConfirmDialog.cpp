/*
 * Asks whether to put a bike into the deck, either into an empty place or instead of another bike.
 * Whether current is null decides this throughout: it picks the layout, the texts, the close
 * button's place and the number of panels. ask() fetches the files, then creates the dialog and
 * ties onYes to its yes button.
 */
#include "game/screens/garage/DeckSetBikeConfirmDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/placeBike.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

namespace {
enum WindowTag { TITLE = 1, BODY_OF_ONE = 3, CURRENT = 4, NEXT = 5, BODY_OF_TWO = 6 };
// These numbers overlap with WindowTag, so look them up only in a panel: 5 is NEXT in the window
// but SUB_PARTS_2 here.
enum PanelTag { BIKE = 1, NAME = 2, MAIN_PARTS = 4, SUB_PARTS_2 = 5, SUB_PARTS_1 = 6 };
constexpr float BIKE_SCALE = 0.9f;
constexpr float BIKE_Y = 10;
constexpr Point CLOSE_OF_ONE{ 850, 568 };
constexpr Point CLOSE_OF_TWO{ 970, 568 };
}

void DeckSetBikeConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    // Both window layouts are named, since this static method can't know whether there is a
    // current bike.
    addAssets(files, Resources::Layout::Modal05, Resources::Layout::Modal06, Resources::Layout::BikeInfoSmall);
}

void DeckSetBikeConfirmDialog::ask(const Bike& current, const Bike& next, Callback onYes)
{
    auto files = filesOf<DeckSetBikeConfirmDialog>();
    for (const Bike& bike : { current, next }) {
        // Only current may be null. A next bike must be given, as setupContent() draws its panel
        // in either case.
        if (bike)
            addBikeAssets(files, *bike);
    }
    // Captures by value, because the files may arrive after ask() has returned.
    openScreen(files, [=](const AssetToken& token) {
        const auto dialog = engine::create<DeckSetBikeConfirmDialog>(token, current, next);
        dialog->setYesCallback(dialog->dismissAfter(onYes));
        return dialog;
    });
}

bool DeckSetBikeConfirmDialog::init(const AssetToken& assets, const Bike& currentBike, const Bike& nextBike)
{
    current = currentBike;
    next = nextBike;
    if (!AbsDialog::init(assets, DIALOG_TYPE_YES_NO))
        return false;
    setCloseButtonPosition(current ? CLOSE_OF_TWO : CLOSE_OF_ONE);
    return true;
}

Ref<Node> DeckSetBikeConfirmDialog::setupContent(LayoutLoader*)
{
    const auto layout = loadLayout(token, current ? Resources::Layout::Modal06 : Resources::Layout::Modal05);
    if (current) {
        layout->write(BODY_OF_TWO, tableText("unit_bike_replace_body"));
        layout->child(CURRENT)->addChild(createPanel(*current));
    } else {
        layout->write(TITLE, tableText("unit_bike_set_confirm_title"));
        layout->write(BODY_OF_ONE, tableText("unit_bike_set_confirm_body"));
    }
    layout->child(NEXT)->addChild(createPanel(*next));
    return layout;
}

// The boy rides it alone.
Ref<Node> DeckSetBikeConfirmDialog::createPanel(const BikeBox& bike) const
{
    const auto panel = loadLayout(token, Resources::Layout::BikeInfoSmall);
    panel->write(NAME, bike.getName());
    if (auto* picture = placeBike(*panel->child(BIKE), token, bike.getBikeSkinMaster())) {
        picture->setDoUpdate(false);
        // These settings must come after placeBike(), which makes its own. Here the second
        // argument is false as well as the third, and the bike sits 10 above the holder's bottom
        // edge instead of on it.
        picture->setQavVisiblity(true, false, false, true);
        picture->setScale(BIKE_SCALE);
        picture->setPositionY(BIKE_Y);
    }
    placeParts(*panel, token, bike, { MAIN_PARTS, SUB_PARTS_1, SUB_PARTS_2 });
    return panel;
}

}
