/*
 * Gives a new sprite the picture's frame and a flat-colour shader, so the picture itself keeps its
 * own look.
 */
#include "game/ui/widgets/silhouette.h"

#include "game/ui/shaders/Shaders.h"

namespace korvan {

using namespace engine;

Ref<Sprite> createSilhouette(const Sprite& picture, Color color)
{
    const auto silhouette = Sprite::create();
    silhouette->setFrame(Ref(picture.getFrame()));
    silhouette->setProgram(getShader(Shader::KRVTextureFlatColorShader));
    silhouette->setColor(color);
    return silhouette;
}

Ref<Sprite> addSilhouette(Sprite* picture, Color color)
{
    const auto silhouette = createSilhouette(*picture, color);
    silhouette->setAnchorPoint({});
    // A flip belongs to the sprite and not to its frame, so it has to be copied on its own.
    silhouette->setFlippedX(picture->isFlippedX());
    return picture->add(silhouette);
}

}
