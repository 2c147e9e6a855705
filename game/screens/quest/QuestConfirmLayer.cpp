/*
 * Shows a picked quest for a last look and begins its run. openOver fetches the files, creates the
 * screen and shows it; init first fills `pending`, then settles difficulty and mode, and only then
 * builds what can be seen. `pending` is shared with the decks and the start of the run, so a
 * change of mode or difficulty made here is what they find there. The buttons do nothing while its
 * lock is held. A start goes through checkStart before runStart begins, and back either uncovers
 * the opener or fades the dark away.
 */
#include "game/screens/quest/QuestConfirmLayer.h"

#include "engine/actions/Actions.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetPreloader.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/rules/decks/CyclicDeckRuleChecker.h"
#include "game/battle/scene/BikeLoadingScene.h"
#include "game/master/quests/QuestMaster.h"
#include "game/master/quests/access/DeckRules.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/master/tutorial/TutorialType.h"
#include "game/platform/sound/BikeQuestSoundProxy.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/VoiceEngine.h"
#include "game/screens/quest/LatestQuestDeckDialog.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/quest/confirm/ConfirmTag.h"
#include "game/screens/quest/confirm/DifficultySelectDialog.h"
#include "game/screens/quest/confirm/QuestConfirmNode.h"
#include "game/screens/quest/confirm/QuestDifficultySelectDialog.h"
#include "game/screens/quest/confirm/checkStart.h"
#include "game/screens/quest/pickedQuest.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/screens/shop/ShopStaminaRecoverConfirmDialog.h"
#include "game/ui/DoubleTapCover.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/userdata/decks/DeckBox.h"
#include "game/userdata/duels/DeathPartyCurrent.h"
#include "game/userdata/player/isTeaching.h"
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
    // One turn takes 0.2 + 1.2 + 0.2 = 1.6 s. With three notices each rests 3.2 s after its own
    // turn, which makes a round of 4.8 s; the third begins 3.2 s in, just as the second has faded
    // out.
    constexpr float TURN_SECONDS = FADE_SECONDS + NOTICE_SECONDS + FADE_SECONDS;
    const auto onceARound =
        actions::forever(actions::sequence({ actions::fadeIn(FADE_SECONDS), actions::delay(NOTICE_SECONDS),
            actions::fadeOut(FADE_SECONDS), actions::delay(TURN_SECONDS * static_cast<float>(count - 1)) }));
    notice.setOpacity(0);
    notice.runAction(actions::after(
        TURN_SECONDS * static_cast<float>(turn), [&notice, onceARound] { notice.runAction(onceARound); }));
}

// The lent unit may never have ridden on this device.
void fetchRide(const QuestChoice& choice)
{
    AssetNames files;
    BikeLoadingScene::getPickedQuestAssets(files, choice.quest->getID(), choice.supporter);
    AssetPreloader::preloadUpcoming(files);
}

}

void QuestConfirmLayer::openOver(const Asker& opener, bool replacesIt, const QuestChoice& choice, OnClosed onClosed)
{
    openScreen(opener, filesOf<QuestConfirmLayer>(choice), [=, opener = opener.node](const AssetToken& token) {
        // The opener goes in as `below` only when it is to come back. It is hidden after the new
        // screen is shown, and onBackButtonPressed makes it visible again.
        const auto screen = create(token, choice, replacesIt ? opener : nullptr);
        screen->setOnDismissedCallback([onClosed, closed = screen.get()] { callIfSet(onClosed, *closed); });
        screen->show();
        if (replacesIt)
            opener->setVisible(false);
        if (!choice.supporter && shouldStartTutorial())
            screen->startTutorial();
        if (choice.supporter)
            fetchRide(choice);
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

// WebViewLayer and QuestDifficultySelectDialog are later opened straight from this screen's token,
// so their files must come along here. DifficultySelectDialog isn't listed because its files are
// fetched when it is asked for.
void QuestConfirmLayer::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    QuestConfirmNode::getRequiredAssets(files);
    QuestDifficultySelectDialog::getRequiredAssets(files);
    ShopStaminaRecoverConfirmDialog::getRequiredAssets(files);
    LatestQuestDeckDialog::getRequiredAssets(files);
    RaidRescueDialog::getRequiredAssets(files);
    RaidCostRecoverDialog::getRequiredAssets(files);
    VoiceEngine::getRequiredContentAssets(files, VoiceEngine::START_SPECIAL_QUEST);
    BikeQuestSoundProxy::getRequiredContentAssets(files, ""); // of quests without sounds of their own
    addAssets(files, Resources::Layout::QuestDeckSelect, Resources::Image::Pager01On, Resources::Image::Pager01Off);
}

void QuestConfirmLayer::getRequiredContentAssets(AssetNames& files, const QuestChoice& choice)
{
    // Without a deck there is still a page, and on it the supporter.
    const auto box = DeckBox::get();
    for (const Deck& deck : box && box->getLength() > 0 ? box->getDecks() : std::vector<Deck>(1))
        QuestConfirmNode::getRequiredContentAssets(files, deck, choice);
    BikeQuestSoundProxy::getRequiredContentAssets(files, choice.quest->getSoundMasterId());
    WebViewLayer::getRequiredContentAssets(files);
}

bool QuestConfirmLayer::init(const AssetToken& granted, const QuestChoice& chosen, Node* screenBelow)
{
    if (!ModalLayer::init())
        return false;
    // `pending` is filled before anything is built: the difficulty is read off the choice,
    // chooseMode needs the choice as well, and the build steps show what both have settled.
    pending.token = granted;
    pending.choice = chosen;
    pending.below = screenBelow;
    keepsSupporters = QuestSupporterRequestManager::getInstance()->suspend();
    pending.difficulty = DifficultyChoice::of(pending.choice);
    chooseMode();
    buildBackground();
    buildHeader();
    buildContent();
    return true;
}

// A raid is never practised, nor a duel that has its rival already.
void QuestConfirmLayer::chooseMode()
{
    if (pending.choice.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID) {
        const auto duel = UserData::getInstance()->getDeathPartyCurrent();
        // Only a duel without a rival yet lets the player choose one. Missing duel data counts as
        // a rival already found, which also rules practice out below.
        pending.choosesOpponent = duel && duel->getMatchingStatus() == 0;
    }
    const bool hasRival =
        pending.choice.scenario->getID() == ScenarioMaster::DEATH_PARTY_SCENARIO_ID && !pending.choosesOpponent;
    canTrainingMode = pending.choice.quest->getFbsQuest().can_train() && !pending.choice.raid && !hasRival;
    // The saved wish counts only where practice is allowed. For a raid the mode is off even if the
    // wish is on, and the wish itself stays saved for the next quest.
    pending.isTrainingMode = canTrainingMode && UserSettings::isTrainingModeConfig();
}

// In place of a screen that was as dark, the dark is there at once.
void QuestConfirmLayer::buildBackground()
{
    setOpacity(0);
    // A layer of its own, so that on the way back it can fade out alone after the rest is hidden.
    darkLayer = add(ColorLayer::create({ 0, 0, 0, DIMMED }), DARK_Z);
    if (pending.below.lock())
        return;
    darkLayer->setOpacity(0);
    darkLayer->runAction(actions::fadeTo(FADE_SECONDS, DIMMED));
}

void QuestConfirmLayer::buildHeader()
{
    const auto header = HeaderNode::create(pending.token);
    header->setCurrencyMode(HeaderNode::NONE);
    header->setOnBackButtonClicked([this] {
        onBackButtonPressed();
        return true;
    });
    header->setOnHomeButtonClicked([this] { return pending.lock.isHeld() || goHomeFromMemories(*this); });
    addChild(header, HEADER_Z);
}

void QuestConfirmLayer::buildContent()
{
    node = addScreenLayout(*this, pending.token, Resources::Layout::QuestDeckSelect, CONTENT_Z);

    // Both start buttons share a handler, as do both switches: showMode shows at most one of each
    // pair, and the mode itself lies in `pending`.
    onTap(START, &QuestConfirmLayer::onStartPressed);
    onTap(START_TRAINING, &QuestConfirmLayer::onStartPressed);
    onTap(TRAINING_OFF, &QuestConfirmLayer::onToggleTrainingModePressed);
    onTap(TRAINING_ON, &QuestConfirmLayer::onToggleTrainingModePressed);
    onTap(HELP, &QuestConfirmLayer::onHelpClicked);
    if (pending.choosesOpponent)
        node->write(START_LABEL, tableText("quest_Quest_Deck_Select.9.Death"));

    // The decks come before showMode, which asks their rule checker whether the help button is
    // needed.
    decks.build(*node);
    showDifficulty();
    showNotices();
    showMode();
}

void QuestConfirmLayer::onTap(int button, void (QuestConfirmLayer::*handler)())
{
    node->onTap(button, [this, handler] { (this->*handler)(); });
}

// They share one place, and so take turns there.
void QuestConfirmLayer::showNotices()
{
    const std::pair<Notice, bool> notices[] = {
        { { 17, 19 }, !pending.choice.quest->canContinue() },
        { { 31, 30 }, canTrainingMode },
        { { 37, 36 }, !pending.choice.quest->getDefaultSupporterUnitId().empty() },
    };
    const auto shown = std::ranges::count(notices, true, &std::pair<Notice, bool>::second);
    // A turn is counted only for a notice that applies, so the hidden ones leave no gap: if the
    // first and third apply, they get turns 0 and 1 of 2. A single one stays lit without fading.
    // Plate and text share a turn and fade together.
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
    node->setChildrenVisible({ START, START_LABEL }, !pending.isTrainingMode);
    node->setChildrenVisible({ START_TRAINING, START_TRAINING_LABEL, TRAINING_ON }, pending.isTrainingMode);
    // Shown while practice is off, and a tap on it turns practice on; TRAINING_ON is the other way
    // round. Neither shows where practice isn't allowed.
    node->child(TRAINING_OFF)->setVisible(canTrainingMode && !pending.isTrainingMode);
    node->child(TRAINING_FRAME)->setVisible(canTrainingMode);
    node->child(HELP)->setVisible(pending.isTrainingMode || getDeckRuleChecker()->isExistDeckRule());
}

void QuestConfirmLayer::onToggleTrainingModePressed()
{
    if (pending.lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    pending.isTrainingMode = !pending.isTrainingMode;
    // Saved at once, so chooseMode starts the next quest in this mode if that one allows practice.
    UserSettings::setIsTrainingModeConfig(pending.isTrainingMode);
    showMode();
    DoubleTapCover::lay(*this); // On and Off lie in one place
}

void QuestConfirmLayer::showDifficulty()
{
    node->setChildrenVisible({ DIFFICULTY, DIFFICULTY_CAPTION, DIFFICULTY_LABEL }, pending.difficulty.isOffered);
    onTap(DIFFICULTY, &QuestConfirmLayer::onSelectDifficultyPressed);
    node->write(DIFFICULTY_CAPTION,
        tableText(
            pending.difficulty.ranking ? "quest_quest_difficulty_select_ranking" : "quest_quest_difficulty_select"));
    node->write(DIFFICULTY_LABEL, tableText("dialog_modal38.3", pending.difficulty.level));
}

void QuestConfirmLayer::onSelectDifficultyPressed()
{
    if (pending.lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto onChosen = whileAlive(this, [this](int level) { chooseDifficulty(level); });
    // The quest's own levels open from files this screen already has. The other dialog has to
    // fetch its files first, and is handed back to openScreen instead of being shown here.
    if (pending.difficulty.own) {
        const auto dialog = QuestDifficultySelectDialog::create(pending.token);
        dialog->setQuestId(pending.choice.quest->getID());
        dialog->setDefaultDifficulty(pending.difficulty.own, pending.difficulty.level);
        dialog->setOnDifficultySelected(onChosen);
        return dialog->show();
    }

    openScreen(this, filesOf<DifficultySelectDialog>(), [this, onChosen](const AssetToken& granted) {
        const auto dialog = DifficultySelectDialog::create(granted);
        dialog->setDefaultDifficulty(pending.difficulty.ranking, pending.difficulty.level);
        dialog->setOnDifficultySelected(onChosen);
        return dialog;
    });
}

void QuestConfirmLayer::chooseDifficulty(int level)
{
    pending.difficulty.level = level;
    // Saved under the quest's id, so one quest's level doesn't overwrite another's.
    UserSettings::setQuestDifficulty(pending.choice.quest->getID(), level);
    node->write(DIFFICULTY_LABEL, tableText("dialog_modal38.3", level));
}

void QuestConfirmLayer::onHelpClicked()
{
    if (pending.lock.isHeld())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    // Practice comes first when both apply. The page of the deck rules is reached only if there is
    // a rule, since showMode hides the button otherwise.
    if (pending.isTrainingMode)
        WebViewLayer::showPage(pending.token, WebViewLayer::TRAINING_MODE_HELP);
    else
        WebViewLayer::showPath(pending.token, DeckRules::of(*pending.choice.quest).helpPath);
}

void QuestConfirmLayer::onStartPressed()
{
    // The lock is asked first, so checkStart, which may refuse the start, isn't run while
    // something else is under way.
    if (!pending.lock.isHeld() && checkStart(pending, decks))
        runStart.begin();
}

void QuestConfirmLayer::onBackButtonPressed()
{
    if (pending.lock.isHeld())
        return;
    // The opener may have gone meanwhile; then the screen closes like one that was laid over the
    // scene, by fading its dark.
    if (const auto returnsTo = pending.below.lock()) {
        returnsTo->setVisible(true);
        return dismiss();
    }
    for (const auto& child : getChildren())
        child->setVisible(child == darkLayer);
    // Ends a fade-in that an early back cuts short, which would otherwise work against the
    // fade-out. The screen is dismissed only when the dark is gone, 0.2 s later.
    darkLayer->stopAllActions();
    darkLayer->runAction(actions::sequence({ actions::fadeTo(FADE_SECONDS, 0), actions::call([this] { dismiss(); }) }));
}

bool QuestConfirmLayer::shouldStartTutorial()
{
    const TutorialType lesson = UserData::getInstance()->getCurrentTutorialType();
    return lesson == TutorialType::QUEST || lesson == TutorialType::SUPPORTER;
}

void QuestConfirmLayer::startTutorial()
{
    // The decks are locked in both lessons, but the pointer at the start button belongs to the
    // QUEST lesson alone.
    decks.lockDecks();
    if (!isTeaching(TutorialType::QUEST))
        return;
    const auto pointer = TutorialLayer::create(UIUtil::getGlobalBoundingRect(node->child(START)));
    pointer->setCallback(whileAlive(this, [this] {
        auto* scene = SceneBase::getRunning();
        // The tap on the pointer doesn't start the run itself: the lesson is sent first, and with
        // the answer it is completed locally, then onStartPressed goes through the usual checks.
        // The screen may close while the answer is awaited, hence the second whileAlive.
        scene->sendTutorialAPI("",
            whileAlive(this,
                [this, scene](const auto&) {
                    scene->completeLocalTutorial();
                    onStartPressed();
                }),
            true);
    }));
    addChild(pointer, ZOrder::TOP - 1);
}

}
