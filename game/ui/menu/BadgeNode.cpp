/*
 * Shows a count in a short window, or in a long one with an icon. The setters clear the icons,
 * choose the window and call setCount last, because it hides everything again for a count of 0 or
 * less.
 */
#include "game/ui/menu/BadgeNode.h"

#include "game/base/StringResource.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { LONG_WINDOW = 1, COUNT = 2, LONG_WINDOW_TAIL = 4, SHORT_WINDOW = 5 };
// The limit itself is already shortened: 98 is written out, 99 becomes "99+".
constexpr int MANY = 99;
}

void BadgeNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(Resources::Layout::HomeWhitebadge));
    files.insert(Resources::getPath(Resources::Layout::HomeWhitebadgeIcon));
}

bool BadgeNode::init(const AssetToken& grant)
{
    token = grant;
    setCascadeOpacityEnabled(true); // it is as dim as a locked row
    badgeFrame = add(loadLayout(token, Resources::Layout::HomeWhitebadge));
    // The icons hang under the long window, so they disappear along with it.
    iconFrame = badgeFrame->child(LONG_WINDOW)->add(loadLayout(token, Resources::Layout::HomeWhitebadgeIcon));
    hideIcon();
    iconFrame->child(ALERT)->setVisible(true);
    hideAll();
    return true;
}

void BadgeNode::setSimpleCount(int count)
{
    hideIcon();
    showShortWindow();
    setCount(count);
}

void BadgeNode::showWithIcon(IconTag icon, int count)
{
    hideIcon();
    iconFrame->child(icon)->setVisible(true);
    showLongWindow();
    setCount(count);
}

void BadgeNode::setCount(int count)
{
    // Starts at -1, so a first count above 0 is always written. Later the text is rewritten only
    // when the number differs.
    bool isNew = std::exchange(lastCount, count) != count;
    // Hiding does not depend on isNew: the setters have just shown a window, so a second 0 in a
    // row has to hide it again.
    if (count <= 0)
        hideAll();
    else if (isNew)
        badgeFrame->write(COUNT, count >= MANY ? "99+" : tableText("common_number", count));
}

void BadgeNode::hideIcon()
{
    for (auto& icon : iconFrame->getChildren())
        icon->setVisible(false);
}

void BadgeNode::showWindow(Window window)
{
    badgeFrame->child(COUNT)->setVisible(window != Window::None);
    badgeFrame->child(SHORT_WINDOW)->setVisible(window == Window::Short);
    badgeFrame->child(LONG_WINDOW)->setVisible(window == Window::Long);
    badgeFrame->child(LONG_WINDOW_TAIL)->setVisible(window == Window::Long);
}

}
