/*
 * Adds the information panel to the common quest menu when the section's extension names a master
 * id. The panel goes into the left menu slot, and its button's rectangle becomes the touchable
 * area of this menu.
 */
#include "game/screens/quest/menus/SpecialQuestMenuLayer.h"

#include "game/master/story/SectionMaster.h"
#include "game/screens/quest/menus/SimpleSpecialQuestLayer.h"

namespace korvan {

void SpecialQuestMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestMenuBaseLayer::getRequiredAssets(files);
    SimpleSpecialQuestLayer::getRequiredAssets(files);
}

bool SpecialQuestMenuLayer::init(const AssetToken& newToken, const QuestPlace& newPlace)
{
    if (!QuestMenuBaseLayer::init(newToken, newPlace))
        return false;
    const auto extension = newPlace.section->getExtendSectionType();
    // A missing panel is no failure: the menu of quests works without it, and getTouchableRect
    // then gives an empty rectangle.
    if (!extension || extension->getMasterId().empty())
        return true;

    simpleSpecialQuestLayer = add(SimpleSpecialQuestLayer::create(newToken, extension->getMasterId()));
    setLeftMenuNode(simpleSpecialQuestLayer);
    return true;
}

engine::Rect SpecialQuestMenuLayer::getTouchableRect()
{
    return simpleSpecialQuestLayer ? simpleSpecialQuestLayer->getTouchableRect() : engine::Rect();
}

}
