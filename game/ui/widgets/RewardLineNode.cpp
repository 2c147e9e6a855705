/*
 * Fills a row's layout from a reward line. Name, count and picture are written once in init, while
 * the condition and its mark can be set again later. The row keeps the token and the line, because
 * showDetail builds its dialog from them long after init. The places are found by tag, so a layout
 * for these rows has to carry the tags below.
 */
#include "game/ui/widgets/RewardLineNode.h"

#include "engine/graphics/nodes/Sprite.h"
#include "game/assets/assetPath.h"
#include "game/base/NumberUtil.h"
#include "game/base/StringResource.h"
#include "game/ui/dialogs/RewardDetailDialog.h"
#include "game/ui/layout/LayoutLoader.h"

namespace korvan {

using namespace engine;

namespace {
enum Tag { ICON = 1, CONDITION = 5, REACHED_MARK = 9, COUNT = 12, NAME = 14, BIKE = 15 };
}

void RewardLineNode::getRequiredAssets(AssetNames& files, const Look& look)
{
    RewardDetailDialog::getRequiredAssets(files);
    addAssets(files, look.layout);
}

bool RewardLineNode::init(const AssetToken& granted, const Look& look, RewardLine shown)
{
    token = granted;
    line = std::move(shown);
    layout = addLayout(*this, token, look.layout);
    layout->write(NAME, line.name);
    const std::string count =
        look.groupsDigits ? NumberUtil::getNumberStringWithCommas(line.count) : std::to_string(line.count);
    layout->write(COUNT, tableText(look.countKey, count));
    showPicture(look.keepsPictureSize);
    return true;
}

// A bike stands in a place of its own, as large as it is.
void RewardLineNode::showPicture(bool keepsSize)
{
    const auto picture = Sprite::create(assetPath(token, line.imagePath));
    // Without its picture the row still stands, with its texts and an empty place.
    if (!picture)
        return;
    const bool isBike = line.kind == RewardLine::BIKE_SKIN;
    Node* holder = layout->child(isBike ? BIKE : ICON);
    picture->setAnchorPoint({});
    // Only the width decides: a picture 200 wide in a holder of 100 gets a scale of 0.5, and its
    // height follows, even if that is more or less than the holder's.
    if (!isBike && !keepsSize)
        picture->setScale(holder->getContentSize().width / picture->getContentSize().width);
    holder->addChild(picture);
}

void RewardLineNode::setCondition(const std::string& text, bool isReached)
{
    layout->write(CONDITION, text);
    layout->child(REACHED_MARK)->setVisible(isReached);
}

Ref<RewardDetailDialog> RewardLineNode::showDetail() const
{
    const auto dialog = RewardDetailDialog::create(token);
    dialog->setReward(line.name, line.description, assetPath(token, line.imagePath));
    dialog->show();
    return dialog;
}

}
