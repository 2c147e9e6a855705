/*
 * Turns the held value into text by visiting the variant; an array calls describe again for its
 * elements, so nested arrays come out nested too.
 */
#include "desktop/host/JavaValue.h"

#include <fmt/format.h>

namespace desktop {

namespace {

struct Describer {
    std::string operator()(std::monostate) const { return "null"; }
    std::string operator()(const auto& plain) const { return fmt::format("{}", plain); }

    std::string operator()(const JavaValue::Map& entries) const
    {
        std::string list;
        // A std::map runs in key order, so equal maps give equal texts whatever order they were
        // filled in.
        for (const auto& [key, text] : entries)
            list += fmt::format("{}{}={}", list.empty() ? "" : ", ", key, text);
        return "{" + list + "}";
    }

    std::string operator()(const JavaValue::List& elements) const
    {
        std::string list;
        for (const JavaValue& element : elements)
            list += (list.empty() ? "" : ", ") + element.describe();
        return "[" + list + "]";
    }
};

}

std::string JavaValue::describe() const
{
    return std::visit(Describer(), value);
}

}
