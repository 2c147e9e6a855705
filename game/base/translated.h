#pragma once

#include "game/base/StringResource.h"

namespace korvan {

// A text that the code itself brings along, with its fields filled. It stands as it is unless the text table translates
// it, under the text's own first word.
template <class... Values>
std::string translated(const std::string& text, const Values&... values)
{
    const std::string translation = StringResource::getInstance()->get(text.substr(0, text.find_first_of(" \n")));
    return formatGuarded(translation.empty() ? text : translation, fmt::make_format_args(values...));
}

}
