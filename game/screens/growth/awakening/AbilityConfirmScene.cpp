#include "game/screens/growth/awakening/AbilityConfirmScene.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/net/GameServerRequest.h"
#include "game/screens/growth/AbilityUnitSelectScene.h"
#include "game/screens/growth/awakening/AbilityPreview.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/screens/growth/common/showGrownUnit.h"
#include "game/screens/home/HomeMusic.h"
#include "game/ui/units/detailPage.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { INFO = 39, PICTURE = 48, PICTURE_COVER = 57 };
constexpr AbilityRow::Tags ABILITIES{
    .icons = { 40, 41, 42, 43, 44, 45, 46, 47 }, .levels = { 49, 50, 51, 52, 53, 54, 55, 56 }, .info = INFO
};

// The page of the unit lies over the choice of the ability, and that over the choice of the unit.
constexpr int SCREENS_ABOVE_THE_LIST = 2;

}

void AbilityConfirmScene::getRequiredAssets(AssetNames& files)
{
    GrowthCheckScene::getRequiredAssets(files);
    AbilityRow::getRequiredAssets(files);
    addAssets(files, Resources::Layout::AbilityConfirmUpdate, Resources::Image::HeaderLabel0090,
        Resources::QAV::AbilityAwake);
}

void AbilityConfirmScene::getRequiredContentAssets(AssetNames& files, const AbilityStep& step)
{
    files.insert(step.ability->getIconPath());
    files.insert(step.unit->getUnitMaster()->getImagePath());
    AbilityRow::getRequiredContentAssets(files, step.unit);
    getMaterialAssets(files, step.kinds);
}

bool AbilityConfirmScene::init(const AssetToken& granted, const AbilityStep& toTake)
{
    step = toTake;
    Costs toPay{ .kinds = step.kinds,
        .materials = step.materials,
        .countOwned = [this](const std::string& kind) { return step.countOwned(kind); },
        .coins = step.coins };
    const Look look{ Resources::Layout::AbilityConfirmUpdate, Resources::Image::HeaderLabel0090, 3, 35,
        { 26, 27, 28, 29, 30 } };
    if (!GrowthCheckScene::init(granted, look, std::move(toPay)))
        return false;
    showsUnit = AbilityPreview(*node, token, step).show();
    node->child(PICTURE)->setVisible(showsUnit);
    if (showsUnit) {
        detailPage::showBigPicture(*node, PICTURE, PICTURE_COVER, token, step.unit->getUnitMaster()->getImagePath());
        constexpr bool HIDES_MATERIALS = true; // the page shows those of this step
        abilities.build(*node, ABILITIES, token, step.unit, HIDES_MATERIALS);
        listenToAbilities();
    }
    return true;
}

// Each explains itself while the finger is on it, wherever that came from.
void AbilityConfirmScene::listenToAbilities()
{
    addListener({
        .onBegan =
            [this](const Touch& touch) {
                if (!lock.isHeld())
                    abilities.select(touch.location);
                return !lock.isHeld();
            },
        .onMoved = [this](const Touch& touch) { abilities.select(touch.location); },
        .onEnded = [this](const Touch&) { abilities.hideInfo(); },
        .onCancelled = [this](const Touch&) { abilities.hideInfo(); },
    });
}

GrowthCheckScene::Unit AbilityConfirmScene::findUnitAt(Point location) const
{
    const bool isOnUnit =
        showsUnit && !abilities.isAt(location) && node->child(PICTURE_COVER)->getWorldBoundingBox().contains(location);
    return isOnUnit ? step.unit : nullptr;
}

// Nothing here is a secret: no record is kept of a unit's other form.
void AbilityConfirmScene::showDetails(const Unit& shown) const
{
    UnitStatusScene::showUnitStatus(shown, false, false);
}

const char* AbilityConfirmScene::findObstacle() const
{
    if (UserData::getInstance()->getSC() < costs.coins)
        return "dialog_error_sc1_shortage_ability";
    return step.hasMaterials() ? nullptr : "dialog_error_not_have_all_material_ability";
}

UnitSellOrEnhanceConfirmDialog::Mode AbilityConfirmScene::getRareQuestion() const
{
    return UnitSellOrEnhanceConfirmDialog::WAKEUP;
}

void AbilityConfirmScene::onMaterialsAgreed()
{
    auto request = std::make_shared<GameServerRequest>("ability_compose");
    request->addParam("target_unit_id", step.unit->getID());
    request->addParam("ability_master_id", step.ability->getID());
    request->addParam("ability_level", step.level);
    send(request);
}

void AbilityConfirmScene::goToResult()
{
    Unit grown = UserData::getInstance()->getUnitById(step.unit->getID());
    if (step.unit->getBeforeTransformationUnit())
        grown = Unit2::createAfterTransformationUnit(grown);

    GrownUnit result{ .unit = grown,
        .depth = SCREENS_ABOVE_THE_LIST,
        .message = tableText("ability_LineMessage_Wakeup", step.describe(step.level).getName()) };
    if (!grown->isTotalAbilityLevelMax()) {
        AbilitySelectScene::getRequiredAssets(result.files);
        AbilitySelectScene::getRequiredContentAssets(result.files, grown);
        result.onReturned = [grown](const AssetToken& granted) {
            Director::getInstance().pushScene(engine::create<AbilitySelectScene>(granted, grown));
            HomeMusic::play(granted, true); // the list below never enters, which would have started it
        };
    }
    showGrownUnit<AbilityUnitSelectScene>(std::move(result));
}

}
