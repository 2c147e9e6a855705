#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserDataWatch.h"

namespace korvan {

// The gauge of the raid cost, with a button to restore it, which the screen wires up. While it is on the stage the cost
// comes back; nowhere else does the client write it.
class RaidCostIndicatorNode : public engine::Node {
public:
    using Callback = std::function<void()>;

    static void getRequiredAssets(AssetNames& files);
    static engine::Ref<RaidCostIndicatorNode> create(const AssetToken& token)
    {
        return engine::create<RaidCostIndicatorNode>(token);
    }
    bool init(const AssetToken& token);

    Button* getRecoveryButton() const;

    // False when one of this node's dialogs is open already. `onDismissed` runs once it has closed.
    bool showRecoverDialog();
    const Callback& getDismissedCallback() const { return dismissedCallback; }
    void setDismissedCallback(Callback onDismissed) { dismissedCallback = std::move(onDismissed); }

private:
    // What the labels say.
    struct Shown {
        int cost = -1;
        long secondsLeft = -1;

        bool operator==(const Shown&) const = default;
    };

    void updateContents();
    void show(const Shown& now);
    void showRateChangeNotice();

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    Callback dismissedCallback;
    UserDataWatch stored;
    long lastSecond = 0;
    Shown shown;
    bool isDialogOpen = false;
};

}
