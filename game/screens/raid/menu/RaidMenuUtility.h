#pragma once

#include "engine/scene/Node.h"

#include <functional>

namespace korvan {

enum class RaidHeaderType { LEFT, RIGHT, CENTER };

// Puts a plain menu of texts over any node: a row at the top, a list below it and a row at the bottom. A text with a
// callback is green and can be pressed. No screen has such a menu; it is there to try things out with.
class RaidMenuUtility {
public:
    using Callback = std::function<void()>;

    void addHeaderButton(const std::string& text, RaidHeaderType place, const Callback& onPressed);
    void addButton(const std::string& text, const Callback& onPressed);
    void addFooterButton(const std::string& text, const Callback& onPressed);

    void makeMenu(engine::Node* holder) const;
    void makeHeader(engine::Node* holder) const;
    void makeBody(engine::Node* holder) const;
    void makeFooter(engine::Node* holder) const;

    // A text alone.
    static engine::Ref<engine::Node> putText(const std::string& text, engine::Point position, engine::Node* holder);

private:
    using Items = std::vector<engine::Ref<engine::Node>>;

    std::vector<std::pair<engine::Ref<engine::Node>, RaidHeaderType>> header;
    Items body;
    Items footer;
};

}
