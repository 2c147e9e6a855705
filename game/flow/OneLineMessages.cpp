/*
 * Collects short texts and plays them one after another over the running scene, on a node that
 * swallows touches. The files are fetched first and the queue is taken when they arrive, so texts
 * pushed during the fetch are played as well.
 */
#include "game/flow/OneLineMessages.h"

#include "engine/scene/Director.h"
#include "game/assets/AssetFileUtils.h"
#include "game/base/callIfSet.h"
#include "game/ui/ZOrder.h"
#include "game/ui/swallowTouches.h"
#include "game/ui/widgets/LineMessageNode.h"

namespace korvan {

using namespace engine;

namespace {
constexpr float STAY_SECONDS = 0.6f;
}

void OneLineMessages::pushOneLineMessage(std::string text)
{
    if (!text.empty())
        waiting.push_back(std::move(text));
}

void OneLineMessages::playOneLineMessage(Callback onPlayed)
{
    if (isPlaying())
        return callIfSet(onPlayed);

    AssetNames files;
    LineMessageNode::getRequiredAssets(files);
    isFetchingFiles = true;
    AssetFileUtils::prepareAssets(files, [this, onPlayed](const AssetToken& token) {
        isFetchingFiles = false;
        playWaiting(token, onPlayed);
    });
}

void OneLineMessages::dropOneLineMessages()
{
    waiting.clear();
    isFetchingFiles = false;
    cover = {};
}

bool OneLineMessages::isPlaying() const
{
    // The flag covers the time before there is a node; from then on the node itself tells, as long
    // as it is on stage.
    auto shown = cover.lock();
    return isFetchingFiles || (shown && shown->isOnStage());
}

void OneLineMessages::playWaiting(const AssetToken& token, const Callback& onPlayed)
{
    Scene* scene = runningScene();
    // The texts stay queued for a later call, and the caller still hears back.
    if (!scene)
        return callIfSet(onPlayed);

    auto node = Node::create();
    node->setContentSize(scene->getContentSize());
    swallowTouches(node);
    scene->addChild(node, ZOrder::TOP);
    cover = weak(node.get());

    auto finish = [played = node.get(), onPlayed] {
        played->removeFromParent();
        callIfSet(onPlayed);
    };
    // The queue is emptied as playing starts, so texts pushed meanwhile wait for the next call.
    LineMessageNode::playEach(token, node, nullptr, std::exchange(waiting, {}), finish, STAY_SECONDS);
}

}
