/*
 * Runs the deck pager of the quest confirmation: it builds a page for each deck, checks the decks
 * against the quest's rules and keeps the labels in line with the page in view. Only the current
 * page is built at once; the others follow one per frame. Each check leaves its result in the
 * pager, where the labels and the start button's check read it. When decks or files change,
 * updateDeckInfo fetches the files and fills the pages again. The ways to other screens and
 * dialogs go through the lock in PendingQuest, so that a second tap does nothing while one is
 * held.
 */
#include "game/screens/quest/confirm/DeckChoice.h"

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
#include "game/screens/quest/confirm/PendingQuest.h"
#include "game/screens/quest/confirm/QuestConfirmNode.h"
#include "game/ui/UIUtil.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/swallowTouches.h"
#include "game/userdata/UserData.h"
#include "game/userdata/decks/DeckBox.h"

#include <algorithm>

namespace korvan {

using namespace engine;
using namespace confirmTags;

namespace {
// Looked up below the DECKS node, so they don't clash with the equal numbers in ConfirmTag.
enum PagerTag { PAGES = 1, DOTS };
constexpr float DOTS_SCALE = 0.85f;
constexpr char DECK_BUILDER[] = "decks";
constexpr Color GREYED{ 140, 140, 140 };
}

DeckChoice::DeckChoice(PendingQuest& pending)
    : pending(pending)
    , choice(pending.choice)
{
}

// A quest with a party of its own has one page, and nothing to choose.
void DeckChoice::build(LayoutLoaderNode& layout)
{
    node = &layout;
    // Needed before the first showDeck, which checks the deck with it.
    ruleChecker = CyclicDeckRuleChecker::create(choice.scenario, choice.quest, choice.supporter);
    Node* pager = node->child(DECKS);
    decks = childOf<CyclicHorizontalScroll>(pager, PAGES);
    decks->spanDisplay();
    childOf(pager, DOTS)->setScale(DOTS_SCALE);

    // Without a deck box, or with an empty one, there is still one page, because the pager's
    // current node is used below.
    const auto box = choice.quest->hasFixedParty() ? nullptr : DeckBox::get();
    const int count = box ? std::max(box->getLength(), 1) : 1;
    for (int index = 0; index < count; ++index)
        decks->addChildWithIndex(QuestConfirmNode::create(), index);
    // The remembered index may lie beyond the decks there are: 20 with 15 decks becomes 14.
    decks->setFirstViewIndex(std::clamp(UserData::getInstance()->getCurrentDeckIndex(), 0, count - 1));
    showDeck(decks->getCurrentNodeIndex());
    // The other pages are still empty. They take the size of the one that is built, so that the
    // pager can place them before their turn comes.
    for (int index = 0; index < count; ++index)
        decks->getNodeByIndex(index)->setContentSize(decks->getCurrentNode()->getContentSize());
    node->child(DECK_NUMBER)->setVisible(count > 1);
    childOf(pager, DOTS)->setVisible(count > 1);
    pending.screen.scheduleEveryFrame(DECK_BUILDER, [this](float) { showNextDeck(); });
    setUpDeckButtons();
    showLabels();
    // The pager moves by swipes as well as by the arrows, so the labels look at it in each frame
    // instead of waiting for an event. showLabels returns early when nothing has changed.
    pending.screen.scheduleEveryFrame("labels", [this](float) { showLabels(); });
    followRefetches(pending.screen, [this] { updateDeckInfo(decks->getCurrentNodeIndex()); });
}

void DeckChoice::setUpDeckButtons()
{
    UIUtil::runSwingRepeatedly(node->child(NEXT_DECK), true);
    UIUtil::runSwingRepeatedly(node->child(PREVIOUS_DECK), false);
    node->onTap(NEXT_DECK, [this] { onNextPressed(); });
    node->onTap(PREVIOUS_DECK, [this] { onPrevPressed(); });
    for (const int arrow : { NEXT_DECK, PREVIOUS_DECK })
        swallowTouchesBehind(node->child(arrow)); // over the artifacts
    node->onTap(EDIT_DECKS, [this] { onUnitOrganizationButtonPressed(); });
    node->onTap(LATEST_DECK, [this] { onLatestQuestDeckButtonPressed(); });
    node->setChildrenVisible({ LATEST_DECK, LATEST_DECK_LABEL }, latestQuestDeckEnabled());
    // Without a choice of decks, swiping has to be stopped along with the buttons, or the pages
    // could still be turned.
    if (choice.quest->hasFixedParty() || !UserData::getInstance()->isDeckUnlocked()) {
        node->hideChildren({ EDIT_DECKS, EDIT_DECKS_LABEL, PREVIOUS_DECK, NEXT_DECK });
        lockDecks();
    }
}

// Fifteen decks are too much for one frame. The nearest comes first, so that no swipe reaches an empty page.
void DeckChoice::showNextDeck()
{
    const int count = decks->getNodeCount();
    const int shown = decks->getCurrentNodeIndex();
    // Looks to both sides in turn: with 5 pages and page 0 in view, the order is 1, 4, 2, 3.
    // Adding count before subtracting keeps the index from going negative. With an even count, the
    // farthest page comes up twice, which does no harm. A single page skips the loop and ends the
    // schedule at once.
    for (int distance = 1; distance <= count / 2; ++distance) {
        for (const int index : { (shown + distance) % count, (shown + count - distance) % count }) {
            if (!static_cast<QuestConfirmNode*>(decks->getNodeByIndex(index))->isBuilt())
                return showDeck(index);
        }
    }
    pending.screen.unschedule(DECK_BUILDER);
}

// Fills a page, whether it is new or shown before. The old rule marks are reset before the check
// draws its own. Without a deck box the page gets an empty deck, and a fixed party isn't checked
// at all.
void DeckChoice::showDeck(int index)
{
    auto* page = static_cast<QuestConfirmNode*>(decks->getNodeByIndex(index));
    page->setDeckInfo(pending.token, DeckBox::get() ? DeckBox::get()->getDeckByIndex(index) : Deck(), choice);
    page->resetDeckRuleView();
    if (!choice.quest->hasFixedParty())
        decks->setDeckRuleStatusByIndex(index, ruleChecker->processCheckAndUpdateView(index, page));
}

// They follow the decks while these move.
void DeckChoice::showLabels()
{
    // A broken rule goes before the practice warning, so the message tells of it in either mode.
    const char* message = !isAllowed() ? "quest_deck_not_start"
        : pending.isTrainingMode       ? "quest_quest_confirm_training_mode_warning"
                                       : "quest_deck_start";
    // The pair covers the colours too: a deck that isn't allowed has a message of its own, so a
    // change in the rule's status changes the pair as well.
    const std::pair shown(decks->getCurrentNodeIndex(), message);
    if (std::exchange(shownLabels, shown) == shown)
        return;
    node->write(MESSAGE, tableText(message));
    // It can still be pressed, and then names the broken rule.
    for (const int part : { START, START_LABEL, START_TRAINING })
        node->child(part)->setColor(isAllowed() ? Color::WHITE : GREYED);
    node->write(DECK_NUMBER, tableText("quest_Quest_Deck_Select.5", shown.first + 1, decks->getNodeCount()));
}

void DeckChoice::lockDecks()
{
    decks->setOnTouchBegin([](const Touch&) { return true; });
}

// The decks may now hold units whose files aren't loaded, so the pages wait for the files. The new
// token has to be stored first, since showDeck passes it on. All pages are refilled in one go
// here, and then the pager returns to shownIndex, even if the player has swiped on in the
// meantime.
void DeckChoice::updateDeckInfo(int shownIndex)
{
    AssetFileUtils::prepareAssets(
        filesOf<QuestConfirmLayer>(choice), whileAlive(&pending.screen, [this, shownIndex](const AssetToken& granted) {
            pending.token = granted;
            for (int index = 0; index < decks->getNodeCount(); ++index)
                showDeck(index);
            decks->setFirstViewIndex(shownIndex);
            decks->goCurrentNode();
        }));
}

void DeckChoice::refreshQuestConfirm(bool hasChanged)
{
    // Takes the index from the user data and not from the pager, so the page follows the deck that
    // is current there after the visit to the deck screens.
    if (hasChanged)
        updateDeckInfo(UserData::getInstance()->getCurrentDeckIndex());
}

bool DeckChoice::isAllowed() const
{
    return decks->getDeckRuleStatusByCurrentNodeIndex();
}

void DeckChoice::onPrevPressed()
{
    // The sound is played only if the pager really moved.
    if (decks->getNodeCount() > 1 && decks->goPrevNode())
        MenuSound::play(MenuSound::DECIDE01);
}

void DeckChoice::onNextPressed()
{
    if (decks->getNodeCount() > 1 && decks->goNextNode())
        MenuSound::play(MenuSound::DECIDE01);
}

std::string DeckChoice::getCurrentDeckId() const
{
    // Counts from 1, so the page at index 0 gives "deck1".
    return "deck" + std::to_string(decks->getCurrentNodeIndex() + 1);
}

void DeckChoice::onUnitOrganizationButtonPressed()
{
    if (pending.lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // The deck screens get the same rule checker, and the page in view to begin with. The last
    // callback does nothing by itself; it only carries the hold on the lock for as long as it
    // exists.
    DeckManager::getInstance()->pushDeckTopScene(
        { .createType = UnitOrganizationTopParams::CreateType::QuestConfirm,
            .deckRuleChecker = ruleChecker,
            .beforeSelectDeckIndex = decks->getCurrentNodeIndex(),
            .refreshQuestConfirm =
                whileAlive(&pending.screen, [this](bool hasChanged) { refreshQuestConfirm(hasChanged); }) },
        [hold = pending.lock.hold()](bool) {});
}

bool DeckChoice::latestQuestDeckEnabled() const
{
    // The chapter may be null, for a quest outside of one, and then there is no such button.
    // Otherwise the chapter must allow it, and the player must have cleared this quest.
    return !choice.quest->hasFixedParty() && choice.chapter && choice.chapter->latestQuestDeckEnabled()
        && UserData::getInstance()->isQuestCleared(choice.quest->getID());
}

void DeckChoice::onLatestQuestDeckButtonPressed()
{
    if (pending.lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto onFound = whileAlive(&pending.screen, [this](const std::shared_ptr<LatestQuestDeck>& found) {
        if (found)
            offerDeck(*found);
        else
            pending.refuse(tableText("dialog_modal81.not_found_single"));
    });
    // The last callback calls hold() whatever flag it gets, so the lock isn't left behind when the
    // query fails.
    LatestQuestDeckDialog::queryLatestQuestDeck(
        choice.quest->getID(), false, onFound, [hold = pending.lock.hold()](bool) { hold(); });
}

void DeckChoice::offerDeck(const LatestQuestDeck& deck)
{
    // Fixed when the offer is made, so that a yes refills the pages and returns to the deck that
    // the dialog was made for.
    const int index = decks->getCurrentNodeIndex();
    const auto show = [this, index](const Ref<LatestQuestDeckDialog>& dialog) {
        dialog->setYesCallback(
            dialog->dismissAfter(whileAlive(&pending.screen, [this, index] { updateDeckInfo(index); })));
        // The dialog has a hold of its own for its stay on the screen, apart from the one that is
        // passed along for its making.
        dialog->setDismissedCallback(pending.lock.hold());
        dialog->show();
    };
    LatestQuestDeckDialog::createAfterPrepareAssets(
        deck, index, whileAlive(&pending.screen, show), pending.lock.hold());
}

}
