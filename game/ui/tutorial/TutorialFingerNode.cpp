/*
 * Shows the tutorial's hand by adding one of two animations as a child, chosen by type.
 */
#include "game/ui/tutorial/TutorialFingerNode.h"

#include "engine/timeline/QAVNode.h"
#include "game/assets/AutoAsset.h"
#include "game/base/Resources.h"

namespace korvan {

using enum Resources::QAV;

void TutorialFingerNode::getRequiredAssets(AssetNames& files)
{
    files.insert(Resources::getPath(TutorialFingerUp));
    files.insert(Resources::getPath(TutorialFingerDown));
}

void TutorialFingerNode::setType(Type newType)
{
    type = newType;
    if (type == NONE)
        return;

    const std::string name = Resources::getPath(type == UP ? TutorialFingerUp : TutorialFingerDown);
    // Nothing removes an earlier animation, so a second call would leave two hands. If none can be
    // created, the node stays empty.
    if (auto animation = engine::QAVNode::create(autoasset::AutoAsset::getInstance()->getAssetPath(nullptr, name)))
        addChild(animation);
}

}
