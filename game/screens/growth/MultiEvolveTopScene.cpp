#include "game/screens/growth/MultiEvolveTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/common/GrowthRoad.h"
#include "game/screens/growth/evolving/MultiEvolveSelectScene.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/UnitBoxLayer.h"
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
constexpr int VIEW = 1; // in the list

// Veils the units that can't evolve now.
class MultiEvolveUnitBoxLayer : public UnitBoxLayer {
public:
    MultiEvolveUnitBoxLayer() { grayoutWithCannotMultiEvolve = true; }
};

constexpr GrowthRoad ROAD{ [](const Unit2& unit) { return unit.hasAvailableMultiEvolveCompoundTable(); },
    &Unit2::calcCanMultiEvolve };

}

void MultiEvolveTopScene::getRequiredAssets(AssetNames& files)
{
    GrowthTopScene::getRequiredAssets(files);
    UnitBoxLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void MultiEvolveTopScene::getRequiredContentAssets(AssetNames& files)
{
    const auto* player = UserData::getInstance();
    UnitBoxLayer::getRequiredContentAssets(files, player->getUnitBox());
    UnitBoxLayer::getRequiredContentAssets(files, player->getMaterialUnits());
}

bool MultiEvolveTopScene::init(const AssetToken& assets)
{
    if (!SortableSceneBase::init(assets))
        return false;
    const auto layout = FRAME.build(*this, token).layout;
    layout->hideChildren({ 1, 2, 4, 17, 18, 19, 21, 23, 24, 25, 29, 31 });
    layout->onTap(ARRANGE, [this] { onSortPressed(); });
    layout->write(CAPTION, tableText("multi_evolve_mutation_top_message"));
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
    Node* holder = layout.child(LIST);
    const auto list =
        engine::create<MultiEvolveUnitBoxLayer>(token, childOf<FastScrollView>(holder, VIEW), GrowthRoad::Units());
    ROAD.fill(*list, layout.child(EMPTY_NOTICE), [this](const auto& unit) { onUnitPressed(unit); });
    unitBoxSortable = unitBoxLayer = list;
    setList(list);
}

void MultiEvolveTopScene::onEnter()
{
    MultiEvolveUnitSelection::getInstance()->clear(); // what can be spared may have changed on another screen
    GrowthTopScene::onEnter();
}

void MultiEvolveTopScene::onUnitPressed(const std::shared_ptr<Unit2>& unit)
{
    if (!leave())
        return;
    MultiEvolveUnitSelection::getInstance()->setBeforeUnit(unit);
    openScreen({ this, lock.hold() }, filesOf<MultiEvolveSelectScene>(), [this](const AssetToken& granted) {
        playPushAnimation([granted] { showScreen(engine::create<MultiEvolveSelectScene>(granted)); });
    });
}

}
