#pragma once

#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

namespace korvan {

// The small white count of things that wait: short on menu rows, long and with an icon on the home's buttons.
// A count of 0 or less shows nothing. It lies above and to the right of its position.
class BadgeNode : public engine::Node {
public:
    static engine::Ref<BadgeNode> create(const AssetToken& token) { return engine::create<BadgeNode>(token); }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    void setSimpleCount(int count);
    void setAlertCount(int count) { showWithIcon(ALERT, count); }
    void setFriendCount(int count) { showWithIcon(FRIEND, count); }
    void setMailCount(int count) { showWithIcon(MAIL, count); }

    // The steps of those four.
    void setCount(int count);
    void hideIcon();
    void hideAll() { showWindow(Window::None); }
    void showShortWindow() { showWindow(Window::Short); }
    void showLongWindow() { showWindow(Window::Long); }

private:
    enum IconTag { ALERT = 1, FRIEND, MAIL };
    enum class Window { None, Short, Long };

    void showWithIcon(IconTag icon, int count);
    void showWindow(Window window);
    const std::type_info& getRestingType() const override { return typeid(BadgeNode); }

    AssetToken token;
    engine::Ref<LayoutLoaderNode> badgeFrame;
    engine::Ref<LayoutLoaderNode> iconFrame;
    int lastCount = -1;
};

}
