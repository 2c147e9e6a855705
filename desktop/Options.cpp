/*
 * Turns the words of the command line into an Options value in one pass over them. A table maps an
 * option's name to whether a value follows and to the function that stores it in the Options being
 * filled. Such a function returns false for a value it can't use, and read() then drops the whole
 * result, so a caller gets a complete set or nothing. An option given twice keeps its last value.
 */
#include "desktop/Options.h"

#include "game/base/leadingNumber.h"
#include "game/battle/stages/StageCatalogue.h"

#include <fmt/format.h>

#include <algorithm>
#include <cstdio>

namespace desktop {

namespace {

struct Option {
    std::string_view name;
    bool takesValue;
    bool (*apply)(Options&, const char* value);
};

bool readSize(Options& options, const char* value)
{
    // Numbers that sscanf doesn't find stay 0 and fail the test below: "640" leaves the height at
    // 0 and is refused. Five digits at most keep the numbers within an int, so 99999x640 is read
    // correctly and then fails for its length.
    constexpr int LONGEST_SIDE = 4096;
    int width = 0;
    int height = 0;
    std::sscanf(value, "%5dx%5d", &width, &height);
    options.size = { width, height };
    return std::min(width, height) > 0 && std::max(width, height) <= LONGEST_SIDE;
}

bool readCorner(Options& options, const char* value)
{
    // Counted from 1, from the lower right: 1 is { 1, 1 }, 2 the lower left, 3 the upper right and
    // 4 the upper left.
    constexpr engine::Point CORNERS[] = { { 1, 1 }, { 0, 1 }, { 1, 0 }, { 0, 0 } };
    const int corner = korvan::leadingNumber(value);
    if (corner < 1 || corner > std::ssize(CORNERS))
        return false;
    options.place = CORNERS[corner - 1];
    return true;
}

bool readSeconds(Options& options, const char* value)
{
    return std::sscanf(value, "%f", &options.seconds) == 1 && options.seconds > 0;
}

bool readStage(Options& options, const char* value)
{
    options.stage = korvan::leadingNumber(value);
    // The search needs the catalogue's ids in ascending order.
    return std::ranges::binary_search(korvan::StageCatalogue::getStageIds(), *options.stage);
}

template <std::string Options::* TEXT>
bool readText(Options& options, const char* value)
{
    // The assignment yields the member itself, so one expression stores the text and refuses an
    // empty one.
    return !(options.*TEXT = value).empty();
}

template <bool Options::* FLAG, bool VALUE>
bool setFlag(Options& options, const char*)
{
    options.*FLAG = VALUE;
    return true;
}

constexpr Option OPTIONS[] = {
    { "--size", true, readSize },
    { "--corner", true, readCorner },
    { "--no-window", false, setFlag<&Options::hasWindow, false> },
    { "--seconds", true, readSeconds },
    { "--pictures", true, readText<&Options::pictures> },
    { "--walk", true, readText<&Options::walk> },
    { "--quest", true, readText<&Options::quest> },
    { "--stage", true, readStage },
    { "--browser", false, setFlag<&Options::usesBrowser, true> },
    { "--device", true, readText<&Options::device> },
    { "--server", true, readText<&Options::server> },
};

}

std::optional<Options> Options::read(std::span<char*> words)
{
    Options options;
    for (auto word = words.begin(); word != words.end(); ++word) {
        std::string_view name = *word;
        auto* option = std::ranges::find(OPTIONS, name, &Option::name);
        if (option == std::end(OPTIONS)) {
            fmt::print(stderr, "There is no option {}. See ./play --help.\n", name);
            return std::nullopt;
        }
        // The order matters: ++word steps onto the value, and at the end of the line apply isn't
        // called at all. For a flag, *word is still the option's own name, which setFlag ignores.
        // The message uses `name`, because word may have moved on.
        if ((option->takesValue && ++word == words.end()) || !option->apply(options, *word)) {
            fmt::print(stderr, "{} needs a usable value. See ./play --help.\n", name);
            return std::nullopt;
        }
    }
    return options;
}

}
