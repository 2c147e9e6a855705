/*
 * Builds the home and takes it from its first frame to the moment when the player may touch the
 * board. init makes all layers with the board locked, onEnter covers it again, and
 * onEnterTransitionDidFinish checks the user name and starts the arrival sequence, unless the home
 * comes from a battle, where the end of the black fade does that. stateCleanUp then unlocks the
 * board. From there on, update watches the music's schedule, and the back key closes the top layer
 * or offers the way to the title.
 */
#include "game/screens/home/HomeScene.h"

#include "engine/actions/Actions.h"
#include "engine/dispatch/Queue.h"
#include "engine/graphics/nodes/ColorLayer.h"
#include "engine/scene/View.h"
#include "game/Openers.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/base/callIfSet.h"
#include "game/battle/room/PhotonManager.h"
#include "game/battle/rules/BattleResultManager.h"
#include "game/flow/SceneManager.h"
#include "game/flow/logOutToTitle.h"
#include "game/flow/queryBalanceUnlessKnown.h"
#include "game/net/telemetry/battle/BikeLoggerManager.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/decks/DeckManager.h"
#include "game/screens/decks/RentalUnitScene.h"
#include "game/screens/events/InvasionSectionMenuLayer.h"
#include "game/screens/gacha/putOffClosedLesson.h"
#include "game/screens/home/arrival/CampaignNotices.h"
#include "game/screens/home/arrival/QuestMenus.h"
#include "game/screens/home/hub/HomeLayer.h"
#include "game/screens/home/hub/scenery/HomeBackgroundLayer.h"
#include "game/screens/home/hub/scenery/HomeCloudLayer.h"
#include "game/screens/quest/MainStoryManager.h"
#include "game/screens/quest/PlayModeSelectLayer.h"
#include "game/screens/quest/QuestSupporterRequestManager.h"
#include "game/screens/shop/GemPurchase.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { BACKGROUND = 1, CLOUDS };

constexpr float LINE_MESSAGE_DELAY = 1;
constexpr float BLACK_STAY_SECONDS = 0.4f;
constexpr float BLACK_FADE_SECONDS = 0.2f;

void showNoticeLeadingToTitle(const AssetToken& token, const char* textKey)
{
    auto dialog = CommonDialog::createNotice(token, tableText(textKey));
    dialog->setOkCallback([] { openers::returnToTitle(); });
    dialog->show();
}

}

HomeScene::Args HomeScene::getArgumentsAtTime(long time)
{
    return HomeLayer::getArgumentsAtTime(time);
}

void HomeScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    HomeLayer::getRequiredAssets(files);
    HomeBackgroundLayer::getRequiredAssets(files);
    HomeCloudLayer::getRequiredAssets(files);
    HomeMusic::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    ArrivalSequence::getRequiredAssets(files);
    HomeTutorial::getRequiredAssets(files);
}

void HomeScene::getRequiredContentAssets(AssetNames& files, const Args& args)
{
    HomeLayer::getRequiredContentsAssets(files);
    HomeLayer::getRequiredContentsAssets(files, args);
    HomeBackgroundLayer::getRequiredContentAssets(files);
    HomeCloudLayer::getRequiredContentAssets(files);
    HomeMusic::getRequiredContentAssets(files);
}

AssetNames HomeScene::getAllAssets(const Args& args)
{
    AssetNames files = filesOf<HomeScene>(args);
    HomeLayer::getNextScreensAssets(files);
    return files;
}

// The ways here

// The files are listed a frame earlier, since that takes half as long as building the home.
void HomeScene::returnToHome(std::function<void(HomeScene&)> onMade)
{
    // Taken once, so that the files fetched and the scene built from them belong to the same
    // moment.
    const Args args = getArgumentsAtTime(Time::now());
    openScreen(getAllAssets(args), [=](const AssetToken& token) {
        moveInNextFrame([=] {
            auto home = create(token, args);
            replaceAllScenes(home);
            callIfSet(onMade, *home);
        });
    });
}

void HomeScene::returnToHomeAnd(std::function<void(HomeLayer&)> step)
{
    // An action of the new scene itself, so the step waits until that scene runs and is dropped
    // with it. This is why a plain reference to the home is enough.
    returnToHome(
        [step](HomeScene& home) { home.runAction(actions::call([step, &home] { step(*home.getHomeLayer()); })); });
}

void HomeScene::openFromTitle(const AssetToken& token, long time)
{
    auto home = create(token, getArgumentsAtTime(time));
    // Must come before the scene is put on the stage, since onEnter already reads it.
    home->setLaunchFromTitle(true);
    replaceAllScenes(home);
}

void HomeScene::arriveFromBattle(const HomeArrival& arrival)
{
    setIsShowOpenMusicLineMessage(arrival.showsOpenMusicLineMessage);
    setIsShowQuestSection(arrival.showsQuestSection);
    setIsSendDeathPartyInvitation(arrival.sendsDeathPartyInvitation);
    // Keeps onEnterTransitionDidFinish from starting the arrival sequence under the black layer.
    // The end of the fade calls startState instead.
    setOutOfControlStateStart(true);
    prepareBlackLayer();

    runAction(actions::call([this, arrival] {
        // Opened before the fade begins, so the player sees the list already in place when the
        // black goes.
        if (const auto& list = arrival.questList)
            questMenus::openQuestList(*this, *list);
        startBlackLayerFadeOut([this, onArrived = arrival.onArrived] {
            startState();
            callIfSet(onArrived);
        });
    }));
}

void HomeScene::prepareBlackLayer()
{
    removeAndForget(blackLayer);
    blackLayer = ColorLayer::create({ 0, 0, 0, 255 });
    addChild(blackLayer, ZOrder::DIALOG);
    // A second call brings a fresh, fully black layer but keeps the block that is there, so
    // touches are held without a gap.
    if (touchBlockLayer)
        return;

    touchBlockLayer = Node::create();
    swallowTouches(touchBlockLayer);
    addChild(touchBlockLayer, ZOrder::TOP);
}

void HomeScene::startBlackLayerFadeOut(Callback onGone)
{
    // Both layers are gone and forgotten before the callback runs, so it may prepare a new black
    // layer.
    auto finish = [this, onGone] {
        removeAndForget(blackLayer);
        removeAndForget(touchBlockLayer);
        callIfSet(onGone);
    };
    // With no black layer there is nothing to wait for: the callback runs before this method
    // returns.
    if (!blackLayer)
        return finish();
    // The callback comes about 0.6 seconds after the call: 0.4 of full black, then 0.2 of fading.
    runAction(actions::sequence({ actions::delay(BLACK_STAY_SECONDS),
        actions::on(blackLayer, actions::fadeOut(BLACK_FADE_SECONDS)), actions::call(finish) }));
}

// On the stage

bool HomeScene::init(const AssetToken& granted, const Args& args)
{
    if (!SceneBase::init(granted))
        return false;

    // The scene that is being left takes no more taps.
    SceneManager::getInstance()->createTouchAbsorbLayer();
    // Off until onEnterTransitionDidFinish, so the key can't act on a home that is still coming
    // in.
    setAndroidBackKeyEnabled(false);
    // Before the scenery, because the town follows the stored music option.
    setMusicOptionId();
    buildScenery();
    buildBoard(args);

    whiteLayer = add(ColorLayer::create({ 255, 255, 255, 0 }), ZOrder::LOADING);
    whiteLayer->setVisible(false);

    auto* supporters = QuestSupporterRequestManager::getInstance();
    supporters->resume();
    supporters->refreshFriendAndSupporterIfRequired();
    SceneManager::getInstance()->initRentalUnitMap();
    scheduleUpdate();
    return true;
}

void HomeScene::buildScenery()
{
    // Finds nothing at first. On later calls, after a change of music, it takes the old town away,
    // so that two don't lie on each other.
    removeChildByTag(BACKGROUND);
    bgLayer = add(HomeBackgroundLayer::create(token), BACKGROUND_Z, BACKGROUND);

    removeChildByTag(CLOUDS);
    cloudLayer = add(HomeCloudLayer::create(token), CLOUDS_Z, CLOUDS);
}

void HomeScene::buildBoard(const Args& args)
{
    homeLayer = add(HomeLayer::create(token, args), BOARD_Z);
    // Centres a board laid out for the wide screen: on a view 100 units narrower it starts at -50,
    // and both sides lose 50.
    homeLayer->setPositionX((visibleSize().width - ScreenResolution::WIDE_SCREEN_WIDTH) / 2);
    homeLayer->setCanTransition(false);
    // The choice is settled first, since both the music and the scenery are taken from the
    // settings. The false makes the old music stop without a fade.
    homeLayer->setMusicChosenCallback(whileAlive(this, [this] {
        setMusicOptionId();
        setMusicAndBackgroundAndParticle(false);
    }));

    header = add(HeaderNode::create(token), HEADER_Z);
    header->setCurrencyMode(HeaderNode::USER_INFO);
    header->setBackVisibility(false);
    header->setHomeVisibility(false);
    header->setNeedShowUserInfoStatus(true);
    // The ticket's place is given within the board, so the board's own offset is added to get the
    // place in the scene. The board must have been moved by then.
    header->setAndVisibleMonthlyTicketPosition(homeLayer->getMonthlyTicketPosition() + homeLayer->getPosition());

    // A cover, and no pause of the listeners: entering and every closing menu end a pause, and one that began
    // while a popup is open would leave that popup dead.
    auto cover = Node::create();
    boardCover = swallowTouches(cover);
    addChild(cover, ABOVE_BOARD_Z);
}

void HomeScene::onEnter()
{
    // Whichever way led here, nobody waits for this player in a room.
    PhotonManager::getInstance()->dissConnect();
    // A start from the title leaves this out. The flag still holds here, as stateCleanUp clears it
    // only at the end of the arrival.
    if (!launchFromTitle)
        UserData::getInstance()->setUnitNovelReleaseStatusByReleaseConditionQueue();
    DeckManager::getInstance()->saveLeftChange();
    RentalUnitScene::saveLeftChange();
    // Runs on each entry, also on a return from a screen that lay above, so the board is covered
    // until releaseBoard is called again.
    boardCover->setEnabled(true);
    putOffClosedLesson();
    SceneBase::onEnter();
}

void HomeScene::onEnterTransitionDidFinish()
{
    SceneBase::onEnterTransitionDidFinish();
    setMusic(true);
    setAndroidBackKeyEnabled(true);
    showLatestHeader();
    // No arrival sequence runs on this path, so stateCleanUp won't free the board and it has to be
    // done here.
    if (SceneManager::getInstance()->isDayToDay(false))
        return releaseBoard();

    SceneManager::getInstance()->checkUserName(whileAlive(this, [this] {
        queryBalanceUnlessKnown();
        if (launchFromTitle)
            GemPurchase::settleQuietly();
        // After a battle startBlackLayerFadeOut leads to startState, and a start from here would
        // come too early.
        if (!outOfControlStateStart)
            startState();
        CampaignNotices::sendIfExistsCampaignData();
    }));
    BattleResultManager::getInstance()->reset(true);
}

void HomeScene::update(float)
{
    checkMusicSchedule();
    arrival.update();
}

void HomeScene::showLatestHeader()
{
    header->showLatestInfo();
}

bool HomeScene::shouldStartTutorial()
{
    return UserData::getInstance()->getCurrentTutorialContent() != nullptr;
}

// Asks about the day again, since a battle's fade or a name check may lie between the entry and
// this call. A sequence that is under way is left alone, so a second call does no harm to its
// progress.
void HomeScene::startState()
{
    if (SceneManager::getInstance()->isDayToDay(false))
        releaseBoard();
    else if (!arrival.isRunning())
        arrival.start();
}

// Clears how the player came, so that the next entry of this same scene counts as a plain one and
// starts its own sequence. The schedule check is switched on here and nowhere else, which keeps
// its notice out of the first arrival.
void HomeScene::stateCleanUp()
{
    launchFromTitle = false;
    outOfControlStateStart = false;
    musicScheduleCheckEnabled = true;
    MainStoryManager::getInstance()->checkStoryOpen();
    SceneManager::getInstance()->removeTouchAbsorbLayer();
    releaseBoard();
    BikeLoggerManager::getInstance()->stopLogger(nullptr);
}

// Undoes both locks, the cover from onEnter and the barred transitions from buildBoard. Lifting
// one alone would leave the buttons dead.
void HomeScene::releaseBoard()
{
    boardCover->setEnabled(false);
    homeLayer->setCanTransition(true);
    homeLayer->setEnable(true);
}

bool HomeScene::isHomeLayerTouchable() const
{
    return homeLayer->canTouchButton();
}

// Called on every frame, so the cheap flags are asked before the clock.
void HomeScene::checkMusicSchedule()
{
    if (!musicScheduleCheckEnabled || musicScheduleOverShown || !music.isScheduleOver())
        return;

    // During the tutorial the player isn't sent to the title. Another option is chosen, which also
    // sets a new end time, and the town is rebuilt for it.
    if (!UserData::getInstance()->isTutorialEnd()) {
        setMusicOptionId();
        return setMusicAndBackgroundAndParticle(true);
    }
    // Without this the next frame would open the notice again.
    musicScheduleOverShown = true;
    BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
    showNoticeLeadingToTitle(token, "dialog_music_schedule_over");
}

void HomeScene::showSpecialQuestMenuWithoutAnimation()
{
    questMenus::openSpecialSections(*this);
}

void HomeScene::showLimitedQuestMenuWithoutAnimation(
    const std::string& scenarioId, const std::string& chapterId, const std::string& sectionId)
{
    questMenus::openQuestList(*this, { scenarioId, chapterId, sectionId });
}

// Works from the stored option, so a new choice has to be made with setMusicOptionId before.
void HomeScene::setMusicAndBackgroundAndParticle(bool fade)
{
    setMusic(fade);
    buildScenery();
}

void HomeScene::showLineMessage(Callback onHidden, const std::string& text, float seconds)
{
    auto line = LineMessageNode::create(token);
    line->setPosition({ visibleSize().width / 2, visibleSize().height / 2 });
    addChild(line, ZOrder::LOADING);

    // Holds a plain pointer, because the line itself is handed this callback and a Ref in it could
    // make the line keep itself alive.
    auto finish = [shown = line.get(), onHidden] {
        callIfSet(onHidden);
        shown->removeFromParent();
    };
    // The message waits for LINE_MESSAGE_DELAY, one second, and its sound starts together with the
    // animation.
    runAction(actions::after(LINE_MESSAGE_DELAY, [=] {
        MenuSound::play(MenuSound::DECIDE02);
        line->playShowAndHideAnimation(
            text, UIUtil::KEEP_LINE_FADE_DURATION, seconds, UIUtil::KEEP_LINE_FADE_DURATION, finish);
    }));
}

void HomeScene::didBecomeActive()
{
    mainQueue().async(whileAlive(this, [this] {
        showPartnerLinkResult();
        homeLayer->onResumed();
        header->onResumed();
        CampaignNotices::sendIfExistsCampaignData();
    }));
}

// A success stays in the settings, since it is the title that completes the link.
void HomeScene::showPartnerLinkResult()
{
    const std::string status = UserSettings::getDavoziAuthStatus();
    if (status.empty())
        return;
    // Returns before the status is removed, so the notice comes up at each return to the app for
    // as long as the status stays.
    if (status == "success")
        return showNoticeLeadingToTitle(token, "dialog_success_davozi_status_of_home");

    // Any other status is a failure, and is removed first so that it is told once.
    UserSettings::removeDavoziAuthStatus();
    CommonDialog::create(token, tableText("dialog_error_get_davozi_token"))->show();
}

void HomeScene::onAndroidBackKeyPressed()
{
    if (!isBackKeyAllowed())
        return;

    SceneManager::getInstance()->removeTouchAbsorbLayer();
    // The Ref keeps the layer alive through the base class's handling, which may take it off the
    // scene, as it is still used afterwards.
    Ref<Node> top = getTopBackableLayer();
    if (!top)
        return askToGoToTitle();

    auto* modal = dynamic_cast<ModalLayer*>(top.get());
    // Such a modal stays open and the key is used up: the base class doesn't hear of it.
    if (modal && !modal->takesBackKey())
        return playBackKeySound();

    // Here, unlike on other scenes, the key also closes the invasions and a modal layer that has no callback for it.
    // Only the choice between riding alone and together steps back by itself.
    const bool closesModal =
        modal && !modal->getOnAndroidBackKeyCallback() && !dynamic_cast<PlayModeSelectLayer*>(modal);
    // The test above comes before this call, which may change the modal or its callback.
    SceneBase::onAndroidBackKeyPressed();
    if (closesModal)
        modal->dismiss();
    else if (auto* invasions = dynamic_cast<InvasionSectionMenuLayer*>(top.get()))
        invasions->dismiss();
}

void HomeScene::askToGoToTitle()
{
    // While the arrival sequence holds the board, the key does nothing here, not even a sound.
    if (isBoardCovered())
        return;

    playBackKeySound();
    optimizedClear = false;
    homeLayer->setCanTransition(false);
    auto dialog = CommonDialog::createYesNo(token, tableText("dialog_go_title"));
    dialog->setYesCallback([] { logOutToTitle(); });
    // Gives the board back when the dialog is gone. Without it, a player who declines would be
    // left with buttons that lead nowhere.
    dialog->setDismissedCallback(whileAlive(this, [this] { homeLayer->setCanTransition(true); }));
    dialog->show();
}

}
