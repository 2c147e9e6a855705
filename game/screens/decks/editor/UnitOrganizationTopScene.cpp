#include "game/screens/decks/UnitOrganizationTopScene.h"

#include "engine/input/fingers.h"
#include "engine/text/Label.h"
#include "game/app/ScreenFrame.h"
#include "game/app/renewAfterRefetches.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/tutorial/TutorialContentMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/editor/UnitOrganizationArtifactSelectionScene.h"
#include "game/screens/decks/editor/UnitOrganizationBikeSelectScene.h"
#include "game/screens/decks/editor/UnitOrganizationDeckNode.h"
#include "game/screens/decks/editor/UnitOrganizationUnitSelectionScene.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/story/lessons.h"
#include "game/screens/units/ArtifactStatusScene.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/ui/thumbnails/ArtifactNode.h"
#include "game/ui/thumbnails/UnitNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/bikes/BikeBox.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/player/isTeaching.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { CAROUSEL = 1, PREVIOUS_ARROW = 3, NEXT_ARROW = 4, CAROUSEL_HOLDER = 5, DECK_NUMBER = 10 };
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0020, .layout = Resources::Layout::DeckSelect };
constexpr char HOLD_TIMER[] = "hold";

// The pages of the lessons on which the editor has its say, by the guided taps so far.
enum Page { FILL_SLOT = 2, GO_HOME = 5, GACHA_END = 6 };
constexpr int SLOT_TO_FILL = 4;
constexpr int PARTY_SIZE = 5;

// Only while the home shows the current deck's leader does it matter who that is.
std::string findLeaderAtHome()
{
    const bool showsLeader = UserSettings::getHomeImageUnitMasterId().empty();
    return showsLeader ? UserData::getInstance()->getCurrentDeck().getUnitId(Deck::LEADER) : "";
}

bool canFillSlot()
{
    const UserData* player = UserData::getInstance();
    return player->getCurrentDeck().getUnitId(SLOT_TO_FILL).empty() && player->getUnitBoxSize() >= PARTY_SIZE;
}

}

void UnitOrganizationTopScene::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    PagerNode::getRequiredAssets(files);
    UnitOrganizationDeckNode::getRequiredAssets(files);
    UnitOrganizationUnitSelectionScene::getRequiredAssets(files);
    UnitOrganizationArtifactSelectionScene::getRequiredAssets(files);
    UnitOrganizationBikeSelectScene::getRequiredAssets(files);
    TutorialLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
    addAssets(files, Resources::Font::UIStroke);
}

void UnitOrganizationTopScene::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<QuestMaster>& quest)
{
    const auto box = DeckBox::get();
    if (!box)
        return;
    for (const Deck& deck : box->getDecks())
        UnitOrganizationDeckNode::getRequiredContentAssets(files, deck, quest);
    // Whatever is chosen on those screens is shown here without another request.
    UnitOrganizationUnitSelectionScene::getRequiredContentAssets(files);
    UnitOrganizationArtifactSelectionScene::getRequiredContentAssets(files);
    UnitOrganizationBikeSelectScene::getRequiredContentAssets(files);
}

bool UnitOrganizationTopScene::init(const AssetToken& granted, const Params& opened)
{
    const auto box = DeckBox::get();
    const bool isForQuest = opened.createType == Params::CreateType::QuestConfirm;
    // No way leads back into a room that has closed meanwhile.
    const bool hasLostRoom =
        opened.createType == Params::CreateType::MultiPlay && !PhotonManager::getInstance()->isInRoom();
    if (!box || box->getDecks().empty() || (isForQuest && !opened.getQuest()) || hasLostRoom
        || !SceneBase::init(granted))
        return false;

    params = opened;
    openedLeaderUnitId = findLeaderAtHome();
    openedDeckIndex = isForQuest ? params.beforeSelectDeckIndex : UserData::getInstance()->getCurrentDeckIndex();
    addFrame();
    addPages(*box);
    setUpAnimation();
    enterAnimationCallback = lock.hold(); // its taps count once it has slid in
    update(0);
    scheduleUpdate();
    renewAfterRefetches(*this, token, [this] { showDecks(*DeckBox::get()); }, params.getQuest());
    return true;
}

void UnitOrganizationTopScene::addFrame()
{
    const auto [root, bar] = FRAME.build(*this, token);
    header = bar;
    header->setHomeVisibility(params.createType != Params::CreateType::MultiPlay);
    header->setOnBackButtonClicked([this] {
        goBack();
        return true;
    });
    header->setOnHomeButtonClicked([this] {
        goHome();
        return true;
    });
    deckNumber = root->child<Label>(DECK_NUMBER);
    carousel = childOf<CyclicHorizontalScroll>(root->child(CAROUSEL_HOLDER), CAROUSEL);
    carousel->spanDisplay();
    carousel->setArrows(root->child(PREVIOUS_ARROW), root->child(NEXT_ARROW));
    contents = { root };
}

void UnitOrganizationTopScene::addPages(const DeckBox& box)
{
    for (int index = 0; index < box.getLength(); ++index) {
        const auto page = UnitOrganizationDeckNode::create(token);
        page->setBikeChangeButtonPressedCallback([this] { changeBike(); });
        carousel->addChildWithIndex(page, index);
    }
    carousel->setFirstViewIndex(openedDeckIndex);
    carousel->setOnTouchBegin([this](const Touch& touch) {
        beginTouch(touch.location);
        return false;
    });
    carousel->setOnTouchEnd([this](const Touch&) { endTouch(); });
}

UnitOrganizationDeckNode* UnitOrganizationTopScene::getPage(int index) const
{
    return static_cast<UnitOrganizationDeckNode*>(carousel->getNodeByIndex(index));
}

void UnitOrganizationTopScene::onEnter()
{
    SceneBase::onEnter();
    const auto box = DeckBox::get();
    if (!box)
        return;
    dropUncarriedArtifacts(*box);
    showDecks(*box);
    carousel->updateTouchableFrame();
}

// A new leader may not be able to carry what the old one did.
void UnitOrganizationTopScene::dropUncarriedArtifacts(DeckBox& box)
{
    if (!box.fixInvalidArtifactDeck())
        return;
    DeckManager::getInstance()->noteChange();
    CommonDialog::create(token, tableText("unit_Deck_Invalid_Artifact"))->show();
}

void UnitOrganizationTopScene::showDecks(const DeckBox& box)
{
    const auto& checker = params.deckRuleChecker;
    for (int index = 0; index < std::min(box.getLength(), carousel->getNodeCount()); ++index) {
        UnitOrganizationDeckNode* page = getPage(index);
        page->resetDeckRuleView();
        if (checker)
            page->setDeckInfo(
                box.getDecks()[index], checker->getQuest(), checker->getSupporter(), checker->getScenario());
        else
            page->setDeckInfo(box.getDecks()[index]);
        page->setEnabledBikeButton(index == shownDeckIndex);
        if (params.hasDeckRule())
            carousel->setDeckRuleStatusByIndex(index, checker->processCheckAndUpdateView(index, page));
    }
}

void UnitOrganizationTopScene::update(float)
{
    const int index = carousel->getCurrentNodeIndex();
    if (index == shownDeckIndex)
        return;
    shownDeckIndex = index;
    DeckManager::getInstance()->setCurrentSelectDeckIndex(index);
    deckNumber->setString(tableText("unit_Deck_Select.10", index + 1, carousel->getNodeCount()));
    for (int page = 0; page < carousel->getNodeCount(); ++page)
        getPage(page)->setEnabledBikeButton(page == index);
}

void UnitOrganizationTopScene::didBecomeActive()
{
    carousel->goCurrentNode();
}

// What a finger does on the pages: taps on slots, and long presses for the details of what stands there

void UnitOrganizationTopScene::beginTouch(Point location)
{
    press = findPress(location);
    if (press.kind != Slot::None)
        scheduleOnce(HOLD_TIMER, LONG_PRESS_SECONDS, [this] { showDetails(); });
}

void UnitOrganizationTopScene::endTouch()
{
    unschedule(HOLD_TIMER);
    if (const Press released = std::exchange(press, {}); released.kind != Slot::None)
        openSelection(released);
}

UnitOrganizationTopScene::Press UnitOrganizationTopScene::findPress(Point location) const
{
    const UnitOrganizationDeckNode* page = getPage(shownDeckIndex);
    if (const int slot = page->getTouchedArtifactNodeIndex(location); slot >= 0)
        return { Slot::Artifact, slot };
    if (const int slot = page->getTouchedUnitNodeIndex(location); slot >= 0)
        return { Slot::Unit, slot };
    return page->isBikeTouched(location) ? Press{ Slot::Bike } : Press{};
}

// An empty slot has none, and so stays pressed.
void UnitOrganizationTopScene::showDetails()
{
    const UnitOrganizationDeckNode& page = *getPage(shownDeckIndex);
    const auto unit = press.kind == Slot::Unit ? page.getUnitNodes()[press.slot]->getUnit() : nullptr;
    const auto artifact = press.kind == Slot::Artifact ? page.getArtifactNodes()[press.slot]->getArtifact() : nullptr;
    if (!unit && !artifact)
        return;
    press = {};
    if (!isTakingTaps())
        return;
    if (artifact) {
        MenuSound::play(MenuSound::DECIDE01);
        ArtifactStatusScene::show(artifact, true);
    } else {
        UnitStatusScene::showUnitStatus(unit, true, false);
    }
}

bool UnitOrganizationTopScene::isTakingTaps() const
{
    return !lock.isHeld() && !carousel->isMoving();
}

void UnitOrganizationTopScene::openSelection(Press pressed)
{
    if (!isTakingTaps())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    slideOut([=, this] { pushSelection(pressed); });
}

// Taps count again once it has slid back in.
void UnitOrganizationTopScene::slideOut(Callback onPlayed)
{
    enterAnimationCallback = lock.hold();
    playPushAnimation(std::move(onPlayed));
}

void UnitOrganizationTopScene::pushSelection(Press pressed)
{
    const bool isInRoom = params.createType == Params::CreateType::MultiPlay;
    const UnitOrganizationSelectParams place{ .deckIndex = shownDeckIndex,
        .slot = pressed.slot,
        .deckRuleChecker = params.hasDeckRule() ? params.deckRuleChecker : nullptr,
        .isInRoom = isInRoom };
    DeckManager* manager = DeckManager::getInstance();
    switch (pressed.kind) {
    case Slot::None: return;
    case Slot::Unit: return manager->pushUnitSelectScene(place);
    case Slot::Artifact: manager->setShouldUpdateDeck(true); return manager->pushArtifactSelectScene(place);
    case Slot::Bike: return manager->pushBikeSelectScene(place);
    }
}

// In the garage, whose home button knows nothing of decks. So they are saved first.
void UnitOrganizationTopScene::changeBike()
{
    const auto box = DeckBox::get();
    const auto bike = box ? box->getDeckByIndex(shownDeckIndex).getBikeBox() : nullptr;
    const auto skin = bike ? bike->getBikeSkinMaster() : nullptr;
    if (!skin || !isTakingTaps())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    leave([=, this] {
        hasBeenToGarage = true;
        slideOut([=, this] {
            BikeGarageManager* garage = BikeGarageManager::getInstance();
            garage->setCurrentBikeBox(bike);
            garage->showBikeSkinSelectScene(skin->getId(), params.createType == Params::CreateType::MultiPlay);
        });
    });
}

// Leaving

void UnitOrganizationTopScene::onAndroidBackKeyPressed()
{
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();
    if (!isBackKeyAllowed() || !isTakingTaps())
        return;
    playBackKeySound();
    goBack();
}

void UnitOrganizationTopScene::goBack()
{
    const bool haveChanged = haveDecksChanged();
    leave([=, this] { close(haveChanged); });
}

void UnitOrganizationTopScene::goHome()
{
    const auto onRefusalTold = [this] {
        if (isTeaching(TutorialType::DECK))
            pointHome();
    };
    leave([this] { DeckManager::getInstance()->returnToHome(lock.hold()); }, whileAlive(this, onRefusalTold));
}

bool UnitOrganizationTopScene::haveDecksChanged() const
{
    return DeckManager::getInstance()->getShouldUpdateDeck() || shownDeckIndex != openedDeckIndex || hasBeenToGarage;
}

void UnitOrganizationTopScene::leave(Callback onSaved, Callback onTold)
{
    if (lock.isHeld())
        return;
    const auto stay = whileAlive(this, [this, hold = lock.hold()] {
        hold();
        callIfSet(params.multiPlayFailCallback);
    });
    DeckManager::getInstance()->setShouldUpdateDeck(haveDecksChanged());
    DeckManager::getInstance()->pushDeckRequest(std::move(onSaved), stay, std::move(onTold));
}

void UnitOrganizationTopScene::close(bool haveChanged)
{
    if (params.createType == Params::CreateType::MultiPlay) {
        if (!PhotonManager::getInstance()->isInRoom())
            return callIfSet(params.multiPlayFailCallback);
        callIfSet(params.multiPlayCallback);
    }
    if (params.createType == Params::CreateType::QuestConfirm)
        callIfSet(params.refreshQuestConfirm, haveChanged);

    const bool isNewLeaderAtHome = findLeaderAtHome() != openedLeaderUnitId;
    if (params.createType == Params::CreateType::Normal && isNewLeaderAtHome)
        DeckManager::getInstance()->returnToHome();
    else
        DeckManager::getInstance()->popScene();
}

// The editor's share of the lessons about decks and about the gacha. They point at controls that the player then taps.

bool UnitOrganizationTopScene::shouldStartTutorial()
{
    const UserData* player = UserData::getInstance();
    const TutorialType lesson = player->getCurrentTutorialType();
    return lesson == TutorialType::DECK || (lesson == TutorialType::GACHA && player->getTutorialPage() == GACHA_END);
}

void UnitOrganizationTopScene::startTutorial()
{
    if (isTeaching(TutorialType::DECK))
        startDeckTutorial();
    else
        lessons::playStory(*this, 5, [this] { completeLocalTutorial(); });
}

void UnitOrganizationTopScene::startDeckTutorial()
{
    const int page = UserData::getInstance()->getTutorialPage();
    if (page == GO_HOME) {
        lessons::playStory(*this, 4, [this] { pointHome(); });
    } else if (page == FILL_SLOT && !canFillSlot()) {
        sendTutorialAPI("", [this](auto) { completeLocalTutorial(); }, true);
    } else if (page == FILL_SLOT) {
        lessons::playStory(*this, 1, [this] {
            const Node* slot = getPage(shownDeckIndex)->getUnitNodeParents()[SLOT_TO_FILL];
            lessons::pointAt(
                *this, UIUtil::getGlobalBoundingRect(slot), [this] { openSelection({ Slot::Unit, SLOT_TO_FILL }); });
        });
    }
}

void UnitOrganizationTopScene::pointHome()
{
    UserData::getInstance()->setTutorialPage(GO_HOME); // again, if the decks couldn't be saved after the first tap
    lessons::pointAt(*this, header->getHomeButtonRect(), [this] {
        MenuSound::play(MenuSound::CANCEL);
        goHome();
    });
}

}
