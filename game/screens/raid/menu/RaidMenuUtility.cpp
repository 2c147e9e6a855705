/*
 * Collects texts and buttons for a header, a body and a footer, and lays them out over a node. The
 * add methods only make the items and store them; nothing is placed until makeMenu() or one of its
 * three parts is called. Those put the stored nodes themselves into the holder, not copies, at
 * places worked out from the visible screen.
 */
#include "game/screens/raid/menu/RaidMenuUtility.h"

#include "engine/scene/View.h"
#include "engine/text/Label.h"
#include "game/ui/ZOrder.h"
#include "game/ui/widgets/Button.h"

namespace korvan {

using namespace engine;

namespace {

constexpr char FONT[] = "Arial";
constexpr float BUTTON_SIZE = 40;
constexpr float TEXT_SIZE = 20;
constexpr Color PRESSABLE{ 0, 255, 0 };
constexpr Color PASSIVE{ 255, 255, 0 };
constexpr Color PLAIN{ 0, 0, 255 };

constexpr float LINE_HEIGHT = 50;
constexpr float HEADER_DEPTH = 50;
constexpr float BODY_DEPTH = 100;
constexpr float FOOTER_HEIGHT = 20;
constexpr float FOOTER_MARGIN = 100;

Ref<Label> makeLabel(const std::string& text, float size, Color color)
{
    auto label = Label::createWithTrueTypeFont(text, FONT, size);
    label->setColor(color);
    return label;
}

// Without a callback the bare label is returned. With one, a button of the label's size takes the
// taps and holds the label in its middle.
Ref<Node> makeItem(const std::string& text, const RaidMenuUtility::Callback& onPressed)
{
    const auto label = makeLabel(text, BUTTON_SIZE, onPressed ? PRESSABLE : PASSIVE);
    if (!onPressed)
        return label;
    const auto button = Button::create();
    button->setPreferredSize(label->getContentSize());
    button->addTapHandler(onPressed);
    label->setPosition(label->getContentSize().center());
    button->addChild(label);
    return button;
}

void put(const Ref<Node>& item, Point position, Node* holder)
{
    item->setPosition(position);
    holder->addChild(item, ZOrder::TOP);
}

}

void RaidMenuUtility::addHeaderButton(const std::string& text, RaidHeaderType place, const Callback& onPressed)
{
    header.emplace_back(makeItem(text, onPressed), place);
}

void RaidMenuUtility::addButton(const std::string& text, const Callback& onPressed)
{
    body.push_back(makeItem(text, onPressed));
}

void RaidMenuUtility::addFooterButton(const std::string& text, const Callback& onPressed)
{
    footer.push_back(makeItem(text, onPressed));
}

void RaidMenuUtility::makeMenu(Node* holder) const
{
    makeHeader(holder);
    makeBody(holder);
    makeFooter(holder);
}

void RaidMenuUtility::makeHeader(Node* holder) const
{
    const Size screen = visibleSize();
    for (const auto& [item, place] : header) {
        // On a screen 640 wide, left is at 160, centre at 320 and right at 480. Items with the
        // same place get the same position.
        const float side = place == RaidHeaderType::LEFT ? -0.25f : place == RaidHeaderType::RIGHT ? 0.25f : 0;
        put(item, { (0.5f + side) * screen.width, screen.height - HEADER_DEPTH }, holder);
    }
}

void RaidMenuUtility::makeBody(Node* holder) const
{
    const Size screen = visibleSize();
    // On a screen 960 high, the lines come at 860, 810, 760 and so on.
    float y = screen.height - BODY_DEPTH;
    for (const auto& item : body) {
        put(item, { 0.5f * screen.width, y }, holder);
        y -= LINE_HEIGHT;
    }
}

void RaidMenuUtility::makeFooter(Node* holder) const
{
    // A width of 640 and three items give steps of 180, so they begin at 0, 180 and 360. With no
    // items the result of the division is never used.
    const float step = (visibleSize().width - FOOTER_MARGIN) / static_cast<float>(footer.size());
    float x = 0;
    for (const auto& item : footer) {
        // Makes x the left edge of the item instead of its middle.
        item->setAnchorPoint({ 0, 0.5f });
        put(item, { x, FOOTER_HEIGHT }, holder);
        x += step;
    }
}

Ref<Node> RaidMenuUtility::putText(const std::string& text, Point position, Node* holder)
{
    const Ref<Node> label = makeLabel(text, TEXT_SIZE, PLAIN);
    put(label, position, holder);
    return label;
}

}
