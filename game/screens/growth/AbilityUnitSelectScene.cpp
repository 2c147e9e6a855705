#include "game/screens/growth/AbilityUnitSelectScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/pushScreen.h"
#include "game/app/unitbox/UnitBoxControlLayer.h"
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0090,
    .layout = Resources::Layout::EnhanceBaseSelect,
    .currencies = HeaderNode::SC1 };

enum Tag { NOTICE = 4, LIST = 6, SORT_LABEL = 9, ARRANGE = 12, CAPTION = 14, FILTER_LABEL = 26 };
enum ListTag { VIEW = 1, BAR = 2 };

// Veils the units that can't learn anything now.
class AbilityUnitBoxLayer : public UnitBoxControlLayer {
public:
    AbilityUnitBoxLayer() { grayoutWithCannotWakeupAbility = true; }
};

bool hasAbilitiesToRaise(const Unit2& unit)
{
    const auto transformation = unit.getCanTransform() ? unit.getUnitTransformationMaster() : nullptr;
    const auto otherForm = transformation ? transformation->getAfterTransformationUnitMaster() : nullptr;
    const bool hasAny = !unit.getUnitMaster()->getAbilityMasterList().empty()
        || (otherForm && !otherForm->getAbilityMasterList().empty());
    return hasAny && !unit.isTotalAbilityLevelMax();
}

std::vector<std::shared_ptr<Unit2>> findCandidates()
{
    auto units = UserData::getInstance()->getUnitBox();
    const auto stock = MaterialStock::ofPlayer(units);
    std::erase_if(units, [](const auto& unit) { return !hasAbilitiesToRaise(*unit); });
    for (const auto& unit : units)
        unit->calcCanWakeupAbility(stock);
    return units;
}

}

void AbilityUnitSelectScene::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
    FRAME.addAssets(files);
}

void AbilityUnitSelectScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxControlLayer::getRequiredContentAssets(files, findCandidates());
    HomeMusic::getRequiredContentAssets(files);
}

bool AbilityUnitSelectScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;
    const auto layout = FRAME.build(*this, token).layout;
    layout->hideChildren({ 1, 2, 8, 17, 18, 19, 21, 23, 24, 25, 29, 31 });
    layout->child<Button>(ARRANGE)->addTapHandler([this] { onControlPressed(); });
    layout->child<Label>(CAPTION)->setString(tableText("ability_Enhance_BaseSelect.14"));
    unitSortLabel = layout->child<Label>(SORT_LABEL);
    unitSide.filterLabel = layout->child<Label>(FILTER_LABEL);
    addUnits(*layout);
    updateSortLabel(unitBoxLayer->getSortType());
    updateFilterLabel(!unitBoxLayer->getFilterTypes().empty(), false);
    contents = { layout };
    fadeContents = { unitBoxLayer };
    setUpAnimation();
    return true;
}

void AbilityUnitSelectScene::addUnits(LayoutLoaderNode& layout)
{
    const auto units = findCandidates();
    layout.child(NOTICE)->setVisible(units.empty());

    Node* holder = layout.child(LIST);
    const auto list = engine::create<AbilityUnitBoxLayer>(
        token, childOf<FastScrollView>(holder, VIEW), childOf<VerticalScrollBar>(holder, BAR), units);
    unitBoxLayer = list;
    unitBoxControlable = list;
    list->setShouldUpdateOnEnter(true);
    list->setCalcBaseUnitsCallback(findCandidates);
    list->setOnUnitPressed([this](const auto& unit, auto...) { onUnitPressed(unit); });
    list->setOnGrayUnitPressed([this](const auto& unit) { onUnitPressed(unit); });
    list->setOnUnitLongPressed([](const auto& unit) { return UnitStatusScene::showUnitStatus(unit, true, false); });
    list->setTouchEnabledForWhile(false);
    enterAnimationCallback = [this] { unitBoxLayer->setTouchEnabledForWhile(true); };
}

void AbilityUnitSelectScene::onEnter()
{
    ControlableSceneBase::onEnter();
    isBusy = false;
    HomeMusic::play(token, true);
    if (std::exchange(shouldPlayVoice, false))
        VoiceEngine::getInstance()->play(token, VoiceEngine::SHOW_COMPOSE);
}

void AbilityUnitSelectScene::onUnitPressed(const std::shared_ptr<Unit2>& unit)
{
    if (std::exchange(isBusy, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    playPushAnimation([unit] {
        AssetNames files;
        AbilitySelectScene::getRequiredAssets(files);
        AbilitySelectScene::getRequiredContentAssets(files, unit);
        fetchFiles(files, [unit](const AssetToken& granted) {
            Director::getInstance().pushScene(engine::create<AbilitySelectScene>(granted, unit));
        });
    });
}

}
