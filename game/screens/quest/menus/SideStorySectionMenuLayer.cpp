/*
 * Lists a chapter's playable sections as plain rows with their campaigns, and opens the quests of
 * the row that is tapped. The rows and the taps both use the index into sections, so that list
 * must keep the order in which the rows were built.
 */
#include "game/screens/quest/menus/SideStorySectionMenuLayer.h"

#include "game/master/story/ChapterMaster.h"
#include "game/screens/quest/QuestMenuLayer.h"

namespace korvan {

namespace {
constexpr auto TITLE = Resources::Image::ListHeaderBtfYorimichi;
}

void SideStorySectionMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestSectionMenuBaseLayer::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
}

bool SideStorySectionMenuLayer::init(const AssetToken& newToken, const std::shared_ptr<ScenarioMaster>& newScenario,
    const std::shared_ptr<ChapterMaster>& newChapter)
{
    scenario = newScenario;
    chapter = newChapter;
    // Filtered before the base init, in the chapter's order. A section with no quest open to the
    // player gets no row.
    std::ranges::copy_if(chapter->getSections(), std::back_inserter(sections), checkSectionHasQuest);
    if (!QuestSectionMenuBaseLayer::init(newToken))
        return false;
    setTitleImage(TITLE);
    return true;
}

void SideStorySectionMenuLayer::updateSimpleItemNode(int index, MenuItemSimpleNode* row)
{
    QuestSectionMenuBaseLayer::updateSimpleItemNode(index, row);
    setCampaignMessage(index, *row);
}

void SideStorySectionMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    // Goes straight to the plain quest menu instead of createNextQuestMenuLayer, so the section's
    // kind makes no difference here.
    openOver(*QuestMenuLayer::create(token, { scenario, chapter, sections[index] }));
}

}
