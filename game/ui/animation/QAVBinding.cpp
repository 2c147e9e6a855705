/*
 * Finds the bound movie by name each frame and copies its state to the follower, ending with the
 * subclass's copyMore.
 */
#include "game/ui/animation/QAVBinding.h"

#include "engine/scene/View.h"

namespace korvan {

using namespace engine;

void QAVBinding::bind(QAVNode* node, std::string name)
{
    boundNode = node;
    instanceName = std::move(name);
}

void QAVBinding::updateForQAV()
{
    Ref<QAVNode> node = boundNode.lock();
    if (!node || instanceName.empty())
        return;

    const QAV::Movie* movie = node->findMovie(instanceName);
    follower.setVisible(movie);
    // The node is hidden by now, and shows again once the movie is found.
    if (!movie)
        return;
    follower.setScale(movie->GetScaleX(), movie->GetScaleY());
    // Movie y runs down from the top: on a 640 high screen, 100 becomes 540.
    follower.setPosition({ movie->GetX(), visibleSize().height - movie->GetY() });
    copyMore(*movie);
}

void QAVBinding::scheduleFollowing()
{
    follower.scheduleEveryFrame("updateForQAV", [this](float) { updateForQAV(); }, Phase::Bindings);
}

void QAVBinding::copyOpacity(const QAV::Movie& movie)
{
    follower.setOpacity(static_cast<int>(movie.GetAlpha() * 255));
}

}
