/*
 * Voices switched off outweigh both the reader's own setting and the story's wish.
 */
#include "game/screens/story/controls/isAutoSpeak.h"

#include "game/userdata/settings/UserSettings.h"

namespace korvan {

bool isAutoSpeak(bool isForced)
{
    return UserSettings::isStoryFullVoiceEnabled() && (UserSettings::isStoryAutoSpeakEnabled() || isForced);
}

}
