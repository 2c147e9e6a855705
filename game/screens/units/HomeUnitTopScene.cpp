/*
 * Lists the units whose profile is fully gained and puts the pressed one on the home. open() finds
 * them once, and that list serves both to name the pictures to fetch and to fill the box in
 * init(). A press ends in putOnHome(), which stores the choice before it returns to the home,
 * while a long press only opens the unit's details.
 */
#include "game/screens/units/HomeUnitTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/master/owned/Unit2.h"
#include "game/master/profiles/UnitProfileMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/screens/units/home/HomeUnitBoxLayer.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{
    .title = Resources::Image::HeaderLabel0210,
    .layout = Resources::Layout::UnitDictionary,
};

enum Tag { COUNT_CAPTION = 5, COUNT = 6, LIST = 7 };

}

void HomeUnitTopScene::open()
{
    openScreen<HomeUnitTopScene>(findAvailableUnits());
}

HomeUnitTopScene::Units HomeUnitTopScene::findAvailableUnits()
{
    Units units;
    for (const auto& profile : UnitProfileMaster::getAll(false)) {
        // The unit is built from the profile's id just to ask its status. Only GAINED passes; the
        // profile book is wider and fetches pictures for whatever isn't NOT_GAINED.
        auto unit = std::make_shared<Unit2>(profile->getId(), 1, 1, 0);
        if (unit->getGainedProfileStatus() == Unit2::GAINED)
            units.push_back(std::move(unit));
    }
    return units;
}

void HomeUnitTopScene::getRequiredAssets(AssetNames& files)
{
    ProfileControlableSceneBase::getRequiredAssets(files);
    HomeUnitBoxLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void HomeUnitTopScene::getRequiredContentAssets(AssetNames& files, const Units& units)
{
    HomeUnitBoxLayer::getRequiredContentAssets(files, units);
}

bool HomeUnitTopScene::init(const AssetToken& assets, Units units)
{
    if (!ProfileControlableSceneBase::init(assets))
        return false;
    for (size_t index = 0; index < units.size(); ++index) {
        units[index]->setMaxStatus();
        // The position serves as the id, so three units become "0", "1" and "2" and no two are
        // alike.
        units[index]->setID(std::to_string(index));
    }

    auto [layout, header] = FRAME.build(*this, token);
    // The profile book uses the same layout and writes its count there; this list has none to
    // show.
    layout->hideChildren({ COUNT_CAPTION, COUNT });
    auto box = HomeUnitBoxLayer::create(token, childOf<FastScrollView>(layout->child(LIST), 1), units);
    box->setOnUnitPressed([](const auto& unit) { putOnHome(*unit); });
    box->setOnUnitLongPressed([](const auto& unit) { return UnitStatusScene::showUnitStatus(unit, false, false); });
    addControls(*layout, box);

    contents.push_back(layout);
    fadeContents.push_back(box);
    setUpAnimation();
    return true;
}

void HomeUnitTopScene::putOnHome(const Unit2& unit)
{
    MenuSound::play(MenuSound::DECIDE01);
    UserSettings::setHomeImageUnitMasterId(unit.getUnitMasterId());
    // A transformation stored for an earlier choice would otherwise stay beside the new unit.
    UserSettings::clearHomeImageTransformationUnitId();
    HomeScene::returnToHome();
}

}
