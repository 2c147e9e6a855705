#pragma once

#include "engine/frame/Agenda.h"
#include "game/platform/Singleton.h"
#include "game/platform/sound/SoundContainer.h"

#include <deque>

namespace korvan {

// Every effect and voice plays through here, sorted into containers that each have a limit of their own: a character
// never speaks two lines at once, while hits may overlap. Paths are local ones (see `resolveSound`). An empty path, a
// null sound and an unknown container are ignored. Engine thread only, like all of this folder.
class SoundCore : public Singleton<SoundCore> {
public:
    enum SoundContainerType : int {
        DEFAULT = 0,
        HEROINE_VOICE = 1,
        HERO_VOICE = 2,
        LEVEL_UP = 3,
        SPHERE = 4,
        BIKE_MOVE = 5,
        BATTLE_ACTION = 6,
        TRAP = 7,
        TRAP_LASER = 8,
        COLLABORATION_STAGE = 9,
        RESULT_ITEM = 10,
        CHAIN_UP = 11,
        STORY_VOICE = 12,
        SPARE = 13,
        GACHA_MOVIE = 14,
        UNIT_VOICE = 15,
        ENEMY_VOICE = 16,
        PROFILE_VOICE = 17,
        HOME_ORDER_VOICE = 18,
        TRANSFORMATION = 19,
    };

    SoundCore();

    // With `force` the file plays even when the six streams are taken, at the cost of the oldest.
    void playEffect(const std::string& path, SoundContainerType type = DEFAULT, bool force = false);
    void playEffect(const std::string& path, bool force) { playEffect(path, DEFAULT, force); }
    void playEffect(engine::SoundPtr sound, SoundContainerType type);

    // Makes the sound only when the container has room for it.
    void playBankEffect(const std::shared_ptr<const engine::AudioBank>& bank, std::string_view entry,
        SoundContainerType type, float semitones = 0);

    bool getContainerIsAvailable(SoundContainerType type) const;
    bool isPlaying(SoundContainerType type) const;
    // Nothing plays there, and nothing is about to.
    bool isEmpty(SoundContainerType type) const { return !exists(type) || containers[type].isEmpty(); }
    void removeSoundContainer(SoundContainerType type);

    // The callback runs once for each sound that the container ends, and stays until it is replaced.
    void setRemoveCompletionCallback(SoundContainerType type, std::function<void()> callback);
    std::function<void()> getRemoveCompletionCallback(SoundContainerType type) const;

    // Takes over a sound whose owner is done with it, turns it down from full volume and ends it.
    void fadeOut(ManagedSound sound, float seconds);

private:
    struct Fade {
        ManagedSound sound;
        float seconds;
        float elapsed = 0;
    };

    void update(float seconds);
    bool exists(SoundContainerType type) const { return type >= 0 && type < std::ssize(containers); }

    SoundContainer::Streams streams;
    std::deque<SoundContainer> containers;
    std::vector<Fade> fades;
    engine::Agenda agenda;
};

}
