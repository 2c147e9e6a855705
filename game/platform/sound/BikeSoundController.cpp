/*
 * Sends the short sounds of a run to SoundCore, whose containers limit how many overlap, while the
 * engine, the gravitational field and the loops are held here and end when their holder is let go.
 * Files and banks are found through the token, so init must come before any sound is started.
 * EFFECTS links each BankSoundType value to its bank, entry and container. While the engine sound
 * exists, update moves its speed towards the target in small steps. After the quest is cleared,
 * new spheres, fields and effects other than the stamp are refused, and update also ends the
 * loops.
 */
#include "game/platform/sound/BikeSoundController.h"

#include "game/Openers.h"
#include "game/assets/BikeAssetFeature.h"
#include "game/base/Random.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

#include <algorithm>

namespace korvan {

namespace {

using engine::AudioSound;
using Sound = Resources::Sound;
using SoundBank = Resources::SoundBank;

// A step comes after more than 0.05 seconds, so climbing from 1 to 2 takes 40 steps and over two
// seconds, and falling back takes 20 steps and over one.
constexpr float ENGINE_STEP_SECONDS = 0.05f;
constexpr float ENGINE_RISE = 0.025f;
constexpr float ENGINE_FALL = 0.05f;
constexpr float SLOWEST_ENGINE = 1;
constexpr float FASTEST_ENGINE = 2;
constexpr float LOOP_FADE_SECONDS = 0.5f;
constexpr float OCTAVE = 12;

// Rows are found by using the BankSoundType value as an index, so a new value needs its row at the
// same position. ENGINE has to stay last, since the range checks stop at it.
struct Effect {
    const char* entry;
    SoundBank bank;
    SoundCore::SoundContainerType container;
    int variants = 0; // the entry's name then ends in 1 to this
};

// In the order of BankSoundType.
constexpr Effect EFFECTS[] = {
    { "fire", SoundBank::Trap, SoundCore::TRAP },
    { "water", SoundBank::Trap, SoundCore::TRAP },
    { "forest", SoundBank::Trap, SoundCore::TRAP },
    { "light", SoundBank::Trap, SoundCore::TRAP },
    { "dark", SoundBank::Trap, SoundCore::TRAP },
    { "laser", SoundBank::Trap, SoundCore::TRAP_LASER },
    { "deflect", SoundBank::Trap, SoundCore::TRAP },
    { "shield_crack", SoundBank::Trap, SoundCore::TRAP },
    { "rubble", SoundBank::Trap, SoundCore::TRAP },
    { "rubble_break", SoundBank::Trap, SoundCore::TRAP },
    { "flying_1", SoundBank::Plumecrash, SoundCore::COLLABORATION_STAGE },
    { "collision_1_", SoundBank::Plumecrash, SoundCore::COLLABORATION_STAGE, 4 },
    { "flying_2", SoundBank::Plumecrash, SoundCore::COLLABORATION_STAGE },
    { "collision_2_", SoundBank::Plumecrash, SoundCore::COLLABORATION_STAGE, 6 },
    { "flying_5", SoundBank::Plumecrash, SoundCore::COLLABORATION_STAGE },
    { "collision_5_", SoundBank::Plumecrash, SoundCore::COLLABORATION_STAGE, 5 },
    { "attack", SoundBank::Whiskerton, SoundCore::TRAP },
    { "death", SoundBank::Whiskerton, SoundCore::TRAP },
    { "spawn", SoundBank::Whiskerton, SoundCore::TRAP },
    { "jump01", SoundBank::Bike, SoundCore::BIKE_MOVE },
    { "jump02", SoundBank::Bike, SoundCore::BIKE_MOVE },
    { "landing", SoundBank::Bike, SoundCore::BIKE_MOVE },
    { "stamp", SoundBank::Bike, SoundCore::BIKE_MOVE },
    { "chainup", SoundBank::Bike, SoundCore::CHAIN_UP },
    { "engine", SoundBank::Bike, SoundCore::DEFAULT },
};

std::string sphereEntryOf(Element element)
{
    switch (element) {
    case Element::HEAL: return "recovery_sphere";
    case Element::RAINBOW: return "all_sphere";
    case Element::DAMAGE: return "damage_sphere";
    default: return "sphere";
    }
}

}

engine::Ref<BikeSoundController> BikeSoundController::create(const AssetToken& token)
{
    return engine::create<BikeSoundController>(token);
}

bool BikeSoundController::init(const AssetToken& battleToken)
{
    token = battleToken;
    scheduleUpdate();
    loadBankSound(SoundBank::Bike);
    loadBankSound(SoundBank::Trap);
    return true;
}

void BikeSoundController::getRequiredAssets(AssetNames& names)
{
    names.insert({ Resources::getPath(SoundBank::Bike), Resources::getPath(SoundBank::Trap) });
}

// Adds only the files of features that the battle has. Loops opened by openSound need a row here
// too, such as Fly02 for FLIGHT, or this list won't ask for their file.
void BikeSoundController::getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features)
{
    const std::pair<BikeAssetFeature::Feature, std::string> needs[] = {
        { BikeAssetFeature::TRAP_PLUMECRASH, Resources::getPath(SoundBank::Plumecrash) },
        { BikeAssetFeature::TRAP_WHISKERTON, Resources::getPath(SoundBank::Whiskerton) },
        { BikeAssetFeature::TRAP_GRAVITY, Resources::getPath(Sound::GravitationalFieldLoop) },
        { BikeAssetFeature::ITEM_WING, Resources::getPath(Sound::Fly02) },
        { BikeAssetFeature::ENEMY_STAGE_PARTS, Resources::getPath(Sound::SkillBackloop) },
    };
    for (const auto& [feature, name] : needs) {
        if (features.getFeatureAvailable(feature))
            names.insert(name);
    }
}

void BikeSoundController::loadPlumecrashsSound()
{
    loadBankSound(SoundBank::Plumecrash);
}

void BikeSoundController::loadWhiskertonSound()
{
    loadBankSound(SoundBank::Whiskerton);
}

void BikeSoundController::startEngineSound()
{
    if (engineSound)
        return;
    currentEngineSpeed = initialEngineSpeed;
    sinceEngineStep = 0;

    const std::string skinSound = openers::getBikeEngineSoundName();
    engine::SoundPtr sound = skinSound.empty()
        ? AudioSound::newBankSound(getBank(SoundBank::Bike), getNameByBankSoundType(ENGINE))
        : openStream(resolveSound(token, skinSound));
    // A sound that couldn't be opened is null and leaves engineSound empty, so isEngineRunning
    // stays false and a later call tries again.
    if (sound)
        sound->setSpeed(currentEngineSpeed);
    engineSound = ManagedSound::loop(std::move(sound));
}

void BikeSoundController::startGravitationalFieldSound()
{
    if (isQuestClear || gravitationalFieldSound)
        return;
    if (engine::SoundPtr sound = openSound(Sound::GravitationalFieldLoop)) {
        sound->setVolume(0);
        gravitationalFieldSound = ManagedSound::loop(std::move(sound));
    }
}

void BikeSoundController::setGravitationalFieldParameters(float volume, float semitones)
{
    if (!gravitationalFieldSound)
        return;
    gravitationalFieldSound.setVolume(volume);
    gravitationalFieldSound->setPitchShift(semitones);
}

// With a scale of 100, a value of 75 gives 6 semitones on the first recording, and a value of 25
// gives 18, played as 6 on the second. Exactly 12 still uses the first. A zero scale counts as no
// climb, which avoids the division.
void BikeSoundController::playSphereSound(Element element, float value, float scale)
{
    if (isQuestClear)
        return;

    // The second octave has recordings of its own: shifted that far, the first would sound thin.
    const float semitones = scale == 0 ? 0 : 2 * OCTAVE * (scale - value) / scale;
    const bool isHigh = semitones > OCTAVE;
    SoundCore::getInstance()->playBankEffect(getBank(SoundBank::Bike), sphereEntryOf(element) + (isHigh ? "02" : "01"),
        SoundCore::SPHERE, std::clamp(isHigh ? semitones - OCTAVE : semitones, 0.f, OCTAVE));
}

void BikeSoundController::playBankEffect(BankSoundType type)
{
    // ENGINE is refused because it runs as a loop in its own holder, started by startEngineSound.
    if (type < 0 || type >= ENGINE || (isQuestClear && type != STAMP))
        return;
    const Effect& effect = EFFECTS[type];
    SoundCore::getInstance()->playBankEffect(getBank(effect.bank), getNameByBankSoundType(type), effect.container);
}

std::string BikeSoundController::getNameByBankSoundType(BankSoundType type)
{
    if (type < 0 || type > ENGINE)
        return {};
    const Effect& effect = EFFECTS[type];
    if (effect.variants == 0)
        return effect.entry;
    // COLLISION_1 has four variants, so it gives collision_1_1 to collision_1_4, drawn anew at
    // each call.
    return effect.entry + std::to_string(Random::getInstance()->getRandomInt(1, effect.variants));
}

void BikeSoundController::playLoopEffect(LoopType type, engine::SoundPtr sound)
{
    // Null sounds never enter the map, which lets setEverythingPaused use each loop unchecked.
    if (sound && !loops.contains(type))
        loops[type] = ManagedSound::loop(std::move(sound));
}

void BikeSoundController::stopLoopEffect(LoopType type, bool fade)
{
    // Extracting frees the slot at once, so a new loop of this type can start while the old one
    // fades in SoundCore. Without a fade, the extracted entry dies at the end of this method and
    // ends the sound.
    auto loop = loops.extract(type);
    if (loop && fade)
        SoundCore::getInstance()->fadeOut(std::move(loop.mapped()), LOOP_FADE_SECONDS);
}

engine::SoundPtr BikeSoundController::getSoundByLoopType(LoopType type) const
{
    switch (type) {
    case FLIGHT: return openSound(Sound::Fly02);
    case TRAP_DEFLECT: return AudioSound::newBankSound(getBank(SoundBank::Trap), getNameByBankSoundType(DEFLECT));
    case STAGE_INSERTION: return openSound(Sound::SkillBackloop);
    }
    return nullptr;
}

void BikeSoundController::stopAllSound()
{
    stopEngineSound();
    stopGravitationalFieldSound();
    loops.clear();
}

void BikeSoundController::update(float seconds)
{
    if (!engineSound)
        return;
    // Checked on each frame rather than once, so a loop started after the clear is ended too while
    // the engine runs.
    if (isQuestClear)
        loops.clear();

    sinceEngineStep += seconds;
    if (sinceEngineStep > ENGINE_STEP_SECONDS)
        stepEngineSpeed();
}

void BikeSoundController::loadBankSound(SoundBank name)
{
    // An open bank is kept, and one that failed to open is tried again on the next call.
    if (!getBank(name))
        banks[size_t(name)] = openBank(resolveSound(token, Resources::getPath(name)));
}

engine::SoundPtr BikeSoundController::openSound(Sound name) const
{
    return openStream(resolveSound(token, Resources::getPath(name)));
}

// The stored speed hovers around the target; what is heard never passes it.
void BikeSoundController::stepEngineSpeed()
{
    const bool rises = currentEngineSpeed < targetEngineSpeed;
    currentEngineSpeed += rises ? ENGINE_RISE : -ENGINE_FALL;
    // From 1.49 with a target of 1.5, the stored speed becomes 1.515 but 1.5 is played. The clamp
    // limits only what is played, not the stored speed.
    const float heard =
        rises ? std::min(currentEngineSpeed, targetEngineSpeed) : std::max(currentEngineSpeed, targetEngineSpeed);
    engineSound->setSpeed(std::clamp(heard, SLOWEST_ENGINE, FASTEST_ENGINE));
    sinceEngineStep = 0;
}

void BikeSoundController::setEverythingPaused(bool paused)
{
    setPaused(paused);
    for (const ManagedSound* sound : { &engineSound, &gravitationalFieldSound }) {
        if (*sound)
            (*sound)->setPaused(paused);
    }
    for (const auto& [type, sound] : loops)
        sound->setPaused(paused);
}

}
