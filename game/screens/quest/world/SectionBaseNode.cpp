/*
 * Loads the layout that a section's button is made of, and fills in its name, the memories that it
 * asks for and its campaign picture. init() has to come first, since the other methods write into
 * the layout and read the section that it stores. The subclass names the layout and the tags.
 */
#include "game/screens/quest/world/SectionBaseNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/StringResource.h"
#include "game/master/campaigns/QuestCampaign.h"
#include "game/master/story/SectionMaster.h"
#include "game/ui/framedPictures.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

void SectionBaseNode::getRequiredContentAssets(AssetNames& files, const SectionMaster& section)
{
    files.insert(section.getImagePath());
    for (const auto& campaign : QuestCampaign::getValidCampaigns(section.getID()))
        files.insert(campaign->getImagePath());
}

bool SectionBaseNode::init(
    const AssetToken& newToken, const Section& newSection, const std::string& layoutPath, int nameTag)
{
    token = newToken;
    section = newSection;
    root = add(LayoutLoader::getInstance()->loadFromJson(token, layoutPath));
    root->setCascadeOpacityEnabled(true);
    root->write(nameTag, section->getNameShort());
    // Gives the node itself bounds, which the lesson in SectionScene points at.
    setContentSize(root->getContentSize());
    // With the flag on both nodes, one setOpacity() on the outer one pales the whole button, as
    // MainSectionNode needs for locked sections.
    setCascadeOpacityEnabled(true);
    return true;
}

std::string SectionBaseNode::getSectionId() const
{
    return section->getID();
}

void SectionBaseNode::showRequiredKioku(int badge, int count)
{
    centerPictureIn(root->child(badge), token, Resources::getPath(Resources::Image::WorldMemory38));
    root->write(count, tableText("quest_Quest_Chapter_Parts.13", section->getRequiredKioku()));
}

bool SectionBaseNode::showCampaign(int badge)
{
    // MainSectionNode calls this again whenever it repaints, so the old picture goes first, or
    // they would pile up.
    root->child(badge)->removeAllChildren();
    for (const auto& campaign : QuestCampaign::getValidCampaigns(section->getID())) {
        if (campaign->getImagePath().empty())
            continue;
        auto picture = AssetFileUtils::getSprite(token, campaign->getImagePath());
        picture->setAnchorPoint({});
        root->child(badge)->addChild(picture);
        return true;
    }
    return false;
}

}
