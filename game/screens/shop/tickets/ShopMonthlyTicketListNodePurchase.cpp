// The steps of a ticket's purchase.
#include "game/base/StringResource.h"
#include "game/master/shops/PurchaseConfirmMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/shop/ShopMonthlyTicketDialog.h"
#include "game/screens/shop/ShopTierPurchaseConfirmDialog.h"
#include "game/screens/shop/age/BirthdayinputDialog.h"
#include "game/screens/shop/age/ShopAgeSelectDialog.h"
#include "game/screens/shop/age/ShopBillingLimitDialog.h"
#include "game/screens/shop/age/ShopUnderAgeDialog.h"
#include "game/screens/shop/reloadTickets.h"
#include "game/screens/shop/showAccountMoved.h"
#include "game/screens/shop/tickets/ShopMonthlyTicketListNode.h"
#include "game/screens/shop/tickets/buyTicketIfAllowed.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/settings/UserSettings.h"
#include "game/userdata/shop/AgeVerification.h"

#include <span>

namespace korvan {

using namespace engine;
using storvex::Payment;

namespace {

constexpr char ENABLE_ITEM[] = "enableItem";
constexpr float TAP_PAUSE = 1;
constexpr int GROWN_UP = 20;
// Left out of ORDER_ERRORS because queryOrder branches on it before any text is looked up, and
// goes to the age check.
constexpr int OVER_AGE_LIMIT = 16002;

constexpr char FATAL[] = "shop_dialog_title_error_fatal";
constexpr char GENERIC[] = "shop_dialog_title_error_generic";

// What the player reads for an error code of the payment service.
struct ErrorText {
    int code;
    const char* title;
    const char* message;
};

// What findError falls back to; its code 0 is never compared with anything.
constexpr ErrorText UNKNOWN_ERROR{ 0, FATAL, "shop_dialog_message_unknown_error" };

constexpr ErrorText AGE_ERRORS[] = {
    { 21001, GENERIC, "shop_dialog_message_contradict_age" },
    { 21002, FATAL, "shop_dialog_message_fail_register_age" },
};

constexpr ErrorText ORDER_ERRORS[] = {
    { 16001, FATAL, "shop_dialog_message_product_id_is_not_exist" },
    { 16003, GENERIC, "shop_dialog_message_can_not_purchase_other_reason" },
    { 16004, FATAL, "shop_dialog_message_order_gem" },
    { 16005, GENERIC, "shop_dialog_message_exceeded_max_gem_balance" },
    { 16009, "shop_dialog_after_six_months_title", "shop_dialog_after_six_months_message" },
};

constexpr ErrorText SUBMIT_ERRORS[] = {
    { 17000, FATAL, "shop_dialog_message_not_exist_remain_order" },
    { 17001, FATAL, "shop_dialog_message_product_id_is_not_found" },
    { 17002, FATAL, "shop_dialog_message_duplicate_purchase_id" },
    { 17003, FATAL, "shop_dialog_message_invalid_receipt" },
    { 17004, FATAL, "shop_dialog_message_receipt_verification" },
    { 17005, FATAL, "shop_dialog_message_submit_gem" },
    { 17006, GENERIC, "shop_dialog_message_invalid_purchase" },
    { 17007, GENERIC, "shop_dialog_message_cancelled_submit" },
    { 17100, GENERIC, "shop_dialog_message_cancelled_submit" },
    { 17200, GENERIC, "shop_dialog_message_cancelled_submit" },
};

// Returns a reference into the given table, or to UNKNOWN_ERROR when the code isn't listed, so the
// table must outlive the result. In ORDER_ERRORS, 16004 finds the order_gem message under the
// FATAL title, while 16002 has no row and gives the unknown error.
const ErrorText& findError(std::span<const ErrorText> errors, int code)
{
    const auto found = std::ranges::find(errors, code, &ErrorText::code);
    return found == errors.end() ? UNKNOWN_ERROR : *found;
}

// The upper bounds are exclusive: 15 is under 16, 16 and 19 fall into the middle group, and 20 is
// already grown up.
AgeVerification stateOfAge(int age)
{
    return age < 16      ? AGE_VERIFICATION_UNDER_16
        : age < GROWN_UP ? AGE_VERIFICATION_16_TO_19
                         : AGE_VERIFICATION_20_AND_OVER;
}

// Any group other than the three named ones becomes AGE_VERIFICATION_UNDER_20, which
// showMaximumAmountAlertDialog takes as the reason to ask for a birthday.
AgeVerification stateOfGroup(storvex::AgeGroup group)
{
    switch (group) {
    case storvex::AgeGroup::UNDER_15: return AGE_VERIFICATION_UNDER_16;
    case storvex::AgeGroup::FROM_16_TO_19: return AGE_VERIFICATION_16_TO_19;
    case storvex::AgeGroup::OVER_20: return AGE_VERIFICATION_20_AND_OVER;
    default: return AGE_VERIFICATION_UNDER_20;
    }
}

// The service may answer twice, and nobody may order or pay twice for that: of the handlers that one of these has
// wrapped, only the first that is called does anything.
class FirstAnswer {
public:
    auto operator()(auto handle) const
    {
        // The flag is captured as a shared pointer, so the wrapped handlers still share it after
        // the FirstAnswer, a local of the requesting method, is gone. It is set before handle
        // runs, so an answer arriving from within the handler is dropped too.
        return [handle, isTaken = isTaken](const auto&... answer) {
            if (!std::exchange(*isTaken, true))
                handle(answer...);
        };
    }

private:
    std::shared_ptr<bool> isTaken = std::make_shared<bool>(false);
};

const char* limitTextOf(AgeVerification age)
{
    switch (age) {
    case AGE_VERIFICATION_UNDER_16: return "shop_dialog_message_age_warning_under15";
    case AGE_VERIFICATION_16_TO_19: return "shop_dialog_message_age_warning_16to19";
    default: return "shop_dialog_message_age_warning_over20";
    }
}

}

// Several steps ask this first, because a callback can arrive while the ticket dialog is closing;
// the purchase then ends quietly.
bool ShopMonthlyTicketListNode::isUsable() const
{
    return shopMonthlyTicketDialog && !shopMonthlyTicketDialog->getWillDismiss();
}

void ShopMonthlyTicketListNode::showUndimmed(AbsDialog& dialog) const
{
    dialog.setBackgroundOpacity(0);
    dialog.show();
}

// Takes keys of the text table, not finished texts. An error that comes in while the ticket dialog
// is closing is dropped.
void ShopMonthlyTicketListNode::showErrorDialogWithMessage(const char* title, const char* message)
{
    if (isUsable())
        showUndimmed(*CommonDialog::createWithTitle(token, tableText(title), tableText(message)));
}

// Starts a chain in which one step launches the next, mostly from callbacks: the check of held
// tickets, the age, the confirmation, the search for a paid but unfinished order, the spending
// alert, the order and its submission. Callbacks that use this node and go to a dialog or to
// Payment are bound through whileAlive, since they can run long after the tap.
void ShopMonthlyTicketListNode::onTierSelected()
{
    scheduleOnce(ENABLE_ITEM, TAP_PAUSE, [this] { itemDisabled = false; });
    MenuSound::play(MenuSound::DECIDE01);

    buyTicketIfAllowed(token, *product, whileAlive(this, [this] { startPurchaseSequence(); }));
}

// The age is asked only while the setting is AGE_VERIFICATION_NONE. Someone who answers with under
// 20 isn't asked for a birthday here, but only if the order is later refused with OVER_AGE_LIMIT
// and the service names no closer group.
void ShopMonthlyTicketListNode::startPurchaseSequence()
{
    if (UserSettings::getAgeVerification() != AGE_VERIFICATION_NONE)
        return showPurchaseConfirmDialog();
    if (!isUsable())
        return;

    const auto question = ShopAgeSelectDialog::create(token);
    // The dialog is captured as a plain pointer, because a Ref inside its own callback would keep
    // it alive through itself. The dismissed callback is set before dismiss is called, so that it
    // is in place when the dialog closes.
    question->setDoubleOrangeLeftCallback(whileAlive(this, [this, asked = question.get()] {
        UserSettings::setAgeVerification(AGE_VERIFICATION_UNDER_20);
        asked->setDismissedCallback(whileAlive(this, [this] { showPurchaseConfirmDialog(); }));
        asked->dismiss();
    }));
    question->setDoubleOrangeRightCallback(question->dismissAfter(whileAlive(this, [this] { declareAdult(); })));
    showUndimmed(*question);
}

void ShopMonthlyTicketListNode::declareAdult()
{
    UserSettings::setAgeVerification(AGE_VERIFICATION_20_AND_OVER);
    if (!isUsable())
        return;
    cover.show();
    const FirstAnswer first;
    // No birthday is known on this path; false is also what registerBirthday passes for anyone of
    // 20 or over.
    Payment::getInstance()->registerAge("", false, first(whileAlive(this, [this] { showPurchaseConfirmDialog(); })),
        first(whileAlive(this, [this](int, const std::string&) {
            cover.hide();
            showErrorDialogWithMessage(UNKNOWN_ERROR.title, UNKNOWN_ERROR.message);
        })));
}

void ShopMonthlyTicketListNode::showInputBirthdayDialog()
{
    if (!isUsable())
        return;
    const auto input = BirthdayinputDialog::create(token);
    input->setOnBirthdayInputDidFinishedCalback(
        whileAlive(this, [this, asked = input.get()](int year, int month, int day) {
            confirmBirthday(year, month, day);
            asked->dismiss();
        }));
    showUndimmed(*input);
}

void ShopMonthlyTicketListNode::confirmBirthday(int year, int month, int day)
{
    const auto question = CommonDialog::createYesNo(token, tableText("dialog_age_input_confirm", year, month, day));
    question->setYesCallback(
        question->dismissAfter(whileAlive(this, [=, this] { registerBirthday(year, month, day); })));
    showUndimmed(*question);
}

// Subtracts one from the difference of the years while this year's birthday is still ahead,
// comparing the month first and then the day. With a difference of 20 and a birthday on 15 March,
// 14 March gives 19 and 15 March gives 20.
int ShopMonthlyTicketListNode::calculateAge(int year, int month, int day)
{
    const Time::Date today = Time::createDate(Time::now());
    const bool isBirthdayAhead = std::pair(today.month, today.day) < std::pair(month, day);
    return today.year - year - (isBirthdayAhead ? 1 : 0);
}

// Works the age out once, so that the flag sent to the service and the group stored on success
// agree: 19 sends true and stores AGE_VERIFICATION_16_TO_19. A refusal leaves the earlier setting
// as it was.
void ShopMonthlyTicketListNode::registerBirthday(int year, int month, int day)
{
    const int age = calculateAge(year, month, day);
    const auto goOn = [=, this] {
        UserSettings::setAgeVerification(stateOfAge(age));
        showPurchaseConfirmDialog();
    };
    const auto refuse = [this](int code, const std::string&) {
        cover.hide();
        const ErrorText& error = findError(AGE_ERRORS, code);
        showErrorDialogWithMessage(error.title, error.message);
    };
    cover.show();
    const FirstAnswer first;
    Payment::getInstance()->registerAge(fmt::format("{:04}-{:02}-{:02}", year, month, day), age < GROWN_UP,
        first(whileAlive(this, goOn)), first(whileAlive(this, refuse)));
}

void ShopMonthlyTicketListNode::showPurchaseConfirmDialog()
{
    // Hidden ahead of the check, so that the cover raised by declareAdult or registerBirthday goes
    // away even when the ticket dialog is closing.
    cover.hide();
    if (!isUsable())
        return;
    if (!PurchaseConfirmMaster::getPurchaseConfirm(product->identifier()))
        return order();
    const auto question = ShopTierPurchaseConfirmDialog::create(token, product->identifier());
    question->setOkCallback(question->dismissAfter(whileAlive(this, [this] { order(); })));
    showUndimmed(*question);
}

// A ticket that has been paid for must be fetched first, or the player could pay for it twice. Only a payment has a
// receipt: an order that was given up may stay unfinished for ever.
void ShopMonthlyTicketListNode::order()
{
    if (!isUsable())
        return;
    const auto goOn = [this] {
        if (!isUsable())
            return;
        if (shopMonthlyTicketDialog->getPurchaseAlertSetting().purchaseAlert())
            checkPurchaseAlert();
        else
            queryOrder();
    };
    const auto refuseSameTicket = [=, this](const storvex::Order& unfinished) {
        // An unfinished order for another product, or one for this product without a receipt,
        // doesn't stand in the way of the purchase.
        if (unfinished.productIdentifier() != product->identifier() || unfinished.receipt().empty())
            return goOn();
        cover.hide();
        showUnfinished();
    };
    cover.show();
    const FirstAnswer first;
    Payment::getInstance()->queryUnfinishedOrder(
        first(whileAlive(this, refuseSameTicket)), first(whileAlive(this, [=](int, const std::string&) { goOn(); })));
}

void ShopMonthlyTicketListNode::showUnfinished()
{
    if (!isUsable())
        return;
    // Kept in a member so that endWaiting can close it if the service answers while it is still
    // open.
    unfinishedNotice = CommonDialog::createWithTitle(
        token, tableText("dialog_refresh_none_title"), tableText("dialog_refresh_failure_message"));
    showUndimmed(*unfinishedNotice);
}

// The payment service has answered after all.
void ShopMonthlyTicketListNode::endWaiting()
{
    cover.hide();
    // The member is emptied before the notice is dismissed, so a later call finds nothing to
    // close.
    if (const auto notice = std::exchange(unfinishedNotice, nullptr))
        notice->dismiss();
}

void ShopMonthlyTicketListNode::checkPurchaseAlert()
{
    const auto warnOrGoOn = [this](const storvex::PurchaseAlert& alert) {
        cover.hide();
        if (!alert.displayAlert())
            return queryOrder();
        const auto warning = ShopBillingLimitDialog::create(token);
        warning->setYesCallback(warning->dismissAfter(whileAlive(this, [this] { queryOrder(); })));
        // Reaching the threshold already counts as over: a total of 5000 against a threshold of
        // 5000 gives true, 4999 gives false.
        warning->isOveredLimit(alert.totalAmount() >= alert.thresholdAmount());
        warning->show();
    };
    const auto giveUp = [this](int code, const std::string&) {
        cover.hide();
        unschedule(ENABLE_ITEM); // the service is closed, so the item stays barred until the dialog is opened again
        if (code == ACCOUNT_MOVED)
            return showAccountMoved(token);
        showErrorDialogWithMessage("shop_dialog_title_apple_closing", "shop_dialog_message_apple_closing");
    };
    // order has already shown the cover on the way here, and a single hide follows, so the steps
    // rely on the cover not counting its calls.
    cover.show();
    const FirstAnswer first;
    Payment::getInstance()->queryPurchaseAlert(
        product->identifier(), first(whileAlive(this, warnOrGoOn)), first(whileAlive(this, giveUp)));
}

// The service answers in one of three ways: the order is granted and submitted at once, it is
// granted but ShopUnderAgeDialog comes before the submission, or it is refused.
void ShopMonthlyTicketListNode::queryOrder()
{
    if (!isUsable())
        return;
    const auto caution = [this](const storvex::Order& granted) {
        cover.hide();
        const auto reminder = ShopUnderAgeDialog::create(token);
        // The order is copied into the callback, since the reference handed to caution needn't be
        // valid any more when the player answers.
        reminder->setCallback(whileAlive(this, [=, this] { submitOrder(granted); }));
        showUndimmed(*reminder);
    };
    const auto refuse = [this](int code, const std::string&) {
        cover.hide();
        if (code == OVER_AGE_LIMIT)
            return showMaximumAmountAlertDialog();
        const ErrorText& error = findError(ORDER_ERRORS, code);
        showErrorDialogWithMessage(error.title, error.message);
    };
    const auto submit = [this](const storvex::Order& granted) { submitOrder(granted); };
    cover.show();
    const FirstAnswer first;
    Payment::getInstance()->queryOrder(product->identifier(), first(whileAlive(this, submit)),
        first(whileAlive(this, caution)), first(whileAlive(this, refuse)));
}

// The order was refused for the buyer's age. Who hasn't given a birthday is asked for it.
void ShopMonthlyTicketListNode::showMaximumAmountAlertDialog()
{
    if (!isUsable())
        return;
    const auto explain = [this](const storvex::AgeVerification& verification) {
        cover.hide();
        const AgeVerification age = stateOfGroup(verification.group());
        // The service's group replaces what the player declared, so a stored
        // AGE_VERIFICATION_20_AND_OVER can turn into AGE_VERIFICATION_16_TO_19 here. A birthday
        // that is then registered leads back to the confirmation, and from there to a new order.
        UserSettings::setAgeVerification(age);
        if (age == AGE_VERIFICATION_UNDER_20)
            showInputBirthdayDialog();
        else
            showErrorDialogWithMessage("shop_dialog_title_age_warning", limitTextOf(age));
    };
    const auto fail = [this](int, const std::string&) {
        cover.hide();
        showErrorDialogWithMessage(UNKNOWN_ERROR.title, UNKNOWN_ERROR.message);
    };
    cover.show();
    const FirstAnswer first;
    Payment::getInstance()->verifyAge(first(whileAlive(this, explain)), first(whileAlive(this, fail)));
}

void ShopMonthlyTicketListNode::submitOrder(const storvex::Order& granted)
{
    cover.hide();
    // This is the last point at which a closing dialog still stops the purchase.
    if (!isUsable())
        return;
    // What has been paid for is fetched even if the dialog has closed meanwhile.
    const auto tell = FirstAnswer()(whileAlive(this, [this] { showPurchased(); }));
    // Holds only a weak reference, so both reloads run even when the node is gone; just the
    // failure dialog needs it, for its token. A repeated answer reloads again, but tell reports
    // the purchase only once.
    const auto fetch = [tell, self = weak(this)] {
        reloadTickets(nullptr, [=](int code) {
            if (const auto alive = self.lock())
                showTicketFailure(alive->token, code);
        });
        reloadGems();
        tell();
    };
    // The callback lets the cover tell the player that the purchase is still open. Success and
    // failure both go through endWaiting, which takes that notice away again.
    cover.show([this] { showUnfinished(); });
    Payment::getInstance()->submit(granted, fetch, whileAlive(this, [this](int code, const std::string&) {
        endWaiting();
        const ErrorText& error = findError(SUBMIT_ERRORS, code);
        showErrorDialogWithMessage(error.title, error.message);
    }));
}

void ShopMonthlyTicketListNode::showPurchased()
{
    endWaiting();
    const auto notice =
        CommonDialog::create(token, tableText("shop_monthly_ticket_purchase_complete", product->name()));
    notice->setOkCallback(notice->dismissAfter(whileAlive(this, [this] { shopMonthlyTicketDialog->dismiss(); })));
    playEffect(token, Resources::Sound::CurrencyGet);
    notice->show();
}

}
