#include "game/screens/gacha/plans/GachaPlanListDialog.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/screens/gacha/rates/GachaProvisionPercentageDialog.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { NAME = 1, SCROLL_VIEW = 1, LIST = 18 };
}

void GachaPlanListDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    GachaProvisionPercentageDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal76, Resources::Layout::Modal76Contents);
}

Ref<GachaPlanListDialog> GachaPlanListDialog::open(
    const AssetToken& token, const GachaEvents& events, const GachaStatePtr& state, Callback onDismissed)
{
    auto dialog =
        engine::create<GachaPlanListDialog>(token, events, state->getGachaListThatHasBelongedCurrentGachaPlan());
    if (!dialog)
        return nullptr;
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
    events = std::move(loop);
    gachas = std::move(listed);
    if (!AbsDialog::init(granted))
        return false;
    setupButtons(DIALOG_TYPE_CLOSE_ONLY);
    renderHandlers[GachaState::SHOW_GACHA_PROVISION_PERCENTAGE_DIALOG] = [this](const GachaStatePtr& state) {
        rates = GachaProvisionPercentageDialog::open(token, events, state, [this] { rates = nullptr; });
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
    MenuListLayer::Nodes rows;
    for (const auto& gacha : gachas) {
        auto row = loadLayout(token, Resources::Layout::Modal76Contents);
        row->child<Label>(NAME)->setString(gacha->getName());
        rows.push_back(std::move(row));
    }
    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(layout->child(LIST), SCROLL_VIEW));
    list->setupList(std::move(rows), true);
    list->setOnSelectedCallback([this](int index, Node*, const Point&) {
        events->notifyOnce({ GachaEvent::TOUCH_GACHA_PLAN_LIST_NODE, gachas[static_cast<size_t>(index)]->getID() });
    });
    return layout;
}

}
