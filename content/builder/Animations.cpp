/*
 * Turns the animation sources into ".qav" files. buildAnimations first collects the pieces of all
 * sources, so that an animation can use one from a later file, and then gives each animation an
 * AnimationWriter of its own. The writer walks the lines recursively, puts pieces in place of the
 * lines that use them and appends to one text. For each line of that text it notes the source
 * place, so that an error found by parsing the result can be blamed on a line of the source.
 */
#include "content/builder/Steps.h"
#include "content/builder/drawing/Painter.h"
#include "content/builder/source/Family.h"
#include "engine/timeline/Parser.h"
#include "game/base/StringUtil.h"

#include <fmt/core.h>

#include <span>

namespace content {

namespace {

const std::map<std::string_view, const char*> ANIMATION_PATHS = {
#define ASSET(number, name, path) { #name, path },
#include "game/base/resources/QAV.def"
#undef ASSET
};

const std::set<std::string_view> COMPUTED_SETTINGS = { "x", "y", "scale", "scaleX", "scaleY", "rotation", "alpha" };
const std::set<std::string_view> SIZES = { "size", "stage" };
const std::set<std::string_view> PARTS = { "movie", "image", "rect" };
constexpr size_t OPAQUE_COLOR_LENGTH = 7;

// By name: the lines that `use` stands for.
using Pieces = std::map<std::string, Line>;

// The longer names first, so that "$size" isn't taken for "$s".
using Settings = std::map<std::string, std::string, std::greater<>>;

// Replaces "$name" in the raw text, by splitting at it and joining with the value, and goes on
// into the children. A value may hold a setting that comes later in the order: with size=$gap and
// gap=4, "$size" becomes "$gap" and then "4".
void fillIn(std::vector<Line>& lines, const Settings& settings)
{
    for (Line& line : lines) {
        for (const auto& [name, value] : settings)
            line.text = korvan::StringUtil::join(korvan::StringUtil::split(line.text, "$" + name), value);
        fillIn(line.children, settings);
    }
}

// The piece that a line "use NAME key=value..." names, with its settings filled in.
Line instantiate(const Line& use, const Pieces& pieces)
{
    const std::vector<Word> words = use.getWords();
    const auto found = pieces.find(words.size() > 1 ? words[1].value : "");
    if (found == pieces.end())
        use.fail("expected the name of a piece");

    // A copy, so the piece itself keeps its placeholders for the next use.
    Line piece = found->second;
    Settings settings;
    // The piece's first line gives the defaults, and the use overrides them: "piece glow size=4
    // time=1" with "use glow size=8" gives a size of 8 and a time of 1.
    for (const Word& word : piece.getWords()) {
        if (!word.key.empty())
            settings[word.key] = word.value;
    }
    for (const Word& word : std::span(words).subspan(2)) {
        if (!settings.contains(word.key))
            use.fail(fmt::format("the piece has no setting \"{}\"", word.key));
        settings[word.key] = word.value;
    }
    fillIn(piece.children, settings);
    return piece;
}

// Writes the lines of a source as a ".qav" file: pieces and families written out, sums and palette colours worked out,
// and drawings made into pictures beside it.
class AnimationWriter {
public:
    AnimationWriter(Build& build, Painter& painter, const Pieces& pieces, const std::string& path)
        : build(build)
        , painter(painter)
        , pieces(pieces)
        , folder(Path(path).parent_path())
    {
    }

    std::string write(Line source)
    {
        std::vector<Word> header = source.getWords();
        fillInSettings(source, header);
        // Keeps words without a key and the two settings that belong in the output: "animation
        // NAME stage=640x960 speed=2" loses speed here, then its first word, and NAME turns into
        // "timeline".
        std::erase_if(
            header, [](const Word& word) { return !word.key.empty() && word.key != "stage" && word.key != "origin"; });
        header.erase(header.begin());
        header.front().value = "timeline";
        addLine(header, source, 0);
        addChildren(source, 1);
        addLine({ { "", "end" } }, source, 0);
        try {
            refuseLoneKeys(engine::QAV::parse(text));
        } catch (const engine::QAV::ParseError& error) {
            // Line n of the text has its place at n - 1. An error reported past the end is blamed
            // on the last line.
            Line{ places.at(std::min<size_t>(error.line, places.size()) - 1) }.fail(error.what());
        }
        return text;
    }

private:
    // Whoever writes a late key expects a change, but without an earlier one the value holds all the time.
    void refuseLoneKeys(const engine::QAV::Timeline& timeline) const
    {
        // Starts at 1, since partPlaces has no entry for part 0: part 1 is the first movie, image
        // or rect that was written.
        for (size_t number = 1; number < timeline.parts.size(); ++number) {
            const auto& part = timeline.parts[number];
            if (std::ranges::any_of(part.tracks, [&](const auto& track) { return track.hasLoneKeyAfter(part.from); }))
                Line{ partPlaces[number - 1] }.fail("a value with one late key never changes: say where it starts");
        }
    }

    void addChildren(const Line& parent, int depth)
    {
        for (const Line& line : expandFamilies(parent.children)) {
            if (line.text.starts_with("use ")) {
                // A piece's children take the place of the use at the same depth, and may
                // themselves hold uses.
                addChildren(instantiate(line, pieces), depth);
                continue;
            }
            line.blame([&] { addLine(withPicture(line), line, depth); });
            addChildren(line, depth + 1);
        }
    }

    // "image 64x64 ... = drawing" becomes "image file.png ...".
    std::vector<Word> withPicture(const Line& line)
    {
        std::vector<Word> words = line.getWords();
        const Drawing drawing = takeDrawing(words);
        const bool isImage = words.size() >= 2 && words[0].value == "image";
        if (!isImage && !drawing.empty())
            line.fail("only \"image WIDTHxHEIGHT\" shows a drawing");
        if (!drawing.empty()) {
            const auto extent = painter.getPalette().numbers(words[1].value, { 0, 0 }, 'x');
            const PixelSize size{ static_cast<int>(extent[0]), static_cast<int>(extent[1]) };
            words[1].value = nameAfter(drawing, size) + ".png";
            // The name depends on the drawing and the size alone, so equal drawings in one folder
            // share a picture. Build refuses to make a file twice, hence the check.
            if (!build.has(folder / words[1].value))
                painter.paint(folder / words[1].value, size, drawing, line);
        }
        if (isImage)
            painter.measure(folder / words[1].value);
        else if (words.size() >= 2 && words[0].value == "rect")
            words[1].value = sizeOf(words[1].value);
        return words;
    }

    // Writes one line of output and notes one place for it, which keeps places in step with the
    // text. The words mustn't be empty, as the first decides whether the line is a part.
    void addLine(const std::vector<Word>& words, const Line& source, int depth)
    {
        text.append(2 * depth, ' ');
        for (const Word& word : words)
            text += (word.key.empty() ? "" : word.key + "=") + valueOf(word) + " ";
        text.back() = '\n';
        places.push_back(source.place);
        if (PARTS.contains(words.front().value))
            partPlaces.push_back(source.place);
    }

    std::string valueOf(const Word& word) const
    {
        if (word.key == "color")
            return painter.getPalette().value(word.value).substr(0, OPAQUE_COLOR_LENGTH);
        if (SIZES.contains(word.key))
            return sizeOf(word.value);
        // An unquoted value such as "(1+2)" is worked out under other keys as well; a quoted one
        // is text, unless its key is among the computed settings.
        const bool isTimeSum = !word.isQuoted && word.value.starts_with('(');
        return isTimeSum || COMPUTED_SETTINGS.contains(word.key) ? painter.getPalette().value(word.value) : word.value;
    }

    std::string sizeOf(const std::string& text) const
    {
        const auto extent = painter.getPalette().numbers(text, { 0, 0 }, 'x');
        return fmt::format("{}x{}", extent[0], extent[1]);
    }

    Build& build;
    Painter& painter;
    const Pieces& pieces;
    Path folder;
    std::string text;
    std::vector<std::string> places; // of the text's lines
    std::vector<std::string> partPlaces;
};

// "animation NAME = PIECE settings" opens with that piece, so that a family can hand each member its own settings.
Line withFirstPiece(Line animation)
{
    // For "animation a = glow size=4" the space after the equals sign is kept, so the first child
    // becomes "use glow size=4", and "animation a" remains as the line itself.
    if (const size_t equals = animation.text.find(" = "); equals != std::string::npos) {
        animation.children.insert(
            animation.children.begin(), { animation.place, "use" + animation.text.substr(equals + 2) });
        animation.text.resize(equals);
    }
    return animation;
}

std::string pathOfAnimation(const Line& line)
{
    const std::vector<Word> words = line.getWords();
    if (words.size() < 2 || words[0].value != "animation")
        line.fail("expected animation, and a name");
    const std::string& name = words[1].value;
    if (name.ends_with(".qav"))
        return name;
    if (!ANIMATION_PATHS.contains(name))
        line.fail(name + " is neither a name of Resources::QAV nor a path that ends in .qav");
    return ANIMATION_PATHS.at(name);
}

}

void buildAnimations(Build& build)
{
    Pieces pieces;
    std::vector<Line> animations;
    for (const Path& file : build.findSources("animations", ".txt")) {
        for (const Line& line : readLines(file)) {
            if (!line.text.starts_with("piece "))
                animations.push_back(line);
            else if (!pieces.emplace(line.getWords().at(1).value, line).second)
                line.fail("there is a piece of that name already");
        }
    }

    Painter painter(build);
    for (const Line& line : expandFamilies(animations)) {
        const std::string path = pathOfAnimation(line);
        line.blame(
            [&] { build.write(path, AnimationWriter(build, painter, pieces, path).write(withFirstPiece(line))); });
    }
}

}
