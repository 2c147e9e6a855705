/*
 * Lays out a text with a font and a style, and draws the result as one quad for each visible
 * glyph. Changes of text, font or style end in layOut, which refills the layout, takes over its
 * size and moves the letter nodes; draw only walks through what is stored. A letter node lends its
 * transform, colour and visibility to the quad that the label draws for it. The layout points at
 * glyphs inside the font, so the two have to change together.
 */
#include "engine/text/Label.h"

#include "engine/graphics/Renderer.h"
#include "engine/text/FontCache.h"

namespace engine {

namespace {

// In points; setOutline cuts wider ones down to this.
constexpr float WIDEST_OUTLINE = 32;

// What a node's parent passes down to it.
Rgba inheritedTint(const Node& node)
{
    // Where the parent passes nothing down, white and full opacity take its place.
    const Node* parent = node.getParent();
    return withAlpha(parent && parent->isCascadeColorEnabled() ? parent->getDisplayedColor() : Color::WHITE,
        parent && parent->isCascadeOpacityEnabled() ? parent->getDisplayedOpacity() : 255);
}

template <class Value>
TextStyle with(TextStyle style, Value TextStyle::* field, Value value)
{
    // The style is a copy, so setStyle can still compare the result with the label's present one.
    style.*field = value;
    return style;
}

}

Ref<Label> Label::createWithBitmapFont(const std::string& text, const std::string& fontPath)
{
    auto label = create();
    // The text goes in before the font, so that the layout which setFont starts already sees it.
    label->text = text;
    return label->setBitmapFont(fontPath) ? label : nullptr;
}

Ref<Label> Label::createWithTrueTypeFont(const std::string& text, const std::string& fontName, float size)
{
    auto label = create();
    label->text = text;
    return label->setTrueTypeFont(fontName, size) ? label : nullptr;
}

Label::Label()
{
    setAnchorPoint(ANCHOR_CENTER);
}

bool Label::setBitmapFont(const std::string& path, Point imageOffset)
{
    return setFont(FontCache::getInstance().loadBitmapFont(path), 0, imageOffset);
}

bool Label::setTrueTypeFont(const std::string& name, float size)
{
    return setFont(FontCache::getInstance().loadTrueTypeFont(name, size), size, {});
}

bool Label::setFont(Ref<Font> newFont, float size, Point imageOffset)
{
    if (!newFont)
        return false;
    // This may free the old font while the layout still points at its glyphs, so layOut has to
    // follow before anything reads them.
    font = std::move(newFont);
    fontSize = size;
    pageOffset = imageOffset;
    layOut();
    return true;
}

void Label::setString(const std::string& newText)
{
    if (text == newText)
        return;
    text = newText;
    // The nodes stood for characters of the old text. Emptying the list also keeps layOut from
    // placing them by indexes that may lie beyond the end of the new text.
    for (const Ref<Node>& letter : std::exchange(letterNodes, {}))
        removeChild(letter);
    layOut();
}

void Label::setStyle(const TextStyle& newStyle)
{
    // exchange stores the new style and gives back the old one to compare with.
    if (std::exchange(style, newStyle) != newStyle)
        layOut();
}

void Label::setDimensions(Size size)
{
    setStyle(with(style, &TextStyle::dimensions, size));
}

void Label::setMaxLineWidth(float width)
{
    setStyle(with(style, &TextStyle::maxLineWidth, width));
}

void Label::setHorizontalAlignment(HorizontalAlignment alignment)
{
    setStyle(with(style, &TextStyle::horizontal, alignment));
}

void Label::setOutline(Rgba color, float width)
{
    outlineColor = color;
    outlineWidth = std::min(width, WIDEST_OUTLINE);
    // An outline moves no letter, so drawing again is enough and the layout stays.
    markChanged();
}

void Label::layOut()
{
    if (!font)
        return;
    layout.arrange(text, *font, style);
    setContentSize(layout.size);
    // The list is either empty or as long as the text: getLetter gives it that length, and
    // setString empties it when the text changes.
    for (size_t index = 0; index < letterNodes.size(); ++index)
        placeLetter(index);
    markChanged();
}

Node* Label::getLetter(int index)
{
    if (index < 0 || index >= getLetterCount() || !layout.letters[index].glyph)
        return nullptr;
    if (Node* known = findLetter(index))
        return known;

    // Letters that nobody has asked for stay null in the list. One that was removed from the label
    // is replaced by a new node.
    letterNodes.resize(layout.letters.size());
    Ref<Node> letter = letterNodes[index] = Node::create();
    letter->setAnchorPoint(ANCHOR_CENTER);
    // From now on the glyph is drawn in the node's colour and opacity, so it starts with the
    // label's.
    letter->setColor(getColor());
    letter->setOpacity(getOpacity());
    placeLetter(index);
    return add(letter);
}

// A letter that was removed from the label is drawn as a plain one again.
Node* Label::findLetter(size_t index) const
{
    Node* letter = index < letterNodes.size() ? letterNodes[index].get() : nullptr;
    return letter && letter->getParent() == this ? letter : nullptr;
}

void Label::placeLetter(size_t index)
{
    const TextLayout::Letter& placed = layout.letters[index];
    // A letter whose glyph is gone after a new layout keeps its last place; drawGlyphs passes over
    // it.
    if (!letterNodes[index] || !placed.glyph)
        return;
    Rect box = placed.boxOf(*placed.glyph);
    letterNodes[index]->setContentSize(box.size);
    // The node is anchored at its centre, so it turns and scales about the middle of its glyph.
    letterNodes[index]->setPosition(box.center());
}

void Label::setColor(Color newColor)
{
    Node::setColor(newColor);
    for (const Ref<Node>& letter : letterNodes) {
        if (letter)
            letter->setColor(newColor);
    }
}

void Label::setOpacity(int newOpacity)
{
    Node::setOpacity(newOpacity);
    for (const Ref<Node>& letter : letterNodes) {
        if (letter)
            letter->setOpacity(newOpacity);
    }
}

void Label::draw(Renderer& renderer, const Transform& nodeToWorld, bool)
{
    // All outlines go first, so that none of them covers the face of a neighbouring letter.
    if (outlineWidth > 0)
        drawGlyphs(renderer, nodeToWorld, true);
    drawGlyphs(renderer, nodeToWorld, false);

    // Letters and outlines take the parent's tint past the label, which hears nothing of that while it is black or
    // transparent.
    if (!letterNodes.empty() || (outlineWidth > 0 && getParent() && getParent()->isCascadeColorEnabled()))
        markChanged();
}

void Label::drawGlyphs(Renderer& renderer, const Transform& nodeToWorld, bool asOutlines)
{
    Rgba inherited = inheritedTint(*this);
    for (size_t index = 0; index < layout.letters.size(); ++index) {
        const TextLayout::Letter& placed = layout.letters[index];
        // The grown glyph is another one than the plain glyph in the layout and is asked for by
        // character and width. A font without outlines gives null here, and the letter is skipped.
        const Glyph* glyph =
            placed.glyph && asOutlines ? font->findOutline(placed.character, outlineWidth) : placed.glyph;
        Node* letter = findLetter(index);
        if (!glyph || !glyph->texture || (letter && !letter->isVisible()))
            continue;

        const Node& tinted = letter ? *letter : *this;
        // An outline keeps its own colour but fades with the letter or label that it surrounds.
        Rgba own = asOutlines ? withAlpha(outlineColor.rgb(), modulate(outlineColor.a, tinted.getOpacity()))
                              : withAlpha(tinted.getColor(), tinted.getOpacity());
        Rect box = placed.boxOf(*glyph);
        // The node's own space begins at the corner of the plain glyph. If that is at x 12 and the
        // outline's at 10, the outline is drawn at -2.
        if (letter)
            box.origin -= placed.boxOf(*placed.glyph).origin;
        Rect share = glyph->texture->shareOf({ glyph->source.origin + pageOffset, glyph->source.size });
        renderer.draw({ glyph->texture, getProgram(), getBlend() },
            Quad::covering(box, share, modulate(own, inherited)),
            letter ? nodeToWorld * letter->getNodeToParentTransform() : nodeToWorld, getGlobalZOrder());
    }
}

}
