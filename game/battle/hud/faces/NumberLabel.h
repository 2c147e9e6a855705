#pragma once

#include "engine/text/Label.h"

namespace korvan {

// A label that shows a whole number, and is written only when that changes.
class NumberLabel {
public:
    NumberLabel(engine::Label* label = nullptr)
        : label(label)
    {
    }

    void set(int number)
    {
        if (std::exchange(shown, number) != number)
            label->setString(std::to_string(number));
    }

    engine::Label* operator->() const { return label; }

private:
    engine::Label* label;
    std::optional<int> shown;
};

}
