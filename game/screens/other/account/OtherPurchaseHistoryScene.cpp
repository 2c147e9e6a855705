#include "game/screens/other/account/OtherPurchaseHistoryScene.h"

#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/StringResource.h"
#include "game/flow/storingBalance.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/storvex/Payment.h"
#include "game/screens/other/account/OtherPurchaseHistoryDialog.h"
#include "game/screens/other/account/transactionTexts.h"
#include "game/screens/shop/reloadTickets.h"
#include "game/screens/shop/showAccountMoved.h"
#include "game/screens/social/socialHeader.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;
using storvex::Payment;

namespace {

constexpr auto BACKGROUND = Resources::Background::Bg0010_2;
enum Level { BACKGROUND_Z = 1, LAYOUT_Z, HEADER_Z };

enum Tag {
    PREVIOUS_LABEL = 1,
    PREVIOUS = 3,
    NEXT_LABEL = 4,
    NEXT = 6,
    NOTE = 7,
    BOUGHT_BALANCE = 16,
    GIVEN_BALANCE = 26,
};

constexpr int ROW_COUNT = 8;
enum Column { DATE = 22, REASON, BOUGHT, GIVEN, COLUMNS_END };
constexpr int TAGS_PER_ROW = 5;

constexpr int NOTHING_TO_RESTORE = 17000;

int tagOf(int row, int column)
{
    return column + TAGS_PER_ROW * row;
}

}

void OtherPurchaseHistoryScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    OtherPurchaseHistoryDialog::getRequiredAssets(files);
    addAssets(files, BACKGROUND, Resources::Layout::HcPurchaseList);
}

bool OtherPurchaseHistoryScene::init(const AssetToken& granted)
{
    if (!SceneBase::init(granted))
        return false;
    buildContent();
    setUpTouchListener();
    scheduleOnce("load", 0.1f, [this] {
        updateHistory(0);
        updateBalance();
    });
    return true;
}

void OtherPurchaseHistoryScene::buildContent()
{
    addBackdrop(*this, token, BACKGROUND, BACKGROUND_Z)->setHeaderVisible(false);

    layout = addScreenLayout(*this, token, Resources::Layout::HcPurchaseList, LAYOUT_Z);
    layout->onTap(PREVIOUS, [this] { onPrevPressed(); });
    layout->onTap(NEXT, [this] { onNextPressed(); });
    for (const int tag : { BOUGHT_BALANCE, GIVEN_BALANCE })
        layout->child(tag)->setVisible(false);
    showHistory({});

    addChild(createSocialHeader(token, {}, [this] { restorePurchases(); }), HEADER_Z);
}

// The page

void OtherPurchaseHistoryScene::turnTo(int newPage)
{
    MenuSound::play(MenuSound::DECIDE01);
    updateHistory(newPage);
}

void OtherPurchaseHistoryScene::updateHistory(int newPage)
{
    cover.show();
    const auto onSuccess = whileAlive(this, [=, this](const storvex::TransactionHistory& history) {
        cover.hide();
        page = newPage;
        showHistory(history);
        const char* note = transactions.empty() ? "other_hc_purchase_list.none" : "other_hc_purchase_list.7";
        layout->write(NOTE, tableText(note));
    });
    Payment::getInstance()->queryTransactionHistory(
        newPage * ROW_COUNT, ROW_COUNT, onSuccess, whileAlive(this, [this](int, const std::string&) { cover.hide(); }));
}

void OtherPurchaseHistoryScene::showHistory(const storvex::TransactionHistory& history)
{
    transactions = history.transactions();
    if (transactions.size() > ROW_COUNT)
        transactions.erase(transactions.begin() + ROW_COUNT, transactions.end());

    for (int row = 0; row < ROW_COUNT; ++row) {
        const bool isUsed = row < std::ssize(transactions);
        for (int column = DATE; column < COLUMNS_END; ++column)
            layout->child(tagOf(row, column))->setVisible(isUsed);
        if (!isUsed)
            continue;
        const storvex::Transaction& entry = transactions[row];
        layout->write(tagOf(row, DATE), getDateString(entry.date()));
        layout->write(tagOf(row, REASON), getReasonString(entry.reason()));
        layout->write(tagOf(row, BOUGHT), getHCString(entry.balanceCharge()));
        layout->write(tagOf(row, GIVEN), getHCString(entry.balanceFree()));
    }
    for (const int tag : { PREVIOUS, PREVIOUS_LABEL })
        layout->child(tag)->setVisible(page > 0);
    for (const int tag : { NEXT, NEXT_LABEL })
        layout->child(tag)->setVisible(history.hasMore());
}

// The gems

void OtherPurchaseHistoryScene::updateBalance()
{
    const auto show = whileAlive(this, [this](const storvex::Balance& balance) {
        for (const auto& [tag, gems] :
            { std::pair(BOUGHT_BALANCE, balance.charge()), { GIVEN_BALANCE, balance.free() } }) {
            layout->write(tag, CurrencyUtil::getFormatedHc(static_cast<long>(gems)));
            layout->child(tag)->setVisible(true);
        }
    });
    const auto onFailure = whileAlive(this, [this](int code, const std::string&) {
        if (code == ACCOUNT_MOVED)
            showAccountMoved(token);
        else
            CommonDialog::create(token, tableText("dialog_error_unknown_needs_retry", code))->show();
    });
    const auto onSuccess = [show, store = storingBalance()](const storvex::Balance& balance) {
        store(balance);
        show(balance);
    };
    Payment::getInstance()->queryBalance(onSuccess, onFailure);
}

// The refresh button: purchases that have got stuck, and the tickets

void OtherPurchaseHistoryScene::restorePurchases()
{
    cover.show([this] { onRestoreFailed(storvex::NO_ANSWER); });
    Payment::getInstance()->restoreOrder(whileAlive(this, [this] { ticketStatusRefresh(); }),
        whileAlive(this, [this](int code, const std::string&) { onRestoreFailed(code); }));
}

void OtherPurchaseHistoryScene::onRestoreFailed(int code)
{
    if (code == NOTHING_TO_RESTORE)
        return ticketStatusRefresh();
    cover.hide();
    if (code == ACCOUNT_MOVED)
        showAccountMoved(token);
    else
        CommonDialog::create(token, tableText("dialog_restore_error"))->show();
}

void OtherPurchaseHistoryScene::ticketStatusRefresh()
{
    const auto onFailed = whileAlive(this, [this](int code) {
        cover.hide();
        showTicketFailure(token, code);
    });
    reloadTickets(whileAlive(this, [this] { updateHistory(0); }), onFailed);
}

// A row

void OtherPurchaseHistoryScene::setUpTouchListener()
{
    layout->addListener({
        .swallows = true,
        .onBegan =
            [this](const Touch& touch) {
                selectedRow = findRow(touch.location);
                return selectedRow >= 0;
            },
        .onEnded = [this](const Touch&) { showDetail(std::exchange(selectedRow, -1)); },
    });
}

int OtherPurchaseHistoryScene::findRow(Point place) const
{
    for (int row = 0; row < std::ssize(transactions); ++row) {
        if (UIUtil::getGlobalBoundingRect(layout->child(tagOf(row, REASON))).contains(place))
            return row;
    }
    return -1;
}

void OtherPurchaseHistoryScene::showDetail(int row)
{
    if (row < 0 || row >= std::ssize(transactions))
        return;
    MenuSound::play(MenuSound::DECIDE01);
    const auto dialog = OtherPurchaseHistoryDialog::create(token);
    dialog->setTransaction(transactions[row]);
    dialog->show();
}

}
