#pragma once

#include "game/app/web/WebViewLayer.h"

namespace korvan {

class LayoutLoaderNode;

// The tags of a link to a page about what a dialog sells.
struct HelpLink {
    int frame;
    int button;
    WebViewLayer::ContentType page = WebViewLayer::SPECIFIED_COMMERCE;
};

// Connects the link if the layout has one. A link with a frame is one that must not show.
void connectHelpLink(LayoutLoaderNode& layout, const AssetToken& token, const HelpLink& link);

}
