#include "game/screens/quest/QuestConfirmLayer.h"

#include "engine/actions/Actions.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/quest/confirm/ConfirmTag.h"
#include "game/screens/quest/confirm/QuestConfirmNode.h"
#include "game/screens/quest/confirm/QuestDifficultySelectDialog.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/CyclicHorizontalScroll.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;
using namespace confirmTags;

namespace {

enum Z { DARK_Z = -1, CONTENT_Z = 2, HEADER_Z };

constexpr float FADE_SECONDS = 0.2f;
constexpr float NOTICE_SECONDS = 1.2f;

using Notice = std::array<int, 2>; // the tags of its plate and its text

// The node fades in and out once in each round of `count` notices.
void showInTurn(Node& notice, int turn, int count)
{
    constexpr float TURN_SECONDS = FADE_SECONDS + NOTICE_SECONDS + FADE_SECONDS;
    const auto onceARound =
        actions::forever(actions::sequence({ actions::fadeIn(FADE_SECONDS), actions::delay(NOTICE_SECONDS),
            actions::fadeOut(FADE_SECONDS), actions::delay(TURN_SECONDS * static_cast<float>(count - 1)) }));
    notice.setOpacity(0);
    notice.runAction(actions::after(
        TURN_SECONDS * static_cast<float>(turn), [&notice, onceARound] { notice.runAction(onceARound); }));
}

}

void QuestConfirmLayer::openOver(const Asker& opener, bool replacesIt, const QuestChoice& choice, OnClosed onClosed)
{
    openScreen(opener, filesOf<QuestConfirmLayer>(choice), [=, opener = opener.node](const AssetToken& token) {
        const auto screen = create(token, choice, replacesIt ? opener : nullptr);
        screen->setOnDismissedCallback([onClosed, closed = screen.get()] { callIfSet(onClosed, *closed); });
        screen->show();
        if (replacesIt)
            opener->setVisible(false);
        if (!choice.supporter && shouldStartTutorial())
            screen->startTutorial();
    });
}

void QuestConfirmLayer::open(const Asker& opener, const QuestChoice& choice, OnClosed onClosed)
{
    openOver(opener, false, choice, std::move(onClosed));
}

void QuestConfirmLayer::openInPlaceOf(const Asker& opener, const QuestChoice& choice, OnClosed onClosed)
{
    openOver(opener, true, choice, std::move(onClosed));
}

void QuestConfirmLayer::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    QuestConfirmNode::getRequiredAssets(files);
    QuestDifficultySelectDialog::getRequiredAssets(files);
    RaidRescueDialog::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_SPECIAL_QUEST);
    addAssets(files, Resources::Layout::QuestDeckSelect, Resources::Image::Pager01On, Resources::Image::Pager01Off);
}

void QuestConfirmLayer::getRequiredContentAssets(AssetNames& files, const QuestChoice& choice)
{
    // Without a deck there is still a page, and on it the supporter.
    const auto box = DeckBox::get();
    for (const Deck& deck : box && box->getLength() > 0 ? box->getDecks() : std::vector<Deck>(1))
        QuestConfirmNode::getRequiredContentAssets(files, deck, choice);
    BikeQuestSoundProxy::getRequiredContentAssets(files, choice.quest->getSoundMasterId());
}

bool QuestConfirmLayer::init(const AssetToken& granted, const QuestChoice& chosen, Node* screenBelow)
{
    if (!ModalLayer::init())
        return false;
    token = granted;
    choice = chosen;
    below = screenBelow;
    keepsSupporters = QuestSupporterRequestManager::getInstance()->suspend();
    deckRuleChecker = CyclicDeckRuleChecker::create(choice.scenario, choice.quest, choice.supporter);
    difficulty = DifficultyChoice::of(choice);
    chooseMode();
    buildBackground();
    buildHeader();
    buildContent();
    return true;
}

// A raid is never practised, nor a duel that has its rival already.
void QuestConfirmLayer::chooseMode()
{
    if (choice.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID) {
        const auto duel = UserData::getInstance()->getDeathPartyCurrent();
        choosesOpponent = duel && duel->getMatchingStatus() == 0;
    }
    const bool hasRival = choice.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID && !choosesOpponent;
    canTrainingMode = choice.quest->getFbsQuest().can_train() && !choice.raid && !hasRival;
    isTrainingMode = canTrainingMode && UserSettings::isTrainingModeConfig();
}

// In place of a screen that was as dark, the dark is there at once.
void QuestConfirmLayer::buildBackground()
{
    setOpacity(0);
    const auto dark = ColorLayer::create({ 0, 0, 0, DIMMED });
    addChild(dark, DARK_Z);
    darkLayer = dark;
    if (below.lock())
        return;
    dark->setOpacity(0);
    dark->runAction(actions::fadeTo(FADE_SECONDS, DIMMED));
}

void QuestConfirmLayer::buildHeader()
{
    const auto header = HeaderNode::create(token);
    header->setCurrencyMode(HeaderNode::NONE);
    header->setOnBackButtonClicked([this] {
        onBackButtonPressed();
        return true;
    });
    header->setOnHomeButtonClicked([this] { return !begin() || goHomeFromMemories(*this); });
    addChild(header, HEADER_Z);
}

void QuestConfirmLayer::buildContent()
{
    const auto root = loadLayout(token, Resources::Layout::QuestDeckSelect);
    root->updateOffset();
    addChild(root, CONTENT_Z);
    node = root;

    onTap(START, &QuestConfirmLayer::onStartPressed);
    onTap(START_TRAINING, &QuestConfirmLayer::onStartPressed);
    onTap(TRAINING_OFF, &QuestConfirmLayer::onToggleTrainingModePressed);
    onTap(TRAINING_ON, &QuestConfirmLayer::onToggleTrainingModePressed);
    onTap(HELP, &QuestConfirmLayer::onHelpClicked);
    if (choosesOpponent)
        node->child<Label>(START_LABEL)->setString(tableText("quest_Quest_Deck_Select.9.Death"));

    buildDecks();
    showDifficulty();
    showNotices();
    showMode();
    showLabels();
    scheduleEveryFrame("labels", [this](float) { showLabels(); });
}

void QuestConfirmLayer::onTap(int button, void (QuestConfirmLayer::*handler)())
{
    node->child<Button>(button)->addTapHandler([this, handler] { (this->*handler)(); });
}

// They share one place, and so take turns there.
void QuestConfirmLayer::showNotices()
{
    const std::pair<Notice, bool> notices[] = {
        { { 17, 19 }, !choice.quest->canContinue() },
        { { 31, 30 }, canTrainingMode },
        { { 37, 36 }, !choice.quest->getDefaultSupporterUnitId().empty() },
    };
    const auto shown = std::ranges::count(notices, true, &std::pair<Notice, bool>::second);
    for (int turn = 0; const auto& [tags, isTrue] : notices) {
        for (const int tag : tags) {
            node->child(tag)->setVisible(isTrue);
            if (isTrue && shown > 1)
                showInTurn(*node->child(tag), turn, static_cast<int>(shown));
        }
        turn += isTrue;
    }
}

void QuestConfirmLayer::showMode()
{
    node->setChildrenVisible({ START, START_LABEL }, !isTrainingMode);
    node->setChildrenVisible({ START_TRAINING, START_TRAINING_LABEL, TRAINING_ON }, isTrainingMode);
    node->child(TRAINING_OFF)->setVisible(canTrainingMode && !isTrainingMode);
    node->child(TRAINING_FRAME)->setVisible(canTrainingMode);
    node->child(HELP)->setVisible(isTrainingMode || deckRuleChecker->isExistDeckRule());
}

// They follow the decks while these move.
void QuestConfirmLayer::showLabels()
{
    const char* message = !decks->getDeckRuleStatusByCurrentNodeIndex() ? "quest_deck_not_start"
        : isTrainingMode                                                ? "quest_quest_confirm_training_mode_warning"
                                                                        : "quest_deck_start";
    const std::pair shown(decks->getCurrentNodeIndex(), message);
    if (std::exchange(shownLabels, shown) == shown)
        return;
    node->child<Label>(MESSAGE)->setString(tableText(message));
    node->child<Label>(DECK_NUMBER)
        ->setString(tableText("quest_Quest_Deck_Select.5", shown.first + 1, decks->getNodeCount()));
}

void QuestConfirmLayer::onToggleTrainingModePressed()
{
    if (isBusy)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    isTrainingMode = !isTrainingMode;
    UserSettings::setIsTrainingModeConfig(isTrainingMode);
    showMode();
}

void QuestConfirmLayer::onHelpClicked()
{
    if (isBusy)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto page = WebViewLayer::create(token);
    if (isTrainingMode)
        page->setContentType(WebViewLayer::TRAINING_MODE_HELP);
    else
        page->setUrl(GameServerRequest::getCloudfrontEndpoint() + DeckRules::of(*choice.quest).helpPath);
    page->show();
}

ModalLayer::Callback QuestConfirmLayer::end()
{
    return whileAlive(this, [this] { isBusy = false; });
}

void QuestConfirmLayer::onBackButtonPressed()
{
    if (!begin())
        return;
    if (const auto returnsTo = below.lock()) {
        returnsTo->setVisible(true);
        return dismiss();
    }
    for (const auto& child : getChildren())
        child->setVisible(child == darkLayer);
    darkLayer->stopAllActions();
    darkLayer->runAction(actions::sequence({ actions::fadeTo(FADE_SECONDS, 0), actions::call([this] { dismiss(); }) }));
}

}
