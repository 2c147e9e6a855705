/*
 * Shows one chapter, or all but the main one together, as a button with a caption and a mark for
 * new stories.
 */
#include "game/screens/raid/story/RaidStoryButton.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/screens/raid/story/mainChapter.h"
#include "game/ui/layout/LayoutLoader.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { NEWS = 1, CAPTION, BUTTON = 4 };

}

void RaidStoryButton::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidChapterSelectButton, Resources::Layout::RaidChapterSelectButtonBoss);
}

bool RaidStoryButton::init(const AssetToken& token, const std::string& chapterMasterId, TapCallback onTapped)
{
    chapterId = chapterMasterId;
    // The empty id, which belongs to no single chapter, takes a layout of its own.
    layout = addLayout(*this, token,
        chapterId.empty() ? Resources::Layout::RaidChapterSelectButtonBoss
                          : Resources::Layout::RaidChapterSelectButton);
    layout->setCascadeOpacityEnabled(true);
    setCascadeOpacityEnabled(true);

    auto* caption = layout->child<Label>(CAPTION);
    // Without a chapter the layout's own text stays, and the tap passes on whatever the caption
    // says.
    if (const auto chapter = RaidStoryChapterMaster::get(chapterId))
        caption->setString(chapter->getTitle());
    layout->onTap(BUTTON, [caption, onTapped] { callIfSet(onTapped, caption->getString()); });
    const auto showNews = [this](float) { layout->child(NEWS)->setVisible(hasNews()); };
    // Called once by hand so that the mark is right before the first frame; then it is tested
    // every frame, as stories may be read while the button stands.
    showNews(0);
    scheduleEveryFrame("news", showNews);
    return true;
}

bool RaidStoryButton::hasNews() const
{
    if (const auto chapter = RaidStoryChapterMaster::get(chapterId))
        return chapter->hasNewSectionStory();
    // No chapter has this id, so the mark shows as soon as one chapter other than the main one has
    // news.
    return std::ranges::any_of(RaidStoryChapterMaster::getAll(),
        [](const auto& chapter) { return !isMainChapter(chapter->getId()) && chapter->hasNewSectionStory(); });
}

}
