#pragma once

#include "engine/scene/Node.h"
#include "engine/text/TextLayout.h"

namespace engine {

// A text in a bitmap or TrueType font, anchored at its centre. Every setter lays it out at once, so its content size is
// always final; setting what is already there costs nothing. Without a font it keeps its text and shows nothing.
class Label : public Node {
public:
    static Ref<Label> create() { return make<Label>(); }

    // Null when the font can't be loaded. FontCache tells what a font's name may be.
    static Ref<Label> createWithBitmapFont(const std::string& text, const std::string& fontPath);
    static Ref<Label> createWithTrueTypeFont(const std::string& text, const std::string& fontName, float size);

    Label();

    // False, and no change, when the font can't be loaded. `imageOffset` is where a font's glyphs begin on its pages.
    bool setBitmapFont(const std::string& path, Point imageOffset = {});
    bool setTrueTypeFont(const std::string& name, float size);
    // 0 for a bitmap font.
    float getFontSize() const { return fontSize; }

    const std::string& getString() const { return text; }
    virtual void setString(const std::string& newText);
    std::string_view getReadableText() const override { return text; }

    // TextStyle tells what these mean.
    const TextStyle& getStyle() const { return style; }
    void setStyle(const TextStyle& newStyle);
    void setDimensions(Size size);
    void setMaxLineWidth(float width);
    void setHorizontalAlignment(HorizontalAlignment alignment);

    // For TrueType fonts. It keeps its colour whatever the label's is, and doesn't count to the content size.
    void setOutline(Rgba color, float width);

    float getLineHeight() const { return font ? font->getLineHeight() : 0; }
    int getLineCount() const { return layout.lineCount; }

    // Characters, spaces and line breaks included.
    int getLetterCount() const { return static_cast<int>(layout.letters.size()); }

    // A child that stands for one character from now until the text changes, with a place, colour, opacity and actions
    // of its own. Setting the label's colour or opacity overwrites every letter's. Null where nothing is to be seen.
    Node* getLetter(int index);

    void setColor(Color newColor) override;
    void setOpacity(int newOpacity) override;
    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    const std::type_info& getRestingType() const override { return typeid(Label); }

private:
    bool setFont(Ref<Font> newFont, float size, Point imageOffset);
    void layOut();
    void placeLetter(size_t index);
    Node* findLetter(size_t index) const;
    void drawGlyphs(Renderer& renderer, const Transform& nodeToWorld, bool asOutlines);

    Ref<Font> font;
    float fontSize = 0;
    Point pageOffset;
    std::string text;
    TextStyle style;
    Rgba outlineColor;
    float outlineWidth = 0;
    TextLayout layout;
    std::vector<Ref<Node>> letterNodes; // empty until one is asked for
};

}
