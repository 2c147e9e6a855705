#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

namespace korvan {

// The effects and jingles of a battle, as one quest wants them. For each event its quest sound row names a file, says
// "none" for silence, or leaves the built-in sound.
class BikeQuestSoundProxy {
public:
    BikeQuestSoundProxy(AssetToken battleToken, std::string id)
        : token(std::move(battleToken))
        , questSoundId(std::move(id))
    {
    }

    static void getRequiredContentAssets(AssetNames& names, const std::string& questSoundId);

    void playEnemyVanish() const;
    void playBattleTransition() const;
    void playWarning() const;
    void playGameCleared() const;
    void playTrapHit() const;
    void playQuestStart() const;

    // These replace the music, and play once.
    void playLose() const { playLoseJingle(Resources::Music::Gameover); }
    void playRaidLose() const { playLoseJingle(Resources::Music::RaidLose); }
    void playRaidTimeUp() const { playLoseJingle(Resources::Music::RaidTimeup); }

    // False when the quest leaves the music of the result to the caller.
    bool playResult() const;

private:
    void playSoundPath(const std::string& choice, Resources::Sound builtIn) const;
    void playLoseJingle(Resources::Music builtIn) const;
    void playEffect(const std::string& name) const;
    void playMusic(const std::string& name, bool loop) const;

    AssetToken token;
    std::string questSoundId;
};

}
