#include "game/screens/growth/enhancing/EnhanceTopScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/unitbox/MaterialBoxControlLayer.h"
#include "game/app/unitbox/UnitBoxControlLayer.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/decks/lessons.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/EnhanceUnitSelection.h"
#include "game/screens/growth/enhancing/lessonUnits.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/userdata/UserData.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0010,
    .layout = Resources::Layout::EnhanceBaseSelect,
    .currencies = HeaderNode::SC1 };

enum Tag { NOBODY_CAN_LEARN = 4, NOBODY_CAN_EVOLVE = 8, SORT_LABEL = 9, CAPTION = 14, CAPACITY = 17 };
constexpr int LESSON_PAGE = 2; // by the guided taps that have led here

bool showDetails(const std::shared_ptr<Unit2>& unit)
{
    return UnitStatusScene::showUnitStatus(unit, true, false);
}

}

void EnhanceTopScene::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    UnitBoxControlLayer::getRequiredAssets(files);
    MaterialBoxControlLayer::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::SHOW_COMPOSE);
    FRAME.addAssets(files);
}

void EnhanceTopScene::getRequiredContentAssets(AssetNames& files)
{
    UnitBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
    UnitBoxControlLayer::getRequiredContentAssets(files, makeLessonUnits());
    MaterialBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getMaterialBox(false));
}

bool EnhanceTopScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;

    const auto layout = FRAME.build(*this, token).layout;
    layout->hideChildren({ NOBODY_CAN_LEARN, NOBODY_CAN_EVOLVE });
    layout->child<Label>(CAPTION)->setString(tableText("enhance_choose_base"));
    const auto* player = UserData::getInstance();
    layout->child<Label>(CAPACITY)->setString(
        tableText("common_number2", player->getUnitBoxSize(), player->getLimitOfHoldingUnits()));
    findUnitSide(*layout,
        { .list = 21,
            .controlButton = 12,
            .filterLabel = 26,
            .activeTab = 24,
            .negativeTab = 25,
            .others = { 1, 2, 17, 19 } },
        SORT_LABEL);
    findMaterialSide(*layout,
        { .list = 6, .controlButton = 31, .filterLabel = 29, .activeTab = 18, .negativeTab = 23, .others = { 7 } });

    addUnitBox();
    addMaterialBox();
    onSwitchTab(Tab::Units, false);
    contents = { layout };
    setUpAnimation();
    return true;
}

void EnhanceTopScene::onEnter()
{
    ControlableSceneBase::onEnter();
    isUnitPressed = false;
    if (std::exchange(shouldPlayVoice, false) && !isEnhanceLesson())
        VoiceEngine::getInstance()->play(token, VoiceEngine::SHOW_COMPOSE);
}

void EnhanceTopScene::addUnitBox()
{
    const auto list = UnitBoxControlLayer::create(
        token, unitSide.scrollView, unitSide.scrollBar, UserData::getInstance()->getUnitBox());
    units = list.get();
    units->setShouldUpdateOnEnter(true);
    units->setGrayoutWithLevelMax(true);
    units->setOnUnitPressed([this](const auto& unit, bool) { onUnitPressed(unit); });
    units->setOnUnitLongPressed(showDetails);
    unitBoxControlable = units;
    fadeContents.push_back(units);
}

void EnhanceTopScene::addMaterialBox()
{
    auto stacks = MaterialBoxControlLayer::create(
        token, materialSide.scrollView, materialSide.scrollBar, UserData::getInstance()->getMaterialBox(true));
    stacks->setShouldUpdateOnEnter(true);
    stacks->setOnUnitLongPressed(showDetails);
    materialBoxControlable = stacks;
    fadeContents.push_back(stacks);
}

// What was chosen for another unit is forgotten: this one may be among it.
void EnhanceTopScene::onUnitPressed(const std::shared_ptr<Unit2>& unit)
{
    if (std::exchange(isUnitPressed, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    EnhanceUnitSelection::getInstance()->clearMaterials();
    EnhanceUnitSelection::getInstance()->setBaseUnit(unit);
    EnhanceManager::getInstance()->showEnhanceCheckScene();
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
    lessons::playStory(*this, 1, [this] {
        if (const Node* first = units->getCell(0))
            lessons::pointAt(*this, first->getWorldBoundingBox(), [this] { onUnitPressed(units->findUnitByIndex(0)); });
    });
}

}
