#pragma once

#include "engine/base/Color.h"

#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace content {

// Named values, and the little language in which sources compute with them. Faults are thrown.
//
//     numbers   12   w/2-8   min(w,h)*0.4   100%-20   random(seed,1,5)
//     colours   accent   #28303b   accent+20 (lighter)   accent-20 (darker)   accent/50 (half clear)
//               inkOn(gold) (what can be read on it: white, or night on a pale colour)
//     either    pick(seed,first,second,...)
class Scope {
public:
    // What isn't found here is looked for in `outer`, which must outlive this one.
    explicit Scope(const Scope* outer = nullptr)
        : outer(outer)
    {
    }

    void set(const std::string& name, std::string value) { values[name] = std::move(value); }
    void set(const std::string& name, double number);
    const std::string* find(const std::string& name) const;

    // A percentage is one of `whole`.
    double number(std::string_view expression, double whole = 0) const;
    engine::Rgba color(std::string_view expression) const;

    // A colour as "#rrggbbaa", a number in decimals, or the text that a name stands for.
    std::string value(std::string_view expression) const;

    // The text with every `{expression}` replaced by its value.
    std::string fill(std::string_view text) const;

    // Numbers with commas between them, one for each of `wholes`.
    std::vector<double> numbers(std::string_view list, const std::vector<double>& wholes, char separator = ',') const;

private:
    const Scope* outer;
    std::map<std::string, std::string> values;
};

// The colours of content/palette.txt.
Scope readPalette(const std::string& sourceFolder);

}
