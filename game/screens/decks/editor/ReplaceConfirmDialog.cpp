/*
 * Builds a yes/no dialog that sets the new beside the old. The dialog starts empty; a subclass
 * then calls openWindow once, which picks the layout by whether something is replaced, and after
 * it addPanel for each item, the old one first. The window pointer and isFirstPanel carry the
 * state between these calls, so addPanel before openWindow would go through a null pointer.
 */
#include "game/screens/decks/editor/ReplaceConfirmDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/ColorUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum WindowTag { OLD_PANEL = 4, NEW_PANEL };
// The two windows need the button in different places; the one with two panels has it 120 further
// right.
constexpr Point CLOSE_OF_ONE{ 850, 568 };
constexpr Point CLOSE_OF_TWO{ 970, 568 };
enum PanelTag { THUMBNAIL = 1, HP = 4, ATTACK = 10, HEAL = 16, SKILL_NAME = 24 };
}

void ReplaceConfirmDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    addAssets(files, Resources::Layout::UnitInfoSmall01, Resources::Layout::Modal05, Resources::Layout::Modal06);
}

bool ReplaceConfirmDialog::init(const AssetToken& assets)
{
    return AbsDialog::init(assets, DIALOG_TYPE_YES_NO);
}

// Only an empty node, as the layout depends on the slot, which isn't known until openWindow adds
// the window.
Ref<Node> ReplaceConfirmDialog::setupContent(LayoutLoader*)
{
    return Node::create();
}

LayoutLoaderNode& ReplaceConfirmDialog::openWindow(bool replaces)
{
    window = contentNode->add(loadLayout(token, replaces ? Resources::Layout::Modal06 : Resources::Layout::Modal05));
    window->setAnchorPoint(ANCHOR_CENTER);
    setCloseButtonPosition(replaces ? CLOSE_OF_TWO : CLOSE_OF_ONE);
    // With one panel there is no old one, so the first call to addPanel already goes to NEW_PANEL.
    isFirstPanel = replaces;
    return *window;
}

LayoutLoaderNode& ReplaceConfirmDialog::addPanel(Ref<Node> thumbnail, const Worth& worth)
{
    const auto panel = loadLayout(token, Resources::Layout::UnitInfoSmall01);
    // The flag is used up by the first call: a replacement fills tag 4 and then 5, an empty slot
    // just 5.
    window->child(std::exchange(isFirstPanel, false) ? OLD_PANEL : NEW_PANEL)->addChild(panel);
    panel->child(THUMBNAIL)->addChild(std::move(thumbnail));
    const std::pair<int, int> numbers[] = { { HP, worth.hp }, { ATTACK, worth.attack }, { HEAL, worth.heal } };
    for (const auto& [tag, number] : numbers)
        panel->write(tag, std::to_string(number));
    // A heal of 0 is still written, but greyed out.
    if (worth.heal < 1)
        panel->child<Label>(HEAL)->setColor(ColorUtil::disabledStringColor());
    panel->write(SKILL_NAME, worth.skillName.empty() ? tableText("common_none") : worth.skillName);
    return *panel;
}

}
