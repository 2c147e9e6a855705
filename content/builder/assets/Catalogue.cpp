/*
 * Turns a folder of built files into an asset list, and cuts smaller lists out of it. The first
 * pass reads each file once, adds it and keeps a set of names that its text might mean. Only when
 * all files are known are the variants recorded, and after them those guesses that name a file or
 * a variant. A selection follows these links from each name that matches a pattern, so it holds
 * whatever its own entries point to.
 */
#include "content/builder/assets/Catalogue.h"

#include "content/builder/Build.h"

#include <fnmatch.h>

#include <algorithm>
#include <set>

namespace content {

using autoasset::FileType;

namespace {

using Names = std::set<std::string>;

struct Kind {
    std::string_view ending;
    FileType type;
    bool namesOthers = false;
    bool loadsThemFromBeside = false;
};

// clang-format off
constexpr Kind KINDS[] = {
    { ".png",      FileType::IMAGE },
    { ".jpg",      FileType::IMAGE },
    { ".fnt",      FileType::BITMAP_FONT, true, true },
    { ".plist",    FileType::OTHER,       true, true },
    { ".qav",      FileType::ANIMATION,   true, true },
    { ".json.txt", FileType::LAYOUT,      true },
    { "",          FileType::OTHER }, // all others, and so the last
};
// clang-format on

constexpr std::string_view MARK_OF_PARTICLES = "<key>maxParticles</key>";
constexpr std::string_view WORD_SEPARATORS = " \t\r\n\"'<>=,:;(){}[]";

// The first ending that fits wins. The empty one fits every name, so the search can't come back
// without an entry to dereference.
const Kind& kindOf(std::string_view name)
{
    return *std::ranges::find_if(KINDS, [name](const Kind& kind) { return name.ends_with(kind.ending); });
}

Names wordsOf(std::string_view text)
{
    Names words;
    for (size_t start = text.find_first_not_of(WORD_SEPARATORS); start != text.npos;) {
        // The last word may have no separator behind it. `end` is then npos: substr takes the
        // rest, and the next search finds nothing, which ends the loop.
        const size_t end = text.find_first_of(WORD_SEPARATORS, start);
        const std::string_view word = text.substr(start, end - start);
        // Plain numbers such as -12.5 are dropped, since their dot would let them pass for file
        // names.
        if (word.find_first_not_of("-.0123456789") != word.npos)
            words.emplace(word);
        start = text.find_first_not_of(WORD_SEPARATORS, end);
    }
    return words;
}

// Every name that the file may mean. Those that are no file's fall away later.
Names guessRelated(const Path& name, std::string_view text)
{
    const Kind& kind = kindOf(name.native());
    if (kind.type == FileType::IMAGE)
        return { Path(name).replace_extension(".cap.txt") };
    if (!kind.namesOthers)
        return {};

    Names guesses;
    // The picture of a sheet is guessed from the sheet's own name: "sky.jpg.plist" gives
    // "sky.jpg", and "sky.plist" gives "sky.png".
    if (name.extension() == ".plist")
        guesses = { Path(name).replace_extension(), Path(name).replace_extension(".png") };
    const Path folder = name.parent_path();
    for (const std::string& word : wordsOf(text)) {
        // A name may count from the top folder or from the file's own: "b.png" in "ui/a.plist"
        // gives "b.png" and "ui/b.png".
        if (word.find('.') != word.npos)
            guesses.insert({ word, (folder / word).lexically_normal() });
        if (kind.type == FileType::LAYOUT)
            guesses.insert({ "common/image/" + word, "fonts/" + word, "fonts/" + word + ".fnt" });
    }
    return guesses;
}

void noteVariant(const std::string& name, AssetList& list)
{
    const size_t mark = name.rfind('@');
    const size_t ending = name.find('.', mark);
    if (ending != name.npos && name.find('/', mark) == name.npos)
        list.variants[name.substr(0, mark) + name.substr(ending)].push_back(
            { name.substr(mark + 1, ending - mark - 1), name });
}

void relate(const std::string& name, const Names& guesses, AssetList& list)
{
    for (const std::string& guess : guesses) {
        // A text may well name its own file, which must not become related to itself. A name with
        // variants only counts as well, though no file bears it.
        if (guess == name || !(list.files.contains(guess) || list.variants.contains(guess)))
            continue;
        list.related[name].push_back(guess);
        // Set only once a related file is found, so a font or sheet that names none stays
        // unlocked.
        list.files[name].localLock = kindOf(name).loadsThemFromBeside;
    }
}

// Adds a name and, recursively, its variants and related files. Each insertion succeeds only once,
// which ends the recursion where files name each other in a circle.
void select(const std::string& name, const AssetList& list, AssetList& selection)
{
    if (list.files.contains(name) && !selection.files.insert(*list.files.find(name)).second)
        return;
    if (list.variants.contains(name) && selection.variants.insert(*list.variants.find(name)).second) {
        for (const AssetList::Variant& variant : list.variants.at(name))
            select(variant.name, list, selection);
    }
    if (list.related.contains(name) && selection.related.insert(*list.related.find(name)).second) {
        for (const std::string& related : list.related.at(name))
            select(related, list, selection);
    }
}

}

AssetList catalogue(const Path& folder)
{
    AssetList list;
    std::map<std::string, Names> guesses;
    for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
        if (!entry.is_regular_file())
            continue;
        const std::string name = entry.path().lexically_relative(folder);
        const std::string bytes = readFile(entry.path());
        const bool isParticles = name.ends_with(".plist") && bytes.find(MARK_OF_PARTICLES) != bytes.npos;
        list.add(name, bytes).fileType = isParticles ? FileType::PARTICLE : kindOf(name).type;
        guesses[name] = guessRelated(name, bytes);
    }
    for (const auto& [name, info] : list.files)
        noteVariant(name, list);
    for (const auto& [name, names] : guesses)
        relate(name, names, list);
    return list;
}

AssetList selectFiles(const AssetList& list, const std::vector<std::string>& patterns)
{
    AssetList selection;
    const auto selectIfWanted = [&](const std::string& name) {
        const auto matches = [&](const std::string& pattern) { return fnmatch(pattern.c_str(), name.c_str(), 0) == 0; };
        if (std::ranges::any_of(patterns, matches))
            select(name, list, selection);
    };
    for (const auto& [name, info] : list.files)
        selectIfWanted(name);
    for (const auto& [name, variants] : list.variants)
        selectIfWanted(name);
    return selection;
}

}
