#include "game/screens/growth/evolving/EvolveCheckSceneBase.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/master/owned/Unit2.h"
#include "game/master/owned/UnitBook.h"
#include "game/master/player/UserInfoLevelMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/growth/EvolveUnitSelectionBase.h"
#include "game/screens/growth/evolving/EvolveShow.h"
#include "game/screens/growth/evolving/UnitPanel.h"
#include "game/screens/growth/evolving/showUnitPage.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/fingers.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/units/UnitSellOrEnhanceConfirmDialog.h"
#include "game/ui/units/showMaterial.h"
#include "game/ui/widgets/UIBackgroundNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

namespace korvan {

using namespace engine;

namespace {

constexpr auto BACKGROUND = Resources::Background::Bg0051;
constexpr int MATERIAL_PLACES[] = { 5, 27, 28, 29, 30 };
constexpr char HOLD_TIMER[] = "holdUnit";

enum Level { BACKGROUND_Z = 1, LAYOUT_Z, HEADER_Z };
enum Tag {
    PRICE_CAPTION = 6,
    START = 9,
    ARROW = 10,
    LEVEL_NOTICE = 13,
    BEFORE = 15,
    AFTER = 18,
    COST_OVER = 19,
    PRICE = 25,
};

}

void EvolveCheckSceneBase::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    UnitPanel::getRequiredAssets(files);
    EvolveShow::getRequiredAssets(files);
    UnitSellOrEnhanceConfirmDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_EVOLVE);
    addAssets(files, BACKGROUND, Resources::Layout::EvolveConfirm);
}

void EvolveCheckSceneBase::getRequiredContentAssets(AssetNames& files, const Evolution& evolution)
{
    const auto& selection = *evolution.selection;
    Units shown = selection.getMaterialUnits();
    shown.push_back(selection.getBeforeUnit());
    shown.push_back(selection.getAfterUnit());
    for (const Unit& unit : shown) {
        if (unit) {
            UnitNode::getRequiredContentAssets(files, unit);
            files.insert(unit->getUnitMaster()->getImagePath());
        }
    }
    for (const std::string& kind : evolution.materialUnitMasterIds)
        UnitNode::getRequiredContentAssets(files, makeDisplayUnit(kind));
    UnitVoiceEngine::getRequiredContentAssets(files, selection.getAfterUnit());
}

bool EvolveCheckSceneBase::init(const AssetToken& granted)
{
    if (!SceneBase::init())
        return false;
    token = granted;
    evolution = getEvolution();
    beforeUnit = evolution.selection->getBeforeUnit();
    afterUnit = evolution.selection->getAfterUnit();
    materialUnits = evolution.selection->getMaterialUnits();
    spentSc1 = evolution.selection->getSpentSC1();

    addFrame();
    showUnits();
    showMaterials();
    showPrice();
    listenForLongPresses();
    contents = { node };
    setUpAnimation();
    return true;
}

void EvolveCheckSceneBase::addFrame()
{
    const auto background = UIBackgroundNode::create(token, HeaderType::Normal);
    background->setType(BACKGROUND);
    addChild(background, BACKGROUND_Z);
    bgNode = background;

    node = loadLayout(token, Resources::Layout::EvolveConfirm);
    node->updateOffset();
    for (int tag : evolution.unusedTags)
        node->child(tag)->setVisible(false);
    addChild(node, LAYOUT_Z);

    const auto header = HeaderNode::create(token);
    header->setTitleImage(evolution.title);
    header->setCurrencyMode(HeaderNode::SC1);
    header->setOnBackButtonClicked([this] { return isBusy || isShowingDialog(); });
    addChild(header, HEADER_Z);
    headerNode = header;

    okButton = node->child<Button>(START);
    okButton->addTapHandler([this] { onStartPressed(); });
    UIUtil::runSwingRepeatedly(node->child(ARROW), true);
}

void EvolveCheckSceneBase::showUnits()
{
    node->child(BEFORE)->addChild(make<UnitPanel>(token, beforeUnit));
    node->child(AFTER)->addChild(make<UnitPanel>(token, afterUnit));
    node->child(LEVEL_NOTICE)->setVisible(!beforeUnit->isLevelMax());
}

void EvolveCheckSceneBase::showMaterials()
{
    const auto& selection = *evolution.selection;
    for (size_t index = 0; index < std::size(MATERIAL_PLACES); ++index) {
        const auto thumbnail = UnitNode::create(token);
        node->child(MATERIAL_PLACES[index])->addChild(thumbnail);
        materialNodes.push_back(thumbnail);
        if (index >= evolution.materialUnitMasterIds.size())
            continue;

        const std::string& kind = evolution.materialUnitMasterIds[index];
        const Unit& unit = materialUnits[index];
        showMaterial(*thumbnail, unit ? unit : makeDisplayUnit(kind), selection.getUnitCount(kind, *beforeUnit),
            unit != nullptr);
        thumbnail->setFavoriteSpriteVisibility(selection.isFavorite(kind));
    }
}

void EvolveCheckSceneBase::showPrice()
{
    node->child<Label>(PRICE)->setString(CurrencyUtil::getFormatedSc1(spentSc1));
    auto* warning = node->child<Label>(COST_OVER);
    warning->setVisible(isCostOverAfterEvolve());
    if (!warning->isVisible())
        return;
    warning->setString(tableText("evolve_cost_over"));
    UIUtil::runTakingTurns(warning, UIUtil::Turn::First);
    UIUtil::runTakingTurns(node->child(PRICE_CAPTION), UIUtil::Turn::Second);
}

bool EvolveCheckSceneBase::isCostOverAfterEvolve() const
{
    const auto decks = DeckBox::get();
    const auto level = UserData::getInstance()->getUserInfoLevelMaster();
    if (!decks || !level || beforeUnit->getID().empty())
        return false;

    const int change = afterUnit->getUnitMaster()->getCost() - beforeUnit->getUnitMaster()->getCost();
    return std::ranges::any_of(decks->getDecks(), [&](const Deck& deck) {
        int cost = change;
        bool hasUnit = false;
        for (const Unit& member : deck.getUnits()) {
            cost += member->getUnitMaster()->getCost();
            hasUnit |= member->getID() == beforeUnit->getID();
        }
        return hasUnit && cost > level->getMaxCost();
    });
}

// A finger that rests on a unit opens its page.

void EvolveCheckSceneBase::listenForLongPresses()
{
    addListener({
        .onBegan =
            [this](const Touch& touch) {
                const Unit unit = isBusy || isShowingDialog() ? nullptr : getLongPressedUnit(touch.location);
                if (unit)
                    scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [unit] { showUnitPage(unit); });
                return unit != nullptr;
            },
        .onMoved =
            [this](const Touch& touch) {
                if (touch.getDistanceFromStart() >= SHORTEST_DRAG)
                    unschedule(HOLD_TIMER);
            },
        .onEnded = [this](const Touch&) { unschedule(HOLD_TIMER); },
        .onCancelled = [this](const Touch&) { unschedule(HOLD_TIMER); },
    });
}

EvolveCheckSceneBase::Unit EvolveCheckSceneBase::getLongPressedUnit(Point location) const
{
    for (size_t index = 0; index < evolution.materialUnitMasterIds.size() && index < materialNodes.size(); ++index) {
        if (materialNodes[index]->getParent()->getWorldBoundingBox().contains(location)) {
            const Unit& unit = materialUnits[index];
            return unit ? unit : makeDisplayUnit(evolution.materialUnitMasterIds[index]);
        }
    }
    if (node->child(BEFORE)->getWorldBoundingBox().contains(location))
        return beforeUnit;
    return node->child(AFTER)->getWorldBoundingBox().contains(location) ? afterUnit : nullptr;
}

void EvolveCheckSceneBase::playShow()
{
    VoiceEngine::getInstance()->play(token, VoiceEngine::START_EVOLVE);
    headerNode->fadeOut();
    node->setCascadeOpacityEnabled(true);
    node->runAction(actions::fadeOut(0.5f));
    bgNode->getHeaderSprite()->runAction(actions::fadeOut(0.5f));
    addChild(make<EvolveShow>(token, EvolveShow::Cast{ beforeUnit, afterUnit, materialUnits }, [this] { goToResult(); }),
        EvolveShow::Z);
}

}
