/*
 * Puts a one-shot animation under a parent and has it take itself away when it ends.
 */
#include "game/battle/hud/effects/playByItself.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"

namespace korvan {

using namespace engine;

QAVNode* playByItself(
    Node& parent, const AssetToken& token, const std::string& name, Point position, int z, std::function<void()> onEnd)
{
    const std::string path = assetPath(token, name);
    const Ref<QAVNode> effect = path.empty() ? nullptr : QAVNode::create(path);
    if (!effect)
        return nullptr;

    // The node is out of the tree before onEnd runs. The plain pointer keeps the handler from
    // owning its own node.
    effect->getAnimation().AddEventHandler("end", [node = effect.get(), onEnd = std::move(onEnd)] {
        node->removeFromParent();
        callIfSet(onEnd);
    });
    effect->setPosition(position);
    return parent.add(effect, z);
}

}
