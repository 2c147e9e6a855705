#include "game/screens/other/account/OtherPurchaseHistoryDialog.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/translated.h"
#include "game/screens/other/account/transactionTexts.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    DATE = 1,
    REASON = 4,
    BOUGHT_CAPTION = 5,
    ICON = 7,
    BOUGHT = 8,
    GIVEN_CAPTION = 10,
    GIVEN = 13,
};

constexpr auto GEM = Resources::Image::Brenholt38;
constexpr Size REASON_ROOM(700, 300);

}

void OtherPurchaseHistoryDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal31, GEM);
}

Ref<Node> OtherPurchaseHistoryDialog::setupContent(LayoutLoader*)
{
    setupButtons(DIALOG_TYPE_OK);
    auto layout = loadLayout(token, Resources::Layout::Modal31);
    layout->child<Sprite>(ICON)->initWithFile(assetPath(token, GEM));
    layout->write(BOUGHT_CAPTION, translated("購入分"));
    layout->write(GIVEN_CAPTION, translated("プレゼント分"));
    auto* reason = layout->child<Label>(REASON);
    reason->setOutline({ 255, 255, 255, 255 }, 1);
    reason->setMaxLineWidth(REASON_ROOM.width);
    return layout;
}

void OtherPurchaseHistoryDialog::setTransaction(const storvex::Transaction& transaction)
{
    const std::pair<Tag, std::string> texts[] = {
        { DATE, getDateString(transaction.date()) },
        { REASON, transaction.reason() },
        { BOUGHT, getHCString(transaction.balanceCharge()) },
        { GIVEN, getHCString(transaction.balanceFree()) },
    };
    for (const auto& [tag, text] : texts)
        childOf<Label>(contentNode, tag)->setString(text);
}

}
