/*
 * Counts the chapters in order up to the first that is locked or still to come, and picks the
 * stories to tell.
 */
#include "game/screens/raid/story/OpenChapters.h"

#include "game/master/raids/story/RaidStoryChapterMaster.h"
#include "game/userdata/clock/Schedule.h"

namespace korvan {

// A chapter that is still to come counts already, and ends the tower.
OpenChapters OpenChapters::find(int seen)
{
    OpenChapters open;
    for (const auto& chapter : RaidStoryChapterMaster::getAll()) {
        if (!chapter->isReadRequiredStory())
            break;
        ++open.count;
        open.levelNovelId = chapter->getLevelNovelMasterId();
        if (!Schedule::canPlay(chapter->getScheduleMasterId()))
            break;
        // With 2 seen and 3 playable, only the third sets this; if it has no new story, the id is
        // cleared.
        if (open.count > seen)
            open.chapterNovelId = chapter->hasNewSectionStory() ? chapter->getChapterNovelMasterId() : "";
    }
    return open;
}

}
