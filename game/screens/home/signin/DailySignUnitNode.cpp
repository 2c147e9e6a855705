/*
 * Draws one calendar day and keeps it in step with DailySignBonusMgr by comparing on each frame.
 * setData fills the cell and has setSignStatus pick the marks; after that, update stamps the cell
 * when its day becomes signed, or redraws it when today changes. Both paths begin with
 * stopAnimations, because a cell is reused for other days and must not keep their marks or running
 * actions.
 */
#include "game/screens/home/signin/DailySignUnitNode.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/base/translated.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/home/signin/rewardLook.h"
#include "game/ui/layout/LayoutLoader.h"

#include <fmt/format.h>

namespace korvan {

using namespace engine;
using namespace engine::actions;

namespace {

constexpr int INVITATION_Z = 12;
constexpr float PULSE_SECONDS = 0.3f;
constexpr float PULSE_PAUSE = 0.2f;
constexpr float PULSE_SCALE = 1.2f;
// For the last column, where the pulse grows less.
constexpr float PULSE_SCALE_AT_EDGE = 1.15f;
constexpr int DOUBLE = 2;

DailySignBonusMgr& calendar()
{
    return *DailySignBonusMgr::getInstance();
}

bool isSigned(const DailySignBonusMaster& reward)
{
    // The manager counts days from 0 here, so day 1 asks for index 0.
    return calendar().getSomeDayHasSigned(reward.getday() - 1) == DailySignBonusMgr::SIGNED;
}

}

void DailySignUnitNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::DailysignSingle));
    files.insert(Resources::getPath(Resources::Sound::Success03));
}

bool DailySignUnitNode::init(const AssetToken& granted)
{
    token = granted;
    node = addLayout(*this, token, Resources::Layout::DailysignSingle);
    node->child(CLICK_TO_SIGN)->setLocalZOrder(INVITATION_Z);
    // The layout's own scale and colours are kept now, since pulsing and graying overwrite them on
    // the nodes.
    clickLabelScale = node->child(CLICK_TO_SIGN)->getScale();
    spriteColor = node->child(PICTURE)->getColor();
    amountColor = node->child(AMOUNT)->getColor();

    setCascadeOpacityEnabled(true);
    scheduleUpdate();
    return true;
}

Sprite* DailySignUnitNode::getSpriteNode() const
{
    return node->child<Sprite>(PICTURE);
}

void DailySignUnitNode::setData(std::shared_ptr<DailySignBonusMaster> reward)
{
    data = std::move(reward);
    // Set from the calendar at once, so a day that was signed earlier shows its mark without
    // playing the stamp.
    showsSigned = isSigned(*data);
    showRewardPicture(*getSpriteNode(), token, *data);
    node->write(AMOUNT, fmt::format("x {}", data->getcount()));
    if (auto* number = node->getChildByTag<Label>(DAY_NUMBER))
        number->setString(std::to_string(data->getday()));
    setSignStatus();
}

// A cell in the grid's pool is hidden, and still holds the day that it showed last.
void DailySignUnitNode::update(float)
{
    if (!data || !isVisible())
        return;
    // The signature is tested before the change of day. When an answer brings both, the stamp
    // plays, and as stopAnimations notes the new today, no redraw follows to cut it short.
    if (!showsSigned && isSigned(*data))
        runSignedAction();
    else if (shownToday != calendar().getday())
        setSignStatus();
}

void DailySignUnitNode::stopAnimations()
{
    shownToday = calendar().getday();
    // This also drops the delayed end of a stamp, which would otherwise gray the picture of the
    // next day shown in this cell.
    stopAllActions();
    for (Tag mark : { CLICK_TO_SIGN, SIGNED, SIGNED_TODAY }) {
        node->child(mark)->stopAllActions();
        node->child(mark)->setScale(1);
    }
    node->hideChildren({ CLICK_TO_SIGN, CLICK_TO_RESIGN, SIGNED, SIGNED_TODAY });
}

void DailySignUnitNode::setSignStatus()
{
    // With today at 15, day 12 gives -3 and shows either its stamp or the offer to sign it late,
    // day 15 gives 0, and day 20 gives 5 and shows no mark.
    const int daysAhead = data->getday() - calendar().getday();
    stopAnimations();
    // A day ahead of today is never drawn as taken, whatever the calendar says of it.
    showTaken(showsSigned && daysAhead <= 0);

    if (daysAhead < 0)
        node->child(showsSigned ? SIGNED : CLICK_TO_RESIGN)->setVisible(true);
    else if (daysAhead == 0 && showsSigned)
        node->child(SIGNED_TODAY)->setVisible(true);
    else if (daysAhead == 0)
        pulse(*node->child(CLICK_TO_SIGN));
}

void DailySignUnitNode::showTaken(bool isTaken)
{
    node->child(PICTURE)->setColor(isTaken ? TAKEN_REWARD_COLOR : spriteColor);
    node->child(AMOUNT)->setColor(isTaken ? TAKEN_REWARD_COLOR : amountColor);
    set_N_Times(!isTaken);
    showArrow(isTaken);
}

// The badge needs an untaken reward and a multiplier of at least 2. A value of 2 has a word of its
// own, 3 is written as a number, and 1 hides the badge.
void DailySignUnitNode::set_N_Times(bool isOffered)
{
    const int times = data->getvipTimes();
    node->setChildrenVisible({ VIP_ICON, VIP_LABEL, VIP_GROUND }, isOffered && times >= DOUBLE);
    node->write(VIP_LABEL, times == DOUBLE ? translated("翻倍") : translated("{}倍", times));
}

void DailySignUnitNode::showArrow(bool isLit)
{
    // No arrow leads out of a row or out of the month: day 12 ends a row, and day 31 of 31 is the
    // last although 31 % 6 is 1.
    const bool endsRow = data->getday() % DAYS_IN_A_ROW == 0 || data->getday() == calendar().gethowmanyDays();
    node->child(LIGHT_ARROW)->setVisible(!endsRow && isLit);
    node->child(DARK_ARROW)->setVisible(!endsRow && !isLit);
}

// Starts large and opaque, then repeats every 0.8 seconds: 0.3 shrinking and fading out, 0.2 of
// pause, 0.3 growing back. With a layout scale of 1 the large size is 1.2, or 1.15 for days such
// as 6 and 12.
void DailySignUnitNode::pulse(Node& invitation)
{
    const float large = clickLabelScale * (data->getday() % DAYS_IN_A_ROW == 0 ? PULSE_SCALE_AT_EDGE : PULSE_SCALE);
    invitation.setVisible(true);
    invitation.setOpacity(255);
    invitation.setScale(large);
    invitation.runAction(forever(sequence({
        parallel({ scaleTo(PULSE_SECONDS, clickLabelScale), fadeOut(PULSE_SECONDS) }),
        delay(PULSE_PAUSE),
        easeOut(parallel({ scaleTo(PULSE_SECONDS, large), fadeIn(PULSE_SECONDS) }), 2.5f),
    })));
}

void DailySignUnitNode::runSignedAction()
{
    // Must be set before the next frame, or update would start the stamp again each time.
    showsSigned = true;
    stopAnimations();
    dropStamp(*node->child(data->getday() < calendar().getday() ? SIGNED : SIGNED_TODAY));
    // The sound and the gray wait until the stamp has landed. The action runs on the cell itself,
    // so stopAnimations can cancel it.
    runAction(after(STAMP_SECONDS, [this] {
        playEffect(token, Resources::Sound::Success03);
        showTaken(true);
    }));
}

}
