/*
 * Opens the list of a plan's gachas as a dialog and, over it, the rates of one of them. The rows
 * send an event when tapped; the state that asks for the rates then comes back through render,
 * whose handler opens the second dialog. While that one is open it gets the states in place of the
 * list.
 */
#include "game/screens/gacha/plans/GachaPlanListDialog.h"

#include "game/assets/assetPath.h"
#include "game/screens/gacha/plans/GachaPlanListNodeLayer.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int LIST = 18;
}

void GachaPlanListDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    GachaPlanListNodeLayer::getRequiredAssets(files);
    GachaProvisionPercentageDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal76);
}

Ref<GachaPlanListDialog> GachaPlanListDialog::open(
    const AssetToken& token, const GachaEvents& events, const GachaStatePtr& state, Callback onDismissed)
{
    auto dialog =
        engine::create<GachaPlanListDialog>(token, events, state->getGachaListThatHasBelongedCurrentGachaPlan());
    if (!dialog)
        return nullptr;
    // The callback holds the loop by a shared pointer, so the closing can still be reported. The
    // opener is told first, then the event is queued.
    dialog->setDismissedCallback([events, onDismissed] {
        onDismissed();
        events->notify(GachaEvent::DISMISSED_GACHA_PLAN_LIST_DIALOG);
    });
    dialog->show();
    events->notify(GachaEvent::WAIT_TO_TAP_GACHA_LIST_ITEM);
    return dialog;
}

bool GachaPlanListDialog::init(const AssetToken& granted, GachaEvents loop, GachaState::Gachas listed)
{
    // Both are set ahead of the base's init, so that setupContent finds them whenever the base
    // calls it.
    events = std::move(loop);
    gachas = std::move(listed);
    if (!AbsDialog::init(granted, DIALOG_TYPE_CLOSE_ONLY))
        return false;
    renderHandlers[GachaState::SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG] = [this](const GachaStatePtr& state) {
        // The pointer is cleared on dismissal, which brings the states back to this list. It also
        // stays null if the rates couldn't be opened.
        rates =
            GachaProvisionPercentageDialog::open(token, events, state, whileAlive(this, [this] { rates = nullptr; }));
    };
    return true;
}

void GachaPlanListDialog::render(const GachaStatePtr& state)
{
    if (rates)
        rates->render(state);
    else
        GachaRenderableNode::render(state);
}

Ref<Node> GachaPlanListDialog::setupContent(LayoutLoader* loader)
{
    auto layout = loader->loadFromJson(token, Resources::Layout::Modal76);
    engine::create<GachaPlanListNodeLayer>(token, events, gachas, layout->child(LIST));
    return layout;
}

}
