/*
 * Shows one unit's page, and for a unit that transforms lets the player switch between its two
 * forms. The show functions go through open(), which fetches the files, makes the scene, gives it
 * a callback that pops it, and applies one optional adjustment. init() picks the form that the
 * unit is in and shows its layer; the layer of the other form is made only at the first switch.
 * The scene keeps settings such as the callback and the wakeup message itself, and showLayer()
 * hands them to whichever layer comes up.
 */
#include "game/screens/units/UnitStatusScene.h"

#include "game/app/openScreen.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/units/status/TransformationUnitStatusLayer.h"
#include "game/ui/units/detailFrame.h"

namespace korvan {

using namespace engine;

void UnitStatusScene::getRequiredAssets(AssetNames& files)
{
    detailFrame::getRequiredAssets(files);
    UnitStatusLayer::getRequiredAssets(files);
    TransformationUnitStatusLayer::getRequiredAssets(files);
}

void UnitStatusScene::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    UnitStatusLayer::getRequiredContentAssets(files, unit);
    TransformationUnitStatusLayer::getRequiredContentAssets(files, unit);
}

bool UnitStatusScene::showUnitStatus(const Unit& unit, bool showFavoriteButton, bool isOther)
{
    return open(unit, isOther, showFavoriteButton ? &UnitStatusScene::setupFavoriteButton : nullptr);
}

bool UnitStatusScene::showRecordedUnit(const Unit& unit, bool isOther)
{
    return open(unit, isOther, &UnitStatusScene::hideProgressBar);
}

bool UnitStatusScene::showAnyUnit(const Unit& unit)
{
    // A unit without an entry in the book is shown masked, without its name.
    return open(unit, false, nullptr, !UnitBook::get(unit->getUnitMasterId()));
}

bool UnitStatusScene::open(const Unit& unit, bool isOther, void (UnitStatusScene::*prepare)(), bool isUnknownView)
{
    MenuSound::play(MenuSound::DECIDE01);
    // Everything is captured by value, the shared pointer to the unit included, because the lambda
    // runs after the fetch. The adjustment has to wait for create(), since it works on
    // currentLayer, which exists only after init(). A null scene skips both steps and is passed on
    // as it is.
    openScreen(filesOf<UnitStatusScene>(unit), [=](const AssetToken& token) {
        const auto scene = create(token, unit, isOther, isUnknownView, false);
        if (scene)
            scene->setCallback(popRunningScene);
        if (scene && prepare)
            (*scene.*prepare)();
        return scene;
    });
    return true;
}

void UnitStatusScene::popRunningScene()
{
    Director::getInstance().popScene();
}

Ref<UnitStatusScene> UnitStatusScene::create(
    const AssetToken& token, const Unit& unit, bool isOther, bool isUnknownView, bool fullscreen)
{
    return engine::create<UnitStatusScene>(token, unit, isOther, isUnknownView, fullscreen);
}

bool UnitStatusScene::init(const AssetToken& granted, const Unit& shown, bool ofOther, bool masked, bool fullscreen)
{
    // Without its master the unit can't be shown, so it fails before any layer is built and
    // create() gives null.
    if (!SceneBase::init(granted) || !shown->getUnitMaster())
        return false;
    unit = shown;
    isOther = ofOther;
    isUnknownView = masked;
    // Some units are only to be looked at, and these get the picture alone even when the caller
    // didn't ask for it.
    isFullscreen = fullscreen || UnitStatusLayer::isOnlyToLookAt(*unit);
    headerNode = detailFrame::addTo(*this, token);
    showLayer(getUnitType(*unit));
    return true;
}

UnitStatusScene::UnitType UnitStatusScene::getUnitType(const Unit2& unit)
{
    // The order matters: whatever can still transform is a base form, and only then does having an
    // earlier form make it a transformed one. With neither it is NORMAL.
    if (unit.getCanTransform())
        return BASE_FORM;
    return unit.getBeforeTransformationUnit() ? TRANSFORMED_FORM : NORMAL;
}

UnitStatusScene::Unit UnitStatusScene::getForm(UnitType type) const
{
    // The unit that was passed in stands for its own form, and the other is derived from it. Given
    // a base form, BASE_FORM returns that very unit and TRANSFORMED_FORM one made by
    // createAfterTransformationUnit(); given a transformed one, BASE_FORM returns the unit that it
    // came from.
    if (type == getUnitType(*unit))
        return unit;
    return type == BASE_FORM ? unit->getBeforeTransformationUnit() : Unit2::createAfterTransformationUnit(unit);
}

Ref<UnitStatusLayer> UnitStatusScene::createLayer(UnitType type)
{
    if (type == NORMAL)
        return UnitStatusLayer::create(token, isOther, isUnknownView);

    const auto layer = TransformationUnitStatusLayer::create(token, isOther, isUnknownView);
    layer->setSwitchTransformationCallback([this] { switchTransformationLayer(); });
    return layer;
}

void UnitStatusScene::showLayer(UnitType type)
{
    // The old layer is hidden rather than removed, so switching back finds it in layers and
    // needn't build it again.
    if (currentLayer)
        currentLayer->setVisible(false);
    unitType = type;
    if (!layers[type]) {
        const auto layer = createLayer(type);
        // The array holds bare pointers; being a child of the scene is what keeps a layer alive,
        // even while it is hidden.
        addChild(layers[type] = layer, detailFrame::PAGE_Z);
        if (isFullscreen)
            layer->setUnitFullscreen(getForm(type));
        else
            layer->setUnit(getForm(type));
    }

    currentLayer = layers[type];
    currentLayer->setVisible(true);
    // These are repeated at each showing because the setters reach only the layer that is current
    // when they are called. If the back button was hidden on the base form, the transformed form
    // learns of it here.
    currentLayer->setEndCallback(callback);
    currentLayer->setWakeupMessage(wakeupMessage);
    currentLayer->setIsBackButtonVisible(isBackButtonVisible);
    if (!showProgressBar)
        currentLayer->hideProgressBar();
}

void UnitStatusScene::switchTransformationLayer()
{
    // A NORMAL unit has no other form to go to.
    if (unitType == NORMAL)
        return;
    // Read before showLayer() replaces currentLayer, as each layer has its own value. The new
    // layer is then given it and redraws its skills, so the player stays on the same view of them.
    const bool showMultiSkill = currentLayer->getShowMultiSkill();
    showLayer(unitType == BASE_FORM ? TRANSFORMED_FORM : BASE_FORM);
    currentLayer->setShowMultiSkill(showMultiSkill);
    currentLayer->updateSkillSection();
}

void UnitStatusScene::setCallback(Callback newCallback)
{
    callback = std::move(newCallback);
    currentLayer->setEndCallback(callback);
}

void UnitStatusScene::setBackButtonVisible(bool visible)
{
    isBackButtonVisible = visible;
    headerNode->setVisible(visible);
    // The key goes with the button, or it would still leave a page that is meant as a step of a
    // longer show.
    setAndroidBackKeyEnabled(visible);
    currentLayer->setIsBackButtonVisible(visible);
}

void UnitStatusScene::setupFavoriteButton()
{
    currentLayer->setupFavoriteButton();
}

void UnitStatusScene::setupWakeupMessage(const std::string& message)
{
    // Kept as well as passed on, so that a layer made by a later switch gets it too.
    wakeupMessage = message;
    currentLayer->setWakeupMessage(message);
}

void UnitStatusScene::hideProgressBar()
{
    showProgressBar = false;
    currentLayer->hideProgressBar();
}

}
