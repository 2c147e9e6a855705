/*
 * Ties a picture to its node: it leaves the view when another replaces it or when the node is
 * taken from its parent.
 */
#include "game/screens/story/stage/NovelSandboxNode.h"

#include "game/screens/story/script/NovelFiles.h"

namespace korvan {

using namespace engine;

void NovelSandboxNode::setVisualRepresentation(Ref<Sprite> newPicture)
{
    if (picture)
        picture->removeFromParent();
    picture = std::move(newPicture);
    if (isSepia)
        novel::tintSepia(*picture);
}

void NovelSandboxNode::setParent(Node* newParent)
{
    Node::setParent(newParent);
    if (!newParent)
        picture->removeFromParent();
}

}
