/*
 * Builds the screen of one raid and decides when it can be touched. init() prepares a hidden
 * layout and may play the raid's story first; setup() then fills it, deals the cards and starts
 * the refresh in each frame. Buttons and cards ask isFree(), which refuses until the cards lie,
 * while a lesson is due, and while the cover is up or the lock is held. What opens over the cards
 * holds that lock, mostly through awaitReturn(), whose result also asks the server for the rescue
 * count.
 */
#include "game/screens/raid/event/RaidEventLayer.h"

#include "engine/graphics/TextureCache.h"
#include "game/app/SceneBase.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/LazyJSON.h"
#include "game/base/StringResource.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/RaidIdeaMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/home/HomeScene.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/screens/raid/battles/RaidBattleListLayer.h"
#include "game/screens/raid/battles/RaidBattleListScrollLayer.h"
#include "game/screens/raid/boss/RaidEventDialog.h"
#include "game/screens/raid/cost/RaidCostIndicatorNode.h"
#include "game/screens/raid/event/CardCarousel.h"
#include "game/screens/raid/goods/raidPoints.h"
#include "game/screens/raid/idea/RaidIdeaScene.h"
#include "game/screens/raid/incubator/RaidIncubatorLayer.h"
#include "game/screens/raid/shared/BlackCover.h"
#include "game/screens/raid/shared/addStageAnimation.h"
#include "game/screens/raid/shared/boostTime.h"
#include "game/screens/raid/shared/playOnce.h"
#include "game/screens/raid/shared/raidMusic.h"
#include "game/screens/raid/shared/secondsUntil.h"
#include "game/screens/raid/shop/RaidShopLayer.h"
#include "game/screens/story/NovelLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/tutorial/TutorialLayer.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidBattle.h"
#include "game/userdata/raids/RaidCounters.h"

namespace korvan {

using namespace engine;

namespace {

// Numbers of nodes in the layout. Those without a value count on from the one before: BATTLES is
// 8, BATTLE_COUNT 30, RESCUE_COUNT 31 and INCUBATOR_ALERT 35. An entry put in between would shift
// those after it onto other nodes.
enum Tag {
    HOME = 1,
    IDEA_MAP,
    HEADER,
    BATTLE_BADGE,
    RESCUE_BADGE,
    INCUBATOR,
    SHOP,
    BATTLES,
    CARD_AREA = 10,
    BOOST_TIME = 19,
    GAUGE = 29,
    BATTLE_COUNT,
    RESCUE_COUNT,
    CAMPAIGN = 34,
    INCUBATOR_ALERT,
    HELP = 39,
};
constexpr RaidPointTags POINTS{ .weekly = 22, .mostWeekly = 26, .total = 13, .mostTotal = 17 };
enum Z { BACKGROUND_Z = 1, LAYOUT_Z, CARDS_Z, STORY_Z, COVER_Z };

// What the first lesson points at, from the middle of the card.
constexpr Rect CARD_TARGET{ -120, -140, 170, 280 };

int countEndedBattles()
{
    const auto battles = RaidBattle::get();
    return battles
        ? static_cast<int>(std::ranges::count_if(battles->battleList, [](auto& each) { return isRaidOver(*each); }))
        : 0;
}

}

struct RaidEventLayer::Way {
    int button;
    void (RaidEventLayer::*open)();
};

// addButtons() puts the isFree() check in front of each of these. goHome() and goToIdea() check
// again because the back key reaches them without a button.
const RaidEventLayer::Way RaidEventLayer::WAYS[] = {
    { HOME, &RaidEventLayer::onHomeButton },
    { IDEA_MAP, &RaidEventLayer::goToIdea },
    { BATTLES, &RaidEventLayer::openBattleList },
    { HELP, &RaidEventLayer::goToHelp },
    { SHOP, &RaidEventLayer::goToRaidShop },
    { INCUBATOR, &RaidEventLayer::goToRaidIncubator },
};

void RaidEventLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidEventTop, Resources::Sound::RaidDealCard, Resources::Sound::RaidSelectCard,
        Resources::Sound::RaidTurnCard);
    addRaidMusic(files, nullptr);
    RaidEventDialog::getRequiredAssets(files);
    RaidCostIndicatorNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
}

void RaidEventLayer::getRequiredContentAssets(AssetNames& files, const std::string& eventMasterId)
{
    RaidTarotQAVNode::getRequiredContentsAssets(files, eventMasterId);
    RaidEventDialog::getRequiredContentAssets(files, eventMasterId);
    NovelLayer::getRequiredContentAssets(files, RaidDataObject::TutorialNovelIdEvent1);
    // Also of a raid that has closed: its rewards are still collected here.
    const auto shown = RaidEventMaster::get(eventMasterId);
    if (!shown)
        return;
    files.insert(shown->getQavPath());
    addRaidMusic(files, shown.get());
    files.insert(shown->getHeaderImagePath());
}

bool RaidEventLayer::init(const AssetToken& granted, const std::string& eventMasterId, bool dealsForAllToSee)
{
    token = granted;
    event = RaidEventMaster::get(eventMasterId);
    isDealAnimated = dealsForAllToSee;
    // The other methods use `event` without a check, so a layer without one must not come into
    // being.
    if (!event)
        return false;
    isTutorialPending = RaidIdeaAreaController::isLessonDueIn(eventMasterId);

    layout = addScreenLayout(*this, token, Resources::Layout::RaidEventTop, LAYOUT_Z);
    layout->child(INCUBATOR_ALERT)->setVisible(false);
    layout->setVisible(false); // bare until it is set up, which a story may put off
    cover = add(BlackCover::create(), COVER_Z);
    playOnce(*this, STORY_Z, event->getNovelId(), EVENT_STORIES, [this] { setup(); });
    return true;
}

void RaidEventLayer::setup()
{
    playRaidMusic(token, event.get());
    addStageAnimation(*this, token, event->getQavPath(), BACKGROUND_Z);
    addHeader();
    addButtons();
    addCards();
    // Comes after addCards(), since it lets the cards follow their battles if the screen is
    // already free. That can be so when they are dealt without animation.
    updateContents();
    layout->setVisible(true);
    scheduleEveryFrame("contents", [this](float) { updateContents(); });
}

void RaidEventLayer::addHeader()
{
    const std::string picture = assetPath(token, event->getHeaderImagePath());
    if (!picture.empty())
        layout->child<Sprite>(HEADER)->setTexture(TextureCache::getInstance().load(picture));
    showBoostTime(layout->child(BOOST_TIME));
}

void RaidEventLayer::addButtons()
{
    for (const auto& [button, open] : WAYS) {
        layout->onTap(button, [this, open] {
            if (isFree())
                (this->*open)();
        });
    }
    const auto cost = RaidCostIndicatorNode::create(token);
    gauge = cost;
    gauge->getRecoveryButton()->addTapHandler([this] { showRecoverDialog(); });
    UIUtil::fixScaleToNode(layout->child(GAUGE), cost);
}

void RaidEventLayer::addCards()
{
    const Rect area = layout->child(CARD_AREA)->getWorldBoundingBox();
    const auto carousel = CardCarousel::create(area.center().x,
        {
            .mayTouch = [this] { return isFree(); },
            .onTapped = [this](RaidTarotQAVNode& card) { onCardTapped(card); },
            .onArranged = [this] { onArranged(); },
        });
    // Set before deal(), because a card that is not animated reports back from within its start().
    // onArranged() may thus run before deal() returns, and it reads `cards`.
    cards = add(carousel, CARDS_Z);
    cards->deal(token, event->getID(), isDealAnimated);
}

bool RaidEventLayer::isFree() const
{
    return isArranged && !lock.isHeld() && !isTutorialPending && !cover->isUp();
}

void RaidEventLayer::onEnter()
{
    Layer::onEnter();
    playRaidMusic(token, event.get());
    updateRescueCount();
}

// What the player sees

std::function<void()> RaidEventLayer::awaitReturn()
{
    // The hold begins when awaitReturn() is called, not when its result is. So call it only for
    // something that is about to open.
    return whileAlive(this, [this, free = lock.hold()] {
        free();
        updateRescueCount();
    });
}

void RaidEventLayer::updateRescueCount()
{
    const auto setCount = [this](int count) {
        rescueCount = count;
        showCounts();
    };
    const auto onAnswer = [this, setCount](const JsonPtr& answer) {
        hasCounts = true;
        // Starts from the old count, so an answer without entries changes nothing: 2 stays 2. Of
        // several entries the last one counts.
        int count = rescueCount;
        for (json_t* entry : json::items(LazyJSON::getArrayByPath(answer.get(), "raid_rescue_count")))
            count = LazyJSON::getIntegerByPath(entry, "data.raid_rescue_count");
        setCount(count);
    };
    // A failure sets the count to 0 but leaves hasCounts alone, so the incubator's alert goes on
    // waiting for a first answer.
    RaidRequestUtility().sendRequest(
        RaidQueryType::BADGE, whileAlive(this, onAnswer), whileAlive(this, [setCount] { setCount(0); }));
}

// Only what the server or the clock may have changed is read again.
void RaidEventLayer::updateContents()
{
    const long now = Time::now();
    // Called in each frame, but goes on only when the user data has changed or the clock has
    // moved. With shownAt at 100, a `now` of 100 returns here, while 101 is stored and refreshes
    // once.
    if (!shownRows.noticeChange() && std::exchange(shownAt, now) == now)
        return;
    showCounts();
    if (isFree()) // not while one is being opened
        cards->followBattles();
}

void RaidEventLayer::showCounts()
{
    showRaidPoints(*layout, POINTS);
    layout->child(CAMPAIGN)->setVisible(
        RaidCampaignMaster::getEnableCampaign(event->getID(), RaidCampaignMaster::INCUBATOR) != nullptr);
    layout->child(INCUBATOR_ALERT)->setVisible(hasCounts && isIncubatorReady(*event));

    const struct {
        int badge;
        int label;
        int count;
    } BADGES[] = { { BATTLE_BADGE, BATTLE_COUNT, countEndedBattles() }, { RESCUE_BADGE, RESCUE_COUNT, rescueCount } };
    for (const auto& [badge, label, count] : BADGES) {
        layout->write(label, std::to_string(count));
        layout->setChildrenVisible({ badge, label }, count >= 1);
    }
}

// The cards

void RaidEventLayer::onArranged()
{
    isArranged = true;
    // A raid without cards has nothing to point at. Ending the lesson here keeps
    // pointAtFirstCard() from taking the front of an empty list, and lets isFree() come true so
    // that the player can leave.
    if (isTutorialPending && cards->getCards().empty())
        isTutorialPending = false;
    if (isTutorialPending)
        startTutorial();
}

// Friends may have won a battle that has begun, and then the next boss is there.
void RaidEventLayer::onCardTapped(RaidTarotQAVNode& card)
{
    // Brings getIsStarted() up to date before the choice below; otherwise a battle that already
    // runs could be opened like a new one.
    cards->followBattles();
    if (card.getIsStarted())
        tellOfBattle(card.getAppearanceExpiredAt());
    else
        openCard(card);
}

void RaidEventLayer::openCard(RaidTarotQAVNode& card)
{
    playEffect(token, Resources::Sound::RaidSelectCard);
    // The callback carries a hold, so no second tap gets through while the card opens. showBoss()
    // takes the next one within that callback, which leaves no gap between the card and the
    // dialog.
    card.open(whileAlive(this, [this, spotId = card.getSpotId(), hold = lock.hold()] { showBoss(spotId); }));
}

void RaidEventLayer::showBoss(const std::string& spotId)
{
    const auto layBack = whileAlive(this, [this] {
        for (const auto& card : cards->getCards()) {
            if (!card->getIsStarted())
                card->reset();
        }
    });
    // The lesson is also over when its battle has begun and ended without the player hearing of it.
    const auto onClosed = whileAlive(this, [this, free = awaitReturn()] {
        // The && can end the lesson but not begin it. While it is still due the pointer comes
        // back, and the rest of the screen stays shut even though the lock is given up.
        isTutorialPending = isTutorialPending && RaidIdeaAreaController::isLessonDueIn(event->getID());
        free();
        if (isTutorialPending)
            pointAtFirstCard();
    });
    const auto dialog = RaidEventDialog::create(token, event->getID(), spotId);
    // Without a dialog nothing will be dismissed, so both callbacks are called by hand. Otherwise
    // the card would stay open and a lesson would lose its pointer.
    if (!dialog) {
        layBack();
        return onClosed();
    }
    dialog->setOnWillDismissCallback(layBack);
    dialog->setOnDismissedCallback(onClosed);
    dialog->show();
}

void RaidEventLayer::tellOfBattle(const std::string& appearanceExpiredAt)
{
    MenuSound::play(MenuSound::DECIDE01);
    const bool isThere = secondsUntil(appearanceExpiredAt) > 0;
    const auto notice = CommonDialog::create(
        token, tableText(isThere ? "raid_event_spawned_battle" : "api_raid_battle_limit_is_already_expired"));
    notice->setDismissedCallback(whileAlive(this, [this, isThere, free = awaitReturn()] {
        // Must come before goHome(), which does nothing while the lock is held.
        free();
        if (!isThere)
            goHome();
    }));
    notice->show();
}

void RaidEventLayer::startTutorial()
{
    const auto onFinished = [this] { pointAtFirstCard(); };
    playStory(*this, STORY_Z, RaidDataObject::TutorialNovelIdEvent1, { .onFinished = onFinished }, true);
}

void RaidEventLayer::pointAtFirstCard()
{
    // Needs at least one card; onArranged() ends the lesson when there is none.
    const auto& first = cards->getCards().front();
    const Point middle = first->getColliderPosition();
    // The target is placed from the middle of the card: with that at (400, 300) it begins at (280,
    // 160) and reaches to (450, 440).
    const auto pointer = TutorialLayer::create({ middle + CARD_TARGET.origin, CARD_TARGET.size });
    // Goes past isFree(), which stays false as long as the lesson is due. The callback copies the
    // Ref `first`, and so keeps the card.
    pointer->setCallback(whileAlive(this, [this, first] { openCard(*first); }));
    addChild(pointer, STORY_Z);
}

// The ways out

// Opens a panel that covers the cards until the player comes back.
template <class Panel, class... Details>
void RaidEventLayer::openPanel(AssetNames contentFiles, const Details&... details)
{
    contentFiles.merge(filesOf<Panel>());
    // The details come as references, so [=] copies them for the time when the files are there.
    // The hold given to openScreen() is for the loading; a panel that could be made gets its own
    // until it is dismissed.
    openScreen({ this, awaitReturn() }, contentFiles, [=, this](const AssetToken& granted) {
        const auto panel = Panel::create(granted, details...);
        if (panel)
            panel->setOnDismissedCallback(awaitReturn());
        return panel;
    });
}

void RaidEventLayer::openBattleList()
{
    MenuSound::play(MenuSound::DECIDE01);
    goToRaidBattleList(true);
}

void RaidEventLayer::goToRaidBattleList(bool startsWithRescues)
{
    // Asks for the lock alone and not for isFree(): RaidEventScene calls this on entering after a
    // battle, when the cards may not lie yet or a lesson may be due.
    if (lock.isHeld())
        return;
    AssetNames files;
    RaidBattleListLayer::getRequiredContentsAssets(files);
    openPanel<RaidBattleListLayer>(files, startsWithRescues);
}

void RaidEventLayer::goToRaidShop()
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto open = [this](const JsonPtr&) {
        AssetNames files;
        RaidShopLayer::getRequiredContentsAssets(files);
        openPanel<RaidShopLayer>(files);
    };
    // The shop opens only after the histories have arrived. The hold is taken before the request
    // goes out and is itself the handler for a failure, which frees the screen with nothing
    // opened.
    RaidRequestUtility().sendRequest(RaidQueryType::SHOP_HISTORIES, whileAlive(this, open), lock.hold());
}

void RaidEventLayer::goToRaidIncubator()
{
    MenuSound::play(MenuSound::DECIDE01);
    AssetNames files;
    RaidIncubatorLayer::getRequiredContentsAssets(files, event);
    openPanel<RaidIncubatorLayer>(files, event);
}

void RaidEventLayer::onHomeButton()
{
    MenuSound::play(MenuSound::DECIDE01);
    goHome();
}

void RaidEventLayer::goHome()
{
    if (!isFree())
        return;
    MenuSound::play(MenuSound::CANCEL);
    cover->close([] { HomeScene::returnToHome(); });
}

void RaidEventLayer::goToIdea()
{
    if (!isFree())
        return;
    MenuSound::play(MenuSound::CANCEL);
    // The files come first, then the cover closes, and only then does the map open.
    openScreen({ this, awaitReturn() }, filesOf<RaidIdeaScene>(),
        [this](const AssetToken& granted) { cover->close([granted] { RaidIdeaScene::open(granted); }); });
}

void RaidEventLayer::goToHelp()
{
    const auto idea = RaidIdeaMaster::get("");
    if (!idea)
        return;
    MenuSound::play(MenuSound::DECIDE01);
    WebViewLayer::showPath(token, idea->getHelpHtmlPath())->setOnDismissedCallback(awaitReturn());
}

void RaidEventLayer::showRecoverDialog()
{
    // Without a dialog no hold is taken, and no news is asked for afterwards.
    if (isFree() && gauge->showRecoverDialog())
        gauge->setDismissedCallback(awaitReturn());
}

}
