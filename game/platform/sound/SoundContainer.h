#pragma once

#include "game/platform/sound/ManagedSound.h"

#include <functional>

namespace korvan {

// Owns the effects of one kind and limits how many of them sound at once. While earlier sounds still load or wait for
// the next update, a full container refuses new ones; once they play, the newest cuts off the oldest.
class SoundContainer {
public:
    static constexpr size_t UNLIMITED = 0;
    static constexpr size_t MOST_STREAMS = 6;

    // The effects that are read from files, oldest first. All containers share one such list and its cap.
    struct Stream {
        engine::AudioSound* sound;
        SoundContainer* owner;
    };
    using Streams = std::vector<Stream>;

    SoundContainer(size_t voiceLimit, Streams& sharedStreams)
        : limit(voiceLimit)
        , streams(sharedStreams)
    {
    }

    void playEffect(engine::SoundPtr sound);

    // At the cap of the streams a file is dropped, or with `force` ends the oldest stream of any container.
    void playEffect(const std::string& path, bool force = false);

    void update();

    // Ends what plays and what is about to. What still loads will start all the same.
    void removeSoundContainer();

    bool isPlaying() const;
    bool isEmpty() const { return loading.empty() && toStart.empty() && playing.empty(); }
    bool isOverLimit() const { return limit != UNLIMITED && loading.size() + toStart.size() >= limit; }

    // Runs once for every sound that this container ends: finished, failed, cut off, evicted or cleared.
    std::function<void()> removeCompletion;

private:
    void releaseFinished();
    void collectLoaded();
    void startWaiting();
    void destroySound(engine::AudioSound* sound);
    void removeSound(engine::AudioSound* sound);

    size_t limit;
    Streams& streams;
    std::vector<engine::SoundPtr> loading;
    std::vector<engine::SoundPtr> toStart;
    std::vector<ManagedSound> playing; // oldest first
};

}
