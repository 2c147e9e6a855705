#pragma once

#include "game/screens/story/playStory.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

// Which stories of one kind the device has shown.
struct ReadList {
    bool (*isRead)(const std::string& novelId);
    void (*setRead)(const std::string& novelId);
    bool startsMusic = false; // the screen does, after each of them
};

inline constexpr ReadList IDEA_STORIES{ UserSettings::isReadRaidIdeaNovel, UserSettings::setReadRaidIdeaNovel, true };
inline constexpr ReadList EVENT_STORIES{ UserSettings::isReadRaidEventNovel, UserSettings::setReadRaidEventNovel,
    true };
inline constexpr ReadList SPOT_STORIES{ UserSettings::isReadRaidSpotNovel, UserSettings::setReadRaidSpotNovel, true };
inline constexpr ReadList INCUBATOR_STORIES{ UserSettings::isReadRaidIncubatorNovel,
    UserSettings::setReadRaidIncubatorNovel };
inline constexpr ReadList CHAPTER_STORIES{ UserSettings::isReadRaidStoryChapterNovel,
    UserSettings::setReadRaidStoryChapterNovel, true };

// Plays the story, if there is one that hasn't been shown yet, and goes on after it; else at once.
inline void playOnce(
    engine::Node& host, int zOrder, const std::string& novelId, ReadList list, std::function<void()> then)
{
    if (novelId.empty() || list.isRead(novelId))
        return then();
    const auto onFinished = [=] {
        list.setRead(novelId);
        then();
    };
    playStory(host, zOrder, novelId, { .onFinished = onFinished, .startsMusic = list.startsMusic }, true);
}

}
