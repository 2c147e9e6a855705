#pragma once

#include "game/master/elements/Element.h"
#include "game/ui/dialogs/AbsDialog.h"

namespace korvan {

class Friend;
class FriendRequest;

// Who another player is, and which units that player lends. The mode picks the question and its buttons; whoever opens
// the dialog sets their callbacks, since it sends nothing itself.
//
//     FriendDialog::open(player, FriendDialog::SEND_REQUEST, [=](auto& dialog) { dialog.setYesCallback(...); });
class FriendDialog : public AbsDialog {
public:
    enum Mode { NONE, DELETE, ACCEPT_REQUEST, DELETE_REQUEST, SEND_REQUEST, PROCESS_REQUEST };
    using Player = std::shared_ptr<FriendRequest>;

    // Fetches the files and shows it.
    static void open(const Player& player, Mode mode, std::function<void(FriendDialog&)> setUp);

    static engine::Ref<FriendDialog> create(const AssetToken& token) { return engine::create<FriendDialog>(token); }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Player& player);

    void setFriend(const std::shared_ptr<Friend>& shown);
    void setFriendRequest(const Player& shown);
    void setMode(Mode mode);
    // After the friend has become a favourite, or is none any more.
    void refresh() { setMode(NONE); }

    Label* getUserNameLabel() const { return content->child<Label>(NAME); }
    Label* getUserIdLabel() const { return content->child<Label>(ID); }
    Label* getMessageLabel() const { return content->child<Label>(MESSAGE); }

private:
    enum Tag { ID = 3, MESSAGE = 5, NAME = 13, DAVOZI = 16 };

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;
    void showPlayer(bool isLinked);
    engine::Ref<engine::Node> createModalPartsNode(RentalUnitType slot) const;
    void ask(DialogType type, const char* messageKey, const char* yesKey = nullptr, const char* noKey = nullptr);

    engine::Ref<LayoutLoaderNode> content;
    Player player;
    std::shared_ptr<Friend> friendShown; // null for a request
};

}
