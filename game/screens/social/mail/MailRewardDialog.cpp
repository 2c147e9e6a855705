/*
 * Shows what reading all mail has brought as a scrolled list, with a row for each line of the
 * reward that can be described. The icon files to load and the rows to draw both come from
 * describe, so the two agree. When the reward has no lines, a text takes the place of the list:
 * the notes on full purses or, without such notes, a message that there was no reward.
 */
#include "game/screens/social/mail/MailRewardDialog.h"

#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/translated.h"
#include "game/master/bikes/BikeSkinMaster.h"
#include "game/master/gacha/GachaTicketMaster.h"
#include "game/master/units/ArtifactMaster.h"
#include "game/master/units/UnitMaster.h"
#include "game/screens/social/mail/fullPurses.h"
#include "game/ui/dialogs/rewardRow.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/LineMessageNode.h"

#include <fmt/ranges.h>

namespace korvan {

using namespace engine;

namespace {

enum Tag { MESSAGE = 1, TITLE = 4, WELL = 5, NOTHING = 6, LIST = 12 };
constexpr int SCROLL_VIEW = 1;

constexpr float RING_SCALE = 2; // its only picture is a small one

struct Line {
    std::string icon;
    std::string text;
};

// The text's key is named for tickets, but it takes just a name and a count, and so serves the
// other kinds of item too.
std::string nameItem(const std::string& name, int count)
{
    return tableText("dialog_modal58_reward_gacha_ticket", name, count);
}

// Nothing for what the tables don't know.
std::optional<Line> describe(const MailRewardData& data)
{
    using enum Resources::Image;
    using enum MailRewardType;
    const int count = data.count;
    switch (data.type) {
    case SC1: return Line{ Resources::getPath(Sizuku112), tableText("dialog_modal58_reward_sc1", count) };
    case SC2: return Line{ Resources::getPath(Chip112), tableText("dialog_modal58_reward_sc2", count) };
    case HC: return Line{ Resources::getPath(Brenholt112), tableText("dialog_modal58_reward_hc", count) };
    case RING: return Line{ Resources::getPath(Karma38), nameItem(translated("カルマ"), count) };
    case ANIMA: return Line{ Resources::getPath(Anima121), nameItem(translated("アニマ"), count) };
    case QUEST_OPEN_KEY: return Line{ Resources::getPath(Questkey112), nameItem(tableText("common_key"), count) };
    case UNIT:
        // An id that the table lacks gives no line at all. The text for units also takes the
        // level, so nameItem would not do here.
        if (const auto unit = UnitMaster::get(data.masterId))
            return Line{ unit->getFrameImagePath(),
                tableText("dialog_modal58_reward_unit", unit->getName(), data.level, count) };
        return {};
    case ARTIFACT:
        if (const auto artifact = ArtifactMaster::get(data.masterId))
            return Line{ artifact->getFrameImagePath(), nameItem(artifact->getName(), count) };
        return {};
    case GACHA_TICKET:
        if (const auto ticket = getNamed<GachaTicketMaster>(data.masterId))
            return Line{ ticket->getImagePath(), nameItem(ticket->getName(), count) };
        return {};
    case BIKE_SKIN:
        if (const auto skin = BikeSkinMaster::get(data.masterId))
            return Line{ skin->getThumbImagePath(), nameItem(skin->getName(), count) };
        return {};
    case NONE: return {};
    }
    // Reached only by a value outside the enum, as each enumerator returns above.
    return {};
}

}

void MailRewardDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal58, Resources::Layout::Modal58Parts);
}

// The icons depend on the reward, so they are asked for apart from the fixed files and have to be
// loaded before setupContent builds the rows.
void MailRewardDialog::getRequiredContentAssets(AssetNames& files, const MailReward& reward)
{
    for (const MailRewardData& data : reward.getDataList()) {
        if (const auto line = describe(data))
            files.insert(line->icon);
    }
}

bool MailRewardDialog::init(const AssetToken& granted, const Reward& shown)
{
    // Kept before the base class starts, so that setupContent, which reads it without a check,
    // finds it set whenever the base calls it.
    reward = shown;
    return AbsDialog::init(granted, DIALOG_TYPE_OK);
}

Ref<Node> MailRewardDialog::setupContent(LayoutLoader* loader)
{
    const auto content = loader->loadFromJson(token, Resources::Layout::Modal58);
    const bool isEmpty = reward->getDataList().empty();
    content->write(TITLE, tableText("mail_READ_ALL_MAIL_TITLE"));
    content->write(MESSAGE, tableText("mail_READ_ALL_MAIL_MSG"));
    // Two notes on full purses give a text of two lines. It is written in either case, but seen
    // only when the reward is empty.
    content->write(NOTHING,
        reward->getFullPurses().empty() ? tableText("mail_READ_ALL_MAIL_NO_REWARD")
                                        : fmt::format("{}", fmt::join(reward->getFullPurses(), "\n")));
    content->setChildrenVisible({ MESSAGE, WELL, LIST }, !isEmpty);
    content->child(NOTHING)->setVisible(isEmpty);

    MenuListLayer::Nodes rows;
    for (const MailRewardData& data : reward->getDataList()) {
        const auto line = describe(data);
        // Skipped here just as in getRequiredContentAssets, which has asked for no icon for it.
        if (!line)
            continue;
        const auto row = createRewardRow(token, line->icon, line->text);
        if (data.type == MailRewardType::RING)
            row->child(REWARD_ROW_ICON)->setScale(RING_SCALE);
        rows.push_back(row);
    }
    const auto list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(content->child(LIST), SCROLL_VIEW));
    list->setupList(std::move(rows), true);
    return content;
}

void MailRewardDialog::onEnter()
{
    AbsDialog::onEnter();
    // An empty reward already shows these notes in place of the list, so they are not told a
    // second time.
    if (!reward->getDataList().empty())
        tellFullPurses(*this, token, reward->getFullPurses());
}

}
