#include "content/builder/drawing/Painter.h"

#include "content/builder/PropertyList.h"
#include "content/builder/Steps.h"
#include "content/builder/source/Family.h"
#include "content/builder/source/Options.h"
#include "game/base/Json.h"

#include <fmt/core.h>

#include <algorithm>

namespace content {

namespace {

constexpr std::string_view SHEET_ENDING = ".plist";
constexpr std::string_view BUTTON_ENDING = ".*.png";

std::string withoutEnding(const std::string& name, std::string_view ending)
{
    return name.substr(0, name.size() - ending.size());
}

std::string describeSheet(const std::string& fileName, PixelSize size)
{
    const std::string extent = fmt::format("{{{},{}}}", size.width, size.height);
    const PropertyList frame =
        PropertyList().add("frame", "{{0,0}," + extent + "}").add("offset", "{0,0}").add("sourceSize", extent);
    return PropertyList()
        .add("frames", PropertyList().add(fileName, frame))
        .add("metadata", PropertyList().add("format", 2).add("textureFileName", fileName).add("size", extent))
        .getDocument();
}

}

void Painter::paint(const std::string& assetName, PixelSize size, const Drawing& drawing, const Line& line)
{
    if (!assetName.ends_with(".png") && !assetName.ends_with(".jpg"))
        line.fail(assetName + " must end in .png or .jpg");

    // The pictures of one button share their seed.
    const std::string seedName = assetName.substr(0, assetName.find('.', assetName.rfind('/') + 1));
    sizes[assetName] = size;
    build.make(assetName, fmt::format("{}x{} {}", size.width, size.height, looks->recipeOf(drawing)),
        [=, looks = looks, blamed = Line{ line.place }] {
            std::string bytes;
            blamed.blame([&] { bytes = rasterize(looks->draw(drawing, size, seedName), size, assetName); });
            return bytes;
        });
}

void Painter::paintButton(const std::string& name, PixelSize size, const Drawing& drawing, const Line& line)
{
    const auto inTone = [&](const char* tone) {
        Drawing toned;
        for (const Word& word : drawing) {
            if (word.isBare() && word.value == "+")
                toned.push_back({ "tone", tone });
            toned.push_back(word);
        }
        toned.push_back({ "tone", tone });
        return toned;
    };
    paint(name + ".normal.png", size, drawing, line);
    paint(name + ".selected.png", size, inTone("pressed"), line);
    paint(name + ".disabled.png", size, inTone("grey"), line);
}

void Painter::paintEntry(const std::string& folder, std::vector<Word> words, const Line& line)
{
    const auto margins = Options(words).take("cap");
    std::erase_if(words, [](const Word& word) { return word.key == "cap"; });
    if (words.size() < 3)
        line.fail("expected a name, a size and a look");

    const std::string name = (Path(folder) / words[0].value).string();
    const auto extent = getPalette().numbers(words[1].value, { 0, 0 }, 'x');
    const PixelSize size{ static_cast<int>(extent[0]), static_cast<int>(extent[1]) };
    const Drawing drawing(words.begin() + 2, words.end());
    if (margins)
        writeCapInsets(name, size, *margins);

    if (name.ends_with(BUTTON_ENDING)) {
        paintButton(withoutEnding(name, BUTTON_ENDING), size, drawing, line);
    } else if (name.ends_with(SHEET_ENDING)) {
        const Path sheet = withoutEnding(name, SHEET_ENDING);
        const Path picture = sheet.has_extension() ? sheet : Path(sheet.string() + ".png");
        paint(picture, size, drawing, line);
        build.write(name, describeSheet(picture.filename(), size));
    } else {
        paint(name, size, drawing, line);
    }
}

void Painter::writeCapInsets(const std::string& assetName, PixelSize size, const std::string& margins)
{
    if (!assetName.ends_with(".png") || assetName.ends_with(BUTTON_ENDING))
        throw std::runtime_error("cap= is for a single .png picture");
    const auto [x, y, width, height] = CapInsets::inside(size, margins);
    build.write(withoutEnding(assetName, ".png") + ".cap.txt",
        korvan::json::dump(korvan::json::object({ { "x", x }, { "y", y }, { "width", width }, { "height", height } })));
}

PixelSize Painter::measure(const std::string& assetName)
{
    if (!build.has(assetName))
        throw std::runtime_error("there is no picture " + assetName);
    if (!sizes.contains(assetName))
        sizes[assetName] = measurePicture(build.pathOf(assetName));
    return sizes[assetName];
}

CapInsets CapInsets::inside(PixelSize size, const std::string& margins)
{
    const auto both = Scope().numbers(margins.find(',') == margins.npos ? margins + "," + margins : margins, { 0, 0 });
    const CapInsets insets{ both[0], both[1], size.width - 2 * both[0], size.height - 2 * both[1] };
    if (insets.width <= 0 || insets.height <= 0)
        throw std::runtime_error("cap=" + margins + " leaves nothing to stretch");
    return insets;
}

std::string nameAfter(const Drawing& drawing, PixelSize size)
{
    std::string description = fmt::format("{}x{}", size.width, size.height);
    for (const Word& word : drawing)
        description += " " + word.key + "=" + word.value;
    return fmt::format(
        "{}_{:08x}", drawing.front().value, static_cast<uint32_t>(std::hash<std::string>()(description)));
}

Drawing takeDrawing(std::vector<Word>& words)
{
    const auto mark = std::ranges::find_if(words, [](const Word& word) { return word.isBare() && word.value == "="; });
    Drawing drawing(mark == words.end() ? mark : mark + 1, words.end());
    words.erase(mark, words.end());
    return drawing;
}

void buildPictures(Build& build)
{
    Painter painter(build);
    for (const Path& file : build.findSources("pictures", ".txt")) {
        std::string folder;
        for (const Line& line : expandFamilies(readLines(file))) {
            const std::vector<Word> words = line.getAllWords();
            if (words.size() == 2 && words[0].value == "folder")
                folder = words[1].value;
            else
                line.blame([&] { painter.paintEntry(folder, words, line); });
        }
    }
}

}
