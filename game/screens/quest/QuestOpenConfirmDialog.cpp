/*
 * Fills one confirmation dialog in two variants, paid with keys or with currency, from a Look that
 * names the layout, the message key, two node tags and the getter of the price. Each subclass
 * passes its own static Look to the base init, which stores it, lets AbsDialog build the content
 * through setupContent, and then writes the texts into the loaded layout. Only after that may a
 * subclass call setStock, since it writes into the same layout. The key variant writes its stock
 * once, while the currency variant keeps querying and rewrites the amount when it changes.
 */
#include "game/screens/quest/QuestOpenConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/CurrencyUtil.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/flow/queryBalanceUnlessKnown.h"
#include "game/master/quests/QuestMaster.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/UserData.h"
#include "game/userdata/quests/QuestOpenUtil.h"

namespace korvan {

using namespace engine;

namespace {
// Both layouts use these two tags alike. The tags of the message and the stock differ between
// them, so those come with the Look.
enum Tag { PRICE = 1, OPENINGS_LEFT = 3 };
constexpr float SECONDS_BETWEEN_QUERIES = 5;
}

bool QuestOpenConfirmDialog::init(const AssetToken& granted, const QuestMaster& quest, const Look& chosen)
{
    // Must come before AbsDialog::init, because setupContent reads look->layout while the base
    // builds the dialog. Only the pointer is kept, so a Look has to outlive the dialog; the static
    // constexpr ones do.
    look = &chosen;
    if (!AbsDialog::init(granted, DIALOG_TYPE_YES_NO))
        return false;
    setAndroidBackButtonEnabled(false);

    const auto rule = quest.getQuestOpenMaster();
    // A quest without an opening rule shows 0 openings and a price of 0. A negative count is shown
    // as 0 too.
    const int left = rule ? std::max(QuestOpenUtil::getOpeningsLeftToday(*rule), 0) : 0;
    layout->write(look->message, tableText(look->messageKey, quest.getName()));
    layout->write(PRICE, NumberUtil::getNumberStringWithCommas(rule ? std::invoke(look->getPrice, *rule) : 0));
    layout->write(OPENINGS_LEFT, tableText("dialog_quest_open_count_label", left));
    return true;
}

Ref<Node> QuestOpenConfirmDialog::setupContent(LayoutLoader*)
{
    auto loaded = loadLayout(token, look->layout);
    layout = loaded;
    return loaded;
}

void QuestOpenKeyConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal56);
}

bool QuestOpenKeyConfirmDialog::init(const AssetToken& granted, const std::shared_ptr<QuestMaster>& quest)
{
    static constexpr Look LOOK{ Resources::Layout::Modal56, "dialog_quest_open_confirm_key", 7, 11,
        &QuestOpenMaster::getKey };
    if (!QuestOpenConfirmDialog::init(granted, *quest, LOOK))
        return false;
    setStock(std::to_string(UserData::getInstance()->getQuestOpenKey()));
    return true;
}

void QuestOpenHcConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal57);
}

bool QuestOpenHcConfirmDialog::init(const AssetToken& granted, const std::shared_ptr<QuestMaster>& quest)
{
    static constexpr Look LOOK{ Resources::Layout::Modal57, "dialog_quest_open_confirm_hc", 5, 9,
        &QuestOpenMaster::getHc };
    if (!QuestOpenConfirmDialog::init(granted, *quest, LOOK))
        return false;
    // Stands there until the first update. As shownBalance starts at -1, that update writes the
    // balance even if it is 0.
    setStock(CurrencyUtil::getFormatedHc(0));
    queryBalanceUnlessKnown();
    schedule("balance", SECONDS_BETWEEN_QUERIES, queryBalanceUnlessKnown);
    scheduleUpdate();
    return true;
}

void QuestOpenHcConfirmDialog::update(float seconds)
{
    QuestOpenConfirmDialog::update(seconds);
    const long balance = UserData::getInstance()->getHC();
    // The exchange stores the new balance and compares the old one in a single step, so the text
    // is written only in frames where the amount differs.
    if (std::exchange(shownBalance, balance) != balance)
        setStock(CurrencyUtil::getFormatedHc(balance));
}

}
