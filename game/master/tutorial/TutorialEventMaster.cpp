/*
 * Builds a tutorial prompt from its row. The trigger word is translated first and decides whether
 * the message, position and picture are read at all; everything happens in the constructor, so the
 * getters only return fields.
 */
#include "game/master/tutorial/TutorialEventMaster.h"

#include "game/master/Vocabulary.h"
#include "game/platform/host/DeviceInfo.h"

namespace korvan {

namespace {

using enum TutorialEventMaster::Trigger;

constexpr Word<TutorialEventMaster::Trigger> TRIGGERS[] = {
    { "tap", TAP },
    { "swipe", SWIPE },
    { "tap_without_jump", TAP_WITHOUT_JUMP },
    { "you_have_control", YOU_HAVE_CONTROL },
    { "skill", SKILL },
};

// The pictures that would reach under a home indicator, and their stand-ins.
constexpr Word<std::string_view> ABOVE_HOME_INDICATOR[] = {
    { "ui/tutorial/new_t_sphere.png", "ui/tutorial/new_t_sphere_x.png" },
    { "ui/tutorial/new_t_sphere2.png", "ui/tutorial/new_t_sphere2_x.png" },
};

}

TutorialEventMaster::TutorialEventMaster(Source source)
    : JsonRow(std::move(source))
    , trigger(valueOf(TRIGGERS, text("trigger"), UNKNOWN))
{
    if (trigger == UNKNOWN)
        return;

    message = text("message");
    spritePosition = { static_cast<float>(integer("x")), static_cast<float>(integer("y")) };
    const std::string path = text("sprite_path");
    spritePath = DeviceInfo::HAS_HOME_INDICATOR ? valueOf<std::string_view>(ABOVE_HOME_INDICATOR, path, path) : path;
}

}
