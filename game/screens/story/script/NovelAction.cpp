/*
 * Turns a row of the story tables into an action with its own texts, and lists the files which
 * that action will need. Reading is lenient: words that are unknown or don't fit the type are
 * replaced by defaults, so the rest of the program gets a valid type, target and balloon. Which of
 * the values are file names depends on the type, and `getRequiredAssets` decides that.
 */
#include "game/screens/story/script/NovelAction.h"

#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/master/music/MusicMaster.h"
#include "game/master/schema/novels_rows.h"
#include "game/screens/story/overlays/NovelIntroductionLayer.h"
#include "game/userdata/settings/UserSettings.h"

namespace korvan {

using namespace novel;
using enum Type;

namespace {

// A target counts only where the type has a use for it. "left" is kept for a SPEAK and becomes
// NONE for a SOUND; "bike" is kept for MUSIC alone, and MUSIC takes no other.
Target readTarget(Type type, std::string_view word)
{
    constexpr Type PLACED[] = { SET, SET_UNIT, SPEAK, INTRODUCTION, PLAY_QAV, EXIT_LOOP_QAV, STOP_QAV };
    const Target target = fromWord<Target>(word).value_or(Target::NONE);
    const bool fits = target == Target::BIKE ? type == MUSIC : std::ranges::count(PLACED, type) > 0;
    return fits ? target : Target::NONE;
}

// A missing word and an unknown one are treated alike: "normal" for a line with a target,
// "light_overlay" for one without.
Balloon readBalloon(Target target, std::string_view word)
{
    const Balloon named = fromWord<Balloon>(word).value_or(Balloon::NONE);
    if (named != Balloon::NONE)
        return named;
    return target == Target::NONE ? Balloon::LIGHT_OVERLAY : Balloon::NORMAL;
}

// A text that stands for nothing becomes empty, which is how the rest of the code recognises an
// unused value.
std::string readValue(std::string text)
{
    return isNone(text) ? "" : text;
}

}

NovelActionPtr NovelAction::createFromAction(const korvanfbs::NovelAction* raw)
{
    const rows::NovelAction row(raw);
    auto action = std::make_shared<NovelAction>();
    // An unknown type is read as SET.
    action->type = fromWord<Type>(row.type()).value_or(SET);
    action->target = readTarget(action->type, row.target());
    // The target must have been read by now, as the balloon's default depends on it. Actions of
    // other types keep NONE.
    if (action->type == SPEAK)
        action->balloon = readBalloon(action->target, row.balloon());
    action->value = readValue(row.value());
    action->value2 = readValue(row.value2());
    action->value3 = readValue(row.value3());
    action->fullVoice = readValue(row.full_voice());
    return action;
}

void NovelAction::getRequiredAssets(AssetNames& files) const
{
    // Takes any number of names and passes over the empty ones, so the cases below needn't check
    // which values are used.
    const auto add = [&](const auto&... names) {
        for (const std::string& name : { names... }) {
            if (!name.empty())
                files.insert(name);
        }
    };
    switch (type) {
    case SET:
    case SHAKE:
    case SOUND: return add(value);
    case SET_UNIT: addAssets(files, Resources::Image::UnitNovelAlpha); return add(value);
    // The voice file is listed only while full voice is switched on, at the moment the files are
    // gathered.
    case SPEAK: return UserSettings::isStoryFullVoiceEnabled() ? add(value2, fullVoice) : add(value2);
    case MUSIC:
        if (target == Target::BIKE)
            return;
        // A `value2` names an entry of the music table, which lists its own files; without it,
        // `value` is the file itself.
        return value2.empty() ? add(value) : MusicMaster::get(value2)->getRequiredAssets(files);
    case INTRODUCTION: NovelIntroductionLayer::getRequiredAssets(files); return add(value, value2);
    case QAV:
    case PLAY_QAV: return add(value, value2);
    case FLASH:
    case EXIT_LOOP_QAV:
    case STOP_QAV: return add(value2);
    case SHOW_IMAGE:
    // The picture may be stored under another, compressed name, so that name is asked for;
    // `value3` is taken as it stands.
    case SHOW_IMAGE_INSTANT: return add(AssetFileUtils::resolveCompressedTexturePath(value), value3);
    default: return;
    }
}

}
