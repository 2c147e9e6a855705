#include "content/builder/master/References.h"

#include <fmt/format.h>

namespace content {

namespace {
constexpr std::string_view UNCHECKED = "unchecked";
}

References::References(const std::vector<Line>& lines)
{
    for (const Line& line : lines) {
        std::vector<Word> words = line.getWords();
        for (const Line& child : line.children)
            std::ranges::copy(child.getWords(), std::back_inserter(words));

        const std::string& target = words.front().value;
        if (target != UNCHECKED && !isDeliveredTable(target))
            line.fail(fmt::format("there is no master table \"{}\"", target));
        for (const Word& field : std::span(words).subspan(1)) {
            const size_t dot = field.value.find('.');
            if (dot != std::string::npos && !isDeliveredTable(field.value.substr(0, dot)))
                line.fail(fmt::format("\"{}\" names no master table", field.value));
            if (!targets.emplace(field.value, target).second)
                line.fail(fmt::format("\"{}\" is listed twice", field.value));
        }
    }
}

void References::check(const MasterSources& sources) const
{
    for (const auto& [type, table] : sources.getTables()) {
        for (const auto& [id, row] : table)
            checkValue({ sources, type, row }, "", row.value.get());
    }
}

void References::checkValue(const Checked& checked, std::string_view field, json_t* value) const
{
    if (json_is_string(value))
        checkId(checked, field, korvan::json::text(value));
    for (json_t* element : korvan::json::items(value))
        checkValue(checked, field, element);

    // A declared field that holds an object is a map by id.
    const bool isMap = json_is_object(value) && findTarget(checked.type, field);
    for (auto [key, member] : korvan::json::members(value)) {
        if (isMap)
            checkId(checked, field, key);
        else
            checkValue(checked, key, member);
    }
}

void References::checkId(const Checked& checked, std::string_view field, std::string_view id) const
{
    const std::string* target = findTarget(checked.type, field);
    if (!target && field.find("master_id") != field.npos)
        checked.row.fail(fmt::format("references.txt doesn't say which table \"{}\" names", field), field);
    if (target && *target != UNCHECKED && !id.empty() && !checked.sources.getTable(*target).contains(std::string(id)))
        checked.row.fail(fmt::format("\"{}\" names \"{}\", which {} doesn't have", field, id, *target), field);
}

const std::string* References::findTarget(std::string_view type, std::string_view field) const
{
    auto found = targets.find(fmt::format("{}.{}", type, field));
    if (found == targets.end())
        found = targets.find(field);
    return found == targets.end() ? nullptr : &found->second;
}

}
