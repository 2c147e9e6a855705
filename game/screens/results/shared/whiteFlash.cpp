#include "game/screens/results/shared/whiteFlash.h"

#include "engine/actions/Actions.h"
#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;
using namespace engine::actions;

void flashWhite(Sprite* sprite, std::function<void()> onWhite)
{
    constexpr float SECONDS = 0.16f;
    const auto white = Sprite::create();
    white->setFrame(sprite->getFrame());
    white->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    white->setAnchorPoint({});
    white->setOpacity(0);
    sprite->addChild(white);
    white->runAction(sequence({ fadeIn(SECONDS), removeSelf(), call(std::move(onWhite)) }));
}

}
