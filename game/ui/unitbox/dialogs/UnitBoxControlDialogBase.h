#pragma once

#include "game/ui/dialogs/AbsDialog.h"
#include "game/ui/scroll/VerticalScrollBar.h"

namespace korvan {

// The tab that such a dialog was left on. The settings store these numbers, for each kind of list its own.
enum class UnitBoxControlDialogMenuType : int { SORT, FILTER };

// The frame of the dialogs that sort and filter a list: a tab for each, and one scroll view for both pages.
// BoxControlDialog fills it.
class UnitBoxControlDialogBase : public AbsDialog {
public:
    using Tab = UnitBoxControlDialogMenuType;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& assets);

protected:
    // Puts both pages into the scroll view and opens one; a number that is no tab opens the orders.
    void setPages(engine::Ref<LayoutLoaderNode> orders, engine::Ref<LayoutLoaderNode> filters, Tab first);
    virtual void rememberTab(Tab tab) = 0;

    // Whether the finger on the scroll view has stayed where it came down. One that scrolls switches nothing.
    bool isTapping() const { return tapping; }

    engine::Ref<engine::Node> setupContent(LayoutLoader* loader) override;

private:
    void openTab(Tab tab);
    void followFinger();

    LayoutLoaderNode* frame = nullptr;
    FastScrollView* scrollView = nullptr;
    VerticalScrollBar* scrollBar = nullptr;
    engine::Ref<LayoutLoaderNode> sortPage;
    engine::Ref<LayoutLoaderNode> filterPage;
    bool tapping = false;
};

}
