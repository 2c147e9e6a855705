#pragma once

#include "engine/base/Color.h"
#include "engine/base/Geometry.h"
#include "game/base/Json.h"

#include <optional>

namespace korvan {

// An object of a layout file, which may be missing. A member of the wrong type counts as missing, and a group of
// numbers counts only when it is whole.
struct LayoutObject {
    const json_t* object;

    explicit operator bool() const { return json_is_object(object); }
    LayoutObject operator[](const char* key) const { return { json_object_get(object, key) }; }

    std::string_view text(const char* key) const { return json::text(json_object_get(object, key)); }
    int integer(const char* key) const { return static_cast<int>(json_integer_value(json_object_get(object, key))); }
    std::optional<float> number(const char* key) const;

    // Cut to its low eight bits; 0 when missing.
    uint8_t opacity(const char* key = "opacity") const;

    std::optional<engine::Point> point(const char* key) const;
    std::optional<engine::Size> size(const char* key = "size") const;
    std::optional<engine::Color> color(const char* key = "color") const;
    std::optional<engine::Rect> asRect() const;
};

}
