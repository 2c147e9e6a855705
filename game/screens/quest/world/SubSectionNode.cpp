/*
 * Builds a section's button from a layout and matches its look to the section's state. init() does
 * what stays fixed: the tap handler, the hidden cleared marks and the picture. onEnter() does what
 * can change, the campaign frame and the lock, so both are worked out anew whenever the node
 * enters.
 */
#include "game/screens/quest/world/SubSectionNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/quests/SectionUtil.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag {
    CLEARED_MARK = 3,
    CAMPAIGN = 4,
    TITLE = 7,
    CLEARED_FRAME = 9,
    FRAME = 10,
    BUTTON = 15,
    CAMPAIGN_FRAME = 16,
};

constexpr auto LAYOUT = Resources::Layout::QuestChapterPartsSub;
constexpr Point PICTURE_PLACE{ -5, -5 };
constexpr int PICTURE_Z = 10;
constexpr int PALE = 128;

}

void SubSectionNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(LAYOUT));
}

bool SubSectionNode::init(const AssetToken& newToken, const Section& newSection)
{
    if (!SectionBaseNode::init(newToken, newSection, Resources::getPath(LAYOUT), TITLE))
        return false;
    auto* button = root->child<Button>(BUTTON);
    button->enableCustomTouchInside(true);
    button->addTapHandler([this] { callIfSet(onSubSectionSelected); });
    root->hideChildren({ CLEARED_MARK, CLEARED_FRAME });
    addPicture();
    return true;
}

void SubSectionNode::addPicture()
{
    const std::string path = section->getImagePath();
    // Title and picture exclude each other: an empty path shows the name and adds no sprite.
    root->child(TITLE)->setVisible(path.empty());
    if (path.empty())
        return;
    auto picture = AssetFileUtils::getSprite(token, path);
    // With the anchor at its lower left corner, PICTURE_PLACE says where that corner lies in the
    // button.
    picture->setAnchorPoint({});
    picture->setPosition(PICTURE_PLACE);
    root->child(BUTTON)->addChild(picture, PICTURE_Z);
}

void SubSectionNode::onEnter()
{
    SectionBaseNode::onEnter();
    const bool hasCampaign = showCampaign(CAMPAIGN);
    root->child(CAMPAIGN_FRAME)->setVisible(hasCampaign);
    root->child(FRAME)->setVisible(!hasCampaign);

    const bool isLocked = SectionUtil::isLocked(section);
    // Disabling the button is what keeps a locked section from being selected; the opacity of 128
    // out of 255, about half, only shows it.
    root->child<Button>(BUTTON)->setEnabled(!isLocked);
    setOpacity(isLocked ? PALE : 255);
}

}
