/*
 * Builds the two kinds of text label. The true-type converter sets its font at the given size,
 * while the bitmap one looks up a rule for its font and scales the drawn letters to the size
 * wanted. Both may shift the label vertically in advance, and the loader adds the layout's
 * position to that.
 */
#include "game/assets/AutoAsset.h"
#include "game/ui/layout/Converters.h"
#include "game/ui/layout/FontBaseSizes.h"
#include "game/ui/widgets/RichLabel.h"

namespace korvan {

using namespace engine;

namespace {

constexpr float DEFAULT_TRUE_TYPE_SIZE = 20;
constexpr float TRUE_TYPE_LIFT = 0.1f; // of the size
constexpr int DARKEST_OUTLINED = 77;
constexpr float UI_LINE_HEIGHT = 54;

struct BitmapFontRule {
    std::string_view font;
    std::optional<Color> defaultColor; // a font without one has its colours drawn in
    bool isLifted = false;
    float drawnSize = 0;
};

// A font that isn't listed keeps its drawn colours and isn't lifted. It scales only if
// FontBaseSizes knows it, as with "UI_Stroke_Unit_Thumbnail.fnt".
constexpr BitmapFontRule FONT_RULES[] = {
    { .font = "UI.fnt", .defaultColor = Color::BLACK, .isLifted = true },
    { .font = "UI_Stroke.fnt", .defaultColor = Color::WHITE, .isLifted = true },
    { .font = "Map.fnt", .defaultColor = Color::WHITE },
    { .font = "Map_Stroke.fnt", .defaultColor = Color::WHITE },
    { .font = "num02.fnt", .drawnSize = 48 },
    { .font = "num03.fnt", .drawnSize = 128 },
    { .font = "num04.fnt", .drawnSize = 44 },
};

BitmapFontRule ruleOf(std::string_view font)
{
    auto* rule = std::ranges::find(FONT_RULES, font, &BitmapFontRule::font);
    return rule == std::end(FONT_RULES) ? BitmapFontRule() : *rule;
}

HorizontalAlignment horizontalAlignmentOf(LayoutObject source)
{
    std::string_view word = source["alignment"].text("horizontal");
    if (word == "center")
        return HorizontalAlignment::Center;
    return word == "right" ? HorizontalAlignment::Right : HorizontalAlignment::Left;
}

VerticalAlignment verticalAlignmentOf(LayoutObject source)
{
    std::string_view word = source["alignment"].text("vertical");
    if (word == "center")
        return VerticalAlignment::Center;
    return word == "bottom" ? VerticalAlignment::Bottom : VerticalAlignment::Top;
}

// Removes all the newlines at the end, not just one. Text of nothing but newlines becomes empty,
// since npos + 1 is 0.
std::string removeLastNewLine(std::string_view text)
{
    return std::string(text.substr(0, text.find_last_not_of('\n') + 1));
}

// UI.fnt drawn at 38 and wanted at 19 gets the scale 0.5 and, being lifted, the height (38 - 54) /
// 2 * 0.5 = -4. A drawn size of 0 means unknown, and the label stays as it is.
void scaleToFontSize(Label& label, float size, float drawnSize, bool isLifted)
{
    if (drawnSize == 0)
        return;
    label.setScale(size / drawnSize);
    if (isLifted)
        label.setPositionY((drawnSize - UI_LINE_HEIGHT) / 2 * label.getScale());
}

}

Ref<Node> convertToTTFLabel(LayoutObject source, const LayoutContext&)
{
    std::string font(source.text("font"));
    float size = std::trunc(source.number("font_size").value_or(DEFAULT_TRUE_TYPE_SIZE));

    auto label = Label::create();
    label->setTrueTypeFont(font.empty() ? "Arial" : font, size);
    label->setStyle({ .horizontal = horizontalAlignmentOf(source), .vertical = verticalAlignmentOf(source) });
    label->setString(std::string(source.text("text")));
    label->setOpacity(source.opacity());
    // A label of size 20 ends up 2 above the position in its layout.
    label->setPositionY(size * TRUE_TYPE_LIFT);
    if (auto color = source.color()) {
        label->setColor(*color);
        // The outline has the letters' own colour and so thickens them. Darker colours go without:
        // (200, 80, 77) gets one, (200, 76, 255) doesn't.
        if (font.find("HiraKakuPro") != font.npos && std::min({ color->r, color->g, color->b }) >= DARKEST_OUTLINED)
            label->setOutline(withAlpha(*color, 255), 1);
    }
    return label;
}

Ref<Node> convertToBMFLabel(LayoutObject source, const LayoutContext& context)
{
    std::string font(source.text("font"));
    // The path and the rules both need the full file name, so "num02" becomes "num02.fnt".
    if (font.find(".fnt") == font.npos)
        font += ".fnt";
    std::string path = autoasset::AutoAsset::getInstance()->getAssetPath(context.token, "fonts/" + font);
    BitmapFontRule rule = ruleOf(font);

    auto label = RichLabel::create("", path);
    label->setOpacity(source.opacity());
    // For a font with its colours drawn in, the layout's "color" is ignored.
    if (rule.defaultColor)
        label->setColor(source.color().value_or(*rule.defaultColor));
    label->setStyle({ .maxLineWidth = std::trunc(source["dimension"].number("width").value_or(0)),
        .horizontal = horizontalAlignmentOf(source) });
    label->setString(removeLastNewLine(source.text("text")));

    if (auto size = source.number("font_size")) {
        bool isScalable = FontBaseSizes::isScalableFont(font);
        scaleToFontSize(
            *label, *size, isScalable ? context.fontBaseSizes.get(font, path) : rule.drawnSize, rule.isLifted);
    }
    return label;
}

}
