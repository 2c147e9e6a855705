/*
 * Runs what follows a lost ride: an optional defeat text, then the step that suits the run, which
 * is a retry, a call for help in a raid, giving up, or the question whether to continue. Control
 * passes through callbacks: a text or dialog starts the next step when it ends, and the last one
 * calls a function of `LoseScreen`. `rescueDialog` is set only while the raid question is open,
 * and `lock` makes the continue dialog deaf while another dialog lies over it.
 */
#include "game/screens/results/LoseDialogLayer.h"

#include "engine/actions/Actions.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/battle/hud/BikeRetireDialog.h"
#include "game/battle/rules/BikeQuest.h"
#include "game/battle/rules/BikeState.h"
#include "game/battle/rules/isRaidTimeOver.h"
#include "game/platform/sound/voices/BattleVoiceEngine.h"
#include "game/screens/raid/RaidRescueDialog.h"
#include "game/screens/results/lose/ContinueDialog.h"
#include "game/screens/results/lose/LoseTimeUpLayer.h"
#include "game/screens/results/lose/MultiContinueDialog.h"
#include "game/screens/shop/ShopTierDialog.h"
#include "game/screens/shop/showGemShortage.h"
#include "game/ui/animation/movies.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/userdata/UserData.h"

namespace korvan {

using engine::actions::after;

namespace {

constexpr float PAUSE_AFTER_A_TEXT = 0.5f;

BikeState& battle()
{
    return *BikeState::getInstance();
}

// Others may beat the raid's boss, or its time may end, while its fallen host still thinks about it.
bool mayCallForHelp()
{
    // A time that is over counts only in the raid's last battle; in an earlier one the host may
    // still call while the enemy lives.
    const bool isRaidOver = battle().getIsRaidLastBattle() && isRaidTimeOver(battle());
    return battle().getIsRaidHost() && battle().enemyIsAlive() && !isRaidOver;
}

}

void LoseDialogLayer::getRequiredAssets(AssetNames& names)
{
    ContinueDialog::getRequiredAssets(names);
    MultiContinueDialog::getRequiredAssets(names);
    ShopTierDialog::getRequiredAssets(names);
    BikeRetireDialog::getRequiredAssets(names);
    using enum Resources::QAV;
    addAssets(names, RaidLose, TypographyLose, TypographyGameOver, Resources::Sound::MonitorOff);
}

engine::Ref<LoseDialogLayer> LoseDialogLayer::create(const AssetToken& token, const LoseScreen& screen)
{
    if (screen.isTimeUp)
        return engine::create<LoseTimeUpLayer>(token, screen);
    return engine::create<LoseDialogLayer>(token, screen);
}

LoseDialogLayer::LoseDialogLayer() = default;
LoseDialogLayer::~LoseDialogLayer() = default;

bool LoseDialogLayer::init(const AssetToken& assetToken, const LoseScreen& described)
{
    token = assetToken;
    screen = described;
    scheduleUpdate();
    return true;
}

void LoseDialogLayer::onEnter()
{
    Layer::onEnter();
    // A layer can enter the scene more than once; the flag keeps the defeat and its dialogs from
    // starting again.
    if (!std::exchange(hasBegun, true))
        begin();
}

// In a room the battle waits for the animation, which may be cut short.
void LoseDialogLayer::onExit()
{
    battle().setIsPlayingLoseAnimation(false);
    Layer::onExit();
}

void LoseDialogLayer::update(float seconds)
{
    text.step(seconds);
    // `giveUpRaid` clears `rescueDialog`, so this gives up once and not on every later frame.
    if (rescueDialog && !mayCallForHelp())
        giveUpRaid();
}

void LoseDialogLayer::begin()
{
    if (!screen.playsAnimation)
        return showContinueDialog();
    playText(battle().isRaidQuest() ? Resources::QAV::RaidLose : Resources::QAV::TypographyLose,
        [this] { showContinueDialog(); });
}

void LoseDialogLayer::playText(Resources::QAV file, Callback onEnd)
{
    battle().setIsPlayingLoseAnimation(true);
    // The battle's flag falls when the movie ends, half a second before `onEnd` runs, so the pause
    // isn't part of the animation.
    text.play(*this, createEffect(token, file), engine::visibleSize().center(), 1, [this, onEnd] {
        battle().setIsPlayingLoseAnimation(false);
        runAction(after(PAUSE_AFTER_A_TEXT, onEnd));
    });
}

void LoseDialogLayer::showGameOverAnimation()
{
    BattleVoiceEngine::getInstance()->play(token, BattleVoiceEngine::GAME_OVER);
    playText(Resources::QAV::TypographyGameOver, [this] { screen.onGiveUp(); });
}

void LoseDialogLayer::showContinueDialog()
{
    // The order matters: training leaves before any question, and a raid whose time isn't up
    // leaves before `canContinue` is looked at. A raid that has run out of time goes on like an
    // ordinary run.
    if (screen.isTraining)
        return screen.onRetryTraining();
    if (battle().isRaidQuest() && !screen.isTimeUp)
        return mayCallForHelp() ? offerRescue() : screen.onGiveUp();
    if (!screen.canContinue)
        return showGameOverAnimation();

    const bool isShared = battle().isMultiplayQuest() && !screen.isTimeUp;
    continueDialog = isShared ? MultiContinueDialog::create(token) : ContinueDialog::create(token);
    if (screen.freeContinueMessage)
        continueDialog->initQuestFreeContinue(*screen.freeContinueMessage);
    continueDialog->setYesCallback(whileAlive(this, [this] { continueRun(); }));
    continueDialog->setNoCallback(whileAlive(this, [this] { confirmGivingUp(); }));
    continueDialog->show();
}

void LoseDialogLayer::offerRescue()
{
    rescueDialog = RaidRescueDialog::create(token, false);
    const Callback giveUp = whileAlive(this, [this] { giveUpRaid(); });
    const Callback confirm = whileAlive(this, [this] {
        // Clearing the member first takes the dialog out of `update`'s check; otherwise a raid
        // that ends behind the notice would give up before the notice is closed.
        std::exchange(rescueDialog, nullptr)->dismiss();
        CommonDialog::createNotice(nullptr, tableText("dialog_success_raid_rescue"), whileAlive(this, [this] {
            screen.onGiveUp();
        }))->show();
    });
    // Captures a plain pointer: a `Ref` to the dialog inside its own callback would keep it alive.
    // With no target chosen, the rescue dialog isn't dismissed and can be answered again.
    rescueDialog->setYesCallback([asking = rescueDialog.get(), confirm] {
        if (asking->getRescueTarget().empty())
            CommonDialog::create(nullptr, tableText("dialog_not_select_rescue_target"))->show();
        else
            asking->sendRescueRequest(battle().getQuest()->getRaidId(), confirm);
    });
    rescueDialog->setNoCallback(giveUp);
    rescueDialog->setCancelCallback(giveUp);
    rescueDialog->setAndroidBackButtonEnabled(false);
    rescueDialog->show();
}

void LoseDialogLayer::giveUpRaid()
{
    // Needs an open `rescueDialog`, and clears it before the battle scene hears of the choice.
    std::exchange(rescueDialog, nullptr)->dismiss();
    screen.onGiveUp();
}

void LoseDialogLayer::continueRun()
{
    if (lock.isHeld())
        return;
    // Without a free continue at least 1 HC is needed. The lock is held for the shortage dialog,
    // so a second yes does nothing meanwhile.
    if (UserData::getInstance()->getHC() < 1 && !screen.freeContinueMessage)
        return showGemShortageAfterQuestion(token, lock.hold());
    // `onContinue` may take this layer away, and its members with it. The local reference keeps
    // the dialog valid for `dismiss`.
    const auto answered = continueDialog;
    screen.onContinue();
    answered->dismiss();
}

void LoseDialogLayer::confirmGivingUp()
{
    if (lock.isHeld())
        return;
    const auto question = BikeRetireDialog::create(token);
    // Only a confirmed retreat closes the continue dialog; after a no it is still there to be
    // answered.
    question->setYesCallback(question->dismissAfter(whileAlive(this, [this] {
        continueDialog->dismiss();
        showGameOverAnimation();
    })));
    question->setDismissedCallback(lock.hold());
    question->setBackgroundOpacity(0);
    question->show();
}

}
