#pragma once

#include <concepts>
#include <string_view>

namespace autoasset {

// A name with its hash, which is then taken once however many indexes are asked. It copies no text.
struct HashedName {
    HashedName(const std::convertible_to<std::string_view> auto& name)
        : text(name)
        , hash(std::hash<std::string_view>()(text))
    {
    }

    std::string_view text;
    size_t hash = 0;
};

}
