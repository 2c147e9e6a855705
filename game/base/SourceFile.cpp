/*
 * Reads hand-written text and JSON files and turns a mistake in them into an exception that names
 * the place. readJson takes its text from readText, so the parser gets UTF-8 that is already
 * checked. A failed parse goes through explain for the wording and through fail for the path and
 * line.
 */
#include "game/base/SourceFile.h"

#include "engine/files/Files.h"

#include <fmt/format.h>
#include <utf8.h>

#include <algorithm>

namespace korvan::sourceFile {

namespace {

constexpr std::string_view BYTE_ORDER_MARK = "\xEF\xBB\xBF";

constexpr std::pair<std::string_view, std::string_view> COMPLAINTS[] = {
    { "'}' expected", "a \",\" or \"}\" is missing" },
    { "']' expected", "a \",\" or \"]\" is missing" },
    { "string or '}' expected", "a name in quotes is missing, or the last \",\" is too many," },
    { "'[' or '{' expected", "a \"{\" is missing, or the last \",\" is too many," },
    { "unexpected token", "a value is missing, or the last \",\" is too many," },
    { "unexpected newline", "a quote isn't closed" },
};

[[noreturn]] void fail(const std::filesystem::path& path, long line, std::string_view message)
{
    throw std::runtime_error(fmt::format("{}:{}: {}", path.string(), line, message));
}

}

std::string readText(const std::filesystem::path& path)
{
    std::optional<std::string> text = engine::files::read(absolute(path));
    if (!text)
        throw std::runtime_error("can't read " + path.string());
    if (text->starts_with(BYTE_ORDER_MARK))
        text->erase(0, BYTE_ORDER_MARK.size());
    if (const auto strange = utf8::find_invalid(text->begin(), text->end()); strange != text->end())
        fail(path, 1 + std::count(text->begin(), strange, '\n'), "this is no UTF-8; save the file in that encoding");
    return std::move(*text);
}

JsonPtr readJson(const std::filesystem::path& path)
{
    const std::string text = readText(path);
    json_error_t error;
    // A name that occurs twice in one object fails the parse, instead of one value silently
    // replacing the other.
    JsonPtr value = json::adopt(json_loadb(text.data(), text.size(), JSON_REJECT_DUPLICATES, &error));
    if (!value)
        fail(path, std::max(error.line, 1), explain(error));
    return value;
}

std::string explain(const json_error_t& error)
{
    const std::string_view text = error.text;
    // The start of the complaint is replaced and its rest kept: "unexpected newline near 'x'"
    // becomes "a quote isn't closed near 'x'".
    for (const auto& [complaint, plain] : COMPLAINTS) {
        if (text.starts_with(complaint))
            return fmt::format("{}{}", plain, text.substr(complaint.size()));
    }
    return std::string(text);
}

}
