/*
 * Lets the player trade raid items for raid cost. KINDS ties each item to its places in the
 * layout, and kinds holds how many of it are chosen. Taps on plus and minus go through
 * changeCount, and updateContents then redraws the projected cost and the buttons from cost and
 * those counts. The restore button sends the chosen items in a request, during which isBusy blocks
 * further input, and the dialog closes when the request ends. Refetched data comes in through
 * readAgain.
 */
#include "game/screens/raid/RaidCostRecoverDialog.h"

#include "game/app/openScreen.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/master/raids/RaidItemMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/raid/RaidRequestUtility.h"
#include "game/ui/followRefetches.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/widgets/ProgressBarNode.h"
#include "game/userdata/raids/RaidCost.h"
#include "game/userdata/raids/RaidItem.h"

namespace korvan {

using namespace engine;

namespace {

// Names without a number follow on from the one before: GLOW is 4, BAR 14 and BARRED_GLOW 42.
enum Tag { NO_BUTTON = 3, GLOW, RESTORE = 6, MESSAGE = 9, PROJECTED = 13, BAR, BARRED_RESTORE = 41, BARRED_GLOW };

int countHeld(const std::string& itemId)
{
    const auto held = RaidItem::get(itemId);
    return held ? held->getQuantity() : 0;
}

int getStoredCost()
{
    const auto stored = RaidCost::get();
    return stored ? stored->getCost() : 0;
}

}

// Where one kind of item has its controls in the layout. The values in KINDS are listed in the
// order of these fields, so a field moved here has to move there too.
struct RaidCostRecoverDialog::Kind::Tags {
    const char* itemId;
    int minus;
    int plus;
    int count;
    int countFrame;
    int icon;
    int held;
    int name;
    int none; // shown in place of the count when none can be chosen
};

const RaidCostRecoverDialog::Kind::Tags RaidCostRecoverDialog::KINDS[] = {
    { "2", 16, 17, 18, 20, 22, 23, 25, 44 },
    { "1", 28, 29, 30, 32, 34, 35, 37, 46 },
};

void RaidCostRecoverDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal82, Resources::Sound::Recovery);
    for (const auto& kind : KINDS) {
        // An item missing from the table has no picture to load; addKind copes with the same gap.
        if (const auto item = RaidItemMaster::get(kind.itemId))
            files.insert(item->getSmallImagePath());
    }
}

void RaidCostRecoverDialog::open(Callback onDismissed)
{
    const Asker asker(onDismissed);
    openScreen(asker, filesOf<RaidCostRecoverDialog>(), [onDismissed](const AssetToken& token) {
        const auto dialog = create(token);
        dialog->setDismissedCallback(onDismissed);
        return dialog;
    });
}

bool RaidCostRecoverDialog::init(const AssetToken& granted)
{
    // Read before the base is initialised, so that cost is in place by the time setupContent draws
    // from it.
    cost = getStoredCost();
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    followRefetches(*this, [this] { readAgain(); });
    return true;
}

// Brings the choice in line with newly fetched data. A count shrinks to what is still held, so 3
// chosen with 2 left become 2, but it doesn't grow.
void RaidCostRecoverDialog::readAgain()
{
    cost = getStoredCost();
    for (Kind& kind : kinds)
        kind.count = std::min(kind.count, countHeld(kind.tags->itemId));
    updateContents();
}

Ref<Node> RaidCostRecoverDialog::setupContent(LayoutLoader* loader)
{
    const auto content = loader->loadFromJson(token, Resources::Layout::Modal82);
    layout = content;
    layout->onTap(NO_BUTTON, [this] {
        if (!isBusy)
            onNoClicked();
    });
    layout->onTap(RESTORE, [this] { recover(); });
    layout->child<Button>(BARRED_RESTORE)->setEnabled(false);
    // Written before updateContents, which replaces it when the cost is already at the maximum. An
    // opener that isn't reacting to a shortage calls hideShortageMessage afterwards.
    layout->write(MESSAGE, tableText("dialog_modal82.9.shortage"));
    for (const auto& tags : KINDS)
        addKind(*layout, tags);
    updateContents();
    return content;
}

// Without its row, a kind can't be chosen.
void RaidCostRecoverDialog::addKind(LayoutLoaderNode& root, const Kind::Tags& tags)
{
    // The tap handlers keep this index and look the kind up at each tap, so they work on its
    // current count.
    const size_t index = kinds.size();
    kinds.push_back({ &tags, RaidItemMaster::get(tags.itemId) });
    for (const auto& [button, change] : { std::pair(tags.minus, -1), { tags.plus, 1 } }) {
        // Each tap changes the count by one, so quick taps in a row have to get through.
        root.child<Button>(button)->enableDoubleTapPrevension(false);
        root.onTap(button, [=, this] { changeCount(index, change); });
    }
    if (const auto& item = kinds.back().master) {
        root.write(tags.name, item->getName());
        fitPictureIn(root.child(tags.icon), token, item->getSmallImagePath());
    }
}

void RaidCostRecoverDialog::changeCount(size_t index, int change)
{
    // The limit is checked before the change, so the last item may overshoot. Were the maximum
    // 100, the cost 70 and an item worth 20, a first would give 90, a second 110, and a third
    // would be refused.
    if (isBusy || (change > 0 && getProjectedCost() >= RaidCost::MAX_COST))
        return;
    MenuSound::play(change > 0 ? MenuSound::DECIDE01 : MenuSound::CANCEL);
    Kind& kind = kinds[index];
    // The inner max keeps the upper bound from falling below 0, since std::clamp needs its bounds
    // in order.
    kind.count = std::clamp(kind.count + change, 0, std::max(countHeld(kind.tags->itemId), 0));
    updateContents();
}

// The stored cost plus what the chosen items would add. Kinds without a row in the table add
// nothing.
int RaidCostRecoverDialog::getProjectedCost() const
{
    int projected = cost;
    for (const Kind& kind : kinds)
        projected += kind.master ? kind.count * kind.master->getValue() : 0;
    return std::max(projected, 0);
}

// Goes by the stored cost, not the projected one: a choice that fills the gauge must not bar the
// button that sends it.
bool RaidCostRecoverDialog::isAtMaximum() const
{
    return cost >= RaidCost::MAX_COST;
}

void RaidCostRecoverDialog::updateContents()
{
    const int projected = getProjectedCost();
    layout->write(PROJECTED,
        tableText(projected > RaidCost::MAX_COST ? "common_stamina_overflow" : "common_number4", projected,
            RaidCost::MAX_COST));
    layout->child<ProgressBarNode>(BAR)->setValue(100.f * static_cast<float>(projected) / RaidCost::MAX_COST);
    if (isAtMaximum())
        layout->write(MESSAGE, tableText("dialog_modal82.9.fulfill"));

    // Reaching the maximum by choice stops the plus buttons alone; minus stays usable, so the
    // choice can be taken back.
    for (const Kind& kind : kinds)
        updateKind(kind, projected >= RaidCost::MAX_COST);
    const bool canRecover =
        !isAtMaximum() && std::ranges::any_of(kinds, [](const Kind& kind) { return kind.count >= 1; });
    // The two pairs of nodes take turns, so that either the working button or its barred twin is
    // seen.
    layout->setChildrenVisible({ RESTORE, GLOW }, canRecover);
    layout->setChildrenVisible({ BARRED_RESTORE, BARRED_GLOW }, !canRecover);
    layout->child<Button>(RESTORE)->setEnabled(canRecover);
}

void RaidCostRecoverDialog::updateKind(const Kind& kind, bool isFull)
{
    const auto& tags = *kind.tags;
    const int held = countHeld(tags.itemId);
    const bool isOffered = kind.master && !isAtMaximum();
    // Plus has to stay first and minus second, but canChoose below asks for either, so the count
    // stays visible while one of them works. With 2 held and 2 chosen, plus goes and minus
    // remains.
    const std::pair<int, bool> buttons[] = {
        { tags.plus, isOffered && !isFull && kind.count < held },
        { tags.minus, isOffered && held >= 1 && kind.count >= 1 },
    };
    for (const auto& [tag, isUsable] : buttons) {
        layout->child<Button>(tag)->setEnabled(isUsable);
        layout->child(tag)->setVisible(isUsable);
    }
    const bool canChoose = buttons[0].second || buttons[1].second;
    layout->child(tags.none)->setVisible(!canChoose);
    layout->setChildrenVisible({ tags.count, tags.countFrame }, canChoose);
    layout->write(tags.count, std::to_string(kind.count));
    layout->write(tags.held, std::to_string(held));
}

void RaidCostRecoverDialog::recover()
{
    RaidRequestUtility::Items chosen;
    for (const Kind& kind : kinds) {
        if (kind.count >= 1)
            chosen.push_back(RaidItem::create(kind.tags->itemId, kind.count));
    }
    // Checked before anything is sent, so a second tap during a request or an empty choice does
    // nothing.
    if (isBusy || chosen.empty())
        return;
    setBusy(true);
    MenuSound::play(MenuSound::DECIDE02);

    RaidRequestUtility request;
    request.setParamRaidItemList(chosen);
    // Shared by both callbacks of the request, so the dialog is freed and closed whichever of them
    // runs. If it is already gone, nothing happens.
    const auto end = whileAlive(this, [this] {
        setBusy(false);
        dismiss();
    });
    // The sound gets its own copy of the token, so it doesn't depend on the dialog still being
    // there.
    request.sendRequest(
        RaidQueryType::COST_RECOVER,
        [end, granted = token](const JsonPtr&) {
            playEffect(granted, Resources::Sound::Recovery);
            end();
        },
        end);
}

// Every way out rests while a request runs: the back key and the close button here, the no button
// by its own check of isBusy.
void RaidCostRecoverDialog::setBusy(bool isSending)
{
    isBusy = isSending;
    setAndroidBackButtonEnabled(!isSending);
    getCancelButton()->setResting(isSending);
}

// Needs the layout, so call it after creation. The message lasts through later updates unless the
// cost reaches the maximum.
void RaidCostRecoverDialog::hideShortageMessage()
{
    layout->write(MESSAGE, tableText(isAtMaximum() ? "dialog_modal82.9.fulfill" : "dialog_modal82.9"));
}

}
