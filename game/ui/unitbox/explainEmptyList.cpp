/*
 * Keeps at most one reason in a list: each call first takes away the one before, so that repeated
 * calls don't pile up texts.
 */
#include "game/ui/unitbox/explainEmptyList.h"

#include "game/base/StringResource.h"
#include "game/ui/createEmptyText.h"

namespace korvan {

using namespace engine;

namespace {
constexpr int REASON = 99; // the cells' tags begin with 100
}

void explainEmptyList(Node& list, const AssetToken& token, const std::string& textKey)
{
    list.removeChildByTag(REASON);
    if (textKey.empty())
        return;
    const auto reason = createEmptyText(token, tableText(textKey));
    reason->setPosition(list.getContentSize().center());
    list.addChild(reason, 0, REASON);
}

}
