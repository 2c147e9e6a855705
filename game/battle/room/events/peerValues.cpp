/*
 * Cuts text from other players down to size and drops skill ids that have no row. Lengths are
 * counted in UTF-8 characters, not bytes.
 */
#include "game/battle/room/events/peerValues.h"

#include "game/master/skills/SkillMaster.h"
#include "game/userdata/player/chosenNames.h"

namespace korvan::peer {

std::string text(const std::string& sent, size_t mostCharacters)
{
    size_t count = 0;
    // A byte of the form 10xxxxxx continues a character, so only first bytes count and the cut
    // never splits one. With a limit of 2, three characters of 3 bytes each are cut after byte 6.
    const auto isPastEnd = [&](char byte) { return (byte & 0xC0) != 0x80 && ++count > mostCharacters; };
    return { sent.begin(), std::ranges::find_if(sent, isPastEnd) };
}

std::string playerName(const std::string& sent)
{
    return text(sent.substr(0, sent.find_first_of("\r\n")), LONGEST_USER_NAME);
}

std::string skillId(const std::string& sent)
{
    return SkillMaster::get(sent) ? sent : "";
}

}
