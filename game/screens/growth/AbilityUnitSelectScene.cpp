#include "game/screens/growth/AbilityUnitSelectScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/units/UnitTransformationMaster.h"
#include "game/screens/growth/awakening/AbilitySelectScene.h"
#include "game/screens/growth/common/GrowthRoad.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0090,
    .layout = Resources::Layout::EnhanceBaseSelect,
    .currencies = HeaderNode::SC1 };

enum Tag { NOTICE = 4, LIST = 6, SORT_LABEL = 9, ARRANGE = 12, CAPTION = 14, FILTER_LABEL = 26 };
constexpr int VIEW = 1; // in the list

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

constexpr GrowthRoad ROAD{ hasAbilitiesToRaise, &Unit2::calcCanWakeupAbility };

}

void AbilityUnitSelectScene::getRequiredAssets(AssetNames& files)
{
    GrowthTopScene::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void AbilityUnitSelectScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxControlLayer::getRequiredContentAssets(files, ROAD.findUnits());
}

bool AbilityUnitSelectScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;
    const auto layout = FRAME.build(*this, token).layout;
    layout->hideChildren({ 1, 2, 8, 17, 18, 19, 21, 23, 24, 25, 29, 31 });
    layout->onTap(ARRANGE, [this] { onControlPressed(); });
    layout->write(CAPTION, tableText("ability_Enhance_BaseSelect.14"));
    unitSortLabel = layout->child<Label>(SORT_LABEL);
    unitSide.filterLabel = layout->child<Label>(FILTER_LABEL);
    addUnits(*layout);
    updateSortLabel(unitBoxControlable->getSortType());
    updateFilterLabel(!unitBoxControlable->getFilterTypes().empty(), false);
    contents = { layout };
    setUpAnimation();
    return true;
}

void AbilityUnitSelectScene::addUnits(LayoutLoaderNode& layout)
{
    Node* holder = layout.child(LIST);
    const auto list =
        engine::create<AbilityUnitBoxLayer>(token, childOf<FastScrollView>(holder, VIEW), GrowthRoad::Units());
    ROAD.fill(*list, layout.child(NOTICE), [this](const auto& unit) { onUnitPressed(unit); });
    unitBoxControlable = list;
    fadeContents = { list };
    setList(list);
}

void AbilityUnitSelectScene::onUnitPressed(const std::shared_ptr<Unit2>& unit)
{
    if (!leave())
        return;
    AssetNames files = filesOf<AbilitySelectScene>(unit);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
    openScreen({ this, lock.hold() }, files, [this, unit](const AssetToken& granted) {
        playPushAnimation([=] {
            VoiceEngine::getInstance()->play(granted, VoiceEngine::SHOW_COMPOSE);
            showScreen(engine::create<AbilitySelectScene>(granted, unit));
        });
    });
}

}
