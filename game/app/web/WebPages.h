#pragma once

#include "game/app/web/WebViewLayer.h"
#include "game/platform/host/WebView.h"

// Where the game's web pages are, and what a request for one says about the player.
namespace korvan::webPages {

// The player's headers go to whatever page is opened, so this is no public site.
inline constexpr char BLANK[] = "about:blank";

// "" for a value outside the enumeration.
std::string getUrl(WebViewLayer::ContentType type);
std::string getNewsDetailUrl(const std::string& informationId);

WebView::Headers getRequestHeaders(WebViewLayer::ReferrerType referrer);

}
