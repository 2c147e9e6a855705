#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/master/elements/Element.h"
#include "game/platform/sound/ManagedSound.h"

#include <array>

namespace korvan {

class BikeAssetFeature;

// The sound of one run: the engine that follows the bike's speed, spheres, jumps, traps and the looping effects.
// Once the quest is cleared it keeps the battle quiet, but for the stamp.
class BikeSoundController : public engine::Node {
public:
    enum BankSoundType : int {
        FIRE,
        WATER,
        FOREST,
        LIGHT,
        DARK,
        LASER,
        DEFLECT,
        SHIELD_CRACK,
        RUBBLE,
        RUBBLE_BREAK,
        FLYING_1,
        COLLISION_1,
        FLYING_2,
        COLLISION_2,
        FLYING_5,
        COLLISION_5,
        ENEMY_ATTACK,
        ENEMY_DEATH,
        ENEMY_SPAWN,
        JUMP01,
        JUMP02,
        LANDING,
        STAMP,
        CHAINUP,
        ENGINE,
    };

    enum LoopType : int { FLIGHT, TRAP_DEFLECT, STAGE_INSERTION };

    static engine::Ref<BikeSoundController> create(const AssetToken& token);
    bool init(const AssetToken& token);

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    // The banks of the collaboration stages, whose effects are silent until then.
    void loadPlumecrashsSound();
    void loadWhiskertonSound();

    // The engine starts at the initial speed and then creeps towards the target, between 1 and 2.
    void setInitialEngineSpeed(float speed) { initialEngineSpeed = speed; }
    void setTargetEngineSpeed(float speed) { targetEngineSpeed = speed; }
    void startEngineSound();
    void stopEngineSound() { engineSound = {}; }
    bool isEngineRunning() const { return bool(engineSound); }
    void setBikeEngineVolume(float volume) { engineSound.setVolume(volume); }

    // The field starts silent.
    void startGravitationalFieldSound();
    void setGravitationalFieldParameters(float volume, float semitones);
    void stopGravitationalFieldSound() { gravitationalFieldSound = {}; }

    // The pitch climbs through two octaves as `value` falls from `scale` to 0.
    void playSphereSound(Element element, float value, float scale);

    void playBankEffect(BankSoundType type);

    // A collision has several entries, and this draws one of them.
    static std::string getNameByBankSoundType(BankSoundType type);

    // A loop of that type that runs already is kept.
    void playLoopEffect(LoopType type) { playLoopEffect(type, getSoundByLoopType(type)); }
    void playLoopEffect(LoopType type, engine::SoundPtr sound);
    void stopLoopEffect(LoopType type, bool fade);
    engine::SoundPtr getSoundByLoopType(LoopType type) const;

    // These three concern the engine, the field and the loops; short effects ring out.
    void stopAllSound();
    void pause() { setEverythingPaused(true); }
    void resume() { setEverythingPaused(false); }

    bool getIsQuestClear() const { return isQuestClear; }
    void setIsQuestClear(bool cleared) { isQuestClear = cleared; }

    void update(float seconds) override;

private:
    using Bank = std::shared_ptr<const engine::AudioBank>;

    void loadBankSound(Resources::SoundBank name);
    const Bank& getBank(Resources::SoundBank name) const { return banks[size_t(name)]; }
    engine::SoundPtr openSound(Resources::Sound name) const;
    void stepEngineSpeed();
    void setEverythingPaused(bool paused);

    AssetToken token;
    bool isQuestClear = false;
    std::array<Bank, 4> banks;

    float initialEngineSpeed = 1;
    float targetEngineSpeed = 1;
    float currentEngineSpeed = 1;
    float sinceEngineStep = 0;

    ManagedSound engineSound;
    ManagedSound gravitationalFieldSound;
    std::map<LoopType, ManagedSound> loops;
};

}
