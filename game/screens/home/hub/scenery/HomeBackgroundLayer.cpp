/*
 * Draws the home's backdrop and, above it, a map with three buildings, using the pictures of the
 * chosen music option. Pictures and visible buildings are settled in init, so a later choice or
 * unlock shows only in a newly created layer. Each time the layer is entered it zooms in from a
 * slightly larger size. The two asset methods name the files that this needs.
 */
#include "game/screens/home/hub/scenery/HomeBackgroundLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/AssetFileUtils.h"
#include "game/master/music/MusicOptionMaster.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/home/hub/board/Board.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"

namespace korvan {

namespace {

enum Level { BACKDROP_Z = 1, MAP_Z };

constexpr float ENTERING_SCALE = 1.15f;
constexpr float ZOOM_SECONDS = 1;
constexpr float ZOOM_RATE = 2.5f;

// Ties a sprite of the map layout to its picture and to its condition; a null condition means that
// the building is always visible.
struct Building {
    int tag;
    std::string (MusicOptionMaster::*getPicture)() const;
    bool (UserData::*isUnlocked)() const;
};

constexpr Building BUILDINGS[] = {
    { HomeBackgroundLayer::SPECIAL_QUEST_BUILDING, &MusicOptionMaster::getHomeSpecialBuildingPath,
        &UserData::isSupporterAndSpecialQuestUnlocked },
    { HomeBackgroundLayer::UNIT_BUILDING, &MusicOptionMaster::getHomeUnitBuildingPath, nullptr },
    { HomeBackgroundLayer::GACHA_BUILDING, &MusicOptionMaster::getHomeGachaBuildingPath, &UserData::isGachaUnlocked },
};

std::string getBackdropName(const MusicOptionMaster* option)
{
    // No option, or one without a home image, falls back to the standard map background.
    if (!option || option->getHomeImagePath().empty())
        return Resources::getPath(Resources::Background::HomeMap);
    return AssetFileUtils::resolveCompressedTexturePath(option->getHomeImagePath());
}

}

void HomeBackgroundLayer::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    files.insert({ getBackdropName(nullptr), Resources::getPath(Resources::Layout::HomeMap) });
}

void HomeBackgroundLayer::getRequiredContentAssets(AssetNames& files)
{
    // Future options are included, so their pictures are there when their time comes. Buildings
    // that are still locked are included too.
    for (const auto& option : MusicOptionMaster::getCurrentAndFuture()) {
        files.insert(getBackdropName(option.get()));
        for (const Building& building : BUILDINGS)
            files.insert({ (*option.*building.getPicture)() });
    }
}

bool HomeBackgroundLayer::init(const AssetToken& token)
{
    const auto option = HomeMusic::getChosen();

    auto backdrop = UIBackgroundNode::create(token, HeaderType{});
    backdrop->setHomeBackground(getBackdropName(option.get()), nullptr);
    backdrop->setHeaderVisible(false);
    addChild(backdrop, BACKDROP_Z);

    map = add(loadLayout(token, Resources::Layout::HomeMap), MAP_Z);
    map->setAnchorPoint(engine::ANCHOR_CENTER);
    map->setPosition(engine::visibleSize().center());

    for (const Building& building : BUILDINGS) {
        auto* sprite = childOf<engine::Sprite>(map, building.tag);
        // Without an option the sprite keeps the picture from the layout.
        if (option)
            showPicture(sprite, token, (*option.*building.getPicture)());
        sprite->setVisible(!building.isUnlocked || (UserData::getInstance()->*building.isUnlocked)());
    }
    return true;
}

void HomeBackgroundLayer::onEnter()
{
    Layer::onEnter();
    // A zoom left over from an earlier entry would pull at the scale together with the new one.
    // The layer then starts at 1.15 and eases to 1 within a second.
    stopAllActions();
    setScale(ENTERING_SCALE);
    runAction(engine::actions::easeOut(engine::actions::scaleTo(ZOOM_SECONDS, 1), ZOOM_RATE));
}

}
