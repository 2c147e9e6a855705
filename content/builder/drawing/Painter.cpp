/*
 * Turns the lines of the picture sources into pictures, sheets and cap insets in the build. Sizes
 * and descriptions are worked out while a line is read; the painting itself goes to the build as a
 * function, along with a recipe of what the picture is made from. Each entry is a name, a size and
 * a drawing, and the ending of the name decides whether one picture, three button states or a
 * sheet with a single frame comes of it. `sizes` remembers the planned extents for those who ask
 * later.
 */
#include "content/builder/drawing/Painter.h"

#include "content/builder/Steps.h"
#include "content/builder/source/Family.h"
#include "content/builder/source/Options.h"
#include "game/base/Json.h"
#include "game/base/StringUtil.h"

#include <fmt/core.h>

#include <algorithm>

namespace content {

namespace {

using korvan::StringUtil;

constexpr std::string_view SHEET_ENDING = ".plist";
constexpr std::string_view BUTTON_ENDING = ".*.png";

// Cuts by length and doesn't compare, so callers must have tested the ending first.
std::string withoutEnding(const std::string& name, std::string_view ending)
{
    return name.substr(0, name.size() - ending.size());
}

// "sky.jpg.plist" has "sky.jpg", and "sky.plist" has "sky.png".
Path pictureOfSheet(const std::string& name)
{
    const Path sheet = withoutEnding(name, SHEET_ENDING);
    return sheet.has_extension() ? sheet : Path(sheet.string() + ".png");
}

}

void Painter::paint(const std::string& assetName, PixelSize size, const Drawing& drawing, const Line& line)
{
    if (!assetName.ends_with(".png") && !assetName.ends_with(".jpg"))
        line.fail(assetName + " must end in .png or .jpg");

    // The pictures of one button share their seed.
    const std::string seedName = assetName.substr(0, assetName.find('.', assetName.rfind('/') + 1));
    if (!build.has(assetName)) // else somebody's own picture takes its place, and may be of another size
        sizes[assetName] = size;
    // The size stands in the recipe because the drawing doesn't contain it. The function captures
    // values and its own copy of the `looks` pointer, and so doesn't refer to this Painter or to
    // `line`.
    build.make(assetName, fmt::format("{}x{} {}", size.width, size.height, looks->recipeOf(drawing)),
        [=, looks = looks, blamed = Line{ line.place }] {
            std::string bytes;
            blamed.blame([&] { bytes = rasterize(looks->draw(drawing, size, seedName), size, assetName); });
            return bytes;
        });
}

void Painter::paintButton(const std::string& name, PixelSize size, const Drawing& drawing, const Line& line)
{
    // A tone works on one layer only, so it is added before each "+" and at the end: "body + icon
    // ok" becomes "body tone=grey + icon ok tone=grey".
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
    // `cap` has to go before the words are read by position; left in, it would also reach the look
    // as an option.
    std::erase_if(words, [](const Word& word) { return word.key == "cap"; });
    // Checks that there are at least three words, on which the two accesses by position below
    // rely.
    const PixelSize size = readSize(words, line);
    const std::string name = (Path(folder) / words[0].value).string();
    const Drawing drawing(words.begin() + 2, words.end());
    if (margins)
        writeCapInsets(name, size, *margins);

    if (name.ends_with(BUTTON_ENDING)) {
        paintButton(withoutEnding(name, BUTTON_ENDING), size, drawing, line);
    } else if (name.ends_with(SHEET_ENDING)) {
        const Path picture = pictureOfSheet(name);
        paint(picture, size, drawing, line);
        // The sheet has one frame, which covers the whole picture and bears its file name.
        build.write(name, describeSheet({ { picture.filename(), { .size = size } } }, picture.filename(), size));
    } else {
        paint(name, size, drawing, line);
    }
}

void Painter::paintSheet(const std::string& folder, const Line& line)
{
    const std::vector<Word> words = line.getWords();
    if (words.size() < 2 || !words[1].value.ends_with(SHEET_ENDING) || line.children.empty())
        line.fail("expected the name of a .plist file, and its frames below");

    const std::string name = (Path(folder) / words[1].value).string();
    const Path picture = pictureOfSheet(name);
    std::vector<SheetFrame> frames = readFrames(line);
    // Packing comes before the description, which needs the size of the whole sheet. The size is
    // known from here on, without waiting for the painting.
    const PixelSize size = sizes[picture] = packFrames(frames);
    std::string recipe = describeSheet(frames, picture.filename(), size);
    build.write(name, recipe);
    // The description covers the frames as laid out, and these the drawings in them, so a change
    // to either changes the recipe.
    for (const SheetFrame& frame : frames)
        recipe += looks->recipeOf(frame.drawing);

    build.make(picture, recipe, [=, looks = looks, blamed = Line{ line.place }] {
        std::vector<Patch> patches;
        for (const SheetFrame& frame : frames) {
            Patch& patch = patches.emplace_back(frame.patch);
            // Each frame is seeded by its own name, not the sheet's, and errors in it are blamed
            // on its own line.
            frame.blamed.blame([&] { patch.elements = looks->draw(frame.drawing, patch.size, frame.name); });
        }
        std::string bytes;
        blamed.blame([&] { bytes = rasterizeSheet(patches, size, picture); });
        return bytes;
    });
}

std::vector<SheetFrame> Painter::readFrames(const Line& sheetLine) const
{
    std::vector<Line> lines = sheetLine.children;
    for (Line& line : lines)
        fillInSettings(line, sheetLine.getWords());

    std::vector<SheetFrame> frames;
    for (const Line& line : expandFamilies(lines)) {
        const std::vector<Word> words = line.getAllWords();
        const PixelSize size = readSize(words, line);
        // Tested after the families are expanded, since two of them may produce the same name.
        if (std::ranges::count(frames, words[0].value, &SheetFrame::name) > 0)
            line.fail("the sheet has " + words[0].value + " already");
        frames.push_back({ words[0].value, { .size = size }, Drawing(words.begin() + 2, words.end()), { line.place } });
    }
    return frames;
}

PixelSize Painter::readSize(const std::vector<Word>& words, const Line& line) const
{
    if (words.size() < 3)
        line.fail("expected a name, a size and a look");
    std::vector<double> extent;
    line.blame([&] { extent = getPalette().numbers(words[1].value, { 0, 0 }, 'x'); });
    // "168x112" gives 168 and 112; fractions are cut off, so 33.5 becomes 33.
    return { static_cast<int>(extent[0]), static_cast<int>(extent[1]) };
}

// "sky.png" gets "sky.cap.txt", the name under which the catalogue looks for a file related to a
// picture.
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
    // A size noted while painting is used as it is. Other pictures are measured from their file,
    // once, and then remembered.
    if (!sizes.contains(assetName))
        sizes[assetName] = measurePicture(build.pathOf(assetName));
    return sizes[assetName];
}

// One margin counts for both directions. On 100x60, "10,20" leaves 80x20 at 10,20, and "10" leaves
// 80x40 at 10,10. Margins that meet in the middle are refused.
CapInsets CapInsets::inside(PixelSize size, const std::string& margins)
{
    const auto both = Scope().numbers(margins.find(',') == margins.npos ? margins + "," + margins : margins, { 0, 0 });
    const CapInsets insets{ both[0], both[1], size.width - 2 * both[0], size.height - 2 * both[1] };
    if (insets.width <= 0 || insets.height <= 0)
        throw std::runtime_error("cap=" + margins + " leaves nothing to stretch");
    return insets;
}

// Equal drawings of equal size get equal names, such as "text_" and eight hex digits. The order of
// the words counts, and `drawing` must not be empty. The digits come from std::hash, so another
// standard library may give others.
std::string nameAfter(const Drawing& drawing, PixelSize size)
{
    std::string description = fmt::format("{}x{}", size.width, size.height);
    for (const Word& word : drawing)
        description += " " + word.key + "=" + word.value;
    return fmt::format(
        "{}_{:08x}", drawing.front().value, static_cast<uint32_t>(std::hash<std::string>()(description)));
}

// Splits "a b = text Hi" at the bare "=": `words` keeps "a b", and "text Hi" is returned. Without
// the mark, `words` stays whole and the drawing is empty.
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
        // A folder line holds for the lines below it, up to the next one or the end of the file.
        std::string folder;
        for (const Line& line : expandFamilies(readLines(file))) {
            const std::vector<Word> words = line.getAllWords();
            // Two words are too few for a picture, so an entry named "folder" with size and look
            // still counts as one.
            if (words.size() == 2 && words[0].value == "folder")
                folder = words[1].value;
            else if (words[0].value == "sheet")
                line.blame([&] { painter.paintSheet(folder, line); });
            else
                line.blame([&] { painter.paintEntry(folder, words, line); });
        }
    }
}

}
