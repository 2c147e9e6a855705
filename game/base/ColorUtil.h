#pragma once

#include "engine/base/Color.h"

namespace korvan {

// The standard colours of label texts.
class ColorUtil {
public:
    static engine::Color normalStringColor() { return { 40, 48, 59 }; }
    static engine::Color disabledStringColor() { return { 231, 120, 36 }; }
};

}
