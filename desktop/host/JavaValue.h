#pragma once

#include <concepts>
#include <cstdint>
#include <map>
#include <string>
#include <variant>
#include <vector>

namespace desktop {

// An argument or a result of a host method: null, a flag, a number, a text, a map of texts or an array.
// Read as another kind than it holds, it gives that kind's empty value.
class JavaValue {
public:
    using Map = std::map<std::string, std::string>;
    using List = std::vector<JavaValue>;

    JavaValue() = default;
    JavaValue(bool flag)
        : value(flag)
    {
    }
    JavaValue(std::integral auto number)
        : value(static_cast<int64_t>(number))
    {
    }
    JavaValue(double number)
        : value(number)
    {
    }
    JavaValue(const char* text)
        : value(std::string(text))
    {
    }
    JavaValue(std::string text)
        : value(std::move(text))
    {
    }
    JavaValue(Map entries)
        : value(std::move(entries))
    {
    }
    JavaValue(List elements)
        : value(std::move(elements))
    {
    }

    bool isNull() const { return std::holds_alternative<std::monostate>(value); }
    bool flag() const { return get<bool>(); }
    int64_t integer() const { return get<int64_t>(); }
    double real() const { return get<double>(); }
    std::string text() const { return get<std::string>(); }
    Map map() const { return get<Map>(); }
    List list() const { return get<List>(); }

    // For people to read: texts stand bare, a map as {key=value, ...}, an array as [element, ...].
    std::string describe() const;

private:
    template <class Kind>
    Kind get() const
    {
        const Kind* held = std::get_if<Kind>(&value);
        return held ? *held : Kind();
    }

    std::variant<std::monostate, bool, int64_t, double, std::string, Map, List> value;
};

}
