/*
 * Draws one line of the resist list from a layout: the name when there is a resist, otherwise
 * nothing.
 */
#include "game/screens/raid/boss/RaidEventDialogContentNode.h"

#include "game/assets/assetPath.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

namespace {
constexpr int NAME = 1;
}

void RaidEventDialogContentNode::getRequiredAssets(AssetNames& files)
{
    addAssets(files, Resources::Layout::RaidEventTopModalResistList, Resources::Font::UIStroke);
}

bool RaidEventDialogContentNode::init(const AssetToken& token)
{
    layout = addLayout(*this, token, Resources::Layout::RaidEventTopModalResistList);
    return true;
}

void RaidEventDialogContentNode::show(const std::shared_ptr<RaidResistInfo>& info)
{
    const auto& resist = info->getResistMaster();
    // Both calls run for either case, so a row that named a resist before goes blank when it gets
    // an empty line.
    layout->setVisible(resist != nullptr);
    layout->write(NAME, resist ? resist->getName() : "");
}

}
