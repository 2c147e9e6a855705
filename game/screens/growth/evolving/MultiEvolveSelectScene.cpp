#include "game/screens/growth/evolving/MultiEvolveSelectScene.h"

#include "game/app/ScreenFrame.h"
#include "game/app/pushScreen.h"
#include "game/master/owned/Unit2.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/growth/MultiEvolveUnitSelection.h"
#include "game/screens/growth/evolving/MultiEvolveCheckScene.h"
#include "game/screens/growth/evolving/MultiEvolveUnitSetLayer.h"
#include "game/screens/growth/evolving/showHint.h"
#include "game/screens/growth/evolving/showUnitPage.h"
#include "game/ui/fingers.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/units/detailPage.h"

namespace korvan {

using namespace engine;

namespace {

constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0130,
    .layout = Resources::Layout::MutationBaseSelect,
    .currencies = HeaderNode::SC1 };
constexpr AbilityRow::Tags ABILITIES{ .icons = { 16, 17, 18, 19, 20, 21, 22, 23 },
    .levels = { 8, 9, 10, 11, 12, 13, 14, 15 },
    .info = 1 };
constexpr char HOLD_TIMER[] = "holdUnit";

enum Tag { LIST = 6, PICTURE = 24, PICTURE_COVER = 25 };
enum ListTag { VIEW = 1, BAR = 2 };

}

void MultiEvolveSelectScene::getRequiredAssets(AssetNames& files)
{
    MultiEvolveUnitSetLayer::getRequiredAssets(files);
    AbilityRow::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    getHintAssets(files);
    FRAME.addAssets(files);
}

void MultiEvolveSelectScene::getRequiredContentAssets(AssetNames& files)
{
    const Unit unit = MultiEvolveUnitSelection::getInstance()->getBeforeUnit();
    files.insert(unit->getUnitMaster()->getImagePath());
    AbilityRow::getRequiredContentAssets(files, unit);
    MultiEvolveUnitSetLayer::getRequiredContentAssets(files, unit);
}

bool MultiEvolveSelectScene::init(const AssetToken& granted)
{
    if (!SceneBase::init())
        return false;
    token = granted;
    unit = MultiEvolveUnitSelection::getInstance()->getBeforeUnit();
    baseNode = FRAME.build(*this, token).layout;
    showUnit();
    addForms();
    listenForFingers();
    contents = { baseNode };
    setUpAnimation();
    return true;
}

void MultiEvolveSelectScene::onEnter()
{
    SceneBase::onEnter();
    isBusy = false;
}

void MultiEvolveSelectScene::showUnit()
{
    detailPage::showPicture(*baseNode, PICTURE, PICTURE_COVER, token, unit->getUnitMaster()->getImagePath());
    abilities.build(*baseNode, ABILITIES, token, unit);
}

void MultiEvolveSelectScene::addForms()
{
    Node* holder = baseNode->child(LIST);
    const auto forms = engine::create<MultiEvolveUnitSetLayer>(token, childOf<FastScrollView>(holder, VIEW));
    childOf<VerticalScrollBar>(holder, BAR)->setScrollHeight(forms->getContentSize().height);
    forms->setOnMultiEvolveUnitPressed([this](const auto& form) { goToCheck(form); });
    forms->setOnMaterialUnitPressed([this](const auto& material) { showHint(token, material); });
    forms->setOnLongUnitPressed(showUnitPage);
    fadeContents = { forms };
}

// An ability explains itself while the finger is on it. Resting on the picture opens the unit's page.

void MultiEvolveSelectScene::listenForFingers()
{
    addListener({
        .onBegan = [this](const Touch& touch) { return beginTouch(touch.location); },
        .onMoved = [this](const Touch& touch) { abilities.select(touch.location); },
        .onEnded = [this](const Touch&) { endTouch(); },
        .onCancelled = [this](const Touch&) { endTouch(); },
    });
}

bool MultiEvolveSelectScene::beginTouch(Point location)
{
    if (isBusy || isShowingDialog())
        return false;
    if (abilities.select(location))
        return true;
    if (!baseNode->child(PICTURE_COVER)->getWorldBoundingBox().contains(location))
        return false;
    scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [this] { showUnitPage(unit); });
    return true;
}

void MultiEvolveSelectScene::endTouch()
{
    unschedule(HOLD_TIMER);
    abilities.hideInfo();
}

void MultiEvolveSelectScene::goToCheck(std::shared_ptr<MultiEvolveUnit> form)
{
    if (std::exchange(isBusy, true))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    MultiEvolveUnitSelection::getInstance()->setMultiEvolveUnit(std::move(form));
    playPushAnimation(pushScreen<MultiEvolveCheckScene>);
}

}
