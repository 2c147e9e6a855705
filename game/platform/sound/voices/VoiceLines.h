#pragma once

#include "game/assets/AssetToken.h"

#include <vector>

namespace korvan {

// The asset names of what a character may say on one occasion.
using VoiceLines = std::vector<std::string>;

// One of the lines by chance; "" when there are none.
std::string pickLine(const VoiceLines& lines);

void addLines(AssetNames& names, std::initializer_list<VoiceLines> lists);

// The built-in lines "sound/voice/<folder>/voice_<speaker>_<number>.ogg", for numbers set apart by spaces.
VoiceLines builtInLines(std::string_view folder, std::string_view speaker, std::string_view numbers);

}
