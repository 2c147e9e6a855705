#include "game/ui/widgets/shrinkToFit.h"

namespace korvan {

void shrinkToFit(engine::Label& text, float height)
{
    constexpr float STEP = 0.92f;
    constexpr int MOST_STEPS = 8;
    for (int step = 0; step < MOST_STEPS && text.getBoundingBox().size.height > height; ++step) {
        text.setScale(text.getScale() * STEP);
        text.setMaxLineWidth(text.getStyle().maxLineWidth / STEP);
    }
}

}
