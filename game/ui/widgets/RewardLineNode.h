#pragma once

#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"
#include "game/master/rewards/RewardLine.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

class RewardDetailDialog;

// A row in a list of rewards: what there is, how much of it, and what earns it. Each list has a layout of its own, all
// with the same tags.
//
//     auto row = RewardLineNode::create(token, { Resources::Layout::Modal75Parts, "loginbonus_label" }, line);
//     row->setCondition("1,500", isReached);
class RewardLineNode : public engine::Node {
public:
    struct Look {
        Resources::Layout layout;
        const char* countKey;
        bool groupsDigits = false; // "x1,500", not "x1500"
        bool keepsPictureSize = false; // in place of fitting it into its holder
    };

    static engine::Ref<RewardLineNode> create(const AssetToken& token, const Look& look, RewardLine line)
    {
        return engine::create<RewardLineNode>(token, look, std::move(line));
    }
    // The dialog with the details comes with it. The pictures are the caller's to fetch.
    static void getRequiredAssets(AssetNames& files, const Look& look);
    bool init(const AssetToken& token, const Look& look, RewardLine line);

    void setCondition(const std::string& text, bool isReached);

    LayoutLoaderNode* getLayout() const { return layout; }

    bool hasDescription() const { return !line.description.empty(); }
    // Shows a dialog that tells more.
    engine::Ref<RewardDetailDialog> showDetail() const;

private:
    void showPicture(bool keepsSize);

    AssetToken token;
    RewardLine line;
    engine::Ref<LayoutLoaderNode> layout;
};

}
