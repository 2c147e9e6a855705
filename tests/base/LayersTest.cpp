#include "desktop/Folders.h"

#include <fstream>

namespace {

namespace fs = std::filesystem;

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
    { "game/title/", 5 },
    { "game/screens/", 5 },
    { "game/battle/", 5 },
    { "game/Openers.cpp", 6 },
    { "desktop/", 7 },
    { "phone/", 7 },
    { "server/", 7 },
    { "content/", 7 },
    { "tests/", 8 },
    { "bench/", 8 },
};
constexpr int RUN_WITHOUT_A_PICTURE = 3;
constexpr int TOP_FLOOR = 5;

// Of the project's own files; others, such as generated headers, have none.
std::optional<int> heightOf(std::string_view path)
{
    auto* layer = std::ranges::find_if(LAYERS, [path](const Layer& each) { return path.starts_with(each.folder); });
    return layer == std::end(LAYERS) ? std::nullopt : std::optional(layer->height);
}

// "game/title/", "game/screens/home/" or "game/battle/hud/", for a file of the top floor.
std::string_view areaOf(std::string_view path)
{
    const size_t parent = path.starts_with("game/title/") ? path.find('/') : path.find('/', path.find('/') + 1);
    return path.substr(0, path.find('/', parent + 1) + 1);
}

std::vector<std::string> includesOf(const fs::path& source)
{
    constexpr std::string_view START = "#include \"";
    std::vector<std::string> included;
    std::ifstream lines(source);
    for (std::string line; std::getline(lines, line);) {
        if (line.starts_with(START))
            included.push_back(line.substr(START.size(), line.rfind('"') - START.size()));
    }
    return included;
}

void forEachInclude(const std::function<void(const std::string& file, const std::string& included)>& check)
{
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
        EXPECT_LE(heightOf(included), heightOf(file)) << file << " includes " << included;
    });
}

TEST(Layers, AnAreaIsEnteredOnlyThroughTheHeadersAtItsTop)
{
    forEachInclude([](const std::string& file, const std::string& included) {
        if (heightOf(file) != TOP_FLOOR || heightOf(included) != TOP_FLOOR || areaOf(file) == areaOf(included))
            return;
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
