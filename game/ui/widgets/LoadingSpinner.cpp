/*
 * Builds a spinner from two sprites that turn and pulse endlessly, and can put one into the middle
 * of a node.
 */
#include "game/ui/widgets/LoadingSpinner.h"

#include "engine/actions/Actions.h"
#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/Resources.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

LoadingSpinner::LoadingSpinner()
{
    auto addPart = [this](Resources::Image image, Ref<Action> turn, Ref<Action> pulse) {
        auto part = AssetFileUtils::getSprite(nullptr, Resources::getPath(image));
        part->runAction(forever(parallel({ turn, pulse })));
        addChild(part);
    };
    // The pulse lasts 0.06 + 0.2 + 0.94 = 1.2 s, as long as the turn, so neither waits for the
    // other before the loop repeats. At 270 degrees a round, this part is upright again after
    // four.
    addPart(Resources::Image::Spinner01a, easeOut(rotateBy(1.2f, 270), 2),
        sequence({ easeOut(scaleTo(0.06f, 1.05f), 0.5f), easeIn(scaleTo(0.2f, 0.8f), 0.5f),
            easeOut(scaleTo(0.94f, 1), 1.5f) }));
    addPart(Resources::Image::Spinner02, rotateBy(1.2f, 360),
        sequence({ easeInOut(scaleTo(0.6f, 0.8f), 1.5f), scaleTo(0.6f, 1) }));
}

void LoadingSpinner::placeInto(Node* holder)
{
    // Without this, the holder's opacity of 0 would pass on to the spinner and hide it as well.
    holder->setCascadeOpacityEnabled(false);
    holder->setOpacity(0);
    auto spinner = create();
    spinner->setPosition(holder->getContentSize().center());
    holder->addChild(spinner);
}

}
