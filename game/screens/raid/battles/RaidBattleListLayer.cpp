/*
 * Shows the battles of two tabs and turns a tap on one into a refusal, a reward request or the way
 * into the battle. Opening a tab and reloading both run through setActiveTab, which clears the
 * list, asks the server, prepares the assets and only then builds the rows from the user data. The
 * busy state spans each of these jobs, so whatever sets it has to hand on a release, such as
 * end(), endAndReload() or a dismissal callback. A refetch that arrives meanwhile is remembered in
 * isOutdated and answered with a reload once the layer is idle.
 */
#include "game/screens/raid/battles/RaidBattleListLayer.h"

#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/bosses/RaidEnemyMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/quest/questRefusals.h"
#include "game/screens/raid/RaidCostRecoverDialog.h"
#include "game/screens/raid/RaidIdeaAreaController.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/screens/raid/RaidResultScene.h"
#include "game/screens/raid/battles/RaidBattleListDialog.h"
#include "game/screens/raid/battles/RaidBattleListScrollLayer.h"
#include "game/screens/raid/boss/RaidDeckLayer.h"
#include "game/screens/raid/cost/RaidCostIndicatorNode.h"
#include "game/screens/raid/shared/boostTime.h"
#include "game/screens/raid/shared/secondsUntil.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/story/playStory.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/layout/tabs.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidBattle.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/raids/RaidRescue.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace engine;

namespace {

// These must agree with the tags in the RaidBattleList layout. SCROLL_VIEW and SCROLL_BAR are
// looked up below the LIST node, so their 1 and 2 don't clash with RELOAD and CLOSE.
enum Tag { RELOAD = 1, CLOSE, GAUGE = 4, BOOST_TIME = 8, LIST = 10 };
enum ListTag { SCROLL_VIEW = 1, SCROLL_BAR };

struct BattleTab : TabTags {
    int badge;
    const char* emptyText;
};

// Indexed by TAB, so the rows keep the order PARTICIPATING, RESCUE. NO_TAB is 2 and lies past the
// end: showTabs and listBattles need a real tab in activeTab before they run.
constexpr BattleTab TABS[] = {
    { { 14, { 14, 13 }, { 17, 15 } }, 7, "raid_battle_list_no_item" },
    { { 20, { 20, 19 }, { 22, 21 } }, 18, "raid_rescue_list_no_item" },
};

// One below the largest 32-bit int, which puts the story above children added with the default
// order.
constexpr int STORY_Z = 2147483646;

// A start whose battle never began has used up its ride and paid for it, and is made good by the next.
bool isOwedRide(const RaidDataObject& battle)
{
    return UserSettings::getIsFailedRaidQuestStart(battle.getRaidId());
}

}

// Includes the files of the refusal, the recovery dialog and the road into a battle, which are
// created with the layer's own token. The details dialog and the result ask for their files when
// they open.
void RaidBattleListLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidBattleList, Resources::Font::UI);
    RaidBattleListScrollLayer::getRequiredAssets(files);
    RaidDeckLayer::getRequiredAssets(files);
    RaidCostIndicatorNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    RaidCostRecoverDialog::getRequiredAssets(files);
}

// Depends on the battles that the user data holds at the moment of the call, so the names can
// differ after each answer of the server.
void RaidBattleListLayer::getRequiredContentsAssets(AssetNames& files)
{
    RaidBattleListScrollLayer::getRequiredContentAssets(files);
    NovelLayer::getRequiredContentAssets(files, RaidDataObject::TutorialNovelIdBattleList);
}

bool RaidBattleListLayer::init(const AssetToken& granted, bool rescueFirst)
{
    if (!RaidPanelLayer::init())
        return false;
    token = granted;
    initMenu();
    // Needs the layout from initMenu. activeTab is still NO_TAB here, so the check for an already
    // open tab lets this first request through.
    setActiveTab(rescueFirst ? RESCUE : PARTICIPATING);
    followRefetches(*this, [this] {
        // Set before onBusyChanged, which reads it: an idle layer reloads at once, a busy one
        // keeps the flag for later.
        isOutdated = true;
        onBusyChanged();
    });
    return true;
}

void RaidBattleListLayer::initMenu()
{
    layout = addScreenLayout(*this, token, Resources::Layout::RaidBattleList);
    showBoostTime(layout->child(BOOST_TIME));
    touchListener->handlers.onBegan = [this](const Touch& touch) { return touchTab(touch.location); };

    const auto cost = RaidCostIndicatorNode::create(token);
    gauge = cost;
    UIUtil::fixScaleToNode(layout->child(GAUGE), cost);
    gauge->getRecoveryButton()->addTapHandler([this] { showRecoverDialog(); });
    layout->onTap(RELOAD, [this] {
        if (isBusy())
            return;
        MenuSound::play(MenuSound::DECIDE01);
        reload();
    });
    leadBack(*layout->child<Button>(CLOSE));
}

// The release comes first because reload does nothing while the layer is busy. Used after refusals
// and results, when the rows on screen may no longer be true.
std::function<void()> RaidBattleListLayer::endAndReload()
{
    return whileAlive(this, [this] {
        setBusy(false);
        reload();
    });
}

// Whatever the player is doing here comes first.
void RaidBattleListLayer::onBusyChanged()
{
    // While the layer is busy the && stops short and the flag stays set. Otherwise it is cleared
    // before the reload, so that one refetch doesn't cause a second one.
    if (!isBusy() && std::exchange(isOutdated, false))
        reload();
}

// The tabs

bool RaidBattleListLayer::touchTab(Point location)
{
    const auto touched = findTabAt(*layout, TABS, location);
    // The index that findTabAt returns doubles as the TAB value. A touch on the open tab does
    // nothing; asking anew for the same tab goes through reload.
    if (touched && TAB(*touched) != activeTab && !isBusy()) {
        MenuSound::play(MenuSound::DECIDE01);
        setActiveTab(TAB(*touched));
    }
    return true;
}

void RaidBattleListLayer::reload()
{
    if (isBusy())
        return;
    // The exchange hands over the open tab and leaves NO_TAB behind. If activeTab stayed RESCUE,
    // setActiveTab(RESCUE) would take the tab for already open and return without a request.
    setActiveTab(std::exchange(activeTab, NO_TAB), true);
}

void RaidBattleListLayer::setActiveTab(TAB tab, bool staysInPlace)
{
    // begin() stands second so that it isn't called for the tab that is already open, as that path
    // returns without reaching finish.
    if (tab == activeTab || !begin())
        return;
    activeTab = tab;
    showTabs();
    // The old rows go before the request is sent, so none of them stands under the newly marked
    // tab while the answer is awaited.
    clearList();

    // Ends the wait. If the tutorial is still to come, the layer stays busy until its story is
    // over, because startTutorial passes end() on to it.
    const auto finish = whileAlive(this, [this] {
        if (UserSettings::getFinishedRaidTutorialPage(RaidTutorialPage::BATTLE_LIST))
            setBusy(false);
        else
            startTutorial();
    });
    const auto onAnswer = [=, this](const JsonPtr&) {
        // Gathered only now, after the answer, because the content names are read from the battles
        // in the user data.
        AssetNames files;
        getRequiredAssets(files);
        getRequiredContentsAssets(files);
        AssetFileUtils::prepareAssets(files, whileAlive(this, [=, this](const AssetToken& granted) {
            const auto fill = [&] { listBattles(granted); };
            // A reload refills the list inside keepPlace, so that the player doesn't lose their
            // place; a change of tab fills it plainly.
            if (staysInPlace)
                keepPlace(*childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW), fill);
            else
                fill();
            finish();
        }));
    };
    // finish is passed on its own as well, since a failed request doesn't reach onAnswer, which
    // would otherwise run it.
    RaidRequestUtility().sendRequest(RaidQueryType::BATTLE_LIST_FIND, whileAlive(this, onAnswer), finish);
}

void RaidBattleListLayer::clearList()
{
    removeAndForget(list);
    // The bar belongs to the layout rather than to the list, so it has to be hidden separately.
    layout->child(LIST)->getChildByTag(SCROLL_BAR)->setVisible(false);
}

void RaidBattleListLayer::showTabs()
{
    markOpenTab(*layout, TABS, activeTab);
    // Both marks stay hidden until showBadges can judge them by the new data.
    layout->hideChildren({ TABS[PARTICIPATING].badge, TABS[RESCUE].badge });
}

void RaidBattleListLayer::listBattles(const AssetToken& granted)
{
    token = granted;
    // Either may be null, which counts as an empty list.
    const auto battles = RaidBattle::get();
    const auto rescues = RaidRescue::get();
    const Battles own = battles ? battles->battleList : Battles();
    const Battles calls = rescues ? rescues->rescueList : Battles();

    auto* view = childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW);
    // The time is taken once for the whole list, so that its rows start from the same moment.
    list = RaidBattleListScrollLayer::create(token, activeTab == RESCUE ? calls : own, Time::now());
    list->fillView(*view, *childOf<VerticalScrollBar>(layout->child(LIST), SCROLL_BAR), TABS[activeTab].emptyText);
    list->setOnTouchCallback([this](Node* row, Point place, const Battle& battle) {
        if (isTouchable(battle, place))
            onBattleTapped(static_cast<RaidBattleListContentNode&>(*row), battle);
    });
    list->setOnLongTouchCallback([this](Node*, Point place, const Battle& battle) {
        if (isTouchable(battle, place))
            showBattleListDialog(battle);
    });
    showBadges(own, calls);
}

// Each tab has a mark for what waits in the other. A call is news until the other tab has been seen with it.
void RaidBattleListLayer::showBadges(const Battles& own, const Battles& calls)
{
    if (activeTab == RESCUE)
        return layout->child(TABS[PARTICIPATING].badge)->setVisible(std::ranges::any_of(own, [](const Battle& battle) {
            return isRaidOver(*battle);
        }));

    // A copy, taken before the stored ids are replaced below. If a was seen and the calls are a
    // and b, b lights the mark; both are then stored, and the same two calls leave it dark at the
    // next look.
    const std::set<std::string> seen = UserSettings::getRescueRaidIdList();
    layout->child(TABS[RESCUE].badge)->setVisible(std::ranges::any_of(calls, [&](const Battle& battle) {
        return !seen.contains(battle->getRaidId());
    }));
    UserSettings::setRescueRaidIdList(&calls);
}

void RaidBattleListLayer::startTutorial()
{
    // Marked before the story plays, so that a story broken off halfway isn't started again by the
    // next reload.
    UserSettings::setFinishedRaidTutorialPage(RaidTutorialPage::BATTLE_LIST, true);
    playStory(*this, STORY_Z, RaidDataObject::TutorialNovelIdBattleList, { .onFinished = end() }, true);
}

// A battle

bool RaidBattleListLayer::isTouchable(const Battle& battle, Point location) const
{
    // The hint row is no battle, and rows can reach beyond the frame of the scroll view, so the
    // place of the touch is tested too.
    return isVisible() && !isBusy() && !battle->getIsDescription()
        && UIUtil::containLocation(childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW), location);
}

void RaidBattleListLayer::onBattleTapped(const RaidBattleListContentNode& row, const Battle& battle)
{
    // Busy from here on, and each way out below brings its own release. Dialogs that may stem from
    // stale data also reload.
    setBusy(true);
    MenuSound::play(MenuSound::DECIDE01);
    const auto showFirst = [this](const Ref<AbsDialog>& dialog) {
        dialog->setDismissedCallback(endAndReload());
        dialog->show();
    };
    if (const char* obstacle = findObstacle(row, *battle))
        return showFirst(CommonDialog::create(token, tableText(obstacle)));
    // Comes before the checks of box and cost, as neither is asked of a player who only collects.
    // An ended battle that gets this far is the player's own, since findObstacle refuses ended
    // calls.
    if (isRaidOver(*battle))
        return sendRewardRequest(battle);
    if (const auto notice = createFullBoxNotice(token)) {
        notice->setDismissedCallback(end());
        return notice->show();
    }
    if (!canPay(*battle))
        return showFirst(RaidCostRecoverDialog::create(token));
    join(*battle);
}

// The order matters: expiry first, then the end of the battle, then the limits, which need the
// boss's data. Null has two meanings, which the caller tells apart with isRaidOver: an own battle
// that has ended can be collected, one that hasn't can be joined.
const char* RaidBattleListLayer::findObstacle(const RaidBattleListContentNode& row, const RaidDataObject& battle) const
{
    using Row = RaidBattleListContentNode;
    // This also refuses an own battle whose row says RUNNING although its time is up. The reload
    // after the dialog lists it anew.
    const bool isTimeOver = secondsUntil(battle.getBattleExpiredAt()) <= 0;
    if ((row.getIsRescue() || row.getBattleState() == Row::RUNNING) && isTimeOver)
        return "raid_rescue_list_expired";
    // At exactly 0 seconds the reward can still be claimed, whereas the battle itself counts as
    // ended at 0.
    if (row.getBattleState() != Row::RUNNING && secondsUntil(battle.getRewardExpiredAt()) < 0)
        return "raid_battle_list_not_gain_reward";
    // Calls that ran out of time have returned above, so a call refused here has a boss without
    // HP.
    if (isRaidOver(battle))
        return row.getIsRescue() ? "api_raid_enemy_is_already_dead" : nullptr;
    // Its raid has left the tables.
    const auto boss = battle.getRaidEnemyMaster();
    if (!boss)
        return "raid_rescue_list_expired";

    const auto own = RaidBattle::get();
    const auto event = battle.getRaidEventMaster();
    // A limit below 1 means that there is none. With 3 rides allowed, a resume count of 2 leaves
    // one and a count of 3 leaves none, unless a ride is owed.
    const int members = boss->getBattleMemberLimit();
    const int rides = boss->getBattleCountLimit();
    // The schedule, the number of concurrent battles and the member limit are tested for calls
    // only, as the player already takes part in their own battles.
    if (row.getIsRescue() && event && !Schedule::canPlay(event->getScheduleId()))
        return "api_unscheduled_error";
    if (row.getIsRescue() && own && std::ssize(own->battleList) >= RaidBattle::MAX_CONCURRENT_BATTLE_COUNT)
        return "raid_event_modal_max_concurrent_battle";
    if (row.getIsRescue() && members >= 1 && battle.getJoinedMembersCount() >= members)
        return "api_raid_battle_member_limit_is_over";
    const bool hasNoRideLeft = rides >= 1 && battle.getResumeCount() >= rides && !isOwedRide(battle);
    return hasNoRideLeft ? "api_raid_battle_resume_count_limit_is_over" : nullptr;
}

bool RaidBattleListLayer::canPay(const RaidDataObject& battle) const
{
    // Relies on findObstacle having refused a battle without a boss; called without that check,
    // this would dereference null. Holding exactly the price is enough.
    const int cost = battle.getRaidEnemyMaster()->getRaidRescueCost();
    const auto held = RaidCost::get();
    return isOwedRide(battle)
        || (held && held->getCost() >= RaidCampaignMaster::getPrice(battle.getRaidEventMasterId(), cost));
}

void RaidBattleListLayer::join(const RaidDataObject& battle)
{
    const auto road = RaidDeckLayer::create(token,
        {
            .id = battle.getRaidId(),
            .type = RaidQuestType::JOIN,
            .event = battle.getRaidEventMaster(),
            .spot = battle.getRaidSpotMaster(),
            .enemy = battle.getRaidEnemyMaster(),
            .attributes = battle.getRaidAttributeList(),
            .battleExpiredAt = battle.getBattleExpiredAt(),
            .isHost = battle.getHostUserId() == UserData::getInstance()->getID(),
        });
    // The road keeps this callback, so it is captured as a plain pointer; a Ref would make it hold
    // itself alive. The release precedes reload, which returns while busy.
    road->setOnDismissedCallback([this, road = road.get()] {
        setBusy(false);
        if (road->getIsExpiredBattleAt())
            reload();
    });
    addChild(road);
    // Last, because the road may come back within this very call, and the callback has to be in
    // place by then.
    road->showSupporter();
}

void RaidBattleListLayer::sendRewardRequest(const Battle& battle)
{
    RaidRequestUtility request;
    request.setParamRaidId(battle->getRaidId());
    // The battle is over, so an owed ride has no more use. The mark goes before the answer is
    // known, whether or not the request succeeds.
    UserSettings::resetIsFailedRaidQuestStart(battle->getRaidId());
    const auto onEarned = [this, battle](const JsonPtr& answer) {
        // HP below 1 tells a beaten boss from a battle that ran out of time.
        const auto result = RaidResult::of(answer.get(), battle->getHp() < 1, battle->getRaidEnemyMaster());
        openScreen(Asker(this, end()), filesOf<RaidResultScene>(result), [this, result](const AssetToken& granted) {
            // Set only when the scene is really made. onEnterTransitionDidFinish takes it as the
            // sign to release the layer and reload.
            isShowingResult = true;
            return RaidResultScene::create(granted, result, true);
        });
    };
    request.sendRequest(RaidQueryType::REWARD_EARN, whileAlive(this, onEarned), end());
}

void RaidBattleListLayer::onEnterTransitionDidFinish()
{
    RaidPanelLayer::onEnterTransitionDidFinish();
    // On the first entry the flag is false, and the load begun by init goes on undisturbed.
    if (std::exchange(isShowingResult, false))
        endAndReload()();
}

void RaidBattleListLayer::showBattleListDialog(const Battle& battle)
{
    setBusy(true);
    MenuSound::play(MenuSound::DECIDE01);
    auto* view = childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW);
    view->setEnableScroll(false);
    // Serves both outcomes: the dismissal of the dialog, and the case that none can be opened.
    // Without it the list would stay busy and couldn't be scrolled.
    const auto onClosed = whileAlive(this, [this, view] {
        view->setEnableScroll(true);
        setBusy(false);
    });
    const AssetNames files = filesOf<RaidEventDialog>(battle->getRaidEventMasterId());
    openScreen({ this, onClosed }, files, [=](const AssetToken& granted) {
        const auto details = RaidBattleListDialog::create(granted, battle);
        if (details)
            details->setOnDismissedCallback(onClosed);
        return details;
    });
}

void RaidBattleListLayer::showRecoverDialog()
{
    if (isBusy())
        return;
    gauge->setDismissedCallback(end());
    // The gauge's answer becomes the busy state, so the layer isn't locked if no dialog opens. The
    // callback that unlocks it is set beforehand.
    setBusy(gauge->showRecoverDialog());
}

}
