/*
 * Lets the player tick materials in two lists, owned units and stacked pieces, and shows at once
 * what the choice would make of the unit. Both lists share one limit and one choice: a press in
 * either makes onUnitPressed collect the ticks of both, hand them to EnhanceUnitSelection and
 * redraw baseUnitLayer. init builds the layout first, then the lists on its scroll views, then
 * ticks what was chosen before. OK commits the choice and pops the scene. In the lesson, the same
 * methods are driven by pointers instead of free taps.
 */
#include "game/screens/growth/enhancing/EnhanceMaterialScene.h"

#include "game/app/ScreenFrame.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/enhancing/EnhanceBaseUnitLayer.h"
#include "game/screens/growth/enhancing/EnhanceMaterialBoxLayer.h"
#include "game/screens/growth/enhancing/EnhanceMaterialUnitBoxLayer.h"
#include "game/screens/growth/enhancing/lessonUnits.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/story/lessons.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/unitbox/choosing.h"
#include "game/ui/unitbox/followUnitCount.h"
#include "game/userdata/UserData.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0010,
    .layout = Resources::Layout::EnhanceMaterialSelect,
    .currencies = HeaderNode::SC1 };

enum Tag { SORT_LABEL = 7, CAPACITY = 12, COLUMN = 15, OK = 18, CLEAR = 20, UNUSED = 66 };
constexpr int LESSON_MATERIAL = 1; // in the list, after the unit that is enhanced

// Without the lock, which would have the server refuse what is chosen here.
bool showDetails(const std::shared_ptr<Unit2>& unit)
{
    return UnitStatusScene::showUnitStatus(unit, false, false);
}

}

void EnhanceMaterialScene::getRequiredAssets(AssetNames& files)
{
    ControlableSceneBase::getRequiredAssets(files);
    EnhanceBaseUnitLayer::getRequiredAssets(files);
    EnhanceMaterialUnitBoxLayer::getRequiredAssets(files);
    EnhanceMaterialBoxLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
}

void EnhanceMaterialScene::getRequiredContentAssets(AssetNames& files)
{
    EnhanceBaseUnitLayer::getRequiredContentAssets(files);
    UnitBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getUnitBox());
    // startTutorial puts lesson units into the list, so their assets are named here beside those
    // of the player's own box.
    UnitBoxControlLayer::getRequiredContentAssets(files, makeLessonUnits());
    MaterialBoxControlLayer::getRequiredContentAssets(files, UserData::getInstance()->getMaterialBox(false));
}

bool EnhanceMaterialScene::init(const AssetToken& assets)
{
    if (!ControlableSceneBase::init(assets))
        return false;

    layout = FRAME.build(*this, token).layout;
    layout->hideChildren({ UNUSED });
    swallowTouchesBehind(layout->child(COLUMN));
    followUnitCount(*layout->child<Label>(CAPACITY));
    layout->onTap(OK, [this] { onOkPressed(); });
    layout->onTap(CLEAR, [this] { onClearPressed(); });
    setUpUnitSide(*layout,
        { .list = 14,
            .controlButton = 9,
            .filterLabel = 8,
            .activeTab = 62,
            .negativeTab = 63,
            .others = { 5, 6, 12, 13 },
            .activeBadge = 41,
            .negativeBadge = 31 },
        SORT_LABEL);
    // Unlike the unit side, this one is given no sort label.
    setUpMaterialSide(*layout,
        { .list = 67,
            .controlButton = 72,
            .filterLabel = 70,
            .activeTab = 64,
            .negativeTab = 65,
            .others = { 73 },
            .activeBadge = 61,
            .negativeBadge = 51 });
    // One step below the layout, so that the layout's buttons and columns are drawn over it.
    baseUnitLayer = add(EnhanceBaseUnitLayer::create(token), layout->getLocalZOrder() - 1);

    addUnitBox();
    addMaterialBox();
    // Needs both lists, as it ticks the earlier choice in each of them.
    takeOverChoice();
    for (OwnedUnitGrid* list : std::initializer_list<OwnedUnitGrid*>{ unitBoxLayer, materialBoxLayer })
        list->setOnRenewed([this] { renew(); });
    tabSwitchedCallback = [this](Tab tab) { openTab(tab); };
    // The lesson opens on the units whatever tab was used last, because its pointer aims at a cell
    // of the unit list.
    const bool wasOnMaterials = UserSettings::getPrevChoiceTab(0) == static_cast<int>(Tab::Materials);
    onSwitchTab(wasOnMaterials && !isEnhanceLesson() ? Tab::Materials : Tab::Units, false);
    baseUnitLayer->updateView(true);
    contents = { layout, baseUnitLayer };
    fadeContents = { unitBoxLayer, materialBoxLayer };
    // The lists take no touches until the enter animation calls back, so that no cell is pressed
    // while it is still moving.
    setListsEnabled(false);
    enterAnimationCallback = [this] { setListsEnabled(true); };
    setUpAnimation();
    return true;
}

void EnhanceMaterialScene::addUnitBox()
{
    const auto list = EnhanceMaterialUnitBoxLayer::create(token, unitSide.scrollView);
    // The Ref ends with this method. The raw pointer holds good as long as the list has another
    // owner.
    unitBoxLayer = list.get();
    unitBoxLayer->setOnUnitPressed([this](auto&&...) { onUnitPressed(); });
    unitBoxLayer->setOnUnitLongPressed(showDetails);
    // Off in the lesson, whose units come from startTutorial and not from the user data.
    unitBoxLayer->setShouldUpdateOnEnter(!isEnhanceLesson());
    unitBoxControlable = unitBoxLayer;
}

void EnhanceMaterialScene::addMaterialBox()
{
    const auto list = EnhanceMaterialBoxLayer::create(token, materialSide.scrollView);
    materialBoxLayer = list.get();
    materialBoxLayer->setOnCountPressed([this](auto&&...) { onUnitPressed(); });
    materialBoxLayer->setOnUnitLongPressed(showDetails);
    // The two callbacks are a pair: the first pauses the listeners of the whole scene, and without
    // the second they would stay paused after the scroll.
    materialBoxLayer->setWillAutoScrollCallback([this] { setListenersPausedInSubtree(true); });
    materialBoxLayer->setDidAutoScrollCallback([this] { setListenersPausedInSubtree(false); });
    materialBoxControlable = materialBoxLayer;
}

void EnhanceMaterialScene::setListsEnabled(bool enable)
{
    unitBoxLayer->setTouchEnabledForWhile(enable);
    materialBoxLayer->setTouchEnabledForWhile(enable);
}

// Splits the earlier choice between the lists by ID: a material with an ID is an owned unit, one
// without is a piece from a stack. Two units and three pieces thus give two ticks in the first
// list and three in the second.
void EnhanceMaterialScene::takeOverChoice()
{
    auto* selection = EnhanceUnitSelection::getInstance();
    selection->copyMaterialsToTemporary();
    EnhanceUnitSelection::Units units;
    EnhanceUnitSelection::Units pieces;
    for (const auto& material : selection->getMaterialUnits())
        (material->getID().empty() ? pieces : units).push_back(material);
    unitBoxLayer->setCheckedUnits(units);
    materialBoxLayer->setCheckedUnits(pieces);
    // Counts what the lists have really ticked, not the sizes of the vectors passed in, which may
    // hold a material that a list no longer has.
    unitSide.selectedCountCallback(unitBoxLayer->getCheckCount());
    materialSide.selectedCountCallback(materialBoxLayer->getCheckCount());
}

void EnhanceMaterialScene::openTab(Tab tab)
{
    // Comes before the refresh, so that the opened list is drawn with a limit that takes in what
    // is ticked on the other tab. The hidden list is left alone until its own tab is opened.
    shareLimit(*unitBoxLayer, *materialBoxLayer);
    if (tab == Tab::Units)
        unitBoxLayer->refresh();
    else
        materialBoxLayer->refresh();
    UserSettings::setPrevChoiceTab(static_cast<int>(tab));
    updateBadgeVisible();
}

// Takes no notice of which cell was pressed: it reads the whole choice of both lists again, so it
// also serves renew and the lesson.
void EnhanceMaterialScene::onUnitPressed()
{
    EnhanceUnitSelection::getInstance()->setMaterialUnits(getChosen(*unitBoxLayer, *materialBoxLayer));
    baseUnitLayer->updateView(true);
}

// Runs after either list has been renewed. The selection is read again first, since baseUnitLayer
// draws from it. The choice is handed over last, from the lists as they then are.
void EnhanceMaterialScene::renew()
{
    EnhanceUnitSelection::getInstance()->readAgain();
    baseUnitLayer->renew();
    shareLimit(*unitBoxLayer, *materialBoxLayer);
    onUnitPressed();
}

void EnhanceMaterialScene::onOkPressed()
{
    // exchange returns the old value, so the first tap goes on and later ones stop here. A second
    // tap during the closing animation would otherwise pop the scene below as well.
    if (std::exchange(isLeaving, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    materialBoxLayer->resetCurrentIndex();
    // Must come before the pop, so that the scene below finds the new choice when it is shown
    // again.
    EnhanceUnitSelection::getInstance()->commit();
    playPopAnimation([] { Director::getInstance().popScene(); });
}

// Empties the selection and both lists. Ticks left in a list would come back with the next press,
// as onUnitPressed reads the lists and not the selection.
void EnhanceMaterialScene::onClearPressed()
{
    MenuSound::play(MenuSound::CANCEL);
    materialBoxLayer->resetCurrentIndex();
    EnhanceUnitSelection::getInstance()->clearMaterialsTemporary();
    baseUnitLayer->updateView(true);
    unitBoxLayer->clearCheck();
    materialBoxLayer->clearCheck();
}

bool EnhanceMaterialScene::shouldStartTutorial()
{
    return isEnhanceLesson();
}

void EnhanceMaterialScene::startTutorial()
{
    addLessonUnits(*unitBoxLayer);
    // Makes the labels agree with the lesson's list, which is neither filtered nor sorted by the
    // player's own settings.
    updateSortLabel(UnitBoxSortType::ACQUIRE);
    updateFilterLabel(false, false);
    lessons::waitForScreen(*this, [this] { pointAtMaterial(); });
}

// The first pointer ticks the material, the second presses OK. Each is set up from a position on
// the screen, which is why startTutorial waits for the screen first. Without the cell, no pointer
// appears.
void EnhanceMaterialScene::pointAtMaterial()
{
    const Node* material = unitBoxLayer->getCell(LESSON_MATERIAL);
    if (!material)
        return;
    lessons::pointAt(*this, material->getWorldBoundingBox(), [this] {
        // The tick is set by code, so onUnitPressed is called by hand to do what a real press
        // would.
        unitBoxLayer->setCheckedUnits({ unitBoxLayer->findUnitByIndex(LESSON_MATERIAL) });
        onUnitPressed();
        lessons::pointAt(*this, layout->child(OK)->getWorldBoundingBox(), [this] { onOkPressed(); });
    });
}

}
