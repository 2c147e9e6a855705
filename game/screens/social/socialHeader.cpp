/*
 * Configures a plain header for these screens; which callbacks are given decides what its buttons
 * do and whether the refresh button shows.
 */
#include "game/screens/social/socialHeader.h"

namespace korvan {

engine::Ref<HeaderNode> createSocialHeader(
    const AssetToken& token, std::function<void()> onBack, std::function<void()> onRefresh)
{
    auto header = HeaderNode::create(token);
    header->setCurrencyMode(HeaderNode::USER_INFO);
    header->setHomeVisibility(false);
    if (onBack)
        header->setOnBackButtonClicked([onBack] {
            onBack();
            return true;
        });
    header->setRefreshVisibility(onRefresh != nullptr);
    // The home button is hidden but still there, so its place can be read.
    header->getRefreshButton()->setPosition(header->getHomeButton()->getPosition());
    header->setOnRefreshButtonClicked([onRefresh] {
        onRefresh();
        return true;
    });
    return header;
}

}
