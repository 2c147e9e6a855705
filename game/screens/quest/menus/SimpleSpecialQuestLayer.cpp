/*
 * Puts up a side panel whose button opens a section's page of information. It borrows the layout
 * of the invasions and hides the parts it has no use for. The information looked up in init is
 * kept as a member, because the button reads it at the tap.
 */
#include "game/screens/quest/menus/SimpleSpecialQuestLayer.h"

#include "game/master/events/invasions/InvasionSectionMaster.h"
#include "game/screens/quest/sectionPage.h"
#include "game/ui/ScreenResolution.h"
#include "game/ui/UIUtil.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {

enum Tag { INFO_CAPTION = 12, INFO_BUTTON = 14 };
constexpr std::initializer_list<int> PARTS_OF_INVASIONS = { 1, 2, 3, 4, 6, 7, 9, 10, 11, 15, 17, 19, 21, 22, 23, 25, 27,
    28, 29 };

}

void SimpleSpecialQuestLayer::getRequiredAssets(AssetNames& files)
{
    addSectionPageAssets(files);
    files.insert(Resources::getPath(Resources::Layout::QuestShurai));
}

bool SimpleSpecialQuestLayer::init(const AssetToken& granted, const std::string& informationId)
{
    token = granted;
    information = InvasionSectionMaster::get(informationId);

    auto* panel = addLayout(*this, token, Resources::Layout::QuestShurai);
    panel->hideChildren(PARTS_OF_INVASIONS);
    // With no information or no page to open, both caption and button are hidden and the layer
    // still succeeds.
    panel->setChildrenVisible({ INFO_CAPTION, INFO_BUTTON }, hasSectionPage(information.get()));
    // Information may be null, but hasSectionPage is false then and the button stays hidden, so
    // the dereference relies on the line above.
    panel->onTap(INFO_BUTTON, [this] { openSectionPage(token, *information); });
    infoButton = panel->child(INFO_BUTTON);
    setPositionX(ScreenResolution::getOffsetXForSuperWideScreen() - ScreenResolution::getSuperWideScreenMarginLeft());
    return true;
}

engine::Rect SimpleSpecialQuestLayer::getTouchableRect() const
{
    return infoButton->isVisible() ? UIUtil::getGlobalBoundingRect(infoButton) : engine::Rect();
}

}
