/*
 * Shows the player's spare parts in one grid that two tabs share. init builds the layout and the
 * grid, fills them through sort and then listens to the tabs. sort reads the stock again and
 * brings the grid, tab marks and labels in line with isMainTab and the chosen order, so it has to
 * run after either changes. Taps on tabs, parts and the sort button do nothing while a dialog is
 * open.
 */
#include "game/screens/garage/parts/BikeGaragePartsListScene.h"

#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/flow/BikeGarageSortDialog.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/parts/BikePartsDetailDialog.h"
#include "game/screens/garage/parts/PartsGridLayer.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/widgets/showText.h"

namespace korvan {

using namespace engine;

namespace {

// The numbers are the tags of nodes in the layout, so they can change only together with it.
enum Tag {
    SUB_TAB = 4,
    MAIN_TAB = 5,
    LIST = 6,
    SUB_CAPTION = 7,
    SORT = 12,
    NOTE = 14,
    NOTE_FRAME = 16,
    MAIN_CAPTION = 17,
    MAIN_MARK = 19,
    SUB_MARK = 21,
    EMPTY = 22,
    SORT_LABEL = 26,
};
constexpr ScreenFrame FRAME = garageFrame(Resources::Layout::GarageBikePartslist);

}

void BikeGaragePartsListScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    BikePartsDetailDialog::getRequiredAssets(files);
}

void BikeGaragePartsListScene::getRequiredContentAssets(AssetNames& files)
{
    // Gathers the pictures for both tabs at once, since switchTo fetches no files before it shows
    // the other one.
    for (const bool isMain : { true, false })
        PartsGridLayer::getRequiredContentAssets(files, garageLists::listStock(isMain));
}

bool BikeGaragePartsListScene::init(const AssetToken& token)
{
    if (!SceneBase::init(token))
        return false;
    layout = buildEntranceFrame(FRAME, *this, token).layout;
    layout->write(MAIN_CAPTION, tableText("bike_garage_garage_bike_partslist.17"));
    layout->write(SUB_CAPTION, tableText("bike_garage_garage_bike_partslist.7"));
    const std::string note = tableText("bike_garage_garage_bike_partslist.14");
    showTextUnlessEmpty(layout->child<Label>(NOTE), note);
    layout->child(NOTE_FRAME)->setVisible(!note.empty());
    layout->onTap(SORT, [this] { askForOrder(); });
    emptyLabel = layout->child<Label>(EMPTY);

    // The local reference holds the grid until placeIn puts it into the layout. The member is a
    // plain pointer and doesn't keep it alive.
    const auto list = PartsGridLayer::create(token);
    grid = list;
    // Serves short and long presses alike. The false hides the level on the dialog's picture.
    const auto showDetails = [this](const PartsGridLayer::Entry& entry) {
        if (isShowingDialog())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        BikePartsDetailDialog::open(entry.parts, false);
    };
    grid->setPressedCallback(showDetails);
    grid->setLongPressedCallback(showDetails);
    grid->placeIn(layout->child(LIST));
    sort();
    listenToTabs();
    return true;
}

void BikeGaragePartsListScene::listenToTabs()
{
    for (const bool mainParts : { true, false })
        listenForPresses(*layout->child(mainParts ? MAIN_TAB : SUB_TAB),
            {
                .isListening = [this] { return !isShowingDialog(); },
                .onLiftedInside =
                    [=, this] {
                        // A tap on the open tab must not reach switchTo, which would take the
                        // position saved for the hidden list and apply it to this one.
                        if (mainParts != isMainTab)
                            switchTo(mainParts);
                    },
            });
}

void BikeGaragePartsListScene::switchTo(bool mainParts)
{
    MenuSound::play(MenuSound::DECIDE01);
    // Stopped first, so that the position read next is where the list stays.
    grid->getScroll()->stopScrollAction();
    // Read before sort replaces the items, and stored only at the end, because otherTabPosition
    // still holds the place of the list that is about to show. Leaving main parts at -300 for the
    // first time opens sub parts at the top and stores -300; going back scrolls to -300 and stores
    // where the sub parts were. With two tabs, one value is enough.
    const Point left = grid->getScroll()->getScrollLayer()->getPosition();
    isMainTab = mainParts;
    sort();
    if (otherTabPosition)
        grid->getScroll()->scrollToPoint(*otherTabPosition, false);
    else
        grid->getScroll()->scrollToTop();
    otherTabPosition = left;
}

void BikeGaragePartsListScene::sort()
{
    const auto stock = garageLists::listStock(isMainTab);
    // Comes before replaceItems, so that the new entries already find the choice. Counts are shown
    // only while they decide the order.
    grid->setShown(
        PARTS_LIST_SORT.getType() == GarageSort::COUNT ? PartsGridLayer::Shows::Count : PartsGridLayer::Shows::Nothing);
    grid->replaceItems(stock);
    layout->child(MAIN_MARK)->setVisible(isMainTab);
    layout->child(SUB_MARK)->setVisible(!isMainTab);
    layout->write(SORT_LABEL, PARTS_LIST_SORT.getLabel());
    emptyLabel->setString(tableText(
        isMainTab ? "bike_garage_garage_bike_partslist.no_main" : "bike_garage_garage_bike_partslist.no_sub"));
    emptyLabel->setVisible(stock.empty());
}

void BikeGaragePartsListScene::askForOrder()
{
    // The callback needs no value, as sort reads the new choice from PARTS_LIST_SORT itself.
    if (!isShowingDialog())
        BikeGarageSortDialog::open(PARTS_LIST_SORT, [this] { sort(); });
}

}
