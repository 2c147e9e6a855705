/*
 * Lets the player page through the decks, and sends what has changed on the way out. init builds
 * the frame and the pages; from then on update watches which page the carousel is at, and onEnter
 * fills the pages again after a screen that may have edited the decks. Going back, going home and
 * going to the garage run through leave, which asks for the save first and hands over what is to
 * follow it. isReady and isLeaving are shared with the touch handling, so that a second tap can't
 * start another way out meanwhile.
 */
#include "game/screens/decks/UnitOrganizationTopScene.h"

#include "engine/text/Label.h"
#include "game/app/ScreenFrame.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/UnitOrganizationArtifactSelectionScene.h"
#include "game/screens/decks/UnitOrganizationDeckNode.h"
#include "game/screens/decks/UnitOrganizationUnitSelectionScene.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/scroll/PagerNode.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

// CAROUSEL is looked up inside CAROUSEL_HOLDER, the others directly under the root of the layout.
enum Tag { CAROUSEL = 1, PREVIOUS_ARROW = 3, NEXT_ARROW = 4, CAROUSEL_HOLDER = 5, DECK_NUMBER = 10 };
constexpr ScreenFrame FRAME{ .title = Resources::Image::HeaderLabel0020, .layout = Resources::Layout::DeckSelect };

// Only while the home shows the current deck's leader does it matter who that is.
std::string findLeaderAtHome()
{
    // An empty id stands for a home that shows a unit of the player's choice. Two such answers are
    // equal, so close then sees no new leader, whatever has happened to the deck.
    const bool showsLeader = UserSettings::getHomeImageUnitMasterId().empty();
    return showsLeader ? UserData::getInstance()->getCurrentDeck().getUnitId(Deck::LEADER) : "";
}

}

void UnitOrganizationTopScene::getRequiredAssets(AssetNames& files)
{
    CommonDialog::getRequiredAssets(files);
    PagerNode::getRequiredAssets(files);
    UnitOrganizationDeckNode::getRequiredAssets(files);
    // The selection screens open from a tap on a slot, so their assets are asked for together with
    // the editor's own.
    UnitOrganizationUnitSelectionScene::getRequiredAssets(files);
    UnitOrganizationArtifactSelectionScene::getRequiredAssets(files);
    TutorialLayer::getRequiredAssets(files);
    FRAME.addAssets(files);
    addAssets(files, Resources::Font::UIStroke);
}

void UnitOrganizationTopScene::getRequiredContentAssets(AssetNames& files, const std::shared_ptr<QuestMaster>& quest)
{
    const auto box = DeckBox::get();
    // Without decks there is nothing to add, and init refuses to open the editor anyway.
    if (!box)
        return;
    for (const Deck& deck : box->getDecks())
        UnitOrganizationDeckNode::getRequiredContentAssets(files, deck, quest);
    // Whatever is chosen on those screens is shown here without another request.
    UnitOrganizationUnitSelectionScene::getRequiredContentAssets(files);
    UnitOrganizationArtifactSelectionScene::getRequiredContentAssets(files);
}

bool UnitOrganizationTopScene::init(const AssetToken& granted, const Params& opened)
{
    const auto box = DeckBox::get();
    // Only the quest's confirmation promises a quest. Elsewhere a missing one just means that
    // pages are shown without it.
    const bool isForQuest = opened.createType == Params::CreateType::QuestConfirm;
    if (!box || box->getDecks().empty() || (isForQuest && !opened.getQuest()) || !SceneBase::init())
        return false;

    token = granted;
    params = opened;
    openedLeaderUnitId = findLeaderAtHome();
    // The quest's confirmation names its own first deck, the others start at the player's current
    // one. haveDecksChanged later compares the shown deck with this index.
    openedDeckIndex = isForQuest ? params.beforeSelectDeckIndex : UserData::getInstance()->getCurrentDeckIndex();
    // The order counts: addFrame finds the carousel that addPages fills.
    addFrame();
    addPages(*box);
    setUpAnimation();
    enterAnimationCallback = [this] { isReady = true; };
    // Run once by hand, so that shownDeckIndex is a real page before onEnter and the first touch
    // use it.
    update(0);
    scheduleUpdate();
    return true;
}

void UnitOrganizationTopScene::addFrame()
{
    const auto [root, bar] = FRAME.build(*this, token);
    header = bar;
    // The way home is closed while the player is in a room.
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
    previousArrow = root->child(PREVIOUS_ARROW);
    nextArrow = root->child(NEXT_ARROW);
    UIUtil::runSwingRepeatedly(previousArrow, false);
    UIUtil::runSwingRepeatedly(nextArrow, true);
    carousel = childOf<CyclicHorizontalScroll>(root->child(CAROUSEL_HOLDER), CAROUSEL);
    contents = { root };
    fadeContents = { carousel };
}

void UnitOrganizationTopScene::addPages(const DeckBox& box)
{
    for (int index = 0; index < box.getLength(); ++index) {
        const auto page = UnitOrganizationDeckNode::create(token);
        page->setBikeChangeButtonPressedCallback([this] { changeBike(); });
        carousel->addChildWithIndex(page, index);
    }
    carousel->setFirstViewIndex(openedDeckIndex);
    carousel->setOnTouchBegin([this](const Touch& touch) { return beginTouch(touch.location); });
    carousel->setOnTouchEnd([this](const Touch&) { endTouch(); });
}

// The cast holds because addPages puts nothing but deck pages into the carousel.
UnitOrganizationDeckNode* UnitOrganizationTopScene::getPage(int index) const
{
    return static_cast<UnitOrganizationDeckNode*>(carousel->getNodeByIndex(index));
}

void UnitOrganizationTopScene::onEnter()
{
    SceneBase::onEnter();
    isLeaving = false;
    const auto box = DeckBox::get();
    if (!box)
        return;
    // The decks are mended before they are shown, or the pages would still carry the artifacts
    // that have just been taken out.
    dropUncarriedArtifacts(*box);
    showDecks(*box);
    carousel->updateTouchableFrame();
}

// A new leader may not be able to carry what the old one did.
void UnitOrganizationTopScene::dropUncarriedArtifacts(DeckBox& box)
{
    if (!box.fixInvalidArtifactDeck())
        return;
    // Marks the mended decks as changed, so that leaving sends them even if the player touches
    // nothing else.
    DeckManager::getInstance()->setShouldUpdateDeck(true);
    CommonDialog::create(token, tableText("unit_Deck_Invalid_Artifact"))->show();
}

void UnitOrganizationTopScene::showDecks(const DeckBox& box)
{
    const auto& checker = params.deckRuleChecker;
    // Pages are made once, in init, while the box is read anew on each entry. The smaller count
    // keeps the loop inside both.
    for (int index = 0; index < std::min(box.getLength(), carousel->getNodeCount()); ++index) {
        UnitOrganizationDeckNode* page = getPage(index);
        // The pages are used again on each entry, so the marks of the last check go before new
        // ones come.
        page->resetDeckRuleView();
        if (checker)
            page->setDeckInfo(
                box.getDecks()[index], checker->getQuest(), checker->getSupporter(), checker->getScenario());
        else
            page->setDeckInfo(box.getDecks()[index]);
        page->setEnabledBikeButton(index == shownDeckIndex);
        // A checker may be there for its quest alone. Then the pages get the quest's data but no
        // verdict on rules.
        if (params.hasDeckRule())
            carousel->setDeckRuleStatusByIndex(index, checker->processCheckAndUpdateView(index, page));
    }
}

void UnitOrganizationTopScene::update(float)
{
    // Asked on each frame, as the carousel moves by swipes and arrows alike. shownDeckIndex starts
    // at -1, so the first call always goes on to the steps below.
    const int index = carousel->getCurrentNodeIndex();
    if (index == shownDeckIndex)
        return;
    shownDeckIndex = index;
    DeckManager::getInstance()->setCurrentSelectDeckIndex(index);
    // Indices count from 0 and the text from 1: index 0 of 5 pages gives the numbers 1 and 5.
    deckNumber->setString(tableText("unit_Deck_Select.10", index + 1, carousel->getNodeCount()));
    for (int page = 0; page < carousel->getNodeCount(); ++page)
        getPage(page)->setEnabledBikeButton(page == index);
}

void UnitOrganizationTopScene::didBecomeActive()
{
    carousel->goCurrentNode();
}

// Leaving

void UnitOrganizationTopScene::onAndroidBackKeyPressed()
{
    // An open dialog has the first claim on the key.
    if (isShowingDialog())
        return SceneBase::onAndroidBackKeyPressed();
    if (!isBackKeyAllowed() || !isTakingTaps())
        return;
    playBackKeySound();
    goBack();
}

void UnitOrganizationTopScene::goBack()
{
    // Read before the save, since close runs after it and the flag in DeckManager may no longer
    // tell of the changes.
    const bool haveChanged = haveDecksChanged();
    leave([=, this] { close(haveChanged); });
}

void UnitOrganizationTopScene::goHome()
{
    leave([] { DeckManager::getInstance()->returnToHome(); });
}

// Paging alone counts, as the server is also told which deck is shown. Opened at 2 and left at 0
// is a change; paged to 0 and back to 2 is none.
bool UnitOrganizationTopScene::haveDecksChanged() const
{
    return DeckManager::getInstance()->getShouldUpdateDeck() || shownDeckIndex != openedDeckIndex || hasBeenToGarage;
}

void UnitOrganizationTopScene::leave(Callback onSaved)
{
    // The exchange sets isLeaving in the same step, so a second call is dropped while the first
    // one's request is under way.
    if (!isReady || std::exchange(isLeaving, true))
        return;
    // Takes isLeaving back so that the player can try again, and lets a room know. callIfSet
    // passes over the callback where there is none.
    const auto stay = [this] {
        isLeaving = false;
        callIfSet(params.multiPlayFailCallback);
    };
    // This can only raise the flag: haveDecksChanged includes it, so a change noted earlier stays
    // noted.
    DeckManager::getInstance()->setShouldUpdateDeck(haveDecksChanged());
    DeckManager::getInstance()->pushDeckRequest(std::move(onSaved), stay);
}

void UnitOrganizationTopScene::close(bool haveChanged)
{
    isLeaving = false;
    if (params.createType == Params::CreateType::MultiPlay) {
        // The room may have gone during the request. Its fail callback then takes over, and no
        // scene is popped here.
        if (!PhotonManager::getInstance()->isInRoom())
            return callIfSet(params.multiPlayFailCallback);
        callIfSet(params.multiPlayCallback);
    }
    // Told before the pop, so the confirmation knows of the change by the time it shows again.
    if (params.createType == Params::CreateType::QuestConfirm)
        callIfSet(params.refreshQuestConfirm, haveChanged);

    // In the plain editor a new leader leads to returnToHome instead of a pop, because the home
    // shows that unit. From a quest or a room the way back is always a pop.
    const bool isNewLeaderAtHome = findLeaderAtHome() != openedLeaderUnitId;
    if (params.createType == Params::CreateType::Normal && isNewLeaderAtHome)
        DeckManager::getInstance()->returnToHome();
    else
        DeckManager::getInstance()->popScene();
}

}
