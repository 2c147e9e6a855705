/*
 * Lists the chapters of the quest memories by their descriptions and opens the chosen one over
 * itself. The index of a row is passed on unchanged as the chapter's place, so the names have to
 * stay in the order of the chapters.
 */
#include "game/screens/quest/QuestMemoryTypeMenuLayer.h"

#include "game/master/story/ScenarioMaster.h"
#include "game/screens/quest/menus/QuestMemoryMenuLayer.h"

namespace korvan {

void QuestMemoryTypeMenuLayer::getRequiredAssets(AssetNames& files)
{
    QuestMemoryMenuLayer::getRequiredAssets(files);
}

bool QuestMemoryTypeMenuLayer::init(const AssetToken& newToken)
{
    // The names are filled in before the base class's init(), so that whatever it builds can
    // already count them. Without the scenario the list stays empty.
    if (const auto memories = ScenarioMaster::get(ScenarioMaster::QUEST_MEMORY_SCENARIO_ID)) {
        for (const auto& chapter : memories->getChapters())
            typeNames.push_back(chapter->getDescription());
    }
    if (!AbsMenuLayer::init(newToken))
        return false;
    setTitleImage(Resources::Image::ListHeaderBtfQuestmemory);
    return true;
}

void QuestMemoryTypeMenuLayer::onSelectedSimpleItem(int index, MenuItemSimpleNode*)
{
    playSelectSound();
    openMemories(index);
}

engine::Ref<SectionBannerMenuLayer> QuestMemoryTypeMenuLayer::openMemories(int typeIndex, bool isAnimated)
{
    const auto memories = QuestMemoryMenuLayer::create(token, typeIndex);
    openOver(*memories, isAnimated);
    return memories;
}

}
