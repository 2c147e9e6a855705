/*
 * Turns indented text into a flat list of parts, one line at a time. A stack holds the parts whose
 * lines may still follow. A new part goes at the end of the list and onto the stack; when a line
 * that is indented no deeper closes it, its `end` and the order of its marks are settled. Labels
 * are looked up among the marks read so far, so a label must stand above its uses. Whatever
 * doesn't fit throws ParseError through refuse, which ends the parse.
 */
#include "engine/timeline/Parser.h"

#include <fast_float/fast_float.h>
#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <span>

namespace engine::QAV {

namespace {

constexpr std::string_view FIRST_LINE = "timeline";
constexpr std::string_view LAST_LINE = "end";

// Bounds on what a damaged file can cost.
constexpr int MOST_LINES = 10'000;
// The root takes one place on the stack, so 32 parts can nest below it. This also bounds the
// recursion of Animation::show.
constexpr size_t DEEPEST_NESTING = 32;
constexpr double LARGEST_NUMBER = 1e6;
// In seconds. A loop of no length would bring Exec back to the same mark without using up any of
// its step.
constexpr double SHORTEST_LOOP = 0.01;

using Words = std::span<const std::string_view>;

const std::map<std::string_view, std::vector<Property>> PROPERTIES = {
    { "x", { X } },
    { "y", { Y } },
    { "scale", { SCALE_X, SCALE_Y } },
    { "scaleX", { SCALE_X } },
    { "scaleY", { SCALE_Y } },
    { "rotation", { ROTATION } },
    { "alpha", { ALPHA } },
};

const std::map<std::string_view, Track::Easing> EASINGS = {
    { "in", Track::Easing::In },
    { "out", Track::Easing::Out },
    { "inout", Track::Easing::InOut },
    { "back", Track::Easing::Back },
    { "step", Track::Easing::Step },
};

const std::map<std::string_view, Mark::Kind> MARKS = {
    { "label", Mark::Kind::Label },
    { "event", Mark::Kind::Event },
    { "stop", Mark::Kind::Stop },
    { "loop", Mark::Kind::Loop },
};

// Leaves out empty pieces.
std::vector<std::string_view> split(std::string_view text, std::string_view separators)
{
    std::vector<std::string_view> pieces;
    for (size_t start = text.find_first_not_of(separators); start != text.npos;) {
        // For the last piece `end` is npos: substr then takes what is left, and the next search
        // finds nothing.
        const size_t end = text.find_first_of(separators, start);
        pieces.push_back(text.substr(start, end - start));
        start = text.find_first_not_of(separators, end);
    }
    return pieces;
}

// "key=value"; without the sign, all is the key.
std::pair<std::string_view, std::string_view> splitSetting(std::string_view word)
{
    const size_t sign = word.find('=');
    return { word.substr(0, sign), sign == word.npos ? "" : word.substr(sign + 1) };
}

class Parser {
public:
    Timeline run(std::string_view text);

private:
    // A part whose lines are being read.
    struct Open {
        // An index, because `parts` may move its elements as it grows. For the same reason a
        // reference from current() holds just until the next part is added.
        int index;
        size_t indent;
    };

    void readLine(size_t indent, Words words);
    void readHeader(Words settings);
    void readPart(size_t indent, Words words);
    void readSetting(Part& part, std::string_view word);
    void readMark(Mark::Kind kind, Words words);
    void readKey(Words words);
    void addKeys(Part& part, std::string_view word, double time, Track::Easing easing);
    void close();

    double toNumber(std::string_view text) const;
    double toTime(std::string_view text, const Part& movie) const;
    Point toPair(std::string_view text) const;
    int toPicture(std::string_view name);
    const Mark& getLabel(std::string_view name, const Part& movie) const;
    Part& current() { return timeline.parts[open.back().index]; }

    [[noreturn]] void refuse(std::string_view word, std::string_view what) const
    {
        throw ParseError(lineNumber, fmt::format("{:?} {}", word.substr(0, 60), what));
    }

    Timeline timeline;
    std::vector<Open> open;
    int lineNumber = 0;
};

Timeline Parser::run(std::string_view text)
{
    while (!text.empty() && ++lineNumber <= MOST_LINES) {
        const std::string_view line = text.substr(0, text.find('\n'));
        text.remove_prefix(std::min(text.size(), line.size() + 1));
        auto words = split(line, " \r");
        // A comment starts at a word that begins with '#', so `color=#ff0000` stays whole.
        words.erase(std::ranges::find_if(words, [](auto word) { return word.starts_with('#'); }), words.end());
        if (words.empty())
            continue;

        if (open.empty() && words.front() != FIRST_LINE)
            refuse(words.front(), "doesn't begin an animation");
        if (open.empty()) {
            readHeader(Words(words).subspan(1));
        } else if (words.front() != LAST_LINE) {
            readLine(line.find_first_not_of(' '), words);
        } else {
            while (!open.empty())
                close();
            return std::move(timeline);
        }
    }
    refuse(LAST_LINE, "is missing: the file is cut off or too long");
}

void Parser::readHeader(Words settings)
{
    bool isCentred = false;
    for (const std::string_view word : settings) {
        const auto [key, value] = splitSetting(word);
        if (key == "stage")
            timeline.stage = { toPair(value).x, toPair(value).y };
        else if (word == "origin=center")
            isCentred = true;
        else if (key == "origin")
            timeline.origin = toPair(value);
        else
            refuse(word, "is no setting of an animation");
    }
    if (timeline.stage.width < 1 || timeline.stage.height < 1)
        refuse("stage", "is empty");
    // After the loop, since origin=center may stand before the stage's size.
    if (isCentred)
        timeline.origin = timeline.stage.center();
    timeline.parts.emplace_back();
    // The root is part 0. readLine never closes it, so lines at indent 0 have a parent too.
    open.push_back({ 0, 0 });
}

void Parser::readLine(size_t indent, Words words)
{
    // With parts open at 2 and 4, a line at 5 belongs to the inner one, a line at 4 closes that
    // one, and a line at 2 closes both.
    while (open.size() > 1 && indent <= open.back().indent)
        close();

    const std::string_view kind = words.front();
    if (words.size() < 2)
        refuse(kind, "needs more");
    // A key needs a part with a parent, on whose playhead its time counts, so the root can't have
    // one.
    if (kind == "movie" || kind == "image" || kind == "rect")
        readPart(indent, words);
    else if (kind == "key" && open.size() > 1)
        readKey(words);
    else if (MARKS.contains(kind))
        readMark(MARKS.at(kind), words);
    else
        refuse(kind, "can't stand here");
}

void Parser::readPart(size_t indent, Words words)
{
    if (open.size() > DEEPEST_NESTING)
        refuse(words[1], "lies too deep");

    const int index = static_cast<int>(timeline.parts.size());
    Part part{ .parent = open.back().index, .isAdditive = current().isAdditive };
    if (words[0] == "movie") {
        part.name = words[1];
        timeline.partsByName[part.name].push_back(index);
    } else if (words[0] == "image") {
        part.picture = toPicture(words[1]);
    } else {
        part.size = { toPair(words[1]).x, toPair(words[1]).y };
    }
    // The entrance first: the values count from then on.
    std::vector<std::string_view> settings(words.begin() + 2, words.end());
    std::ranges::stable_partition(settings, [](auto word) { return word.starts_with("from="); });
    for (const std::string_view word : settings)
        readSetting(part, word);

    // The parent stops at these times to run refreshChildren. At 0 moveTo does that already, and
    // an `until` that is infinite never comes.
    for (const double time : { part.from, part.until }) {
        if (time > 0 && std::isfinite(time))
            current().marks.push_back({ Mark::Kind::Entrance, time });
    }
    // Added last: until here current() is the parent, in whose time and labels the settings are
    // read.
    timeline.parts.push_back(std::move(part));
    open.push_back({ index, indent });
}

void Parser::readSetting(Part& part, std::string_view word)
{
    const auto [key, value] = splitSetting(word);
    if (key == "from") {
        part.from = toTime(value, current());
    } else if (key == "until") {
        part.until = toTime(value, current());
    } else if (key == "during") {
        for (const std::string_view label : split(value, ","))
            part.during.push_back(getLabel(label, current()).name);
    } else if (key == "size") {
        part.size = { toPair(value).x, toPair(value).y };
    } else if (key == "anchor") {
        part.anchor = toPair(value);
    } else if (key == "tap") {
        part.tapEvent = value;
    } else if (word == "additive") {
        part.isAdditive = true;
    } else {
        addKeys(part, word, part.from, Track::Easing::Linear);
    }
}

void Parser::readMark(Mark::Kind kind, Words words)
{
    Part& movie = current();
    const bool needsName = kind == Mark::Kind::Label || kind == Mark::Kind::Event;
    if (words.size() > (kind == Mark::Kind::Stop ? 2 : 3) || (needsName && words.size() < 3))
        refuse(words[0], "has too many or too few words");

    const Mark mark{ kind, toTime(words[1], movie), std::string(words.size() > 2 ? words[2] : "") };
    if (kind == Mark::Kind::Label && movie.findLabel(mark.name) != Part::NONE)
        refuse(mark.name, "is a label already");
    // A loop without a name leads back to 0. With `a` at 1.995, `loop 2 a` is refused, because
    // 0.005 is too short.
    if (kind == Mark::Kind::Loop
        && mark.time - (mark.name.empty() ? 0 : getLabel(mark.name, movie).time) < SHORTEST_LOOP)
        refuse(words[0], "must lead back in time");
    movie.marks.push_back(mark);
}

void Parser::readKey(Words words)
{
    const double time = toTime(words[1], timeline.parts[current().parent]);
    const auto easing = EASINGS.find(words.back());
    const bool isEased = easing != EASINGS.end();
    // The last word may be the time itself: in `key in`, `in` must be a label and there is no
    // easing to cut off. Without the size test 2 - 2 - 1 would wrap round.
    for (const std::string_view word : words.subspan(2, words.size() - 2 - (isEased && words.size() > 2)))
        addKeys(current(), word, time, isEased ? easing->second : Track::Easing::Linear);
}

void Parser::addKeys(Part& part, std::string_view word, double time, Track::Easing easing)
{
    constexpr size_t COLOR_LENGTH = 7;
    const auto [key, value] = splitSetting(word);
    if (PROPERTIES.contains(key)) {
        for (const Property property : PROPERTIES.at(key))
            part.tracks[property].add({ time, static_cast<float>(toNumber(value)), easing });
        return;
    }

    unsigned bits = 0;
    // The number must reach to the end of the value, or `#12g456` would pass as 0x12.
    if (key != "color" || value.size() != COLOR_LENGTH || value.front() != '#'
        || std::from_chars(value.begin() + 1, value.end(), bits, 16).ptr != value.end())
        refuse(word, "is no setting");
    // From the lowest byte up: `#ff8000` gives blue 0, green 128 / 255 and red 1.
    for (const Property channel : { BLUE, GREEN, RED }) {
        part.tracks[channel].add({ time, static_cast<float>(bits & 0xff) / 255, easing });
        bits >>= 8;
    }
}

void Parser::close()
{
    // Parts added since this one was opened are its descendants. If part 2 closes when there are
    // 5, they are 3 and 4, and `end` is 5.
    current().end = static_cast<int>(timeline.parts.size());
    // Stable, so that marks of one time are passed in the order in which they were read.
    std::ranges::stable_sort(current().marks, {}, &Mark::time);
    open.pop_back();
}

double Parser::toNumber(std::string_view text) const
{
    double number = 0;
    const auto [end, error] = fast_float::from_chars(text.begin(), text.end(), number);
    // The whole text must be a number, so `5px` is refused. The negated comparison also turns away
    // NaN.
    if (error != std::errc() || end != text.end() || !(std::abs(number) <= LARGEST_NUMBER))
        refuse(text, "is no number");
    return number;
}

// "1.5", "label" or "label+0.5". Whole milliseconds, so that sums compare equal to what they spell.
double Parser::toTime(std::string_view text, const Part& movie) const
{
    double time = 0;
    // A term of digits and points is a number, anything else a label, so `-1` is refused unless a
    // label has that name. An empty text gives 0.
    for (const std::string_view term : split(text, "+"))
        time += term.find_first_not_of("0123456789.") == term.npos ? toNumber(term) : getLabel(term, movie).time;
    if (time > LARGEST_NUMBER)
        refuse(text, "is too late");
    // 0.1 + 0.2 comes out a hair above 0.3, but 300 / 1000 is the same double as 0.3.
    return std::round(time * 1000) / 1000;
}

Point Parser::toPair(std::string_view text) const
{
    const auto numbers = split(text, ",x");
    if (numbers.size() != 2)
        refuse(text, "is no pair of numbers");
    return { toNumber(numbers[0]), toNumber(numbers[1]) };
}

int Parser::toPicture(std::string_view name)
{
    if (name.starts_with('/') || name.find("..") != name.npos)
        refuse(name, "lies outside the animation's folder");
    // A picture used twice is listed once. QAVNode keeps its textures under the same indices.
    if (std::ranges::count(timeline.pictures, name) == 0)
        timeline.pictures.emplace_back(name);
    return static_cast<int>(std::ranges::find(timeline.pictures, name) - timeline.pictures.begin());
}

const Mark& Parser::getLabel(std::string_view name, const Part& movie) const
{
    const int index = movie.findLabel(name);
    if (index == Part::NONE)
        refuse(name, "is no label further up in the movie");
    return movie.marks[index];
}

}

Timeline parse(std::string_view text)
{
    return Parser().run(text);
}

}
