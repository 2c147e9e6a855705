#include "game/screens/growth/enhancing/EnhanceCheckScene.h"

#include "game/app/ScreenFrame.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/growth/EnhanceManager.h"
#include "game/screens/growth/enhancing/EnhanceBaseUnitLayer.h"
#include "game/screens/growth/enhancing/EnhanceCheckMovieLayer.h"
#include "game/screens/growth/enhancing/lessonUnits.h"
#include "game/screens/growth/enhancing/prediction.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/story/lessons.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/units/UnitRareAndAbilityCheckDialog.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0010,
    .layout = Resources::Layout::EnhanceMaterialConfirm,
    .currencies = HeaderNode::SC1 };

enum Tag { CHOOSE = 52, ENHANCE = 59 };
constexpr int SLOTS[] = { 72, 71, 70, 69, 68, 67, 66, 65, 64, 63 };

// By the guided taps that have led here.
enum LessonPage { CHOOSE_MATERIAL = 3, AGREE = 6, DONE = 8 };

}

void EnhanceCheckScene::getRequiredAssets(AssetNames& files)
{
    FRAME.addAssets(files);
    UnitNode::getRequiredAssets(files);
    UnitRareAndAbilityCheckDialog::getRequiredAssets(files);
    UnitSellOrEnhanceConfirmDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    EnhanceBaseUnitLayer::getRequiredAssets(files);
    EnhanceCheckMovieLayer::getRequiredAssets(files);
    ShopMonthlyTicketDialog::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_ENHANCE);
}

void EnhanceCheckScene::getRequiredContentAssets(AssetNames& files)
{
    EnhanceBaseUnitLayer::getRequiredContentAssets(files);
    // The materials are chosen from these while this screen stands.
    const auto* player = UserData::getInstance();
    Units units = player->getUnitBox();
    for (const auto& list : { player->getMaterialUnits(), makeLessonUnits() })
        units.insert(units.end(), list.begin(), list.end());
    for (const auto& unit : units) {
        UnitNode::getRequiredContentAssets(files, unit);
        files.insert(unit->getUnitMaster()->getFrameImagePath());
    }
    getTicketAssets(files);
}

bool EnhanceCheckScene::init(const AssetToken& granted)
{
    if (!SceneBase::init())
        return false;
    token = granted;
    openedAt = Time::getInstance()->getCurrentTime();

    const auto frame = FRAME.build(*this, token);
    layout = frame.layout;
    header = frame.header.get();
    const auto panel = EnhanceBaseUnitLayer::create(token);
    baseUnitLayer = panel.get();
    addChild(panel, layout->getLocalZOrder());

    layout->child<Button>(ENHANCE)->addTapHandler([this] { onEnhancePressed(); });
    layout->child<Button>(CHOOSE)->addTapHandler([this] { goToMaterial(); });
    showMonthlyTicket();
    addMaterialSlots();
    contents = { layout, baseUnitLayer };
    enterAnimationCallback = [this] { materialTouchEnabled = true; };
    setUpAnimation();
    return true;
}

void EnhanceCheckScene::onEnter()
{
    updateView();
    SceneBase::onEnter();
}

void EnhanceCheckScene::addMaterialSlots()
{
    for (size_t index = 0; index < std::size(SLOTS); ++index) {
        auto showDetails = [index] {
            const auto& materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
            return index < materials.size() && UnitStatusScene::showUnitStatus(materials[index], false, false);
        };
        listenForPresses(
            *layout->child(SLOTS[index]), { .onHeld = showDetails, .onTapped = [this] { goToMaterial(); } });
    }
}

void EnhanceCheckScene::updateView()
{
    baseUnitLayer->updateView(false);
    layout->child(CHOOSE)->setVisible(EnhanceUnitSelection::getInstance()->getMaterialUnits().empty());
    showMaterials();
}

void EnhanceCheckScene::showMaterials()
{
    const auto& materials = EnhanceUnitSelection::getInstance()->getMaterialUnits();
    for (size_t index = 0; index < std::size(SLOTS); ++index) {
        const auto thumbnail = UnitNode::create(token);
        thumbnail->setUnit(index < materials.size() ? materials[index] : nullptr);
        thumbnail->setLevelLabelMode(
            index < materials.size() ? UnitNode::LevelLabelMode::Level : UnitNode::LevelLabelMode::Hidden);
        thumbnail->setStatusLabelVisibility(false);
        layout->child(SLOTS[index])->removeAllChildren();
        layout->child(SLOTS[index])->addChild(thumbnail);
    }
}

void EnhanceCheckScene::goToMaterial()
{
    if (!std::exchange(materialTouchEnabled, false))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    EnhanceManager::getInstance()->showEnhanceMaterialScene();
}

bool EnhanceCheckScene::shouldStartTutorial()
{
    return isEnhanceLesson();
}

void EnhanceCheckScene::startTutorial()
{
    const int page = UserData::getInstance()->getTutorialPage();
    if (page == CHOOSE_MATERIAL) {
        lessons::playStory(*this, 2, [this] {
            lessons::pointAt(*this, layout->child(SLOTS[0])->getWorldBoundingBox(), [this] { goToMaterial(); });
        });
    } else if (page == AGREE) {
        lessons::playStory(*this, 3, [this] {
            lessons::pointAt(*this, layout->child(ENHANCE)->getWorldBoundingBox(), [this] { onEnhancePressed(); });
        });
    } else if (page == DONE) {
        lessons::playStory(*this, 4, [this] {
            completeLocalTutorial();
            Director::getInstance().popToRootScene();
        });
    }
}

}
