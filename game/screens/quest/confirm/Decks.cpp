// The player's decks on the confirmation screen: one page for each, and the ways to change them.
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/story/ChapterMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/quest/LatestQuestDeckDialog.h"
#include "game/screens/quest/QuestConfirmLayer.h"
#include "game/screens/quest/confirm/ConfirmTag.h"
#include "game/screens/quest/confirm/QuestConfirmNode.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace confirmTags;

namespace {
// Child tags within the DECKS node, not within the whole layout.
enum PagerTag { PAGES = 1, DOTS };
constexpr float DOTS_SCALE = 0.85f;
// The name under which the building of pages is scheduled, and by which showNextDeck takes it off
// again.
constexpr char DECK_BUILDER[] = "decks";
}

// A quest with a party of its own has one page, and nothing to choose.
void QuestConfirmLayer::buildDecks()
{
    Node* pager = node->child(DECKS);
    decks = childOf<CyclicHorizontalScroll>(pager, PAGES);
    // The view is as wide as the screen and keeps the height from the layout.
    decks->setVisibleSize({ visibleSize().width, decks->getContentSize().height });
    decks->setPositionX(decks->getPositionX() - ScreenResolution::getOffsetXForSuperWideScreen());
    childOf(pager, DOTS)->setScale(DOTS_SCALE);

    // Without a box, as for a fixed party, there is one page. An empty box also gets one, which
    // the clamp below relies on: its upper bound, count - 1, must not fall under 0. With a saved
    // index of 9 and a single page, the view starts at 0.
    const auto box = choice.quest->hasFixedParty() ? nullptr : DeckBox::get();
    const int count = box ? std::max(box->getLength(), 1) : 1;
    for (int index = 0; index < count; ++index)
        decks->addChildWithIndex(QuestConfirmNode::create(), index);
    decks->setFirstViewIndex(std::clamp(UserData::getInstance()->getCurrentDeckIndex(), 0, count - 1));
    // Only the page in view is filled at once. The others are empty nodes that borrow its size
    // until showNextDeck fills them, so this has to come before the sizes are copied.
    showDeck(decks->getCurrentNodeIndex());
    for (int index = 0; index < count; ++index)
        decks->getNodeByIndex(index)->setContentSize(decks->getCurrentNode()->getContentSize());
    node->child(DECK_NUMBER)->setVisible(count > 1);
    childOf(pager, DOTS)->setVisible(count > 1);
    scheduleEveryFrame(DECK_BUILDER, [this](float) { showNextDeck(); });
    setUpDeckButtons();
}

// Connects the buttons first and then takes away those that make no sense. The button for the
// latest deck isn't in the hidden list below, as its visibility follows from
// latestQuestDeckEnabled alone.
void QuestConfirmLayer::setUpDeckButtons()
{
    UIUtil::runSwingRepeatedly(node->child(NEXT_DECK), true);
    UIUtil::runSwingRepeatedly(node->child(PREVIOUS_DECK), false);
    onTap(NEXT_DECK, &QuestConfirmLayer::onNextPressed);
    onTap(PREVIOUS_DECK, &QuestConfirmLayer::onPrevPressed);
    onTap(EDIT_DECKS, &QuestConfirmLayer::onUnitOrganizationButtonPressed);
    onTap(LATEST_DECK, &QuestConfirmLayer::onLatestQuestDeckButtonPressed);
    node->setChildrenVisible({ LATEST_DECK, LATEST_DECK_LABEL }, latestQuestDeckEnabled());
    if (choice.quest->hasFixedParty() || !UserData::getInstance()->isDeckUnlocked()) {
        node->hideChildren({ EDIT_DECKS, EDIT_DECKS_LABEL, PREVIOUS_DECK, NEXT_DECK });
        lockDecks();
    }
}

// Fifteen decks are too much for one frame. The nearest comes first, so that no swipe reaches an empty page.
void QuestConfirmLayer::showNextDeck()
{
    const int count = decks->getNodeCount();
    // Read again on each frame, so after a swipe the search starts from the page now in view.
    const int shown = decks->getCurrentNodeIndex();
    // Half the count is enough, since each distance covers both sides of the ring. With 15 pages
    // and page 0 in view, distance 1 gives 1 and 14, and distance 7 gives 7 and 8. A single page
    // skips the loop and ends the schedule at once.
    for (int distance = 1; distance <= count / 2; ++distance) {
        for (const int index : { (shown + distance) % count, (shown + count - distance) % count }) {
            // One page is built per call; the next frame looks for the next one.
            if (!static_cast<QuestConfirmNode*>(decks->getNodeByIndex(index))->isBuilt())
                return showDeck(index);
        }
    }
    unschedule(DECK_BUILDER);
}

// Fills an empty page or refreshes a filled one, so it serves the first display, the gradual
// building and the update after a change alike.
void QuestConfirmLayer::showDeck(int index)
{
    auto* page = static_cast<QuestConfirmNode*>(decks->getNodeByIndex(index));
    // Without a box an empty deck is passed; the page itself swaps in what the quest prescribes.
    page->setDeckInfo(token, DeckBox::get() ? DeckBox::get()->getDeckByIndex(index) : Deck(), choice);
    // Old marks go before the check, which writes its new result on the same page. A fixed party
    // isn't checked at all.
    page->resetDeckRuleView();
    if (!choice.quest->hasFixedParty())
        decks->setDeckRuleStatusByIndex(index, deckRuleChecker->processCheckAndUpdateView(index, page));
}

// This holds only the pager's own touches. The arrows work through their own handlers, so
// setUpDeckButtons hides them besides.
void QuestConfirmLayer::lockDecks()
{
    decks->setOnTouchBegin([](const Touch&) { return true; });
}

// Changed decks may need files that the present token doesn't cover, so nothing is drawn until
// they are ready. Then all pages are redrawn in one go, not one per frame, and the view goes to
// shownIndex.
void QuestConfirmLayer::updateDeckInfo(int shownIndex)
{
    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files, choice);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this, shownIndex](const AssetToken& granted) {
        // It must be replaced before the loop, because showDeck hands it to every page.
        token = granted;
        for (int index = 0; index < decks->getNodeCount(); ++index)
            showDeck(index);
        decks->setFirstViewIndex(shownIndex);
        decks->goCurrentNode();
    }));
}

void QuestConfirmLayer::refreshQuestConfirm(bool hasChanged)
{
    // Ends the wait that began when the deck editor opened, whether or not anything was changed
    // there.
    isBusy = false;
    if (hasChanged)
        updateDeckInfo(UserData::getInstance()->getCurrentDeckIndex());
}

void QuestConfirmLayer::onPrevPressed()
{
    // The sound plays only if the pager really moved.
    if (decks->getNodeCount() > 1 && decks->goPrevNode())
        MenuSound::play(MenuSound::DECIDE01);
}

void QuestConfirmLayer::onNextPressed()
{
    if (decks->getNodeCount() > 1 && decks->goNextNode())
        MenuSound::play(MenuSound::DECIDE01);
}

std::string QuestConfirmLayer::getCurrentDeckId() const
{
    // Ids count from 1 and indices from 0, so the first page is "deck1".
    return "deck" + std::to_string(decks->getCurrentNodeIndex() + 1);
}

void QuestConfirmLayer::onUnitOrganizationButtonPressed()
{
    if (!begin())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The editor gets the same rule checker and the index in view, and reports back through
    // refreshQuestConfirm. If it opens, the buttons stay blocked until that call; if it doesn't,
    // they are freed at once.
    DeckManager::getInstance()->pushDeckTopScene(
        { .createType = UnitOrganizationTopParams::CreateType::QuestConfirm,
            .deckRuleChecker = deckRuleChecker,
            .beforeSelectDeckIndex = decks->getCurrentNodeIndex(),
            .refreshQuestConfirm = whileAlive(this, [this](bool hasChanged) { refreshQuestConfirm(hasChanged); }) },
        whileAlive(this, [this](bool hasOpened) { isBusy = hasOpened; }));
}

// Offered only where the chapter allows it and the player has cleared this quest before. The
// chapter may be null, so it is tested before use.
bool QuestConfirmLayer::latestQuestDeckEnabled() const
{
    return !choice.quest->hasFixedParty() && choice.chapter && choice.chapter->latestQuestDeckEnabled()
        && UserData::getInstance()->isQuestCleared(choice.quest->getID());
}

void QuestConfirmLayer::onLatestQuestDeckButtonPressed()
{
    if (!begin())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // An empty result is a normal answer and leads to a message instead of the dialog.
    const auto onFound = whileAlive(this, [this](const std::shared_ptr<LatestQuestDeck>& found) {
        if (found)
            offerDeck(*found);
        else
            refuse(tableText("dialog_modal81.not_found_single"));
    });
    LatestQuestDeckDialog::queryLatestQuestDeck(
        choice.quest->getID(), false, onFound, [free = end()](bool) { free(); });
}

void QuestConfirmLayer::offerDeck(const LatestQuestDeck& deck)
{
    // Fixed now, so that the offer and the later redraw concern the same page.
    const int index = decks->getCurrentNodeIndex();
    const auto show = [this, index](const Ref<LatestQuestDeckDialog>& dialog) {
        // The pages are redrawn only after a yes, once the dialog has gone.
        dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, [this, index] { updateDeckInfo(index); })));
        dialog->setDismissedCallback(end());
        dialog->show();
    };
    LatestQuestDeckDialog::createAfterPrepareAssets(deck, index, whileAlive(this, show), end());
}

}
