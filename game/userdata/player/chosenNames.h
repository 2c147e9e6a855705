#pragma once

#include <string_view>

// What players may call themselves and their bikes, for the dialogs and the server alike.
namespace korvan {

constexpr int LONGEST_USER_NAME = 10; // these two in UTF-16 units
constexpr int LONGEST_BIKE_NAME = 13;

// Whether there is nothing to read in it. The ideographic space counts as one.
constexpr bool isBlankName(std::string_view name)
{
    return name.find_last_not_of(" \u3000") == std::string_view::npos;
}

}
