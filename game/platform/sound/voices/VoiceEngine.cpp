/*
 * Plays a line of a menu guide. The type indexes OCCASIONS, which leads to the built-in lines or,
 * when a special id is given, to a getter of that row; one line is then drawn, resolved and
 * played. The engine keeps nothing between calls, so the id has to come with each one.
 */
#include "game/platform/sound/voices/VoiceEngine.h"

#include "game/master/schema/units_rows.h"
#include "game/platform/sound/SoundCore.h"
#include "game/platform/sound/SoundFiles.h"

namespace korvan {

namespace {

using Special = rows::SpecialVoiceUI;

// Type serves as the index, so the rows and the enum must change together.
struct Occasion {
    VoiceLines (Special::*specialLines)() const;
    std::string_view speaker;
    std::string_view numbers;
};

// In the order of VoiceEngine::Type.
constexpr Occasion OCCASIONS[] = {
    { &Special::show_compose, "scientist", "014 015 016" },
    { &Special::start_enhance, "scientist", "017 018 019" },
    { &Special::start_evolve, "scientist", "020 021 022" },
    { &Special::start_sell, "scientist", "023" },
    { &Special::show_gacha, "headhunter", "018 019 020" },
    { &Special::start_gacha, "headhunter", "021 022_a 022_b 023" },
    { &Special::show_special_quest, "researcher", "018 019 020" },
    { &Special::start_special_quest, "researcher", "021 022 023" },
};

bool isKnown(VoiceEngine::Type type)
{
    // With eight rows, 0 to 7 pass. A type added without a row is refused instead of being read
    // past the end.
    return type >= 0 && type < std::ssize(OCCASIONS);
}

VoiceLines usualLines(VoiceEngine::Type type)
{
    if (!isKnown(type))
        return {};
    const Occasion& occasion = OCCASIONS[type];
    // START_SELL gives the single name "sound/voice/ev_scientist/voice_scientist_023.ogg".
    return builtInLines("ev_" + std::string(occasion.speaker), occasion.speaker, occasion.numbers);
}

}

void VoiceEngine::play(const AssetToken& token, Type type, const std::string& specialVoiceId) const
{
    playRandomVoice(
        token, specialVoiceId.empty() ? usualLines(type) : getTargetVoiceFileNameListByType(type, specialVoiceId));
}

void VoiceEngine::playRandomVoice(const AssetToken& token, const VoiceLines& lines) const
{
    SoundCore::getInstance()->playEffect(resolveSound(token, pickLine(lines)));
}

VoiceLines VoiceEngine::getTargetVoiceFileNameListByType(Type type, const std::string& specialVoiceId)
{
    return isKnown(type) ? (Special::find(specialVoiceId).*OCCASIONS[type].specialLines)() : VoiceLines();
}

void VoiceEngine::getRequiredContentAssets(
    AssetNames& names, Type type, const std::vector<std::string>& specialVoiceIds)
{
    // The built-in lines are listed even when special ids are given, as play uses them whenever it
    // gets no id.
    addLines(names, { usualLines(type) });
    for (const std::string& id : specialVoiceIds)
        addLines(names, { getTargetVoiceFileNameListByType(type, id) });
}

}
