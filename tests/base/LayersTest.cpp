/*
 * Checks the architecture by reading the sources as plain text, without compiling them. The
 * include lines of the project's folders pass through forEachInclude to a check, which looks up
 * both paths in LAYERS and compares heights or areas. The last test sets three things side by
 * side: the slots declared in game/Openers.h, the calls made below the top floor and the
 * assignments in game/Openers.cpp.
 */
#include "desktop/Folders.h"

#include <fstream>
#include <set>
#include <sstream>

namespace {

namespace fs = std::filesystem;

// The folder is a prefix of a path relative to the project and may be a whole file name, as for
// game/Openers.h.
struct Layer {
    std::string_view folder;
    int height;
};

// A file may include what stands as high as itself, or lower. docs/architecture.md has the picture.
constexpr Layer LAYERS[] = {
    { "engine/", 0 },
    { "game/base/", 1 },
    { "game/Openers.h", 2 },
    { "game/net/", 2 },
    { "game/userdata/", 2 },
    { "game/master/", 2 },
    { "game/assets/", 2 },
    { "game/platform/", 2 },
    { "game/battle/rules/", 3 },
    { "game/battle/room/", 3 },
    { "game/ui/", 4 },
    { "game/app/", 4 },
    { "game/battle/stages/", 5 },
    { "game/battle/ride/", 6 },
    { "game/battle/hud/", 7 },
    { "game/battle/actions/", 8 },
    { "game/battle/scene/", 9 },
    { "game/flow/", 9 },
    { "game/title/", 9 },
    { "game/screens/", 9 },
    { "game/Openers.cpp", 10 },
    { "desktop/", 11 },
    { "phone/", 11 },
    { "server/", 11 },
    { "content/", 11 },
    { "tests/", 12 },
    { "bench/", 12 },
};
// Height of the battle's rules and room, which may not include nodes; also the highest that the
// server may include.
constexpr int RUN_WITHOUT_A_PICTURE = 3;
constexpr int LOWEST_AREA = 5; // from here up, what is inside a folder is its own
constexpr int TOP_FLOOR = 9;

// Of the project's own files; others, such as generated headers, have none.
std::optional<int> heightOf(std::string_view path)
{
    // The first prefix that fits wins, so an entry for a folder inside another listed one would
    // have to stand before it.
    auto* layer = std::ranges::find_if(LAYERS, [path](const Layer& each) { return path.starts_with(each.folder); });
    return layer == std::end(LAYERS) ? std::nullopt : std::optional(layer->height);
}

// "game/title/", "game/screens/home/" or "game/battle/hud/", for a file from LOWEST_AREA up.
std::string_view areaOf(std::string_view path)
{
    const bool isAmongOthers = path.starts_with("game/screens/") || path.starts_with("game/battle/");
    // The slash before the area's own name: the second one in "game/screens/home/Home.h", which
    // gives "game/screens/home/", but the first in "game/title/Title.h", which gives
    // "game/title/".
    const size_t parent = isAmongOthers ? path.find('/', path.find('/') + 1) : path.find('/');
    return path.substr(0, path.find('/', parent + 1) + 1);
}

std::vector<std::string> includesOf(const fs::path& source)
{
    constexpr std::string_view START = "#include \"";
    std::vector<std::string> included;
    std::ifstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        // Only quoted includes at the very start of a line count; system headers in angle brackets
        // and indented lines are passed over.
        if (line.starts_with(START))
            included.push_back(line.substr(START.size(), line.rfind('"') - START.size()));
    }
    return included;
}

// A file that can't be opened gives an empty text and no error, which is why the openers test
// first expects to find some names.
std::string textOf(const fs::path& source)
{
    std::ostringstream text;
    text << std::ifstream(source).rdbuf();
    return text.str();
}

// The slots of game/Openers.h, each declared by a line or two that begin with "inline".
std::vector<std::string> openerNames()
{
    const std::string header = textOf(desktop::projectFolder() / "game/Openers.h");
    std::vector<std::string> names;
    for (size_t at = 0; (at = header.find("\ninline ", at)) != header.npos;) {
        at = header.find(';', at);
        // The name is taken from the last space or line break up to the semicolon, so a
        // declaration has to end with its name.
        const size_t before = header.find_last_of(" \n", at);
        names.push_back(header.substr(before + 1, at - before - 1));
    }
    return names;
}

// The openers that the files below the top floor call.
std::set<std::string> openersCalledFromBelow()
{
    constexpr std::string_view CALL = "openers::";
    const fs::path project = desktop::projectFolder();
    std::set<std::string> called;
    for (const fs::path& source : fs::recursive_directory_iterator(project / "game")) {
        // Files on the top floor don't count as callers from below, and neither does Openers.cpp,
        // which stands at 10.
        if (source.extension() != ".cpp" || heightOf(source.lexically_relative(project).string()) >= TOP_FLOOR)
            continue;
        const std::string text = textOf(source);
        for (size_t at = 0; (at = text.find(CALL, at)) != text.npos;) {
            at += CALL.size();
            // A name ends at the first character that is neither letter nor digit:
            // "openers::openShop(3)" gives "openShop".
            const auto end =
                std::find_if_not(text.begin() + at, text.end(), [](char each) { return std::isalnum(each); });
            called.emplace(text.begin() + at, end);
        }
    }
    return called;
}

void forEachInclude(const std::function<void(const std::string& file, const std::string& included)>& check)
{
    // Paths are handed on relative to the project, the form in which the includes are written, so
    // one table serves both. The tests and benchmarks aren't walked.
    const fs::path project = desktop::projectFolder();
    for (const char* folder : { "engine", "game", "desktop", "phone", "server", "content" }) {
        for (const fs::path& source : fs::recursive_directory_iterator(project / folder)) {
            if (source.extension() != ".h" && source.extension() != ".cpp")
                continue;
            for (const std::string& included : includesOf(source))
                check(source.lexically_relative(project), included);
        }
    }
}

}

TEST(Layers, NeverIncludeWhatStandsAboveThem)
{
    forEachInclude([](const std::string& file, const std::string& included) {
        ASSERT_TRUE(heightOf(file)) << file << " needs a place in LAYERS";
        // An include without a height, such as a generated header, passes: an empty optional
        // compares less than any number. The including file itself was required to have one.
        EXPECT_LE(heightOf(included), heightOf(file)) << file << " includes " << included;
    });
}

TEST(Layers, AnAreaIsEnteredOnlyThroughTheHeadersAtItsTop)
{
    forEachInclude([](const std::string& file, const std::string& included) {
        const auto isInArea = [](const std::string& path) {
            return heightOf(path) >= LOWEST_AREA && heightOf(path) <= TOP_FLOOR;
        };
        if (!isInArea(file) || !isInArea(included) || areaOf(file) == areaOf(included))
            return;
        // Nothing after the area may hold another slash: from game/flow/,
        // "game/screens/home/Home.h" is allowed and "game/screens/home/parts/Row.h" is not.
        EXPECT_EQ(included.find('/', areaOf(included).size()), std::string::npos) << file << " includes " << included;
    });
}

TEST(Layers, ARunKnowsNoNode)
{
    forEachInclude([](const std::string& file, const std::string& included) {
        if (heightOf(file) != RUN_WITHOUT_A_PICTURE)
            return;
        for (const char* folder : { "engine/scene/", "engine/graphics/", "engine/timeline/", "engine/text/" })
            EXPECT_FALSE(included.starts_with(folder)) << file << " includes " << included;
    });
}

TEST(Layers, TheServerSharesOnlyWhatDrawsNothing)
{
    forEachInclude([](const std::string& file, const std::string& included) {
        if (file.starts_with("server/") && included.starts_with("game/"))
            EXPECT_LE(heightOf(included), RUN_WITHOUT_A_PICTURE) << file << " includes " << included;
    });
}

TEST(Openers, AreCalledFromBelowAndAllFilledAtTheStart)
{
    const std::string filling = textOf(desktop::projectFolder() / "game/Openers.cpp");
    const std::set<std::string> called = openersCalledFromBelow();
    const std::vector<std::string> names = openerNames();
    EXPECT_FALSE(names.empty());
    for (const std::string& name : names) {
        EXPECT_TRUE(called.contains(name)) << name << " can be a direct call";
        // The space in front keeps a longer name with the same ending from matching, and the
        // assignment must be written with single spaces around its sign.
        EXPECT_NE(filling.find(" " + name + " = "), filling.npos) << "nothing fills " << name;
    }
}
