/*
 * Plays the sounds of a quest, taking each from the quest's row in the master data or falling back
 * to a built-in one. In the row, an empty field means the default and "none" means silence.
 * Effects end up in SoundCore and music in BgmEngine, both after the name has been resolved to a
 * path. The row is looked up at each play, so nothing has to be prepared except the assets.
 */
#include "game/platform/sound/BikeQuestSoundProxy.h"

#include "game/master/schema/quests_rows.h"
#include "game/platform/sound/BgmEngine.h"
#include "game/platform/sound/MenuSound.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

namespace korvan {

namespace {

using Sound = Resources::Sound;
using Music = Resources::Music;

constexpr std::string_view SILENCE = "none";

// Without a row, every field reads as "".
rows::QuestSound getQuestSound(const std::string& id)
{
    return rows::QuestSound::find(id);
}

}

// Gathers built-in files whether or not the row replaces them. A sound that a new play method uses
// has to be added here as well.
void BikeQuestSoundProxy::getRequiredContentAssets(AssetNames& names, const std::string& questSoundId)
{
    for (Sound sound :
        { Sound::EnemyVanish, Sound::Battletransition, Sound::BossSequence, Sound::Clear, Sound::Damage })
        names.insert(Resources::getPath(sound));
    // The caller of playLoseJingle() picks the built-in music; these three are the ones gathered
    // for it.
    for (Music music : { Music::Gameover, Music::RaidLose, Music::RaidTimeup })
        names.insert(Resources::getPath(music));

    const rows::QuestSound row = getQuestSound(questSoundId);
    for (const std::string& name :
        { row.enemy_vanish_sound(), row.battle_transition_sound(), row.warning_sound(), row.game_cleared_sound(),
            row.quest_start_sound(), row.trap_hit_sound(), row.lose_sound(), row.result_sound() }) {
        names.insert(name);
    }
}

void BikeQuestSoundProxy::playEnemyVanish() const
{
    playSoundPath(getQuestSound(questSoundId).enemy_vanish_sound(), Sound::EnemyVanish);
}

void BikeQuestSoundProxy::playBattleTransition() const
{
    playSoundPath(getQuestSound(questSoundId).battle_transition_sound(), Sound::Battletransition);
}

void BikeQuestSoundProxy::playWarning() const
{
    playSoundPath(getQuestSound(questSoundId).warning_sound(), Sound::BossSequence);
}

void BikeQuestSoundProxy::playGameCleared() const
{
    playSoundPath(getQuestSound(questSoundId).game_cleared_sound(), Sound::Clear);
}

void BikeQuestSoundProxy::playTrapHit() const
{
    playSoundPath(getQuestSound(questSoundId).trap_hit_sound(), Sound::Damage);
}

void BikeQuestSoundProxy::playQuestStart() const
{
    // The default is a menu sound rather than one of Resources::Sound, so playSoundPath() can't
    // supply it.
    const std::string choice = getQuestSound(questSoundId).quest_start_sound();
    if (choice.empty())
        MenuSound::play(MenuSound::DECIDE02);
    else
        playEffect(choice);
}

// Tells whether the row decided the matter. That includes "none", which fades the music out and
// still returns true; on false nothing has been touched.
bool BikeQuestSoundProxy::playResult() const
{
    const std::string choice = getQuestSound(questSoundId).result_sound();
    if (!choice.empty())
        playMusic(choice, true);
    return !choice.empty();
}

void BikeQuestSoundProxy::playSoundPath(const std::string& choice, Sound builtIn) const
{
    // The fallback is chosen before playEffect() looks for "none", so a silenced field never
    // brings the built-in sound back.
    playEffect(choice.empty() ? Resources::getPath(builtIn) : choice);
}

void BikeQuestSoundProxy::playLoseJingle(Music builtIn) const
{
    const std::string choice = getQuestSound(questSoundId).lose_sound();
    // Played once, unlike the result music, which loops.
    playMusic(choice.empty() ? Resources::getPath(builtIn) : choice, false);
}

void BikeQuestSoundProxy::playEffect(const std::string& name) const
{
    if (name != SILENCE)
        SoundCore::getInstance()->playEffect(resolveSound(token, name));
}

void BikeQuestSoundProxy::playMusic(const std::string& name, bool loop) const
{
    // For an effect, silence means doing nothing, but here the music that is running has to be
    // stopped.
    if (name == SILENCE)
        BgmEngine::getInstance()->stop(BgmEngine::USUAL_FADE_OUT);
    else
        BgmEngine::getInstance()->play(resolveSound(token, name), loop);
}

}
