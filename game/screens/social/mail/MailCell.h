#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class Mail;

// One row of the mailbox.
class MailCell : public engine::Node {
public:
    static engine::Ref<MailCell> create(const AssetToken& token) { return engine::create<MailCell>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // The mark for unread mail follows the player's data, not the record.
    void show(const Mail& mail);

    // "5 minutes ago", by the device's clock.
    static std::string describeAge(long seconds);

private:
    AssetToken token;
    LayoutLoaderNode* root = nullptr;
};

// Puts a sender's picture, as large as it is, where the layout has the empty frame, or hides that.
void showSenderImage(const AssetToken& token, engine::Node* frame, const Mail& mail);
void addSenderImage(AssetNames& files, const Mail& mail);

}
