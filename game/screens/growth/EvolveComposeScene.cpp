#include "game/screens/growth/EvolveComposeScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/master/units/UnitEvolveMaster.h"
#include "game/screens/growth/common/showHint.h"
#include "game/screens/growth/evolving/EvolveCheckScene.h"
#include "game/screens/growth/evolving/EvolveUnitSelection.h"
#include "game/screens/growth/evolving/EvolveUnitSetLayer.h"
#include "game/screens/growth/evolving/EvolveUnitSetNode.h"
#include "game/screens/story/lessons.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"
#include "game/userdata/player/isTeaching.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0030,
    .layout = Resources::Layout::EvolveBaseSelect,
    .currencies = HeaderNode::SC1 };

enum Tag { EMPTY_NOTICE = 8, SORT_LABEL = 9, ARRANGE = 12, LIST = 21, FILTER_LABEL = 26 };
constexpr int VIEW = 1; // in the list
enum Story { CHOOSE_UNIT = 1, FAREWELL = 3 };

constexpr int CHOOSING_PAGE = 2;

// The evolution that the running lesson teaches at its first step; else null.
std::shared_ptr<UnitEvolveMaster> getLessonToStart()
{
    const auto* player = UserData::getInstance();
    const bool starts = isTeaching(TutorialType::EVOLVE) && player->getTutorialPage() == CHOOSING_PAGE;
    return starts ? UnitEvolveMaster::get(player->getCurrentTutorialContent()->getUnitEvolveMasterId()) : nullptr;
}

}

void EvolveComposeScene::getRequiredAssets(AssetNames& files)
{
    GrowthTopScene::getRequiredAssets(files);
    EvolveUnitSetLayer::getRequiredAssets(files);
    EvolveCheckScene::getRequiredAssets(files);
    getHintAssets(files);
    FRAME.addAssets(files);
}

void EvolveComposeScene::getRequiredContentAssets(AssetNames& files)
{
    EvolveUnitSetLayer::getRequiredContentAssets(files, getLessonToStart());
}

bool EvolveComposeScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;

    layout = FRAME.build(*this, token).layout;
    layout->onTap(ARRANGE, [this] { onControlPressed(); });
    unitSortLabel = layout->child<Label>(SORT_LABEL);
    unitSide.filterLabel = layout->child<Label>(FILTER_LABEL);
    addList();
    updateSortLabel(unitBoxLayer->getSortType());
    updateFilterLabel(!unitBoxLayer->getFilterTypes().empty(), false);
    contents = { layout };
    fadeContents = { unitBoxLayer };
    setUpAnimation();
    return true;
}

void EvolveComposeScene::addList()
{
    Node* holder = layout->child(LIST);
    const auto list = engine::create<EvolveUnitSetLayer>(token, childOf<FastScrollView>(holder, VIEW));
    unitBoxLayer = list;
    unitBoxControlable = list;
    list->setOnEvolveUnitPressed([this](const EvolveUnit& candidate) { goToCheck(candidate); });
    list->setOnMaterialUnitPressed([this](const auto& unit) { showHintWithQuest(token, unit); });
    list->setOnLongUnitPressed([](const auto& unit) { UnitStatusScene::showUnitStatus(unit, true, false); });
    list->setOnControlCallback([this] { showEmptyNotice(); });
}

void EvolveComposeScene::showEmptyNotice()
{
    layout->child(EMPTY_NOTICE)->setVisible(!unitBoxLayer->hasItems());
    layout->write(EMPTY_NOTICE, tableText(unitBoxLayer->hasCandidates() ? "dialog_filter_hides_all" : "evolve_nobody"));
}

void EvolveComposeScene::goToCheck(const EvolveUnit& candidate)
{
    if (!leave())
        return;
    EvolveUnitSelection::getInstance()->setEvolveUnit(candidate);
    playPushAnimation([] { openScreen<EvolveCheckScene>(); });
}

// The lesson

bool EvolveComposeScene::shouldStartTutorial()
{
    return isTeaching(TutorialType::EVOLVE);
}

void EvolveComposeScene::startTutorial()
{
    if (getLessonToStart())
        startFirstLesson();
    else
        lessons::playStory(*this, FAREWELL, [this] { completeLocalTutorial(); });
}

void EvolveComposeScene::startFirstLesson()
{
    unitBoxLayer->addTutorialUnits(*getLessonToStart());
    updateSortLabel(unitBoxLayer->getSortType());
    updateFilterLabel(false, false);
    lessons::playStory(*this, CHOOSE_UNIT, [this] {
        const auto* row = static_cast<EvolveUnitSetNode*>(unitBoxLayer->getCell(0));
        lessons::pointAt(*this, row->getBaseUnitNode()->getWorldBoundingBox(),
            [this] { goToCheck(unitBoxLayer->getCandidate(unitBoxLayer->getItems().front())); });
    });
}

}
