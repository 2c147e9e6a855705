/*
 * Runs the mailbox: it lists the letters, latest first, opens them one at a time and reads all
 * unread ones at once. Answers change the player's data, and followMailBox then either draws the
 * rows again or has them listed anew. Listing first gets the senders' pictures loaded, so it may
 * finish later, and relayoutCount lets only the latest call through. Callbacks of requests are
 * wrapped in whileAlive, as the screen may be gone by then. Letters are opened by id, because an
 * answer may replace the stored records.
 */
#include "game/screens/social/MailScene.h"

#include "engine/graphics/nodes/ColorLayer.h"
#include "game/app/openScreen.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/assetPath.h"
#include "game/base/StringResource.h"
#include "game/base/sortedByNumber.h"
#include "game/base/translated.h"
#include "game/net/GameServerRequest.h"
#include "game/platform/sdk/Analytics.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/social/mail/MailCell.h"
#include "game/screens/social/mail/MailRewardDialog.h"
#include "game/screens/social/mail/MailViewerDialog.h"
#include "game/screens/social/socialHeader.h"
#include "game/ui/dialogs/CommonDialog.h"
#include "game/ui/followUserData.h"
#include "game/ui/layers/LoadingLayer.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/scroll/ScrollMemory.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/userdata/UserData.h"
#include "game/userdata/mail/Mail.h"

#include <algorithm>

namespace korvan {

using namespace engine;

namespace {

enum Tag { UNREAD_COUNT = 7, READ_ALL = 10, ALL_READ, LIST = 14, EMPTY = 24 };
constexpr int SCROLL_VIEW = 1;
enum Z { CONTENT_Z = 1, HEADER_Z };

// When this error comes alone, readMail still opens the letter.
constexpr int READ_ALREADY = 10440101;
constexpr float LEFT_MARGIN = 27;
constexpr uint8_t SHADE = 128; // over the home
constexpr char REWARD_REASON[] = "邮件奖励";
constexpr char READ_ALL_FAILED[] = "エラーが発生しました";

// It has the spacing of a `MenuListLayer`, but builds only the letters that can be seen.
class MailList : public ListViewLayer<std::shared_ptr<Mail>> {
public:
    static Ref<MailList> create(const AssetToken& token) { return engine::create<MailList>(token); }
    bool init(const AssetToken& granted)
    {
        token = granted;
        constexpr MenuListLayer::Margins MARGINS;
        // Each cell carries one gap. With rows of 100 and a gap of 10, three cells take 330, one
        // gap more than lies between them, which is why the bottom offset is less by a gap.
        cellHeight = loadLayout(token, Resources::Layout::HomeMailInfo)->getContentSize().height + MARGINS.between;
        setOffsetTop(MARGINS.top);
        setOffsetBottom(MARGINS.bottom - MARGINS.between);
        setOffsetX(LEFT_MARGIN);
        return ListViewLayer::init();
    }

    Ref<Node> getItem(Node* reused, int index) override
    {
        const Ref<MailCell> cell = reused ? Ref(static_cast<MailCell*>(reused)) : MailCell::create(token);
        cell->show(*items[index]);
        return cell;
    }
    float getItemHeight() override { return cellHeight; }

private:
    AssetToken token;
    float cellHeight = 0;
};

std::vector<std::shared_ptr<Mail>> readMailBox()
{
    return sortedByNumber(UserData::getInstance()->getMailBox(), &Mail::getCanReadAt, std::greater());
}

std::shared_ptr<GameServerRequest> requestReading(const std::vector<std::string>& ids)
{
    auto request = std::make_shared<GameServerRequest>("mail/read");
    request->addParam("mail_ids", ids);
    return request;
}

}

void MailScene::getRequiredAssets(AssetNames& files)
{
    HeaderNode::getRequiredAssets(files);
    CommonDialog::getRequiredAssets(files);
    MailViewerDialog::getRequiredAssets(files);
    MailCell::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, Resources::Layout::HomeMailSelect);
}

bool MailScene::init(const AssetToken& granted)
{
    if (!ModalLayer::init())
        return false;
    token = granted;
    addChild(ColorLayer::create(withAlpha(Color::BLACK, SHADE)));
    addChild(createSocialHeader(token, [this] { leave(); }, [this] { refresh(); }), HEADER_Z);
    buildContent();
    // Each frame, for the letters are counted a moment after their rows have changed.
    schedule("updateUnreadCount", 0, [this] { updateUnreadCount(); });
    followUserData(*this, [this] { followMailBox(); });
    return true;
}

void MailScene::buildContent()
{
    root = addScreenLayout(*this, token, Resources::Layout::HomeMailSelect, CONTENT_Z);
    root->child(EMPTY)->setVisible(false);
    for (const int button : { READ_ALL, ALL_READ })
        root->onTap(button, [this] { onReadAllPressed(); });
}

void MailScene::leave()
{
    if (!lock.isHeld())
        dismiss();
}

// The answer replaces the stored mail, so a failure leaves it as it was.
void MailScene::refresh()
{
    if (isDismissing || lock.isHeld())
        return;
    // Nothing lets go of the lock by hand: the callback owns the hold, so the lock lasts until its
    // last copy is gone, whether the request succeeds or fails. Meanwhile leave and a second
    // refresh do nothing.
    const auto show = [this, hold = lock.hold()](GameServerRequest&) {
        relayout();
        getListView()->scrollToTop();
    };
    LoadingLayer::send(std::make_shared<GameServerRequest>("mail/get"), whileAlive(this, show));
}

// Any answer may bring or take a letter, or have marked one as read.
void MailScene::followMailBox()
{
    // The same ids in the same order mean that only the contents can have changed, so the rows are
    // drawn again in place. A letter more or less, or no list yet, calls for a new one.
    if (list && std::ranges::equal(list->getItems(), readMailBox(), {}, &Mail::getID, &Mail::getID))
        list->refresh();
    else
        relayout();
}

void MailScene::relayout()
{
    const auto mails = readMailBox();
    AssetNames files;
    getRequiredAssets(files);
    for (const MailPtr& mail : mails)
        addSenderImage(files, *mail);
    // If a second call raises the count from 1 to 2 while the first still loads, the first finds 2
    // where it took 1 and gives up. Without this, older letters could replace newer ones.
    const int thisTime = ++relayoutCount;
    AssetFileUtils::prepareAssets(files, whileAlive(this, [=, this](const AssetToken& granted) {
        if (thisTime != relayoutCount)
            return;
        // The new token covers the pictures just loaded, so it has to be in place before the cells
        // are made with it.
        token = granted;
        listMail(mails);
    }));
}

FastScrollView* MailScene::getListView() const
{
    return childOf<FastScrollView>(root->child(LIST), SCROLL_VIEW);
}

void MailScene::listMail(const std::vector<MailPtr>& mails)
{
    // Asked before makeList, which sets `list`. The first list has no earlier place to keep, so it
    // starts at the top.
    const bool isFirst = !list;
    keepPlace(*getListView(), [&] { makeList(mails); });
    if (isFirst)
        getListView()->scrollToTop();
    root->child(EMPTY)->setVisible(mails.empty());
    updateUnreadCount();
}

void MailScene::makeList(const std::vector<MailPtr>& mails)
{
    FastScrollView* view = getListView();
    if (list)
        list->removeFromParent();
    list = MailList::create(token);
    list->setScroll(view);
    list->setData(mails);
    list->setOnTouchCallback([this](Node*, Point, const MailPtr& mail) { readMail(mail->getID()); });
    list->prepare();
    view->getScrollLayer()->addChild(list);
    list->fitScrollSize();
}

void MailScene::updateUnreadCount()
{
    const int count = UserData::getInstance()->getUnreadMailCount();
    // Runs each frame, so it leaves the layout alone unless the count differs from the one last
    // shown.
    if (std::exchange(shownUnreadCount, count) == count)
        return;
    root->write(UNREAD_COUNT, tableText("mail_unread_count", count));
    // Both answer a tap, but only one looks as if there were something to read.
    root->child(READ_ALL)->setVisible(count > 0);
    root->child(ALL_READ)->setVisible(count <= 0);
}

void MailScene::readMail(const std::string& id)
{
    MenuSound::play(MenuSound::DECIDE01);
    const auto mail = Mail::get(id);
    if (mail->getStatus() == Mail::READ) {
        if (mail->getHc() >= 1)
            TDCCVirtualCurrency::onReward(mail->getHc(), REWARD_REASON);
        return openMail(id);
    }
    // An unread letter opens only after the answer, so that the viewer judges by its state after
    // the reading.
    LoadingLayer::send(requestReading({ id }), whileAlive(this, [=, this](GameServerRequest&) { openMail(id); }),
        whileAlive(this, [=, this](GameServerRequest& failed) {
            // The letter may have been read elsewhere, on another device for instance. If that is
            // the sole error, it opens once the error has been dealt with; otherwise it stays
            // shut.
            const bool wasRead = failed.getErrors().size() == 1 && failed.hasError(READ_ALREADY);
            failed.handleErrors(whileAlive(this, [=, this](bool) {
                if (wasRead)
                    openMail(id);
            }));
        }));
}

// The list's files are the viewer's too, so that it opens at once and a second tap finds it open.
void MailScene::openMail(const std::string& id)
{
    const auto viewer = MailViewerDialog::create(token);
    viewer->setMailId(id);
    viewer->show();
}

void MailScene::onReadAllPressed()
{
    MenuSound::play(MenuSound::DECIDE01);
    // Taken before the request, for afterwards the earlier tickets, keys and contents of the
    // letters can no longer be told.
    const auto held = MailReward::Held::now();
    if (held.unread.empty())
        CommonDialog::create(token, tableText("mail_READ_ALL_MAIL_NOTHING"))->show();
    else
        readAllMail(held);
}

void MailScene::readAllMail(const MailReward::Held& held)
{
    std::vector<std::string> ids;
    std::ranges::transform(held.unread, std::back_inserter(ids), &Mail::getID);
    // The callback copies `held`, since the caller's own goes out of scope without waiting for the
    // answer.
    LoadingLayer::send(requestReading(ids),
        whileAlive(this,
            [=, this](GameServerRequest& answered) {
                const auto reward = MailReward::create(answered.getResponse(), held);
                // The dialog is made only once its files are granted, and until then the
                // callback's shared pointer keeps the reward alive.
                openScreen(this, filesOf<MailRewardDialog>(*reward),
                    [reward](const AssetToken& granted) { return MailRewardDialog::create(granted, reward); });
            }),
        whileAlive(this, [this](GameServerRequest& failed) {
            failed.handleErrors(
                whileAlive(this, [this](bool) { CommonDialog::create(token, translated(READ_ALL_FAILED))->show(); }));
        }));
}

}
