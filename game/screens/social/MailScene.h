/*
 * Declares the mailbox screen, a modal layer that create makes with the token of its assets. From
 * outside it can be created, asked for its assets and left by the back key; building, refreshing
 * and reading are its own affair. Letters travel between its methods as shared pointers, or as an
 * id where one is read or opened.
 */
#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Lock.h"
#include "game/screens/social/mail/MailReward.h"
#include "game/ui/grid/GridViewLayer.h"
#include "game/ui/layers/ModalLayer.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class FastScrollView;

// The mailbox: all letters, the newest first. Reading one, or all at once, brings what is enclosed.
class MailScene : public ModalLayer {
public:
    static engine::Ref<MailScene> create(const AssetToken& token) { return engine::create<MailScene>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void onAndroidBackKeyPressed() override { leave(); }

private:
    using MailPtr = std::shared_ptr<Mail>;

    void buildContent();
    void leave();
    void refresh();

    void followMailBox();
    void relayout();
    FastScrollView* getListView() const;
    void listMail(const std::vector<MailPtr>& mails);
    void makeList(const std::vector<MailPtr>& mails);
    void updateUnreadCount();

    void readMail(const std::string& id);
    void openMail(const std::string& id);
    void onReadAllPressed();
    void readAllMail(const MailReward::Held& held);

    AssetToken token;
    // A plain pointer that keeps nothing alive by itself.
    LayoutLoaderNode* root = nullptr;
    engine::Ref<ListViewLayer<MailPtr>> list;
    // No count can be -1, so this start value differs even from a mailbox with 0 unread letters.
    int shownUnreadCount = -1;
    int relayoutCount = 0;
    Lock lock; // while the list is renewed
};

}
