/*
 * Reads looks and icons from text files and expands drawings made of them into SVG. A drawing is
 * split into layers; each layer names a look, whose body holds elements and further drawings, so
 * the drawing methods call each other until only elements are left. Values pass from caller to
 * look through a chain of scopes. The looks don't change after construction, and the only state
 * that drawing shares between threads is the atomic counter for element ids. A recipe walks the
 * same looks without drawing them.
 */
#include "content/builder/drawing/Looks.h"

#include "content/builder/drawing/Lettering.h"
#include "content/builder/source/Options.h"
#include "game/base/SourceFile.h"

#include <fmt/core.h>
#include <zlib.h>

#include <algorithm>
#include <atomic>

namespace content {

namespace {

constexpr int DEEPEST_NESTING = 16;
constexpr unsigned SEED_COUNT = 100'000;

// What the option `tone` does to the colours of a layer.
const std::map<std::string, std::string> TONES = {
    { "pressed", ".8 0 0 0 0  0 .8 0 0 0  0 0 .86 0 0  0 0 0 1 0" },
    { "grey", ".17 .33 .06 0 .3  .17 .33 .06 0 .32  .17 .33 .06 0 .36  0 0 0 1 0" },
    { "sepia", ".39 .77 .19 0 0  .35 .69 .17 0 0  .27 .53 .13 0 0  0 0 0 1 0" },
    { "white", "0 0 0 0 1  0 0 0 0 1  0 0 0 0 1  0 0 0 1 0" },
    { "black", "0 0 0 0 0  0 0 0 0 0  0 0 0 0 0  0 0 0 1 0" },
};

// Ids must differ within one SVG, where many looks may each define gradients or filters, and
// drawings may run on several threads at once. The underscore keeps an id with something added,
// such as e1_2, apart from e12_.
std::string newElementId()
{
    static std::atomic<uint64_t> count = 0;
    return fmt::format("e{}_", count++);
}

bool isElement(const Line& line)
{
    return line.text.starts_with('<');
}

// An element may go on in the lines indented below it.
std::string wholeText(const Line& line)
{
    std::string text = line.text;
    for (const Line& child : line.children)
        text += " " + wholeText(child);
    return text;
}

std::string applyTone(const std::string& elements, const std::string& tone)
{
    if (!TONES.contains(tone))
        throw std::runtime_error(tone + " is no tone");
    return fmt::format(R"svg(<filter id="{0}"><feColorMatrix values="{1}"/></filter><g filter="url(#{0})">{2}</g>)svg",
        newElementId(), TONES.at(tone), elements);
}

// Words without a key fill the look's settings in their order.
Options optionsOf(const Drawing& layer, const std::vector<Word>& settings)
{
    // The first word is the look's name, so the settings start at the second. If a look has the
    // settings `a` and `b`, the words "look 5 b=7" set `a` to 5. More bare words than settings are
    // an error.
    Options options(layer);
    auto setting = settings.begin();
    for (auto word = layer.begin() + 1; word != layer.end(); ++word) {
        if (!word->key.empty())
            continue;
        if (setting == settings.end())
            throw std::runtime_error(layer.front().value + " has no use for " + word->value);
        options.set((setting++)->key, word->value);
    }
    return options;
}

}

Looks::Looks(const Build& build)
    : folder(build.getSourceFolder() / "looks")
    , palette(readPalette(build.getSourceFolder()))
{
    for (const Path& file : build.findSources("looks", ".txt")) {
        for (const Line& line : readLines(file)) {
            const std::vector<Word> words = line.getWords();
            const std::string kind = words.front().value;
            if (words.size() < 2 || (kind != "look" && kind != "part" && kind != "icon"))
                line.fail("expected look, part or icon, and a name");
            const std::string name = words[1].value;
            const std::vector<Word> rest(words.begin() + 2, words.end());
            // Icons and looks lie in separate maps, so an icon may share its name with a look, but
            // two looks, or a look and a part, may not.
            const bool isNew = kind == "icon" ? icons.emplace(name, rest).second
                                              : looks.emplace(name, Look{ rest, line.children, kind == "part" }).second;
            if (!isNew)
                line.fail(name + " exists already");
        }
    }
}

std::string Looks::draw(const Drawing& drawing, PixelSize size, const std::string& pictureName) const
{
    Scope scope(&palette);
    scope.set("w", size.width);
    scope.set("h", size.height);
    // The same name gives the same seed, from 0 to 99999, each time, so a picture painted again
    // looks the same.
    scope.set(
        "picture", crc32_z(0, reinterpret_cast<const Bytef*>(pictureName.data()), pictureName.size()) % SEED_COUNT);
    return drawLayers(drawing, scope, 0);
}

// Splits the drawing at each bare "+" and draws the layers in order; SVG paints later ones on top.
// An empty layer, as between two pluses, draws nothing.
std::string Looks::drawLayers(const Drawing& drawing, const Scope& caller, int depth) const
{
    std::string elements;
    const auto isPlus = [](const Word& word) { return word.isBare() && word.value == "+"; };
    for (auto start = drawing.begin(); start != drawing.end();) {
        const auto end = std::find_if(start, drawing.end(), isPlus);
        const Drawing layer(start, end);
        const double times = caller.number(Options(layer).take("times", "1"));
        // `i` counts the turns from 0, so with times=3 a rotate=i*30 turns the copies by 0, 30 and
        // 60 degrees. A fraction is rounded up: 2.5 gives three turns.
        for (int index = 0; index < times && !layer.empty(); ++index) {
            // A fresh scope for each turn keeps `i` from reaching the layers that follow.
            Scope turn(&caller);
            turn.set("i", index);
            elements += drawLayer(layer, turn, depth);
        }
        start = end == drawing.end() ? end : end + 1;
    }
    return elements;
}

// Places one look in a box of its caller, gives it its settings and applies the options that any
// layer may have. The look draws as if its box began at 0,0.
std::string Looks::drawLayer(const Drawing& layer, const Scope& caller, int depth) const
{
    // The name itself may hold a setting of the caller, as in "hair{style}", and has to be filled
    // in before the look is searched.
    const std::string name = caller.fill(layer.front().value);
    const Look& look = getLook(name);
    Options options = optionsOf(layer, look.settings);
    // drawLayers has used this already; it is taken out here so that refuseTheRest doesn't meet
    // it.
    options.take("times");

    const double width = caller.number("w");
    const double height = caller.number("h");
    const auto box = caller.numbers(options.take("box", "0,0,w,h"), { width, height, width, height });
    const double inset = caller.number(options.take("inset", "0"), std::min(box[2], box[3]));

    // The parent is the palette and not the caller, so a look sees the colours and its own
    // settings, but nothing of the caller's by accident. The seed is therefore handed on by hand.
    Scope settings(&palette);
    // The inset counts on both sides: a box of 168x112 with inset 10 leaves 148x92, moved by
    // 10,10.
    settings.set("w", box[2] - 2 * inset);
    settings.set("h", box[3] - 2 * inset);
    settings.set("picture", caller.value("picture"));
    settings.set("id", newElementId());
    // The order matters: a default is worked out in the scope being filled, so it may use w, h and
    // the settings before it. A given value belongs to the caller's scope instead, where the same
    // word can mean something else.
    for (const Word& setting : look.settings) {
        const auto given = options.take(setting.key);
        const Scope& scope = given ? caller : settings;
        const std::string text = given.value_or(setting.value);
        settings.set(setting.key, setting.isQuoted ? scope.fill(text) : scope.value(text));
    }

    // Rotation is about the middle of the inset box, in the look's own coordinates.
    const std::string elements = fmt::format(
        R"svg(<g opacity="{}" transform="translate({} {}) rotate({} {})">{}</g>)svg",
        caller.number(options.take("opacity", "1"), 1), box[0] + inset, box[1] + inset,
        caller.number(options.take("rotate", "0")), settings.fill("{w/2} {h/2}"), drawLook(name, settings, depth + 1));
    const auto tone = options.take("tone");
    // Must come after every take, as whatever is still left counts as unknown.
    options.refuseTheRest();
    return tone ? applyTone(elements, *tone) : elements;
}

// The outermost look has depth 1, so 16 may be nested, and the 17th is taken for a look that
// contains itself.
std::string Looks::drawLook(const std::string& name, const Scope& settings, int depth) const
{
    if (depth > DEEPEST_NESTING)
        throw std::runtime_error("the look " + name + " contains itself");
    // The look `text` still needs an entry among the looks, because drawLayer takes its settings
    // from there, but its body isn't used.
    if (name == "text")
        return drawLettering(settings);

    // Two looks need more than their settings: the paths of an icon, and the inside of a file.
    Scope scope(&settings);
    if (name == "icon") {
        const auto icon = icons.find(settings.value("name"));
        if (icon == icons.end())
            throw std::runtime_error("there is no icon " + settings.value("name"));
        scope.set("areas", Options(icon->second).take("fill", ""));
        scope.set("lines", Options(icon->second).take("line", ""));
    } else if (name == "svg") {
        scope.set("document", settings.fill(korvan::sourceFile::readText(folder / settings.value("file"))));
    }

    std::string elements;
    // Further looks get this look's scope as their caller, so their words may use its settings.
    for (const Line& line : getLook(name).body)
        elements += isElement(line) ? scope.fill(wholeText(line)) : drawLayers(line.getWords(), scope, depth);
    return elements;
}

const Looks::Look& Looks::getLook(const std::string& name) const
{
    const auto found = looks.find(name);
    if (found == looks.end())
        throw std::runtime_error("there is no look " + name);
    return found->second;
}

// Made from the source words and not from the finished SVG, whose element ids differ with each
// drawing.
std::string Looks::recipeOf(const Drawing& drawing) const
{
    std::set<std::string> seen;
    std::string recipe;
    addToRecipe(drawing, seen, recipe);
    return recipe;
}

// Follows every word that might name an icon, a look or a file, whatever its role is. Each word is
// written down even when seen before, but followed only once, which ends circles between looks.
void Looks::addToRecipe(const Drawing& drawing, std::set<std::string>& seen, std::string& recipe) const
{
    for (const Word& word : drawing) {
        recipe += word.key + "=" + word.value + "\n";
        if (!seen.insert(word.value).second)
            continue;
        if (const auto icon = icons.find(word.value); icon != icons.end())
            addToRecipe(icon->second, seen, recipe);
        if (word.value.ends_with(".svg"))
            recipe += readFile(folder / word.value);

        // "hair{style}" may be any look that begins so.
        const std::string start = word.value.substr(0, word.value.find('{'));
        const bool isPattern = !start.empty() && start != word.value;
        // The map is sorted, so all names with the same beginning stand together from lower_bound
        // on. Without a brace, the loop takes the one look of exactly that name, if there is one.
        for (auto look = looks.lower_bound(start);
            look != looks.end() && (isPattern ? look->first.starts_with(start) : look->first == start); ++look) {
            addToRecipe(look->second.settings, seen, recipe);
            for (const Line& line : look->second.body) {
                if (isElement(line))
                    recipe += wholeText(line);
                else
                    addToRecipe(line.getWords(), seen, recipe);
            }
        }
    }
}

std::vector<Drawing> Looks::getCatalogue() const
{
    std::vector<Drawing> catalogue;
    for (const auto& [name, look] : looks) {
        if (!look.isPart)
            catalogue.push_back({ { "", name } });
    }
    for (const auto& [name, paths] : icons)
        catalogue.push_back({ { "", "icon" }, { "", name } });
    return catalogue;
}

}
