/*
 * Lets the player preview skins and give one to the current bike. A tap in the grid runs show(),
 * which fills the preview and sets selectedSkin, and the decide button runs decide(), which passes
 * that skin to BikeGarageManager as a request. After a request it isn't decide() that leaves the
 * screen but the callback that init() gives to the manager.
 */
#include "game/screens/garage/bikes/BikeGarageSkinSelectScene.h"

#include "game/base/StringResource.h"
#include "game/base/sortedByNumber.h"
#include "game/battle/hud/BikeDisplayNode.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/bikes/BikeSkinGridViewLayer.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/placeBike.h"
#include "game/ui/followRefetches.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/bikes/BikeSkinBook.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { CAPTION = 1, DESCRIPTION = 5, NAME = 7, BIKE = 10, LIST = 11, DECIDE = 18, DECIDE_CAPTION = 38 };
constexpr ScreenFrame FRAME = garageFrame(Resources::Layout::GarageBikeSkinchangeSelect);

std::vector<std::shared_ptr<BikeSkinMaster>> listSkins()
{
    std::vector<std::shared_ptr<BikeSkinMaster>> skins;
    for (const auto& entry : UserData::getInstance()->getBikeSkinBookList()) {
        // Book entries without a master are dropped, so the rest of the scene can use each skin
        // without a null check.
        if (auto skin = entry->getBikeSkinMaster())
            skins.push_back(std::move(skin));
    }
    return sortedByNumber(std::move(skins), &BikeSkinMaster::getId);
}

}

void BikeGarageSkinSelectScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    BikeDisplayNode::getRequiredAssets(files);
    BikeSkinGridViewLayer::getRequiredAssets(files);
}

void BikeGarageSkinSelectScene::getRequiredContentAssets(AssetNames& files)
{
    // Uses the same list as the grid, so that the thumbnail and the preview of each skin that can
    // be tapped are among the files.
    for (const auto& skin : listSkins()) {
        files.insert(skin->getThumbImagePath());
        BikeDisplayNode::getRequiredContentAssets(files, skin);
    }
}

bool BikeGarageSkinSelectScene::init(const AssetToken& granted, const std::string& skinId, bool hidesHome)
{
    if (!SceneBase::init(granted))
        return false;
    currentSkinId = skinId;
    const auto [root, header] = buildGarageFrame(FRAME, *this, token);
    layout = root;
    header->setHomeVisibility(!hidesHome);
    layout->write(CAPTION, tableText("bike_garage_garage_bike_skinchange_select.1"));
    layout->write(DECIDE_CAPTION, tableText("bike_garage_garage_bike_skinchange_select.38"));
    layout->onTap(DECIDE, [this] { decide(); });

    const auto skins = listSkins();
    const auto grid = BikeSkinGridViewLayer::create(token, currentSkinId);
    grid->setPressedCallback([this](const Skin& skin) { show(skin); });
    grid->placeIn(layout->child(LIST));
    grid->replaceItems(skins);
    const auto current = std::ranges::find(skins, currentSkinId, &BikeSkinMaster::getId);
    // If the skin worn now isn't in the list, the preview stays unfilled and selectedSkin null, so
    // decide() does nothing until the player taps a skin.
    if (current != skins.end())
        show(*current);
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    garage->setStateEndCallback(this, [garage] { garage->goBack(); });
    followRefetches(*this, [garage] {
        // Comes first, so that the check below sees the bikes as they are after the fetch.
        garage->updateDeckBox();
        if (!garage->getCurrentBikeBox()) // taken apart, it turns out
            garage->goBack();
    });
    return true;
}

void BikeGarageSkinSelectScene::show(const Skin& skin)
{
    selectedSkin = skin;
    layout->write(NAME, skin->getName());
    layout->write(DESCRIPTION, skin->getDescription());
    auto* bike = placeBike(*layout->child(BIKE), token, skin);
    // placeBike() turns the third of these off, and here it is turned on again. The pointer needs
    // no check, because it is null only for a null skin.
    bike->setQavVisiblity(true, true, true, true); // its smoke belongs to its look
}

void BikeGarageSkinSelectScene::decide()
{
    BikeGarageManager* garage = BikeGarageManager::getInstance();
    if (!selectedSkin || !garage->getCurrentBikeBox() || isShowingDialog())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The bike wears this skin already, so there is nothing to ask the server for.
    if (selectedSkin->getId() == currentSkinId)
        return garage->goBack();
    garage->pushBikeRequest({
        .requestType = BikeRequest::SKIN,
        .bikeId = garage->getCurrentBikeBox()->getId(),
        .bikeSkinMasterId = selectedSkin->getId(),
    });
}

}
