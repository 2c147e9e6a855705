#pragma once

#include "engine/frame/Agenda.h"
#include "game/assets/AssetToken.h"
#include "game/platform/Singleton.h"
#include "game/platform/sound/ManagedSound.h"

#include <deque>
#include <optional>

namespace korvan {

class MusicMaster;

// The one piece of music that plays. Playing, stopping and fading are jobs that the frames work off strictly in
// order, so a fade of two seconds holds back whatever was asked for after it. Paths are local ones.
class BgmEngine : public Singleton<BgmEngine> {
public:
    static constexpr float USUAL_FADE_OUT = 2;

    BgmEngine();

    // Fades the old music out and starts this one, unless it is the current one already. An empty path only stops.
    void play(const std::string& path, bool loop = true);
    void play(const std::string& path, float volume);
    void play(const AssetToken& token, const std::shared_ptr<MusicMaster>& music, float volume = 1,
        float fadeOutSeconds = USUAL_FADE_OUT);

    // The same, but it gives way to a quick play that is still waiting.
    void play(const std::string& path, bool loop, int startFrame, int loopStartFrame, int loopEndFrame, float volume,
        float fadeOutSeconds);

    // Cuts short every fade, skips the music that waits, and starts this one.
    void playQuickly(const std::string& path, int startFrame = 0, int loopStartFrame = 0, int loopEndFrame = 0);

    // Takes an asset's name, and plays it once it is on the device, unless other music is asked for first.
    void prepareAndPlay(const std::string& name, bool quick);

    // The same, for the home music that the player has chosen.
    void playDefaultBGM(bool quick);

    void stop(float seconds);

    // Fade to silence and back to full volume; the music runs on.
    void mute(float seconds);
    void play(float seconds);

    // Ignored while the player has muted the music.
    void changeVolume(float target, float seconds);

    // These act on the present stream at once. Without one, the volume is 1 and the speed -1.
    void changePitch(float semitones);
    void changeSpeed(float speed);
    float getVolume() const { return sound ? sound->getVolume() : 1; }
    float getSpeed() const { return sound ? sound->getSpeed() : -1; }

    // The path stays current after a jingle has ended or a file has failed, so asking for it again does nothing.
    std::string getCurrentPlaying() const { return current; }
    bool isSameMusic(const std::string& name) const;

private:
    struct Track {
        std::string path;
        bool loops;
        int startFrame;
        int loopStartFrame;
        int loopEndFrame;
        float volume;
    };

    // Every job is a fade. Some then stop the music, and some of those start the next.
    struct Job {
        float targetVolume;
        float seconds;
        bool stops = false;
        std::optional<Track> next;

        std::optional<float> startVolume; // from the moment the fade begins
        float elapsed = 0;
    };

    void update(float seconds);
    bool advance(Job& job, float seconds);
    bool fade(Job& job, float seconds);
    bool isUsable() const;
    void start(const Track& track);

    std::deque<Job> jobs;
    ManagedSound sound;
    std::string current;
    std::string quickName; // a quick play that hasn't started yet
    int musicRequests = 0;
    engine::Agenda agenda;
};

}
