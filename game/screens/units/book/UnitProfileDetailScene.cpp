/*
 * Builds a page of the profile book and switches between a unit's two forms. open asks for the
 * files, then creates the scene, fills it through setUnit and only then hands it to the Director.
 * Each form has its own layer, and a layer's transformation button calls back into
 * switchTransformationLayer, which swaps the two pointers and the visibility. Both layers stay
 * children of the scene, so the plain pointers hold as long as it does.
 */
#include "game/screens/units/book/UnitProfileDetailScene.h"

#include "game/app/openScreen.h"
#include "game/platform/sound/voices/ProfileVoiceEngine.h"
#include "game/screens/units/book/UnitProfileDetailLayer.h"
#include "game/ui/units/detailFrame.h"

namespace korvan {

using namespace engine;

void UnitProfileDetailScene::open(const Unit& unit, Way way)
{
    openScreen(filesOf<UnitProfileDetailScene>(unit), [unit, way](const AssetToken& token) {
        const auto page = create(token);
        page->setUnit(unit);
        if (way == InPlaceOfThisPage)
            Director::getInstance().replaceScene(page);
        else
            Director::getInstance().pushScene(page);
    });
}

void UnitProfileDetailScene::getRequiredAssets(AssetNames& files)
{
    detailFrame::getRequiredAssets(files);
    UnitProfileDetailLayer::getRequiredAssets(files);
}

void UnitProfileDetailScene::getRequiredContentAssets(AssetNames& files, const Unit& unit)
{
    UnitProfileDetailLayer::getRequiredContentAssets(files, unit);
    // The other form's files are asked for with the first's, since its layer is made in the middle
    // of a tap with the token at hand.
    if (const auto otherForm = Unit2::createAfterTransformationUnit(unit))
        UnitProfileDetailLayer::getRequiredContentAssets(files, otherForm);
}

bool UnitProfileDetailScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    detailFrame::addTo(*this, token)->setOnBackButtonClicked([] {
        Director::getInstance().popScene();
        ProfileVoiceEngine::getInstance()->offMuteBgm();
        return true;
    });
    return true;
}

UnitProfileDetailLayer* UnitProfileDetailScene::addLayer()
{
    return add(UnitProfileDetailLayer::create(token), detailFrame::PAGE_Z);
}

// Both forms are known as far as the first.
UnitProfileDetailLayer* UnitProfileDetailScene::addFilledLayer(const Unit& form)
{
    auto* layer = addLayer();
    layer->setSwitchTransformationCallback([this] { switchTransformationLayer(); });
    // The status is read from the member, not from the form, so unit must be set before this runs.
    layer->setUnit(form, unit->getGainedProfileStatus());
    return layer;
}

void UnitProfileDetailScene::setUnit(const Unit& shown)
{
    unit = shown;
    currentLayer = addFilledLayer(unit);
}

// The status is passed in, because the page may be showing its other form, which goes by the first
// one's status. No transformation callback is set here.
void UnitProfileDetailScene::setUnitFullscreen(const Unit& shown, Unit2::GAINED_PROFILE_STATUS status)
{
    unit = shown;
    currentLayer = addLayer();
    currentLayer->setUnitFullscreen(unit, status);
}

void UnitProfileDetailScene::switchTransformationLayer()
{
    if (!otherLayer) {
        const auto otherForm = Unit2::createAfterTransformationUnit(unit);
        if (!otherForm)
            return;
        otherLayer = addFilledLayer(otherForm);
    }
    // Copied while the old layer is still the current one; a tab that the other form lacks leaves
    // that form on its own tab.
    otherLayer->setShowMultiSkill(currentLayer->getShowMultiSkill());
    otherLayer->changeActiveTabView(currentLayer->getActiveTab());
    // The switch comes during a press, so the old layer still counts as held.
    for (auto* layer : { currentLayer, otherLayer })
        layer->clearTouchParam();
    std::swap(currentLayer, otherLayer);
    currentLayer->setVisible(true);
    otherLayer->setVisible(false);
}

void UnitProfileDetailScene::didBecomeActive()
{
    // Null until one of the two setters has run. The hidden layer was cleared at the switch and
    // takes no fingers.
    if (currentLayer)
        currentLayer->clearTouchParam();
}

}
