#include "game/screens/growth/MultiEvolveTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/pushScreen.h"
#include "game/app/unitbox/UnitBoxLayer.h"
#include "game/base/StringResource.h"
#include "game/master/owned/MaterialStock.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/growth/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveSelectScene.h"
#include "game/screens/home/HomeMusic.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0130,
    .layout = Resources::Layout::EnhanceBaseSelect,
    .currencies = HeaderNode::SC1 };

enum Tag { LIST = 6, EMPTY_NOTICE = 8, ARRANGE = 12, CAPTION = 14, SORT_LABEL = 26 };
enum ListTag { VIEW = 1, BAR = 2 };

// Veils the units that can't evolve now.
class MultiEvolveUnitBoxLayer : public UnitBoxLayer {
public:
    MultiEvolveUnitBoxLayer() { grayoutWithCannotMultiEvolve = true; }
};

std::vector<std::shared_ptr<Unit2>> findCandidates()
{
    auto units = UserData::getInstance()->getUnitBox();
    const auto stock = MaterialStock::ofPlayer(units);
    std::erase_if(units, [](const auto& unit) { return !unit->hasAvailableMultiEvolveCompoundTable(); });
    for (const auto& unit : units)
        unit->calcCanMultiEvolve(stock);
    return units;
}

}

void MultiEvolveTopScene::getRequiredAssets(AssetNames& files)
{
    SortableSceneBase::getRequiredAssets(files);
    UnitBoxLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
    FRAME.addAssets(files);
}

void MultiEvolveTopScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxLayer::getRequiredContentAssets(files, findCandidates());
    HomeMusic::getRequiredContentAssets(files);
}

bool MultiEvolveTopScene::init(const AssetToken& assets)
{
    if (!SortableSceneBase::init(assets))
        return false;
    MultiEvolveUnitSelection::getInstance()->clear();

    const auto layout = FRAME.build(*this, token).layout;
    layout->hideChildren({ 1, 2, 4, 17, 18, 19, 21, 23, 24, 25, 29, 31 });
    layout->child<Button>(ARRANGE)->addTapHandler([this] { onSortPressed(); });
    layout->child<Label>(CAPTION)->setString(tableText("multi_evolve_mutation_top_message"));
    sortLabel = layout->child<Label>(SORT_LABEL);
    updateSortLabel(UserSettings::getDefaultSortType());
    addUnits(*layout);
    contents = { layout };
    fadeContents = { unitBoxLayer };
    setUpAnimation();
    return true;
}

void MultiEvolveTopScene::addUnits(LayoutLoaderNode& layout)
{
    const auto units = findCandidates();
    layout.child(EMPTY_NOTICE)->setVisible(units.empty());

    Node* holder = layout.child(LIST);
    const auto list = engine::create<MultiEvolveUnitBoxLayer>(token, childOf<FastScrollView>(holder, VIEW), units);
    unitBoxLayer = list;
    unitBoxLayer->setShouldUpdateOnEnter(true);
    unitBoxLayer->setCalcBaseUnitsCallback(findCandidates);
    unitBoxLayer->setOnUnitPressed([this](const auto& unit, auto...) { onUnitPressed(unit); });
    unitBoxLayer->setOnGrayUnitPressed([this](const auto& unit) { onUnitPressed(unit); });
    unitBoxLayer->setOnUnitLongPressed(
        [](const auto& unit) { return UnitStatusScene::showUnitStatus(unit, true, false); });
    unitBoxSortable = unitBoxLayer;
    childOf<VerticalScrollBar>(holder, BAR)->setScrollHeight(unitBoxLayer->getContentSize().height);

    unitBoxLayer->setTouchEnabledForWhile(false);
    enterAnimationCallback = [this] { unitBoxLayer->setTouchEnabledForWhile(true); };
}

void MultiEvolveTopScene::onEnter()
{
    SortableSceneBase::onEnter();
    isBusy = false;
    HomeMusic::play(token, true);
    if (std::exchange(shouldPlayVoice, false))
        VoiceEngine::getInstance()->play(token, VoiceEngine::SHOW_COMPOSE);
}

void MultiEvolveTopScene::onUnitPressed(const std::shared_ptr<Unit2>& unit)
{
    if (std::exchange(isBusy, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    MultiEvolveUnitSelection::getInstance()->setBeforeUnit(unit);
    playPushAnimation(pushScreen<MultiEvolveSelectScene>);
}

}
