/*
 * Builds a screen that lists the player's bikes, with their number and the current sort order. A
 * tap makes a bike the current one and goes back, a long press opens its details, and the sort
 * button reorders the list in place. The bikes and the choice are held by BikeGarageManager, not
 * by the scene.
 */
#include "game/screens/garage/bikes/BikeGarageBoxListScene.h"

#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeBoxDetailDialog.h"
#include "game/screens/garage/BikeBoxListViewLayer.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/garageFrame.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { SORT = 8, COUNT = 12, CAPTION = 14, LIST = 17, SORT_LABEL = 26 };
constexpr ScreenFrame FRAME = garageFrame(Resources::Layout::GarageBikeList);
}

void BikeGarageBoxListScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    BikeBoxListViewLayer::getRequiredAssets(files);
}

void BikeGarageBoxListScene::getRequiredContentAssets(AssetNames& files)
{
    // Takes the same list that init() shows, so that the files of each row are asked for.
    BikeBoxListViewLayer::getRequiredContentAssets(files, BikeGarageManager::getInstance()->getBikeBoxList());
}

bool BikeGarageBoxListScene::init(const AssetToken& token)
{
    if (!SceneBase::init(token))
        return false;
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    const auto layout = buildGarageFrame(FRAME, *this, token).layout;
    layout->write(CAPTION, tableText("garage_bike_list.14"));
    layout->write(COUNT, tableText("garage_bike_list.12", garage->getBikeBoxList().size()));
    layout->write(SORT_LABEL, garage->getBikeBoxSortLabel());

    const auto list = BikeBoxListViewLayer::create(token);
    list->setPressedCallback([this, garage](const auto& bike) {
        if (isShowingDialog())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        // Comes before goBack(), so that the choice is in place when the screen behind returns.
        garage->setCurrentBikeBox(bike);
        garage->goBack();
    });
    list->setLongPressedCallback([this](const auto& bike) {
        if (!isShowingDialog())
            BikeBoxDetailDialog::open(bike);
    });
    // Comes before replaceItems(), which works on the scroll view that placeIn() sets.
    list->placeIn(layout->child(LIST));
    list->replaceItems(garage->getBikeBoxList());
    layout->onTap(SORT, [this, garage, list = list.get(), label = layout->child<Label>(SORT_LABEL)] {
        if (isShowingDialog())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        garage->showBikeBoxSortDialog([=](const std::string& name) {
            label->setString(name);
            // The list is read anew, because the items on show are still in the old order.
            list->replaceItems(garage->getBikeBoxList());
        });
    });
    return true;
}

}
