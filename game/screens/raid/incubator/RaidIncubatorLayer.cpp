/*
 * Runs the incubator screen: the player pays for steps, watches the progress rise and takes the
 * unit out once it is full. A press on either main button passes some checks and sends a request;
 * the answer starts a voice and a show, and the screen is freed when that is over. Freeing it
 * calls onBusyChanged(), which reads price and progress again and sets the buttons. shownProgress
 * stands between user data and the screen, so that a full incubator still looks full until the
 * player has been told of the unit.
 */
#include "game/screens/raid/incubator/RaidIncubatorLayer.h"

#include "game/Openers.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/LazyJSON.h"
#include "game/master/owned/Unit2.h"
#include "game/master/raids/RaidCampaignMaster.h"
#include "game/master/raids/RaidEventMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaster.h"
#include "game/master/raids/goods/RaidIncubatorMaterialMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/voices/UnitVoiceEngine.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/screens/raid/goods/raidPoints.h"
#include "game/screens/raid/goods/tellOfGoods.h"
#include "game/screens/raid/incubator/IncubatorShow.h"
#include "game/screens/raid/shared/playOnce.h"
#include "game/screens/story/NovelLayer.h"
#include "game/screens/units/UnitBoxExceedsMaxDialog.h"
#include "game/screens/units/UnitStatusScene.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followRefetches.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/removeAndForget.h"
#include "game/ui/thumbnails/listenForPresses.h"
#include "game/ui/units/EvolveHintDialog.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/clock/Schedule.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/raids/RaidDataObject.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    HOME = 1,
    CLOSE = 2,
    TITLE = 4,
    UNIT_NAME = 7,
    POINTS = 11,
    PROCEED_OPEN = 23,
    PROCEED = 25,
    NEXT_PROGRESS = 26,
    PROGRESS_TEXT = 30,
    EARN_OPEN = 31,
    EARN = 33,
    UNIT_FRAME = 34,
    PROGRESS = 35,
    LAP_CAMPAIGN = 38,
    EARN_BARRED = 40,
    CAMPAIGN = 42,
    PROCEED_BARRED = 44,
};
constexpr RequiredUnits::Slots UNITS{ { 14, 16, 18, 20 }, { 15, 17, 19, 21 } };

enum Z { LAYOUT_Z = 1, UNIT_Z, STORY_Z = 8 };

// Built from master data alone, to give the name, picture, voice and status page of a unit that
// the player needn't own.
std::shared_ptr<Unit2> makeRewardUnit(const RaidIncubatorMaster& incubator)
{
    const auto reward = incubator.getRewardUnit();
    return std::make_shared<Unit2>(reward->getUnitMasterId(), reward->getLevel(), reward->getSkillLevel(), 0);
}

}

void RaidIncubatorLayer::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidIncubator);
    IncubatorShow::getRequiredAssets(files);
    addTellingAssets(files);
    UnitNode::getRequiredAssets(files);
    EvolveHintDialog::getRequiredAssets(files);
    UnitStatusScene::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
}

void RaidIncubatorLayer::getRequiredContentsAssets(AssetNames& files, const Event& event)
{
    NovelLayer::getRequiredContentAssets(files, RaidDataObject::TutorialNovelIdIncubator);
    const auto incubator = RaidIncubatorMaster::get(event->getIncubatorMasterId());
    if (!incubator)
        return;
    RequiredUnits(incubator->getRequiredUnitList()).getRequiredContentAssets(files);
    // Covers each lap, as the player can go on to later ones while the screen stays open.
    for (const auto& price : RaidIncubatorMaterialMaster::getAllByIncubatorId(incubator->getId())) {
        RequiredUnits(price->getRequiredUnitList()).getRequiredContentAssets(files);
        files.insert(price->getCampaignImagePath());
    }
    if (const auto reward = makeRewardUnit(*incubator); reward->getUnitMaster()) {
        UnitStatusScene::getRequiredContentAssets(files, reward);
        UnitVoiceEngine::getRequiredContentAssets(files, reward);
    }
}

bool RaidIncubatorLayer::init(const AssetToken& granted, const Event& shown)
{
    incubator = RaidIncubatorMaster::get(shown->getIncubatorMasterId());
    // The other methods use the incubator and the reward's master without a check, so the screen
    // isn't made if either is missing.
    if (!RaidPanelLayer::init() || !incubator || !UnitMaster::get(incubator->getRewardUnit()->getUnitMasterId()))
        return false;
    token = granted;
    event = shown;
    rewardUnit = makeRewardUnit(*incubator);
    isMaterialMode = IncubatorLap::haveOwnPrices();

    layout = addScreenLayout(*this, token, Resources::Layout::RaidIncubator, LAYOUT_Z);
    layout->write(TITLE, incubator->getTitle());
    layout->write(UNIT_NAME, rewardUnit->getUnitMaster()->getName());
    addButtons();
    addUnit();
    // Writes to the layout and to the unit's show, so both must exist by now.
    readProgress();
    followRefetches(*this, [this] { readProgress(); });
    setBusy(true); // until it has entered
    update(0);
    scheduleUpdate();
    return true;
}

void RaidIncubatorLayer::readProgress()
{
    lapNumber = getIncubatorEarnCount(incubator->getId()) + 1;
    // updateContents() keeps the higher of the old and the new value. Without this, a drop from 80
    // to 0 would leave the bar at 80.
    shownProgress = 0;
    updateContents();
    layout->child<ProgressBarNode>(PROGRESS)->setValue(100 * getShare());
    unitShow->setProgress(getShare());
    updateNextProgressBar();
}

void RaidIncubatorLayer::addButtons()
{
    leadHome(*layout->child<Button>(HOME));
    leadBack(*layout->child<Button>(CLOSE));
    layout->onTap(PROCEED, unlessBusy([this] { sendProceedRequest(); }));
    layout->onTap(EARN, unlessBusy([this] { sendEarnRequest(); }));
}

// The layout's frame marks the place and takes the presses, while the picture is drawn by a node
// of its own above the layout.
void RaidIncubatorLayer::addUnit()
{
    Node* frame = layout->child(UNIT_FRAME);
    const std::string picture = rewardUnit->getUnitMaster()->getImagePath();
    unitShow = add(IncubatorShow::create(token, picture, frame->getWorldBoundingBox()), UNIT_Z);
    const auto showUnit = [this] { UnitStatusScene::showUnitStatus(rewardUnit, false, false); };
    listenForPresses(*frame, { .isListening = [this] { return !isBusy(); }, .onTapped = unlessBusy(showUnit) });
}

// Also when the player comes back from the unit's page.
void RaidIncubatorLayer::onEnterTransitionDidFinish()
{
    RaidPanelLayer::onEnterTransitionDidFinish();
    // end() lifts the busy state that init() has set, or that the press leading to the unit's page
    // has left.
    playOnce(*this, STORY_Z, RaidDataObject::TutorialNovelIdIncubator, INCUBATOR_STORIES, end());
}

void RaidIncubatorLayer::update(float seconds)
{
    RaidPanelLayer::update(seconds);
    if (std::exchange(shownAt, Time::now()) == shownAt)
        return;
    const auto campaign = RaidCampaignMaster::getEnableCampaign(event->getID(), RaidCampaignMaster::INCUBATOR);
    layout->child(CAMPAIGN)->setVisible(campaign != nullptr);
    layout->write(CAMPAIGN, campaign ? campaign->getDescription() : "");
}

// What the player sees

// A dialog that opens leaves the buttons as they look.
void RaidIncubatorLayer::onBusyChanged()
{
    if (!isBusy())
        updateContents();
}

// Goes by the shown value, as user data may be back at 0 while the player is still being told of
// the unit.
bool RaidIncubatorLayer::isFull() const
{
    return shownProgress >= incubator->getMaxIncubatorPoint();
}

// From 0 to 1: 120 points of 100 give 1. A maximum of 0 is taken as 1, to avoid dividing by zero.
float RaidIncubatorLayer::getShare() const
{
    return std::min(1.f, static_cast<float>(shownProgress) / std::max(incubator->getMaxIncubatorPoint(), 1));
}

void RaidIncubatorLayer::updateContents()
{
    lap = IncubatorLap::of(*incubator, lapNumber, isMaterialMode);
    const int progress = getIncubatorProgress(incubator->getId());
    // Falls only where readProgress() and showEarned() set it to 0. If 100 is shown and user data
    // says 0 after the unit is taken out, it stays at 100.
    shownProgress = std::max(shownProgress, progress);
    layout->write(POINTS, describeRaidPoints(lap.points));
    layout->write(PROGRESS_TEXT, tableText("common_number4", progress, incubator->getMaxIncubatorPoint()));
    lap.units.show(token, *layout, UNITS, [this](const std::shared_ptr<Unit2>& unit) { showHint(unit); });
    updateButtons();
    updateInitialBonusLabel();
}

void RaidIncubatorLayer::updateButtons()
{
    // The lap must be up to date here, which updateContents() sees to before it calls this.
    const bool canProceed = !isBusy() && !isFull() && lap.isPayable();
    layout->child<Button>(PROCEED)->setEnabled(canProceed);
    layout->child(PROCEED_OPEN)->setVisible(canProceed);
    layout->child(PROCEED_BARRED)->setVisible(!canProceed);
    // The step that fills the incubator makes isFull() true before its show is over, so the flag
    // holds the button back until then.
    const bool isReady = isFull() && !isShowingStep;
    layout->child<Button>(EARN)->setEnabled(!isBusy());
    layout->child(EARN)->setVisible(isReady);
    layout->child(EARN_OPEN)->setVisible(isReady && !isBusy());
    layout->child(EARN_BARRED)->setVisible(isReady && isBusy());
}

void RaidIncubatorLayer::updateInitialBonusLabel()
{
    // While the image stays the same, the sprite isn't built anew and its blinking goes on
    // undisturbed.
    if (std::exchange(shownCampaignImage, lap.campaignImage) == lap.campaignImage)
        return;
    removeAndForget(campaignSprite);
    if (lap.campaignImage.empty())
        return;
    campaignSprite = AssetFileUtils::getSprite(token, lap.campaignImage);
    campaignSprite->setPosition(layout->child(LAP_CAMPAIGN)->getPosition());
    layout->addChild(campaignSprite, layout->child(LAP_CAMPAIGN)->getLocalZOrder());
    UIUtil::runBlinkCustom(campaignSprite, 0.5f, 0.5f, 1.6f);
}

// Marks where the next step leads: with 20 points a step and a maximum of 100, 30 points give 50,
// and 90 give 100 rather than 110. It reads user data, so showProceeded() waits for the end of the
// show before calling it.
void RaidIncubatorLayer::updateNextProgressBar()
{
    auto* bar = layout->child<ProgressBarNode>(NEXT_PROGRESS);
    const int next = getIncubatorProgress(incubator->getId()) + incubator->getIncreaseIncubatorPoint();
    bar->setValue(std::min(100.f, 100.f * next / std::max(incubator->getMaxIncubatorPoint(), 1)));
    UIUtil::stopBlink(bar);
    UIUtil::runBlink(bar);
}

void RaidIncubatorLayer::showHint(const std::shared_ptr<Unit2>& unit)
{
    // This callback isn't wrapped in unlessBusy(), so the screen is claimed here, and end() gives
    // it back when the hint closes.
    if (!begin())
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto hint = EvolveHintDialog::create(token);
    hint->setUnit(unit);
    hint->setDismissedCallback(end());
    hint->show();
}

// A step

bool RaidIncubatorLayer::validateSchedule(const char* refusalKey)
{
    // The prices on screen belong to the other mode, so no request may go out. The notice leads to
    // the title, and the screen isn't freed.
    if (IncubatorLap::haveOwnPrices() != isMaterialMode) {
        CommonDialog::createNotice(nullptr, tableText("api_under_maintenance_error"), [] {
            openers::returnToTitle();
        })->show();
        return false;
    }
    if (Schedule::canPlay(event->getScheduleId()))
        return true;
    MenuSound::play(MenuSound::DECIDE01);
    const auto notice = CommonDialog::create(token, tableText(refusalKey));
    // No request follows, so closing the notice has to free the screen.
    notice->setDismissedCallback(end());
    notice->show();
    return false;
}

void RaidIncubatorLayer::sendProceedRequest()
{
    if (!validateSchedule("raid_incubator_schedule_error_proceed"))
        return;
    MenuSound::play(MenuSound::DECIDE02);
    RaidRequestUtility request;
    request.setParamRaidIncubatorMasterId(incubator->getId());
    // Looked up at the moment of sending, since a campaign may have begun or ended while the
    // screen was open.
    if (const auto campaign = RaidCampaignMaster::getEnableCampaign(event->getID(), RaidCampaignMaster::INCUBATOR)) {
        request.setParamRaidCampaignMasterId(campaign->getId());
        request.setParamRaidEventMasterId(event->getID());
    }
    const auto onAnswer = [this](const JsonPtr& answer) {
        showProceeded(LazyJSON::getStringByPath(answer.get(), "success_type"));
    };
    // A failure frees the screen through end(); after a success, the end of the show does it.
    request.sendRequest(RaidQueryType::INCUBATOR_PROCEED, whileAlive(this, onAnswer), end());
}

void RaidIncubatorLayer::showProceeded(const std::string& successType)
{
    rewardUnit->sayIncubatorVoice(token, incubator->getId(), true);
    // Must come before updateContents(), or a step that fills the incubator would bring up the
    // button for taking the unit out at once.
    isShowingStep = true;
    updateContents();
    // Takes as long as the ticks in IncubatorShow::play(), so that sound and bar go together.
    layout->child<ProgressBarNode>(PROGRESS)->setValue(100 * getShare(), IncubatorShow::FILLING_SECONDS);
    unitShow->play(readIncubatorSuccess(successType), getShare(), [this] {
        // Cleared first, as setBusy(false) leads to updateButtons(), which reads it.
        isShowingStep = false;
        setBusy(false);
        updateNextProgressBar();
    });
}

// The unit

bool RaidIncubatorLayer::validateUnitBoxLimit()
{
    const UserData* player = UserData::getInstance();
    // With a limit of 100, 99 units held and 2 to come, only 1 place is free and the notice opens.
    if (player->getLimitOfHoldingUnits() - player->getUnitBoxSize() >= incubator->getRewardUnit()->getCount())
        return true;
    MenuSound::play(MenuSound::DECIDE01);
    const auto notice = UnitBoxExceedsMaxDialog::create(token);
    notice->setDismissedCallback(end());
    notice->show();
    return false;
}

void RaidIncubatorLayer::sendEarnRequest()
{
    // The second check runs only if the first has passed, so at most one notice opens.
    if (!validateSchedule("raid_incubator_schedule_error_earn") || !validateUnitBoxLimit())
        return;
    // Becoming busy doesn't redraw the buttons, so the barred look is set here.
    updateButtons();
    MenuSound::play(MenuSound::DECIDE02);
    RaidRequestUtility request;
    request.setParamRaidIncubatorMasterId(incubator->getId());
    request.sendRequest(
        RaidQueryType::INCUBATOR_EARN, whileAlive(this, [this](const JsonPtr&) { showEarned(); }), end());
}

void RaidIncubatorLayer::showEarned()
{
    rewardUnit->sayIncubatorVoice(token, incubator->getId(), false);
    tellOfGoods(token, *this, rewardUnit->getUnitMaster()->getName(), incubator->getRewardUnit()->getCount(), [this] {
        shownProgress = 0;
        layout->child<ProgressBarNode>(PROGRESS)->setValue(0);
        unitShow->setProgress(0);
        updateNextProgressBar();
        updateLapCount();
        // Comes last, since it draws the new lap from the progress set to 0 above and the number
        // that updateLapCount() has just raised.
        setBusy(false);
    });
}

// The next lap begins at once; the server has the last word on its number.
void RaidIncubatorLayer::updateLapCount()
{
    // Raised without waiting for the answer, so that the next price shows at once. If the request
    // fails, this number stays.
    ++lapNumber;
    const auto onAnswer = [this](const JsonPtr&) {
        lapNumber = getIncubatorEarnCount(incubator->getId()) + 1;
        updateContents();
    };
    RaidRequestUtility().sendRequest(RaidQueryType::BADGE, whileAlive(this, onAnswer), {});
}

}
