/*
 * Evaluates the expressions of the sources: arithmetic, colours, picks and texts with braces.
 * Scopes keep their values as text and look names up from the inside outwards. value finds out
 * which kind an expression is and hands it to color or number, and number runs a recursive descent
 * parser that shortens a view as it reads. The faults thrown here name no line, so callers wrap
 * the work in Line::blame, as readPalette does.
 */
#include "content/builder/source/Scope.h"

#include "content/builder/source/Line.h"

#include <fast_float/fast_float.h>
#include <fmt/core.h>

#include <algorithm>
#include <charconv>
#include <cmath>
#include <numbers>

namespace content {

namespace {

[[noreturn]] void refuse(std::string_view text, std::string_view kind)
{
    throw std::runtime_error(fmt::format("\"{}\" is no {}", text, kind));
}

// Empty when the text starts with anything but a letter, digit or underscore. The cast is needed
// because isalnum isn't defined for negative characters.
std::string_view leadingName(std::string_view text)
{
    size_t length = 0;
    while (length < text.size() && (std::isalnum(static_cast<unsigned char>(text[length])) || text[length] == '_'))
        ++length;
    return text.substr(0, length);
}

// Commas inside brackets don't split: "1,min(2,3),4" gives "1", "min(2,3)" and "4". There is
// always at least one piece, even for an empty list, so callers may use the front.
std::vector<std::string_view> splitOutsideBrackets(std::string_view list, char separator)
{
    std::vector<std::string_view> pieces;
    size_t start = 0;
    int depth = 0;
    for (size_t at = 0; at < list.size(); ++at) {
        depth += (list[at] == '(') - (list[at] == ')');
        if (list[at] == separator && depth == 0) {
            pieces.push_back(list.substr(start, at - start));
            start = at + 1;
        }
    }
    pieces.push_back(list.substr(start));
    return pieces;
}

// From 0 to under 1, and the same for the same seed on every machine.
double chance(double seed)
{
    // Seeds count in steps of a sixteenth: 1 and 1.03 both become 16 and give the same result, 1.1
    // becomes 18. The unsigned arithmetic wraps, which is defined and equal everywhere.
    uint64_t bits = static_cast<uint64_t>(std::llround(seed * 16)) + 0x9e3779b97f4a7c15;
    bits = (bits ^ (bits >> 30)) * 0xbf58476d1ce4e5b9;
    bits = (bits ^ (bits >> 27)) * 0x94d049bb133111eb;
    // Keeps the upper 53 bits, which a double holds exactly, and scales them by 2 to the power of
    // -53, so the result can't round up to 1.
    return std::ldexp(static_cast<double>((bits ^ (bits >> 31)) >> 11), -53);
}

// The arguments of `function(...)`, or nothing where the expression isn't that.
std::string_view argumentsOf(std::string_view function, std::string_view expression)
{
    if (!expression.starts_with(function) || !expression.ends_with(')'))
        return {};
    const std::string_view brackets = expression.substr(function.size());
    // The bracket must follow the name directly, so a longer name that begins the same isn't taken
    // for this function. A call without arguments looks like no call.
    return brackets.starts_with('(') ? brackets.substr(1, brackets.size() - 2) : std::string_view();
}

// Which of the arguments after the seed `pick` takes.
size_t pickIndex(double seed, size_t argumentCount)
{
    if (argumentCount < 2)
        throw std::runtime_error("pick has nothing to pick from");
    // With a seed and three choices, a chance of 0.5 gives 1 + 1 = 2, the second choice. As chance
    // stays under 1, the index never passes the last argument.
    return 1 + static_cast<size_t>(chance(seed) * static_cast<double>(argumentCount - 1));
}

using Arguments = const std::vector<double>&;

struct Function {
    std::string_view name;
    // Compared with the list before the call, so the functions below may index their arguments
    // unchecked.
    size_t argumentCount;
    double (*call)(Arguments);
};

constexpr double RADIANS_PER_DEGREE = std::numbers::pi / 180;

// pick isn't in this table because its number of arguments varies; named handles it.
constexpr Function FUNCTIONS[] = {
    { "min", 2, [](Arguments a) { return std::min(a[0], a[1]); } },
    { "max", 2, [](Arguments a) { return std::max(a[0], a[1]); } },
    { "floor", 1, [](Arguments a) { return std::floor(a[0]); } },
    { "sin", 1, [](Arguments a) { return std::sin(a[0] * RADIANS_PER_DEGREE); } },
    { "cos", 1, [](Arguments a) { return std::cos(a[0] * RADIANS_PER_DEGREE); } },
    { "random", 3, [](Arguments a) { return a[1] + chance(a[0]) * (a[2] - a[1]); } },
};

// Reads one arithmetic expression from left to right.
class Arithmetic {
public:
    // Keeps a view of the text and a reference to the scope, so both must outlive the reading.
    Arithmetic(std::string_view text, const Scope& scope, double whole)
        : text(text)
        , rest(text)
        , scope(scope)
        , whole(whole)
    {
    }

    double read()
    {
        // The whole text must be used up. Spaces aren't skipped, so "2 + 3" stops after the 2 and
        // is refused, and so is "1/0" for being infinite.
        const double result = sum();
        if (!rest.empty() || !std::isfinite(result))
            refuse(text, "number");
        return result;
    }

private:
    bool take(char sign)
    {
        const bool isThere = rest.starts_with(sign);
        rest.remove_prefix(isThere);
        return isThere;
    }

    double sum()
    {
        double result = product();
        // The sign isn't taken here but left for factor, which makes it part of the next product.
        // "5-2*3" adds -6 to 5 and gives -1.
        while (rest.starts_with('+') || rest.starts_with('-'))
            result += product();
        return result;
    }

    double product()
    {
        double result = factor();
        while (rest.starts_with('*') || rest.starts_with('/'))
            result = take('*') ? result * factor() : (take('/'), result / factor());
        return result;
    }

    double factor()
    {
        if (take('-'))
            return -factor();
        if (take('+'))
            return factor();
        // A bracketed sum is read as an argument list, whose last value counts.
        if (rest.starts_with('('))
            return arguments().back();
        if (!rest.empty() && std::isalpha(static_cast<unsigned char>(rest.front())))
            return named();

        double literal = 0;
        const auto [end, error] = fast_float::from_chars(rest.begin(), rest.end(), literal);
        if (error != std::errc())
            refuse(text, "number");
        rest = { end, rest.end() };
        // The percent sign belongs to the literal alone: with a whole of 200, "100%-20" is 200 -
        // 20 = 180.
        return take('%') ? literal * whole / 100 : literal;
    }

    std::vector<double> arguments()
    {
        std::vector<double> list;
        // Once the opening bracket is taken, at least one sum is read or the text refused, so
        // callers find a list that isn't empty.
        for (bool hasMore = take('('); hasMore; hasMore = take(','))
            list.push_back(sum());
        if (!take(')'))
            refuse(text, "number");
        return list;
    }

    double named()
    {
        const std::string name(leadingName(rest));
        rest.remove_prefix(name.size());
        if (!rest.starts_with('(')) {
            const std::string* value = scope.find(name);
            // The stored text is read with an empty scope and a whole of 0, so it must be a number
            // by itself: names in it aren't looked up, which also rules out endless recursion. The
            // temporary scope lives until the read is done, as it is all one expression.
            return value ? Arithmetic(*value, Scope(), 0).read() : (refuse(name, "known number or colour"), 0);
        }
        const std::vector<double> list = arguments();
        // Here all choices have been computed already, so each must be a number. Scope::value
        // computes just the chosen one.
        if (name == "pick")
            return list[pickIndex(list.front(), list.size())];
        const auto function = std::ranges::find(FUNCTIONS, name, &Function::name);
        if (function == std::end(FUNCTIONS) || function->argumentCount != list.size())
            refuse(text, "number");
        return function->call(list);
    }

    std::string_view text;
    // What is still to be read, while text stays whole for the messages.
    std::string_view rest;
    const Scope& scope;
    // What 100% stands for.
    double whole;
};

engine::Rgba parseHex(std::string_view text)
{
    constexpr size_t WITHOUT_ALPHA = 7;
    constexpr size_t WITH_ALPHA = 9;
    uint32_t bits = 0;
    // The digits must reach to the end of the text, so a stray letter among them is refused.
    if (!text.starts_with('#') || (text.size() != WITHOUT_ALPHA && text.size() != WITH_ALPHA)
        || std::from_chars(text.begin() + 1, text.end(), bits, 16).ptr != text.end())
        refuse(text, "colour");
    // Six digits get a full alpha behind them: #28303b becomes 28303bff.
    if (text.size() == WITHOUT_ALPHA)
        bits = bits << 8 | 0xff;
    return { uint8_t(bits >> 24), uint8_t(bits >> 16), uint8_t(bits >> 8), uint8_t(bits) };
}

// Shadows lean to blue, which keeps darkened colours from looking muddy.
engine::Rgba modify(engine::Rgba color, char sign, double share)
{
    constexpr engine::Color SHADOW{ 10, 12, 36 };
    // A share of 0 keeps the first value and 1 gives the second: from 100 to 255 with a share of
    // 0.2 is 131.
    const auto mix = [share](uint8_t from, uint8_t to) { return uint8_t(std::lround(from + (to - from) * share)); };
    // The share is the part of the alpha that is kept, so "/20" turns 255 into 51 and "/100"
    // changes nothing.
    if (sign == '/')
        return withAlpha(color.rgb(), mix(0, color.a));
    const engine::Color target = sign == '+' ? engine::Color::WHITE : SHADOW;
    return { mix(color.r, target.r), mix(color.g, target.g), mix(color.b, target.b), color.a };
}

// Whether white letters can hardly be read on it, by its relative luminance.
bool isPale(engine::Rgba color)
{
    constexpr double PALE = 0.4;
    // The power roughly undoes the display curve, since luminance adds up in linear light. A grey
    // of 128 comes to about 0.22, which isn't pale.
    const auto linear = [](uint8_t part) { return std::pow(part / 255., 2.2); };
    return 0.2126 * linear(color.r) + 0.7152 * linear(color.g) + 0.0722 * linear(color.b) > PALE;
}

std::string formatNumber(double number)
{
    // Three decimals keep rounding noise out of the text, so that 0.1+0.2 reads 0.3. Numbers
    // stored in a scope lose their further digits here too.
    return fmt::format("{}", std::round(number * 1000) / 1000);
}

}

void Scope::set(const std::string& name, double number)
{
    set(name, formatNumber(number));
}

const std::string* Scope::find(const std::string& name) const
{
    // A name that is set here hides the same name further out.
    if (const auto found = values.find(name); found != values.end())
        return &found->second;
    return outer ? outer->find(name) : nullptr;
}

double Scope::number(std::string_view expression, double whole) const
{
    return Arithmetic(expression, *this, whole).read();
}

engine::Rgba Scope::color(std::string_view expression) const
{
    constexpr std::string_view SIGNS = "+-/";
    // The signs work from left to right: "accent+20/50" is lightened first, then made half clear.
    // Each sign ends the percentage before it, so a percentage can't contain plus, minus or slash
    // itself.
    size_t sign = expression.find_first_of(SIGNS);
    const std::string base(expression.substr(0, sign));
    const std::string* named = find(base);
    engine::Rgba result = parseHex(named ? *named : base);
    while (sign != expression.npos) {
        const size_t next = expression.find_first_of(SIGNS, sign + 1);
        // Behind the last sign next is npos, and substr cuts the huge length down to the end of
        // the text.
        const double percent = number(expression.substr(sign + 1, next - sign - 1));
        result = modify(result, expression[sign], std::clamp(percent / 100, 0.0, 1.0));
        sign = next;
    }
    return result;
}

std::string Scope::value(std::string_view expression) const
{
    // Only the chosen piece is evaluated, by calling value again, so the choices may be colours,
    // numbers or names of any text.
    if (const auto arguments = argumentsOf("pick", expression); !arguments.empty()) {
        const auto list = splitOutsideBrackets(arguments, ',');
        return value(list[pickIndex(number(list.front()), list.size())]);
    }
    // Both results are looked up as names, so the scope needs a "night" and a "white".
    if (const auto ground = argumentsOf("inkOn", expression); !ground.empty())
        return value(isPale(color(ground)) ? "night" : "white");

    const std::string name(leadingName(expression));
    const std::string* named = find(name);
    // A name that is the whole expression gives its text as it stands, whether that is a number, a
    // colour or neither.
    if (named && name.size() == expression.size())
        return *named;
    // The first name decides whether the signs after it mix a colour or do arithmetic. What falls
    // through to the number is read with a whole of 0, so percentages are 0 there.
    if (expression.starts_with('#') || (named && named->starts_with('#'))) {
        const auto [r, g, b, a] = color(expression);
        return fmt::format("#{:02x}{:02x}{:02x}{:02x}", r, g, b, a);
    }
    return formatNumber(number(expression));
}

std::string Scope::fill(std::string_view text) const
{
    std::string filled;
    for (size_t open = text.find('{'); open != text.npos; open = text.find('{')) {
        const size_t close = text.find('}', open);
        if (close == text.npos)
            break;
        // What is put in isn't searched for braces again, as only the text behind the closing
        // brace is read on.
        filled.append(text.substr(0, open)).append(value(text.substr(open + 1, close - open - 1)));
        text.remove_prefix(close + 1);
    }
    // Also carries over a brace that is never closed, with all that follows it.
    return filled.append(text);
}

std::vector<double> Scope::numbers(std::string_view list, const std::vector<double>& wholes, char separator) const
{
    const auto pieces = splitOutsideBrackets(list, separator);
    // Each piece is paired with its own whole: "50%,10" with wholes of 200 and 80 gives 100 and
    // 10.
    if (pieces.size() != wholes.size())
        refuse(list, fmt::format("list of {} numbers", wholes.size()));
    std::vector<double> results;
    for (size_t index = 0; index < pieces.size(); ++index)
        results.push_back(number(pieces[index], wholes[index]));
    return results;
}

Scope readPalette(const std::string& sourceFolder)
{
    Scope palette;
    for (const Line& line : readLines(sourceFolder + "/palette.txt")) {
        const std::vector<Word> words = line.getWords();
        if (words.size() != 2)
            line.fail("expected a name and a colour");
        // The value is computed with the palette read so far, so a colour may build on those above
        // it but not on those below. What gets stored is the finished colour.
        line.blame([&] { palette.set(words[0].value, palette.value(words[1].value)); });
    }
    return palette;
}

}
