/*
 * Puts a named animation in the middle of a holder and ties a callback to its stop event. Tips
 * take the same way and then choose the label for their sum.
 */
#include "game/screens/results/shared/typography.h"

#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/ui/animation/movies.h"

namespace korvan {

using namespace engine;

QAVNode* playTypography(const AssetToken& token, Node* holder, Resources::QAV name, std::function<void()> onStop)
{
    // Cleared before the animation is looked up, so a failure leaves the holder empty.
    holder->removeAllChildren();
    const std::string path = assetPath(token, name);
    const Ref<QAVNode> text = path.empty() ? nullptr : QAVNode::create(path);
    if (!text) {
        callIfSet(onStop);
        return nullptr;
    }

    text->getAnimation().AddEventHandler("stop", whileAlive(holder, [onStop] { callIfSet(onStop); }));
    text->setPosition({ holder->getContentSize().width / 2, holder->getContentSize().height / 2 });
    return holder->add(text);
}

void playTip(const AssetToken& token, Node* holder, int sc2)
{
    if (QAVNode* tip = playTypography(token, holder, Resources::QAV::TypographyGetTip)) {
        tip->update(0);
        // A sum of 5 plays the label tip5.
        playLabel(tip, "scene", "tip" + std::to_string(sc2));
    }
}

}
