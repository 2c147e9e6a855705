#pragma once

#include <string_view>

// What a player may call a bike, for the dialog and the server alike.
namespace korvan {

constexpr int LONGEST_BIKE_NAME = 13; // UTF-16 units

// Whether there is nothing to read in it. The ideographic space counts as one.
constexpr bool isBlankBikeName(std::string_view name)
{
    return name.find_last_not_of(" \u3000") == std::string_view::npos;
}

}
