/*
 * Shows one letter with its sender, title and body, and a notice when its reward has been
 * received. The layout from setupContent has to be there before setMailId fills it, and setMailId
 * has to come before the dialog enters, as onEnter looks the letter up again by the id that was
 * kept.
 */
#include "game/screens/social/mail/MailViewerDialog.h"

#include "engine/text/Label.h"
#include "game/assets/assetPath.h"
#include "game/master/home/MailSenderMaster.h"
#include "game/master/owned/MaterialUnit.h"
#include "game/screens/social/mail/MailCell.h"
#include "game/screens/social/mail/fullPurses.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/widgets/LineMessageNode.h"
#include "game/userdata/mail/Mail.h"

namespace korvan {

using namespace engine;

namespace {

enum Tag { SENDER = 4, TITLE = 5, REWARD_NOTICE = 7, SENDER_IMAGE = 8, BODY = 10 };
constexpr int SCROLL_VIEW = 1;

constexpr float FONT_SIZE = 28;
constexpr float MARGIN = 10;

// True as soon as one of the letter's units belongs to a stack that is at its limit. A unit
// without a stack never counts as full.
bool bringsToFullStack(const Mail& mail)
{
    return std::ranges::any_of(mail.getRewardUnits(), [](const auto& unit) {
        const auto stack = MaterialUnit::get(unit->getUnitMasterId());
        return stack && stack->getCount() >= MaterialUnit::MAX_LIMIT_COUNT;
    });
}

}

void MailViewerDialog::getRequiredAssets(AssetNames& files)
{
    AbsDialog::getRequiredAssets(files);
    LineMessageNode::getRequiredAssets(files);
    addAssets(files, Resources::Layout::Modal10);
}

Ref<Node> MailViewerDialog::setupContent(LayoutLoader* loader)
{
    content = loader->loadFromJson(token, Resources::Layout::Modal10);
    return content;
}

void MailViewerDialog::setMailId(const std::string& id)
{
    mailId = id;
    setupButtons(DIALOG_TYPE_OK);
    const auto mail = Mail::get(id);
    const auto sender = mail->getSender();
    // Being unread is not enough: a full purse or a full stack must also hold the contents back.
    // The notice is then left out, even though the letter has a reward.
    const bool stillWaits =
        mail->getStatus() == Mail::UNREAD && (!findFullPurses({ mail }).empty() || bringsToFullStack(*mail));
    content->child(REWARD_NOTICE)->setVisible(mail->hasReward() && !stillWaits);
    showSenderImage(token, content->child(SENDER_IMAGE), *mail);
    content->write(SENDER, sender ? sender->getName() : "");
    content->write(TITLE, mail->getTitle());
    showBody(mail->getBody());
}

void MailViewerDialog::showBody(const std::string& text)
{
    auto* view = childOf<FastScrollView>(content->child(BODY), SCROLL_VIEW);
    const float width = view->getContentSize().width;
    const auto label = Label::createWithTrueTypeFont(text, "Arial", FONT_SIZE);
    // A height of 0 leaves the height to the wrapped text, so this has to be set before the height
    // is read below.
    label->setDimensions({ width - 2 * MARGIN, 0 });
    label->setHorizontalAlignment(HorizontalAlignment::Left);
    label->setColor(Color::BLACK);
    const float height = label->getContentSize().height;
    label->setAnchorPoint({ 0, 0.5 });
    // The anchor is at half the height: a text 200 high is placed at 110 and reaches from 10 to
    // 210, which leaves a margin at both ends of the 220 that are scrolled.
    label->setPosition({ MARGIN, height / 2 + MARGIN });

    view->getScrollLayer()->addChild(label);
    view->setScrollSize({ width, height + 2 * MARGIN });
    view->scrollToTop();
}

void MailViewerDialog::onEnter()
{
    AbsDialog::onEnter();
    tellFullPurses(*this, token, findFullPurses({ Mail::get(mailId) }));
}

}
