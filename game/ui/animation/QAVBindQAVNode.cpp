/*
 * Makes an animation node its own follower: entering the scene schedules the following, and
 * copyMore adds opacity and rotation to what the base has copied each frame.
 */
#include "game/ui/animation/QAVBindQAVNode.h"

namespace korvan {

using namespace engine;

Ref<QAVBindQAVNode> QAVBindQAVNode::create(const std::string& path, bool isSteppedByOwner)
{
    auto node = make<QAVBindQAVNode>();
    return node->initWithQAVFile(path, isSteppedByOwner) ? node : nullptr;
}

QAVBindQAVNode::QAVBindQAVNode()
    : QAVBinding(static_cast<Node&>(*this))
{
}

void QAVBindQAVNode::onEnter()
{
    QAVNode::onEnter();
    scheduleFollowing();
}

void QAVBindQAVNode::copyMore(const QAV::Movie& movie)
{
    copyOpacity(movie);
    setRotation(movie.GetRotation());
}

}
