/*
 * Loads effects that are stepped by their owner, sends their movies to labels, and carries a
 * movie's state over to an ordinary node. Movie colours and alpha are shares of 1, which become
 * bytes for the node.
 */
#include "game/ui/animation/movies.h"

#include "game/assets/assetPath.h"
#include "game/base/saturatingInt.h"

namespace korvan {

using namespace engine;

namespace {

uint8_t toByte(float share)
{
    return static_cast<uint8_t>(saturatingInt(share * 255));
}

}

Ref<QAVNode> createEffect(const AssetToken& token, const std::string& name)
{
    const std::string path = assetPath(token, name);
    return path.empty() ? nullptr : QAVNode::create(path, true);
}

Ref<QAVNode> createEffect(const AssetToken& token, Resources::QAV name)
{
    return createEffect(token, Resources::getPath(name));
}

bool playLabel(QAVNode* animation, std::string_view movie, std::string_view label)
{
    QAV::Movie* found = animation ? animation->findMovie(movie) : nullptr;
    return found && found->GotoAndPlay(label);
}

bool stopAtLabel(QAVNode* animation, std::string_view movie, std::string_view label)
{
    QAV::Movie* found = animation ? animation->findMovie(movie) : nullptr;
    return found && found->GotoAndStop(label);
}

void syncSpriteWithQAVMovie(Node* node, const QAV::Movie* movie, Point origin, Following following)
{
    if (!node)
        return;
    if (!movie)
        return node->setVisible(false);

    // With the origin at { 0, 640 }, a movie at 30, 100 puts the node at 30, 540, or at 30, 640
    // without takesY.
    node->setPosition(origin + Point(movie->GetX(), following.takesY ? -movie->GetY() : 0));
    node->setOpacity(toByte(movie->GetAlpha()));
    node->setRotation(movie->GetRotation());
    // Mirroring touches only the x scale; the place and the rotation stay as the movie has them.
    node->setScale(following.isMirrored ? -movie->GetScaleX() : movie->GetScaleX(), movie->GetScaleY());
    // Asks for the byte and not the share, so an alpha of 0.001 hides the node too.
    node->setVisible(node->getOpacity() != 0);
    if (following.takesColor)
        node->setColor(getMovieColor(*movie));
}

Color getMovieColor(const QAV::Movie& movie)
{
    return { toByte(movie.GetRed()), toByte(movie.GetGreen()), toByte(movie.GetBlue()) };
}

}
