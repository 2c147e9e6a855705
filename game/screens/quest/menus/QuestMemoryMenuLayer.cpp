/*
 * Shows the remembered sections of one chapter of the quest memories as picture banners. A section
 * is remembered if it has no death party, is not the multiplayer tutorial and has at least one
 * quest in the player's quest book. The same filter serves the gathering of assets and init(), so
 * the pictures asked for match the sections that are shown.
 */
#include "game/screens/quest/menus/QuestMemoryMenuLayer.h"

#include "game/master/duels/DeathPartyMaster.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/ui/menu/rows/MenuItemQuestMemoryImageNode.h"
#include "game/userdata/quests/QuestBook.h"

namespace korvan {

namespace {

constexpr auto TITLE = Resources::Image::ListHeaderBtfQuestmemory;

bool isRemembered(const std::shared_ptr<SectionMaster>& section)
{
    return !section->getDeathPartyMaster() && section->getID() != UserData::MULTIPLAY_TUTORIAL_SECTION_ID
        && std::ranges::any_of(
            section->getQuests(), [](const auto& quest) { return QuestBook::get(quest->getID()) != nullptr; });
}

}

void QuestMemoryMenuLayer::getRequiredAssets(AssetNames& files)
{
    SectionBannerMenuLayer::getRequiredAssets(files);
    files.insert(Resources::getPath(TITLE));
    if (const auto memories = ScenarioMaster::get(ScenarioMaster::QUEST_MEMORY_SCENARIO_ID)) {
        for (const auto& chapter : memories->getChapters())
            addPictures(files, getAvailableSections(*chapter));
    }
}

QuestMemoryMenuLayer::Sections QuestMemoryMenuLayer::getAvailableSections(const ChapterMaster& chapter)
{
    // This is a copy, so erasing from it leaves the chapter's own sections whole.
    Sections available = chapter.getSections();
    std::erase_if(available, [](const Section& section) { return !isRemembered(section); });
    return available;
}

bool QuestMemoryMenuLayer::init(const AssetToken& newToken, int typeIndex)
{
    const auto memories = ScenarioMaster::get(ScenarioMaster::QUEST_MEMORY_SCENARIO_ID);
    // Without the scenario or its chapters the base class gets no chapter and no sections, and
    // front() below is never called on an empty list.
    if (!memories || memories->getChapters().empty())
        return SectionBannerMenuLayer::init(newToken, memories, nullptr, {}, TITLE);
    const auto& chapters = memories->getChapters();
    // With three chapters, 2 picks the last one, while 3 and -1 both fall back to the first.
    const auto& shown = typeIndex >= 0 && typeIndex < std::ssize(chapters) ? chapters[typeIndex] : chapters.front();
    return SectionBannerMenuLayer::init(newToken, memories, shown, getAvailableSections(*shown), TITLE);
}

engine::Ref<QuestMemoryMenuLayer::Banner> QuestMemoryMenuLayer::createBanner(const Section& section)
{
    return MenuItemQuestMemoryImageNode::create(token, section);
}

void QuestMemoryMenuLayer::fillBanner(Banner& banner, const Section& section)
{
    // The cast relies on createBanner() handing out exactly this type, so the two have to change
    // together.
    static_cast<MenuItemQuestMemoryImageNode&>(banner).show();
    showMarks(banner, section);
}

}
