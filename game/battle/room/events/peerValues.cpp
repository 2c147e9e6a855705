#include "game/battle/room/events/peerValues.h"

#include "game/master/skills/SkillMaster.h"

#include <utf8.h>

namespace korvan::peer {

std::string text(const std::string& sent, size_t mostCharacters)
{
    // The relay's client hands over nothing but valid UTF-8.
    auto end = sent.begin();
    for (size_t count = 0; count < mostCharacters && end != sent.end(); ++count)
        utf8::next(end, sent.end());
    return { sent.begin(), end };
}

std::string skillId(const std::string& sent)
{
    return SkillMaster::get(sent) ? sent : "";
}

}
