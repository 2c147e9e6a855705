/*
 * Fills a window with what a bike would give back and sends the request that takes it apart. The
 * window is created once its files are there, with its own share of the bike pointer. Agreeing
 * leads through a second question to dismantle, while refusing only closes the window. The help
 * page and the second question share one lock, so neither opens over the other.
 */
#include "game/screens/garage/top/BikeDismantleConfirmDialog.h"

#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/garage/BikeGarageManager.h"
#include "game/screens/garage/flow/garageFrame.h"
#include "game/screens/garage/top/BikeResultDismantleDialog.h"
#include "game/ui/UIUtil.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/userdata/bikes/BikeBox.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { COUNT_AFTER = 4, COUNT = 8, HELP = 12, ARROW = 13, REFUSE = 30, AGREE = 31 };
// The two tables run in parallel: the first sub part is drawn at 20 and what comes back for it at
// 16.
constexpr int PARTS[] = { 19, 20, 18 }; // the main part, then the sub parts
constexpr int RETURNS[] = { 15, 16, 3 };
constexpr std::pair<int, const char*> TEXTS[] = { { 1, "dialog_modal65.1" }, { 17, "dialog_modal65.17" },
    { 10, "dialog_modal65.10" }, { 23, "dialog_modal65.23" } };

}

void BikeDismantleConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    WebViewLayer::getRequiredAssets(files);
    BikePartsThumbnailNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal65);
}

void BikeDismantleConfirmDialog::open(const Bike& bike, size_t bikeCount)
{
    AssetNames files;
    getRequiredAssets(files);
    addBikeAssets(files, *bike);
    openScreen(files, [=](const AssetToken& token) { return create(token, bike, bikeCount); });
}

bool BikeDismantleConfirmDialog::init(const AssetToken& assets, const Bike& doomed, size_t bikeCount)
{
    // Both fields are set before the base class starts up, because setupContent, which the base
    // class calls, reads them.
    bike = doomed;
    count = bikeCount;
    if (!AbsDialog::init(assets, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    moveCloseButtonToCorner();
    return true;
}

Ref<Node> BikeDismantleConfirmDialog::setupContent(LayoutLoader*)
{
    layout = loadLayout(token, Resources::Layout::Modal65);
    for (const auto& [tag, key] : TEXTS)
        layout->write(tag, tableText(key));
    layout->write(COUNT, tableText("common_number3", count));
    // With 5 bikes the window shows 5 and 4. The count is unsigned and must be at least 1; the
    // garage opens this window only with two or more.
    layout->write(COUNT_AFTER, tableText("common_number3", count - 1));
    BikeGarageManager::addVerticalArrowActionToNode(layout->child(ARROW));
    showParts();

    layout->onTap(HELP, [this] { showHelp(); });
    layout->onTap(REFUSE, [this] { onCancelClicked(); });
    layout->onTap(AGREE, [this] { askAgain(); });
    return layout;
}

void BikeDismantleConfirmDialog::showParts()
{
    const std::vector<PartsInfo> parts = listParts(*bike);
    // The shorter of the two lists ends the loop. A bike with a main part and one sub part fills
    // 19 and 20 and leaves 18 and 3 as the layout has them.
    for (size_t index = 0; index < std::min(parts.size(), std::size(PARTS)); ++index) {
        UIUtil::fixScaleToNode(
            layout->child(PARTS[index]), BikePartsThumbnailNode::create(token, parts[index].thumbnail));
        const auto copies = parts[index].asCopies(parts[index].spentCount);
        UIUtil::fixScaleToNode(layout->child(RETURNS[index]), createCopies(token, copies));
    }
}

void BikeDismantleConfirmDialog::showHelp()
{
    if (lock.isHeld())
        return;
    WebViewLayer::showPage(token, WebViewLayer::BIKE_RECYCLE_HELP)->setOnDismissedCallback(lock.hold());
}

void BikeDismantleConfirmDialog::askAgain()
{
    if (isDismissing || lock.isHeld())
        return;
    const auto question =
        CommonDialog::createYesNo(token, tableText("bike_garage_dismantle_final_confirm_dialog.title"),
            tableText("bike_garage_dismantle_final_confirm_dialog.message"));
    question->setDismissedCallback(lock.hold());
    // A yes swaps the question's dismissed callback, so the request goes out when the question has
    // closed and not at the tap. After a no, the callback from the lock is still in place. The
    // question is held by a plain pointer, since a Ref inside its own callback would keep it
    // alive.
    question->setYesCallback(question->dismissAfter(
        [this, open = question.get()] { open->setDismissedCallback(whileAlive(this, [this] { dismantle(); })); }));
    question->show();
}

void BikeDismantleConfirmDialog::dismantle()
{
    MenuSound::play(MenuSound::BIKE_RECYCLE);
    // The callback for the result is prepared from the bike before the request is queued. It
    // doesn't depend on this window, which closes without waiting for the answer.
    BikeGarageManager::getInstance()->pushBikeRequest({
        .requestType = BikeRequest::OVERHAUL,
        .bikeId = bike->getId(),
        .successCallback = BikeResultDismantleDialog::prepare(*bike),
    });
    dismiss();
}

}
