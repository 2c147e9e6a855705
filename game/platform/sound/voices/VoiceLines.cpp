/*
 * Builds voice names from short lists of numbers, draws one by chance, and gathers them for
 * loading.
 */
#include "game/platform/sound/voices/VoiceLines.h"

#include "game/base/Random.h"

#include <fmt/format.h>

#include <ranges>

namespace korvan {

std::string pickLine(const VoiceLines& lines)
{
    // An empty list would make the bounds 0 and -1, with nothing to index.
    return lines.empty() ? "" : lines[Random::getInstance()->getRandomInt(0, int(lines.size()) - 1)];
}

void addLines(AssetNames& names, std::initializer_list<VoiceLines> lists)
{
    for (const VoiceLines& lines : lists)
        names.insert(lines.begin(), lines.end());
}

VoiceLines builtInLines(std::string_view folder, std::string_view speaker, std::string_view numbers)
{
    VoiceLines lines;
    // Parts are cut at spaces only, so "022_a" stays whole.
    for (const auto number : numbers | std::views::split(' ')) {
        lines.push_back(fmt::format(
            "sound/voice/{}/voice_{}_{}.ogg", folder, speaker, std::string_view(number.begin(), number.end())));
    }
    return lines;
}

}
