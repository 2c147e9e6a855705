#pragma once

#include "engine/text/Label.h"

namespace korvan {

// For labels that stay hidden until they have something to say.
inline void showText(engine::Label* label, const std::string& text)
{
    label->setString(text);
    label->setVisible(true);
}

inline void showTextUnlessEmpty(engine::Label* label, const std::string& text)
{
    label->setString(text);
    label->setVisible(!text.empty());
}

}
