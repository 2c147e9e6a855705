/*
 * Lets the player pick the unit to enhance from the list of owned units and passes the choice on
 * through EnhanceUnitSelection. A tap runs onUnitPressed, which empties the materials chosen
 * before, stores the new base unit and opens the check screen. In a lesson the list is given the
 * units of makeLessonUnits, and the guided tap ends in the same onUnitPressed.
 */
#include "game/screens/growth/enhancing/EnhanceTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/master/owned/Unit2.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceCheckScene.h"
#include "game/screens/growth/enhancing/EnhanceUnitSelection.h"
#include "game/screens/growth/enhancing/MonthlyTicketPanel.h"
#include "game/screens/growth/enhancing/lessonUnits.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/story/lessons.h"
#include "game/ui/unitbox/MaterialBoxControlLayer.h"
#include "game/ui/unitbox/UnitBoxControlLayer.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0010,
    .layout = Resources::Layout::EnhanceBaseSelect,
    .currencies = HeaderNode::SC1 };

constexpr int LESSON_PAGE = 2; // by the guided taps that have led here

}

void EnhanceTopScene::getRequiredAssets(AssetNames& files)
{
    GrowthTopScene::getRequiredAssets(files);
    EnhanceCheckScene::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void EnhanceTopScene::getRequiredContentAssets(AssetNames& files)
{
    GrowthTopScene::getRequiredContentAssets(files);
    UnitBoxControlLayer::getRequiredContentAssets(files, makeLessonUnits());
    MonthlyTicketPanel::getRequiredContentAssets(files); // the next screen shows it for any unit
}

bool EnhanceTopScene::init(const AssetToken& assets)
{
    // The lists are touched only once the inherited init has succeeded; a failure leaves before
    // any handler is set.
    if (!OwnedUnitsScene::init(assets, FRAME, "enhance_choose_base"))
        return false;
    units->setGrayoutWithLevelMax(true);
    // With a limit of 0 no stack can be checked, so the materials are here only to be looked at.
    stacks->setMaxCheckable(0);
    units->setOnUnitPressed([this](const auto& unit, bool) { onUnitPressed(unit); });
    setList(units);
    return true;
}

// What was chosen for another unit is forgotten: this one may be among it.
void EnhanceTopScene::onUnitPressed(const std::shared_ptr<Unit2>& unit)
{
    // When leave() refuses, the selection stays as it was.
    if (!leave())
        return;
    EnhanceUnitSelection::getInstance()->clearMaterials();
    EnhanceUnitSelection::getInstance()->setBaseUnit(unit);
    EnhanceManager::getInstance()->showEnhanceCheckScene(lock.hold());
}

bool EnhanceTopScene::shouldStartTutorial()
{
    return isEnhanceLesson();
}

void EnhanceTopScene::startTutorial()
{
    UserData::getInstance()->setTutorialPage(LESSON_PAGE);
    addLessonUnits(*units);
    updateSortLabel(UnitBoxSortType::ACQUIRE);
    updateFilterLabel(false, false);
    // The first cell is looked up when the story calls back, not before; with no cell there is no
    // guided tap.
    lessons::playStory(*this, 1, [this] {
        if (const Node* first = units->getCell(0))
            lessons::pointAt(*this, first->getWorldBoundingBox(), [this] { onUnitPressed(units->findUnitByIndex(0)); });
    });
}

}
