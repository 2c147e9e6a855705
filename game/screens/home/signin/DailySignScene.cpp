/*
 * Runs the sign-in calendar screen. open asks the server, stores the answer in the shared
 * DailySignBonusMgr and shows the scene only if that state is valid; the scene then draws itself
 * from the manager and keeps no calendar of its own. Stamps and hints are chained through
 * stayBusy, which counts what is playing and starts the next step when the time is up. Presses
 * that would leave the screen or open a dialog check getAnimationState first.
 */
#include "game/screens/home/signin/DailySignScene.h"

#include "engine/actions/Actions.h"
#include "game/app/openScreen.h"
#include "game/base/StringResource.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/home/signin/DailySignUnitBoxLayer.h"
#include "game/screens/home/signin/MonthRewardNode.h"
#include "game/screens/home/signin/rewardLook.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

enum Tag { GET_PRIZE = 2, ACCUMULATE = 4, QUESTION = 12, CALENDAR = 19, RECHARGE = 31, NO_PRIZE_YET = 33, PRIZE_TAKEN };
// The three looks of one button. showPrizeButton leaves exactly one of them visible.
constexpr int PRIZE_BUTTONS[] = { GET_PRIZE, NO_PRIZE_YET, PRIZE_TAKEN };
constexpr int SCROLL_VIEW = 1;
enum Level { BACKGROUND_Z = 1, LAYOUT_Z, HEADER_Z = 4, HINT_Z = 10 };

// One set of layout tags for each month reward, in the order of the manager's additional list.
constexpr MonthRewardNode::Tags MONTH_REWARD_TAGS[DailySignBonusMgr::MONTH_REWARD_COUNT] = {
    { .picture = 5, .amount = 6, .frame = 10, .takenMark = 29 },
    { .picture = 7, .amount = 8, .frame = 9, .takenMark = 32 },
};

constexpr float HINT_STAY_SECONDS = 1.6f;
constexpr float PAUSE_AFTER_DAY_STAMP = 0.6f;
constexpr float PAUSE_BETWEEN_STAMPS = 0.45f;
constexpr float PAUSE_BEFORE_MONTH_HINT = 0.35f;

DailySignBonusMgr& calendar()
{
    return *DailySignBonusMgr::getInstance();
}

std::string describeGain(const DailySignBonusMaster& reward)
{
    return tableText("dialog_daily_sign_message_get", reward.getdisplayName(), reward.getWholeCount());
}

}

void DailySignScene::open(Callback onBadgeChanged)
{
    // Remembers which scene asked, without keeping it alive. If another one is running when the
    // answer comes, the calendar and the badge are still updated, but no screen or dialog appears
    // over it.
    auto takeAnswer = [onBadgeChanged, caller = weak(runningScene())](GameServerRequest& answered) {
        calendar().init(json::dump(answered.getResponse()));
        callIfSet(onBadgeChanged);
        if (caller.lock() != runningScene())
            return;
        if (!calendar().isValid())
            return CommonDialog::create(nullptr, tableText("dialog_daily_sign_message_closed"))->show();
        openScreen(filesOf<DailySignScene>(), [onBadgeChanged](const AssetToken& token) {
            auto scene = DailySignScene::create(token);
            scene->setOnBadgeChanged(onBadgeChanged);
            return scene;
        });
    };
    LoadingLayer::send(std::make_shared<GameServerRequest>("sign_in/list"), takeAnswer);
}

void DailySignScene::getRequiredAssets(AssetNames& files)
{
    DailySignUnitBoxLayer::getRequiredAssets(files);
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    files.insert({ Resources::getPath(Resources::Layout::Dailysign), Resources::getPath(Resources::Background::Bg0051),
        Resources::getPath(Resources::Image::HeaderLabel1000), Resources::getPath(Resources::Sound::Success01) });
}

void DailySignScene::getRequiredContentAssets(AssetNames& files)
{
    DailySignUnitBoxLayer::getRequiredContentAssets(files);
}

bool DailySignScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;

    addBackdrop(*this, token, Resources::Background::Bg0051, BACKGROUND_Z);
    addHeader();

    // Has to come before the steps below: the calendar's frame, the month rewards and the texts
    // are all in this layout, and the timers of stayBusy run on it.
    layout = addScreenLayout(*this, token, Resources::Layout::Dailysign, LAYOUT_Z);
    layout->onTap(QUESTION, [this] { onQuestionBtnPressed(); });
    for (const int button : PRIZE_BUTTONS)
        layout->onTap(button, [this] { onGetPrizeBtnPressed(); });
    layout->onTap(RECHARGE, [this] { onRechargeBtnPressed(); });
    addCalendar();
    addMonthRewards();
    updateSignedDaysAndTotalDay();

    contents = { layout };
    fadeContents = { dailySignBoxLayer };
    setUpAnimation();
    followRefetches(*this, [this] { fetchAgain(); });
    return true;
}

void DailySignScene::addHeader()
{
    auto header = HeaderNode::create(token);
    header->setTitleImage(Resources::Image::HeaderLabel1000);
    header->setCurrencyMode(HeaderNode::NO_HOME);
    // The press is ignored while something plays, but the callback returns true in either case.
    // The home button below does the same.
    header->setOnBackButtonClicked([this] {
        if (!getAnimationState())
            Director::getInstance().popScene();
        return true;
    });
    header->setOnHomeButtonClicked([this] {
        if (!getAnimationState())
            Director::getInstance().popToRootScene();
        return true;
    });
    addChild(header, HEADER_Z);
}

void DailySignScene::addCalendar()
{
    Node* frame = layout->child(CALENDAR);
    auto grid = DailySignUnitBoxLayer::create(token, childOf<FastScrollView>(frame, SCROLL_VIEW));
    dailySignBoxLayer = grid;
    dailySignBoxLayer->setOnShortPressed([this](int index) { onGridPressed(index); });
    // The grid takes no touches until the enter animation is over, when the callback below turns
    // them on.
    dailySignBoxLayer->setTouchEnabledForWhile(false);

    enterAnimationCallback = [this] {
        dailySignBoxLayer->setTouchEnabledForWhile(true);
        // A day that is already signed needs no pointing out. Otherwise the grid glides to today's
        // cell, and the scene counts as busy for as long as that takes.
        if (calendar().isTodaySigned())
            return;
        dailySignBoxLayer->highlightTodaySignNode();
        stayBusy(DailySignUnitBoxLayer::SCROLL_SECONDS);
    };
}

void DailySignScene::addMonthRewards()
{
    const auto& rewards = calendar().getAdditionalBonusList();
    // Goes by the places in the layout, not by the rewards. A month with fewer rewards still gets
    // both nodes, the missing one made from null, and playGetMonthBonusAction relies on there
    // being a first and a last.
    for (size_t index = 0; index < std::size(MONTH_REWARD_TAGS); ++index) {
        auto reward = index < rewards.size() ? rewards[index] : nullptr;
        auto node = make<MonthRewardNode>(layout, MONTH_REWARD_TAGS[index], token, reward.get());
        node->setOnLongPressed([this, reward] { dailySignBoxLayer->showDetailUI(*reward); });
        layout->addChild(node);
        monthRewards.push_back(node);
    }
    showMonthRewardsTaken();
}

void DailySignScene::showMonthRewardsTaken()
{
    if (!calendar().hasGetMonthReward())
        return;
    for (MonthRewardNode* reward : monthRewards)
        reward->showTaken();
}

void DailySignScene::updateSignedDaysAndTotalDay()
{
    // Signed days against the month's goal, such as "12 / 20".
    layout->write(ACCUMULATE, fmt::format("{} / {}", calendar().getSignedDaysCount(), calendar().getmonthBonusDays()));
    showPrizeButton();
}

// It answers a tap in every state, but looks like a prize only when there is one to take.
void DailySignScene::showPrizeButton()
{
    // The taken state is asked first, since the signed days still suffice after the prize has been
    // collected. With a goal of 20, 19 days show NO_PRIZE_YET, 20 show GET_PRIZE, and after
    // collecting it is PRIZE_TAKEN.
    const int shown = calendar().hasGetMonthReward() ? PRIZE_TAKEN
        : calendar().hasEnoughSignedDays()           ? GET_PRIZE
                                                     : NO_PRIZE_YET;
    for (const int button : PRIZE_BUTTONS)
        layout->child(button)->setVisible(button == shown);
}

// The scene keeps the time itself: a finger may stop a glide, and a cell may be given to another day.
void DailySignScene::stayBusy(float seconds, Callback then)
{
    // A counter and not a flag, because stretches may overlap and the first to end mustn't release
    // the others. It is lowered before the follow-up runs, and a follow-up that calls stayBusy
    // raises it again within the same call, so a chain leaves no frame in which a press could slip
    // through.
    ++playingCount;
    layout->runAction(after(seconds, [this, then] {
        --playingCount;
        callIfSet(then);
    }));
}

void DailySignScene::showHints(const std::string& text, bool isGoodNews, Callback onHidden)
{
    if (isGoodNews)
        playEffect(token, Resources::Sound::Success01);
    else
        MenuSound::play(MenuSound::CANCEL);

    auto hint = LineMessageNode::create(nullptr);
    hint->setPosition({ visibleSize().width / 2, visibleSize().height / 2 });
    addChild(hint, HINT_Z);
    // The hint is held by the scene as its child and removes itself at the end of its animation,
    // so a raw pointer is enough here.
    hint->playShowAndHideAnimation(text, UIUtil::KEEP_LINE_FADE_DURATION, HINT_STAY_SECONDS,
        UIUtil::KEEP_LINE_FADE_DURATION, [shown = hint.get()] { shown->removeFromParent(); });
    // Fade in, stay and fade out together, so onHidden runs when the line has gone.
    stayBusy(HINT_STAY_SECONDS + 2 * UIUtil::KEEP_LINE_FADE_DURATION, std::move(onHidden));
}

// The day's cell stamps itself meanwhile.
void DailySignScene::announceDayReward(int index)
{
    // The count and the button change at once, while the hint waits until the stamp has landed and
    // a short pause has passed. An index outside the month gives no reward and so no hint.
    updateSignedDaysAndTotalDay();
    if (const auto reward = calendar().getDayReward(index))
        stayBusy(STAMP_SECONDS + PAUSE_AFTER_DAY_STAMP, [this, reward] { showHints(describeGain(*reward), true); });
}

void DailySignScene::playGetMonthBonusAction()
{
    // The manager has to know already that the rewards are taken, or the button would go on
    // looking like a prize.
    showPrizeButton();
    auto finish = [this] {
        playEffect(token, Resources::Sound::Success03);
        announceMonthRewards(0);
    };
    // The second stamp starts only after the first has landed. Its own delay is part of the second
    // wait, so finish comes after two stamp times and one pause of 0.45 seconds.
    monthRewards.front()->playTaken();
    stayBusy(STAMP_SECONDS, [this, finish] {
        monthRewards.back()->playTaken(PAUSE_BETWEEN_STAMPS);
        stayBusy(PAUSE_BETWEEN_STAMPS + STAMP_SECONDS, finish);
    });
}

void DailySignScene::announceMonthRewards(size_t first)
{
    const auto& rewards = calendar().getAdditionalBonusList();
    // Ends the chain: with two rewards it is called with 0, 1 and 2, and the last call does
    // nothing.
    if (first >= rewards.size())
        return;
    // The text is made now and kept as a copy, so it doesn't depend on the list after the pause.
    // The next reward starts only when this hint has gone, which keeps the lines from covering
    // each other.
    stayBusy(PAUSE_BEFORE_MONTH_HINT, [this, first, gain = describeGain(*rewards[first])] {
        showHints(gain, true, [this, first] { announceMonthRewards(first + 1); });
    });
}

void DailySignScene::onRechargeBtnPressed()
{
    // The sound answers the press even while an animation keeps the shop from opening.
    MenuSound::play(MenuSound::DECIDE01);
    if (!getAnimationState())
        ShopTierDialog::open();
}

void DailySignScene::onQuestionBtnPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    // The rules name this month's goal, so the text is made anew at each press.
    if (!getAnimationState())
        CommonDialog::create(nullptr, tableText("dialog_daily_sign_rules", calendar().getmonthBonusDays()))->show();
}

}
