#pragma once

#include "game/ui/UIUtil.h"

namespace korvan {

// Another player's name as far as a row has room for it, whatever that player has typed.
inline std::string shownName(const std::string& name)
{
    constexpr int LONGEST = 16;
    const std::string line = name.substr(0, name.find_first_of("\r\n"));
    const bool fits = UIUtil::calcUTF16StringLength(line) <= LONGEST;
    return fits ? line : UIUtil::getUTF16SubString(line, 0, LONGEST) + "...";
}

}
