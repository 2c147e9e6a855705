/*
 * Keeps a queue of fades and works on the front one each frame; a finished job may stop the music
 * and start the next track. The path of the current track decides whether a request is a repeat,
 * and the name of a waiting quick play shortens the fades before it. Requests only add jobs,
 * whereas pitch and speed go straight to the stream.
 */
#include "game/platform/sound/BgmEngine.h"

#include "game/platform/sound/SoundFiles.h"
#include "game/userdata/settings/UserSettings.h"

#include <cmath>

namespace korvan {

BgmEngine::BgmEngine()
{
    agenda.everyFrame("update", [this](float seconds) { update(seconds); });
}

void BgmEngine::play(const std::string& path, bool loop)
{
    // An ordinary request calls off the hurry of a quick play that still waits, so fades get their
    // full length again.
    quickName.clear();
    play(path, loop, 0, 0, 0, 1, USUAL_FADE_OUT);
}

void BgmEngine::play(const std::string& path, float volume)
{
    quickName.clear();
    play(path, true, 0, 0, 0, volume, USUAL_FADE_OUT);
}

void BgmEngine::play(const std::string& path, bool loop, int startFrame, int loopStartFrame, int loopEndFrame,
    float volume, float fadeOutSeconds)
{
    stop(fadeOutSeconds);
    // stop() has just added the job at the back, so the track hangs on that very fade.
    if (!path.empty())
        jobs.back().next = Track{ path, loop, startFrame, loopStartFrame, loopEndFrame, volume };
}

void BgmEngine::playQuickly(const std::string& path, int startFrame, int loopStartFrame, int loopEndFrame)
{
    if (current == path && !quickName.empty())
        return;
    // Set before the job is queued; the long play() leaves it alone, unlike the short ones.
    quickName = path;
    play(path, true, startFrame, loopStartFrame, loopEndFrame, 1, 0);
}

void BgmEngine::stop(float seconds)
{
    ++musicRequests;
    jobs.push_back({ .targetVolume = 0, .seconds = seconds, .stops = true });
}

void BgmEngine::mute(float seconds)
{
    jobs.push_back({ .targetVolume = 0, .seconds = seconds });
}

void BgmEngine::play(float seconds)
{
    jobs.push_back({ .targetVolume = 1, .seconds = seconds });
}

void BgmEngine::changeVolume(float target, float seconds)
{
    // Checked when asked, not when the job runs.
    if (!UserSettings::isMuteBgm())
        jobs.push_back({ .targetVolume = target, .seconds = seconds });
}

void BgmEngine::changePitch(float semitones)
{
    if (sound)
        sound->setPitchShift(semitones);
}

void BgmEngine::changeSpeed(float speed)
{
    if (sound)
        sound->setSpeed(speed);
}

bool BgmEngine::isSameMusic(const std::string& name) const
{
    // A part of the path is enough, so an empty name matches whatever is current.
    return !current.empty() && current.find(name) != std::string::npos;
}

void BgmEngine::update(float seconds)
{
    // Several jobs can finish in one frame. If B waits behind A's fade and C is played quickly, A
    // ends, B is skipped and C starts in the same pass, provided A was already playing.
    while (!jobs.empty() && advance(jobs.front(), seconds))
        jobs.pop_front();
}

// True when the job is done.
bool BgmEngine::advance(Job& job, float seconds)
{
    // The music is already on, so the whole job is dropped, including its fade and stop.
    if (job.next && job.next->path == current) {
        if (quickName == current)
            quickName.clear(); // or it would go on cutting every later fade short
        return true;
    }

    // A fade that has begun runs its time even if the stream ends meanwhile. Without a usable
    // stream there is nothing to fade, and the next track starts at once.
    if (job.startVolume || isUsable()) {
        if (!fade(job, seconds))
            return false;
        if (job.stops) {
            current.clear();
            sound = {};
        }
    }
    if (job.next)
        start(*job.next);
    return true;
}

// True when the volume has reached its target.
bool BgmEngine::fade(Job& job, float seconds)
{
    if (job.startVolume)
        job.elapsed += seconds;
    else if (sound->isPlaying())
        job.startVolume = sound->getVolume();
    else
        return false; // still loading

    // From 1 to 0 in 2 seconds, 0.5 seconds in gives 0.75. A length of zero is over immediately,
    // so the division never sees it.
    const bool isOver = job.elapsed >= job.seconds || !quickName.empty();
    sound.setVolume(
        isOver ? job.targetVolume : std::lerp(*job.startVolume, job.targetVolume, job.elapsed / job.seconds));
    return isOver;
}

bool BgmEngine::isUsable() const
{
    // A stream still loading counts as usable, one that is ready but no longer plays doesn't.
    return sound && !sound->isFailed() && (!sound->isReady() || sound->isPlaying());
}

void BgmEngine::start(const Track& track)
{
    // Set even for a track that is skipped for a quick play, and before loading, so later requests
    // compare with the latest track reached.
    current = track.path;
    if (quickName == current)
        quickName.clear();
    if (!quickName.empty())
        return;

    engine::SoundPtr stream = openStream(track.path);
    if (stream) {
        stream->setPlayPosition(track.startFrame);
        // Equal frames, such as the default zeros, mean that no loop section is set.
        if (track.loopStartFrame != track.loopEndFrame)
            stream->setLoop(track.loopStartFrame, track.loopEndFrame);
        stream->setVolume(track.volume);
        stream->setLoopCount(track.loops ? engine::AudioSound::LOOP_FOREVER : 0);
    }
    sound = ManagedSound::play(std::move(stream), SoundVolumeManager::BGM);
}

}
