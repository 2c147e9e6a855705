/*
 * Turns scripts into the JSON rows of stories. Top-level lines are stories, the lines below them
 * scenes, and those below a scene its actions and spoken lines; readStories and readScene walk
 * down this tree. A scene's layout is read before its actions, because it decides which pictures
 * and balloons they get. Each line is read and checked within its own blame, so that an error is
 * tied to the line that caused it.
 */
#include "content/builder/master/Stories.h"

#include "content/builder/source/Options.h"
#include "game/base/StringUtil.h"
#include "game/screens/story/script/NovelWords.h"

#include <fmt/format.h>

namespace content {

namespace json = korvan::json;
using korvan::JsonPtr;
using namespace korvan::novel;

namespace {

// Goes by the same index as Values::forms: the form at 1 fills "value2".
constexpr const char* VALUE_KEYS[] = { "value", "value2", "value3" };

// What a short name stands for. One with a "/" is a whole path.
constexpr std::string_view BACKGROUND = "novel/background/{}.jpg";
constexpr std::string_view STANDING = "novel/chara/{}.png";
constexpr std::string_view BUST = "novel/chara/battle/{}.png";
constexpr std::string_view FACE = "novel/chara/small/{}.png";
constexpr std::string_view UNIT = "unit/image/big/{}.png";
constexpr std::string_view ITEM = "novel/item/{}.png";
// Uses the name twice: "rain" becomes "novel/qav/rain/rain.qav".
constexpr std::string_view ANIMATION = "novel/qav/{0}/{0}.qav";
constexpr std::string_view SOUND = "sound/novel/{}.ogg";
// Keeps a word as it is, but unlike an empty form it does take one.
constexpr std::string_view PLAIN = "{}";

struct Values {
    Type type;
    std::array<std::string_view, 3> forms; // an empty one isn't written
};

// A type that isn't listed takes no values, so readAction refuses whatever follows its target.
// Forms left out at the end of an entry are empty.
constexpr Values VALUES[] = {
    { Type::SET, { STANDING } },
    { Type::SET_UNIT, { UNIT, PLAIN, PLAIN } },
    { Type::MUSIC, { PLAIN, PLAIN } },
    { Type::INTRODUCTION, { ANIMATION, SOUND } },
    { Type::LOCATION, { PLAIN, PLAIN } },
    { Type::DELAY, { PLAIN } },
    { Type::QAV, { ANIMATION, SOUND } },
    { Type::FLASH, { PLAIN, SOUND } },
    { Type::SHAKE, { SOUND } },
    { Type::SHOW_IMAGE, { ITEM, PLAIN, SOUND } },
    { Type::SHOW_IMAGE_INSTANT, { ITEM, PLAIN, SOUND } },
    { Type::SOUND, { SOUND } },
    { Type::PLAY_QAV, { ANIMATION, SOUND } },
    { Type::EXIT_LOOP_QAV, { "", SOUND } },
    { Type::STOP_QAV, { "", SOUND } },
};

// With SOUND, "rain" becomes "sound/novel/rain.ogg", while "voice/rain.ogg" stays as it is. The
// form is only known at run time, so fmt has to be told not to check it while compiling.
std::string expand(std::string_view form, const std::string& name)
{
    const bool isWhole = isNone(name) || name.find('/') != name.npos;
    return isWhole ? name : fmt::format(fmt::runtime(form), name);
}

std::array<std::string_view, 3> formsOf(Type type, Layout layout)
{
    // Over a battle the standing picture gives way to a smaller one, so the same script word leads
    // to another folder depending on the scene's layout.
    if (type == Type::SET && isOverBattle(layout))
        return { layout == Layout::BATTLE_SMALL ? FACE : BUST };
    const auto* found = std::ranges::find(VALUES, type, &Values::type);
    return found == std::end(VALUES) ? std::array<std::string_view, 3>() : found->forms;
}

std::string_view usualBalloonOf(Layout layout)
{
    if (layout == Layout::BATTLE_SMALL)
        return "battle_small";
    return isOverBattle(layout) ? "battle" : "normal";
}

// left shout "First line" "second line" full=voice
JsonPtr readLine(const std::vector<Word>& words, Layout layout)
{
    const bool isNarration = words[0].value == "narration";
    std::string balloon(isNarration ? "light_overlay" : usualBalloonOf(layout));
    std::vector<std::string> lines;
    // A bare word replaces the usual balloon, and the last one wins. Other words without a key
    // become lines of the text, in their order.
    for (const Word& word : std::span(words).subspan(1)) {
        if (word.isBare())
            balloon = word.value;
        else if (word.key.empty())
            lines.push_back(word.value);
    }
    // Narration must have an overlay and a speaker must not. The usual balloon goes through the
    // same test as a written one.
    const auto kind = fromWord<Balloon>(balloon);
    if (!kind || isOverlay(*kind) != isNarration)
        throw std::runtime_error(fmt::format("\"{}\" is no balloon for this line", balloon));

    const JsonPtr row = json::object();
    json::set(row, "type", "speak");
    json::set(row, "target", isNarration ? "none" : words[0].value);
    json::set(row, "balloon", balloon);
    json::set(row, "value", korvan::StringUtil::join(lines, "\n"));
    Options options(words);
    // full=amy_01 is written as "full_voice": "sound/novel/amy_01.ogg".
    for (const auto& [option, key] : { std::pair("voice", "value2"), std::pair("full", "full_voice") }) {
        if (const auto name = options.take(option))
            json::set(row, key, expand(SOUND, *name));
    }
    // Comes after both options have been taken, so that only unknown ones are left to refuse.
    options.refuseTheRest();
    return row;
}

// play_qav top rain patter
JsonPtr readAction(const std::vector<Word>& words, Layout layout)
{
    // "speak" is a type as well, but such rows come only from lines that begin with left, right or
    // narration.
    const auto type = fromWord<Type>(words[0].value);
    if (!type || type == Type::SPEAK)
        throw std::runtime_error(fmt::format("\"{}\" is no action", words[0].value));

    const JsonPtr row = json::object();
    json::set(row, "type", words[0].value);
    auto word = words.begin() + 1;
    // An empty optional is less than any value, so a word that is no target fails this test, and
    // so does one that means NONE. Both are left to be read as values.
    if (word != words.end() && word->isBare() && fromWord<Target>(word->value) > Target::NONE)
        json::set(row, "target", word++->value);

    const auto forms = formsOf(*type, layout);
    // An empty form skips its key without using up a word: the only word after Type::STOP_QAV
    // lands in "value2". When the words run out early, the remaining keys are left out.
    for (size_t index = 0; index < forms.size() && word != words.end(); ++index) {
        if (!forms[index].empty())
            json::set(row, VALUE_KEYS[index], expand(forms[index], word++->value));
    }
    if (word != words.end())
        throw std::runtime_error(fmt::format("\"{}\" is one word too many", word->value));
    return row;
}

// scene lantern_street over_shoulder zoom_in voiced
JsonPtr readSceneHead(const std::vector<Word>& words)
{
    if (words[0].value != "scene")
        throw std::runtime_error("a story is made of scenes");
    const JsonPtr row = json::object();
    // The words may come in any order. What is neither "voiced" nor a layout nor a camera is taken
    // as the background, so a background that shares its name with one of these has to be written
    // as a path.
    for (const Word& word : std::span(words).subspan(1)) {
        if (word.value == "voiced")
            json::set(row, "full_voice", true);
        else if (fromWord<Layout>(word.value))
            json::set(row, "layout", word.value);
        else if (fromWord<Camera>(word.value))
            json::set(row, "camera", word.value);
        else
            json::set(row, "background", expand(BACKGROUND, word.value));
    }
    return row;
}

JsonPtr readChecked(const Line& line, const StoryCheck& check, const std::function<JsonPtr()>& read)
{
    JsonPtr row;
    line.blame([&] {
        row = read();
        if (check)
            check(row);
    });
    return row;
}

JsonPtr readScene(const Line& head, const StoryCheck& check)
{
    // The check sees the scene without its "actions", which are set only after all of them have
    // been read.
    const JsonPtr scene = readChecked(head, check, [&] { return readSceneHead(head.getWords()); });
    // A scene that names no layout is read with the enum's zero value.
    const Layout layout = fromWord<Layout>(json::text(json_object_get(scene.get(), "layout"))).value_or(Layout());
    const JsonPtr actions = json::array();
    for (const Line& line : head.children) {
        const std::vector<Word> words = line.getAllWords();
        const bool isSpoken = words[0].value == "left" || words[0].value == "right" || words[0].value == "narration";
        json::append(
            actions, readChecked(line, check, [&] { return (isSpoken ? readLine : readAction)(words, layout); }));
    }
    json::set(scene, "actions", actions);
    return scene;
}

}

std::vector<SourceRow> readStories(const std::filesystem::path& file, const StoryCheck& check)
{
    std::vector<SourceRow> stories;
    for (const Line& head : readLines(file)) {
        const std::vector<Word> words = head.getWords();
        if (words.size() != 2 || words[0].value != "story" || head.children.empty())
            head.fail("a story begins with \"story ID\", and has its scenes below");

        const JsonPtr scenes = json::array();
        for (const Line& scene : head.children)
            json::append(scenes, readScene(scene, check));
        const JsonPtr story = json::object();
        json::set(story, "id", words[1].value);
        json::set(story, "items", scenes);
        // The row keeps the file and the line of its story's head, as the JSON itself doesn't tell
        // where it came from.
        stories.push_back({ story, file, head.number });
    }
    return stories;
}

}
