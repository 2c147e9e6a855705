#include "game/screens/decks/editor/UnitOrganizationBikeSelectScene.h"

#include "engine/text/Label.h"
#include "game/app/ScreenFrame.h"
#include "game/app/renewAfterRefetches.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/garage/BikeBoxDetailDialog.h"
#include "game/screens/garage/BikeBoxListViewLayer.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/DeckSetBikeConfirmDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/decks/DeckBox.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {
enum Tag { SORT = 8, COUNT = 12, CAPTION = 14, LIST = 17, SORT_LABEL = 26 };
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0020, .layout = Resources::Layout::GarageBikeList };
constexpr int MOST_BIKES = 100;
}

void UnitOrganizationBikeSelectScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    BikeBoxListViewLayer::getRequiredAssets(files);
}

void UnitOrganizationBikeSelectScene::getRequiredContentAssets(AssetNames& files)
{
    BikeBoxListViewLayer::getRequiredContentAssets(files, UserData::getInstance()->getBikeBoxList());
}

bool UnitOrganizationBikeSelectScene::init(const AssetToken& token, const Params& place)
{
    if (!SceneBase::init(token))
        return false;
    params = place;
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    const auto [layout, header] = FRAME.build(*this, token);
    DeckManager::getInstance()->addWayHome(*header, params.isInRoom);
    layout->write(CAPTION, tableText("garage_bike_list.14"));
    layout->write(COUNT,
        tableText("bike_garage_garage_bike_list.12", UserData::getInstance()->getBikeBoxList().size(), MOST_BIKES));
    auto* sortLabel = layout->child<Label>(SORT_LABEL);
    sortLabel->setString(garage->getBikeBoxSortLabel());
    layout->onTap(SORT, [=, this] {
        if (isShowingDialog())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        garage->showBikeBoxSortDialog([=, this](const std::string& label) {
            sortLabel->setString(label);
            showBikes();
        });
    });

    const auto bikes = BikeBoxListViewLayer::create(token);
    list = bikes;
    list->setPressedCallback([this](const Bike& bike) { choose(bike); });
    list->setLongPressedCallback([this](const Bike& bike) {
        if (isShowingDialog())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        BikeBoxDetailDialog::open(bike);
    });
    list->placeIn(layout->child(LIST));
    showBikes();
    contents = { layout };
    fadeContents = { bikes };
    setUpAnimation();
    renewAfterRefetches(*this, token, [this] { showBikes(); });
    return true;
}

// The deck's own bike comes first, however the others are sorted.
void UnitOrganizationBikeSelectScene::showBikes()
{
    auto bikes = UserData::getInstance()->getBikeBoxList();
    BikeGarageManager::getInstance()->sortBikeBoxList(bikes);
    const std::string current = DeckBox::get()->getDeckByIndex(params.deckIndex).getBikeBoxId();
    std::ranges::stable_partition(bikes, [&](const Bike& bike) { return bike->getId() == current; });
    list->setSelectedId(current);
    list->replaceItems(bikes);
}

void UnitOrganizationBikeSelectScene::choose(const Bike& bike)
{
    const Bike current = DeckBox::get()->getDeckByIndex(params.deckIndex).getBikeBox();
    if (isShowingDialog() || (current && current->getId() == bike->getId()))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    DeckSetBikeConfirmDialog::ask(current, bike, whileAlive(this, [this, id = bike->getId()] {
        DeckBox::get()->setBike(params.deckIndex, id);
        DeckManager::getInstance()->closeWithChange();
    }));
}

}
