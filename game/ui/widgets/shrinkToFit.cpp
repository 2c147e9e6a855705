#include "game/ui/widgets/shrinkToFit.h"

namespace korvan {

void shrinkToFit(engine::Label& text, float height)
{
    constexpr float STEP = 0.92f;
    while (text.getBoundingBox().size.height > height) {
        text.setScale(text.getScale() * STEP);
        text.setMaxLineWidth(text.getStyle().maxLineWidth / STEP);
    }
}

}
