/*
 * Starts the host's video screen and sorts the event names that it sends back into ended, failed
 * or neither. The matching slot is then posted to.
 */
#include "game/platform/host/YouTubePlayer.h"

#include "engine/base/Log.h"
#include "game/platform/host/HostActivity.h"

#include <map>

namespace {

enum class Meaning { NOTHING, ENDED, FAILED };

const std::map<std::string, Meaning> EVENTS = {
    { "FROM_ACTIVITY_RESULT", Meaning::NOTHING },
    { "BACK_PRESS", Meaning::ENDED },
    { "FROM_RESUME", Meaning::ENDED },
    { "VIDEO_END", Meaning::ENDED },
    { "DESTROY", Meaning::ENDED },
    { "VIDEO_ID_EMPTY", Meaning::FAILED },
    { "EXCEPTION", Meaning::FAILED },
    { "PLAYER_ERROR", Meaning::FAILED },
};

}

void YouTubePlayer::play(const std::string& videoId) const
{
    korvan::activity::call("playYouTube", "(Ljava/lang/String;)V", videoId);
}

void YouTubePlayer::dismiss()
{
    engine::logDebug("YouTubePlayer::dismiss");
    // Clears the owner too; the failed slot keeps its callback.
    ended.set(nullptr);
}

void YouTubePlayer::releaseCallbacks(const void* owner)
{
    ended.release(owner);
    failed.release(owner);
}

void YouTubePlayer::onYouTubeResult(const std::string& event) const
{
    const auto known = EVENTS.find(event);
    engine::logDebug("onYouTubeResult in C++: exec {}", known == EVENTS.end() ? "Unknown" : event);
    // VIDEO_END and then DESTROY post twice, but the slot is read only when each post runs, so a
    // dismiss in between silences the second.
    if (known != EVENTS.end() && known->second != Meaning::NOTHING)
        (known->second == Meaning::ENDED ? ended : failed).post();
}
