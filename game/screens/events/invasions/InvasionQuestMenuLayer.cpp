/*
 * Shows the quests of one invasion section, with the clear decks of others below, and lets the
 * player open a closed quest with keys or gems. The base class builds the list; the callback set
 * in init adds the extra rows, and updateSimpleItemNode decides for each row whether it is closed.
 * A closed row is known by its hidden base button, which the tap and long-press handlers check.
 * Opening runs from askToOpen through sendQuestOpenRequest to onOpened, which sets isQuestOpened
 * for dismiss to report.
 */
#include "game/screens/events/InvasionQuestMenuLayer.h"

#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/net/HttpClient.h"
#include "game/platform/sdk/Analytics.h"
#include "game/screens/events/decks/InvasionInfoScene.h"
#include "game/screens/events/decks/clearDeckRows.h"
#include "game/screens/events/invasions/SimpleInvasionLayer.h"
#include "game/screens/quest/QuestOpenConfirmDialog.h"
#include "game/screens/shop/showGemShortage.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/userdata/events/EventPointManager.h"
#include "game/userdata/events/invasions/InvasionUtil.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float SPACER_HEIGHT = 15; // room for the balloon of a quest that can be opened
}

void InvasionQuestMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestMenuBaseLayer::getRequiredAssets(files);
    SimpleInvasionLayer::getRequiredAssets(files);
    QuestOpenKeyConfirmDialog::getRequiredAssets(files);
    QuestOpenHcConfirmDialog::getRequiredAssets(files);
    addClearDeckAssets(files);
}

void InvasionQuestMenuLayer::getRequiredContentAssets(AssetNames& files, const QuestPlace& place)
{
    SimpleInvasionLayer::getRequiredContentAssets(files, *place.section);
    if (const auto& quests = place.section->getQuests(); !quests.empty())
        InvasionInfoScene::getRequiredContentAssets(files, InvasionInfoSceneParams::of(quests.front()));
}

// The section must have at least one quest, as front() is taken unchecked.
std::shared_ptr<GameServerRequest> InvasionQuestMenuLayer::createDeckRequest(const SectionMaster& section)
{
    auto request = std::make_shared<GameServerRequest>("quest/deck");
    request->addParam("quest_id", section.getQuests().front()->getID());
    return request;
}

bool InvasionQuestMenuLayer::init(const AssetToken& newToken, const QuestPlace& newPlace)
{
    if (!QuestMenuBaseLayer::init(newToken, newPlace))
        return false;
    // The base class hands over its rows and a function that takes the final list. The extra rows
    // go behind them, and hasExtraItems remembers for onEnter whether there were any.
    setSetupItemsCompletionCallback([this](Nodes rows, const std::function<void(Nodes)>& list) {
        const Nodes extra = createExtraItems();
        hasExtraItems = !extra.empty();
        rows.insert(rows.end(), extra.begin(), extra.end());
        list(std::move(rows));
    });
    if (const auto extension = place.section->getExtendSectionType(); extension && !extension->getMasterId().empty()) {
        sidePanel = add(SimpleInvasionLayer::create(token, *place.section));
        setLeftMenuNode(sidePanel);
    }
    return true;
}

// The section's time, or the hour of a key, begins or ends while the menu is open. A new day brings new openings.
bool InvasionQuestMenuLayer::noticeChange()
{
    const std::string nextTime = InvasionUtil::displayScheduledDateString(place.section);
    // The exchange stores the new text and compares it with the old one, so a change is reported
    // once. It stands before the return, since there the || would skip it on a new day.
    const bool isOtherTime = std::exchange(shownNextTime, nextTime) != nextTime;
    return day.noticeChange() || isOtherTime;
}

AbsMenuLayer::Nodes InvasionQuestMenuLayer::createExtraItems()
{
    Nodes extra;
    if (place.section->getQuests().empty())
        return extra;
    const Quest& first = place.section->getQuests().front();
    if (first->getQuestOpenMaster()) {
        const auto spacer = Node::create();
        spacer->setContentSize({ 0, SPACER_HEIGHT });
        extra.push_back(spacer);
    }
    const auto params = InvasionInfoSceneParams::of(first);
    // The handler outlives this call, so it holds its own copy of the parameters and sets the
    // chosen kind on a further copy.
    const auto openDetail = [params](InvasionInfoType type) {
        InvasionInfoSceneParams chosen = params;
        chosen.selected = type;
        InvasionInfoScene::open(chosen);
    };
    Nodes decks = createClearDeckRows(token, params, openDetail);
    // showsDecks tells what the previous call had. Only a change from some decks to none fetches
    // again; if the answer brings none either, the next call finds false there and sends nothing,
    // so requests can't follow each other endlessly.
    if (std::exchange(showsDecks, !decks.empty()) && decks.empty())
        fetchDecksAgain();
    std::ranges::move(decks, std::back_inserter(extra));
    return extra;
}

// Whenever all of the player's data is fetched anew, the device loses them. Without them the list goes on.
void InvasionQuestMenuLayer::fetchDecksAgain()
{
    const auto refresh = whileAlive(this, [this] { stayInPlace([this] { refreshItemNode(); }); });
    // The rows need the pictures of the new decks, so the order is answer, files, refresh. The
    // files are listed only now because they are derived from the parameters as they are after the
    // answer.
    const auto fetchPictures = whileAlive(this, [this, refresh](GameServerRequest&) {
        AssetNames files;
        getRequiredContentAssets(files, place);
        AssetFileUtils::prepareMore(token, files, refresh);
    });
    HttpClient::getInstance()->send(createDeckRequest(*place.section), fetchPictures, [](GameServerRequest&) {});
}

// The list comes back as the player has left it, as far as it is still as long.
void InvasionQuestMenuLayer::onEnter()
{
    QuestMenuBaseLayer::onEnter();
    if (hasExtraItems)
        setHelpMessage("");
    if (!savedScrollPosition)
        return;
    const float top = getScroll()->getScrollLayer()->getPositionY();
    // With top at -300, a saved -500 becomes -300, and -120 stays. With a positive top both bounds
    // are top, since std::clamp requires that the lower one is not above the upper.
    getScroll()->scrollToPoint({ 0, std::clamp(savedScrollPosition->y, top, std::max(top, 0.f)) }, false);
}

void InvasionQuestMenuLayer::onExit()
{
    savedScrollPosition = getScroll()->getScrollLayer()->getPosition();
    QuestMenuBaseLayer::onExit();
}

void InvasionQuestMenuLayer::dismiss()
{
    // Clearing the flag while reading it means that a second dismiss doesn't report the same
    // opening again.
    if (std::exchange(isQuestOpened, false))
        callIfSet(onQuestOpened);
    QuestMenuBaseLayer::dismiss();
}

Rect InvasionQuestMenuLayer::getTouchableRect()
{
    return sidePanel ? sidePanel->getTouchableRect() : Rect();
}

// The rows

bool InvasionQuestMenuLayer::isClearedQuest(const Quest& quest) const
{
    return InvasionUtil::isClearedQuest(quest);
}

void InvasionQuestMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    const Quest& quest = quests[index];
    const bool isDuel = place.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID;
    const bool isOpening = QuestOpenUtil::isOpening(quest->getID());
    shownNextTime = InvasionUtil::displayScheduledDateString(place.section);
    // An opened quest stays playable outside the section's time, so only the others are closed
    // here, and a duel is left alone. An empty text means that there is nothing to wait for.
    if (!isDuel && !isOpening && !shownNextTime.empty())
        showAsClosed(quest, *row, shownNextTime);

    row->setMessage(quest->getName());
    if (isOpening)
        row->displayQuestOpenQuestItem(place.section);
    row->updateKiokuStatus(place.section);
    setDeckRuleString(index, row);
    // showAsClosed has hidden the button of a closed row. Stopping here keeps the campaign message
    // from replacing the time written there.
    if (!row->getBaseButton()->isVisible())
        return;
    if (!campaignMessage.empty())
        row->setCampaignMessage(campaignMessage);
    setMenuContent(index, row);
}

void InvasionQuestMenuLayer::showAsClosed(const Quest& quest, MenuItemSimpleNode& row, const std::string& nextTime)
{
    row.setCampaignMessage(nextTime);
    for (Node* part :
        std::initializer_list<Node*>{ row.getArrowSprite(), row.getBaseButton(), row.getMissionOnSprite1(),
            row.getMissionOnSprite2(), row.getMissionOnSprite3(), row.getMissionOffSprite1(),
            row.getMissionOffSprite2(), row.getMissionOffSprite3(), row.getScheduleLabel(), row.getBattleCountLabel() })
        part->setVisible(false);
    // Without this data the quest can't be opened early, so the row shows the time and gets no
    // handler for it.
    if (!quest->getQuestOpenMaster())
        return;
    row.getQuestOpenKeyCanOpenButton()->addTapHandler([this, quest] { askToOpen(quest); });
    row.displayQuestOpenQuestItem(place.section);
}

void InvasionQuestMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode* row)
{
    if (row->getBaseButton()->isVisible())
        QuestMenuBaseLayer::onSelectedSimpleItem(index, row);
}

bool InvasionQuestMenuLayer::onLongPressedSimpleItem(int index, MenuItemSimpleNode* row)
{
    return row->getBaseButton()->isVisible() && QuestMenuBaseLayer::onLongPressedSimpleItem(index, row);
}

// To open a quest

void InvasionQuestMenuLayer::askToOpen(const Quest& quest)
{
    playSelectSound();
    const auto ask = [&](const auto& dialog, auto open) {
        dialog->setYesCallback(dialog->dismissAfter(whileAlive(this, open)));
        dialog->show();
    };
    // Keys come first: at a price of 3, a player with 3 keys is asked for keys and one with 2 for
    // gems.
    if (UserData::getInstance()->getQuestOpenKey() >= quest->getQuestOpenMaster()->getKey())
        return ask(
            QuestOpenKeyConfirmDialog::create(token, quest), [this, quest] { sendQuestOpenRequest(quest, false); });
    ask(QuestOpenHcConfirmDialog::create(token, quest), [this, quest] {
        // The balance is read when the player agrees, not when the dialog opens.
        if (UserData::getInstance()->getHC() < quest->getQuestOpenMaster()->getHc())
            showGemShortage(token);
        else
            sendQuestOpenRequest(quest, true);
    });
}

// The section's time may have come while the player was being asked. Then there is nothing to pay for.
void InvasionQuestMenuLayer::sendQuestOpenRequest(const Quest& quest, bool withGems)
{
    if (InvasionUtil::displayScheduledDateString(place.section).empty())
        return;
    const auto request = std::make_shared<GameServerRequest>(withGems ? "quest/open/hc" : "quest/open/key");
    request->addParam("quest_id", quest->getID());
    request->addParam("section_id", place.section->getID());
    const auto onAnswer = [this, quest, withGems](GameServerRequest&) {
        // Only an opening paid with gems is reported as a purchase.
        if (withGems)
            TDCCItem::onPurchase("questOpen", 1, 1.0);
        onOpened(quest);
    };
    // onOpened runs only on success, so a failed request leaves isQuestOpened as it was.
    LoadingLayer::send(
        request, whileAlive(this, onAnswer), [](GameServerRequest& failed) { failed.handleErrors(nullptr, false); });
}

void InvasionQuestMenuLayer::onOpened(const Quest& quest)
{
    const auto book = QuestBook::get(quest->getID());
    // The book may have no entry for the quest; then the limit is reckoned from 0.
    EventPointManager::getInstance()->pushQuestKeyOpenId(
        quest->getID(), QuestOpenUtil::getLimit(book ? book->getOpenedAt() : 0));
    isQuestOpened = true;

    const auto notice = CommonDialog::create(token, tableText("dialog_quest_open_complete", quest->getName()));
    // The list is rebuilt when the notice is dismissed, not as soon as the answer arrives.
    notice->setWillDismissCallback(whileAlive(this, [this] { stayInPlace([this] { refreshItemNode(); }); }));
    notice->show();
}

}
