/*
 * Plays animations from a growing list of nodes that are reused. play() takes a hidden node of the
 * wanted file, or loads another when all of its nodes are busy, then rewinds and shows it. The
 * "end" event or stopAll() hides a node, which is what frees it. Stepping and moving skip the
 * hidden ones.
 */
#include "game/battle/stages/field/OneShotEffects.h"

#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

QAVNode* OneShotEffects::play(Resources::QAV file, Point position)
{
    QAVNode* node = findOrLoad(file);
    if (node) {
        node->getAnimation().Reset();
        node->setPosition(position);
        node->setVisible(true);
    }
    return node;
}

// A file that is missing is looked for only once.
QAVNode* OneShotEffects::findOrLoad(Resources::QAV file)
{
    for (const Effect& effect : effects) {
        if (effect.file == file && !(effect.node && effect.node->isVisible()))
            return effect.node;
    }

    const Ref<QAVNode> node = createEffect(token, file);
    // Stored even when null, which is how the next request finds the failure.
    effects.push_back({ file, node });
    if (node) {
        // The handler holds a plain pointer, since a Ref kept by the node's own animation would
        // hold the node alive for good.
        node->getAnimation().AddEventHandler("end", [ended = node.get()](QAV::Movie&) { ended->setVisible(false); });
        addChild(node);
    }
    return node;
}

void OneShotEffects::stopAll()
{
    for (const Ref<Node>& effect : getChildren())
        effect->setVisible(false);
}

void OneShotEffects::update(float dt)
{
    for (const Ref<Node>& effect : getChildren()) {
        if (effect->isVisible())
            effect->update(dt);
    }
}

void OneShotEffects::slide(float dx)
{
    for (const Ref<Node>& effect : getChildren()) {
        if (effect->isVisible())
            effect->setPositionX(effect->getPositionX() - dx);
    }
}

void OneShotEffects::moveAllTo(Point position)
{
    for (const Ref<Node>& effect : getChildren()) {
        if (effect->isVisible())
            effect->setPosition(position);
    }
}

}
