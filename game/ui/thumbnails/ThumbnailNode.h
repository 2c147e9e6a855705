#pragma once

#include "engine/graphics/nodes/Sprite.h"
#include "engine/text/Label.h"
#include "game/assets/AssetToken.h"
#include "game/ui/layout/LayoutLoaderNode.h"

#include <span>

namespace korvan {

// What the thumbnails of units and of artifacts share: one layout, all of whose marks start hidden, and the marks
// that both have. A screen decides when a mark shows; the thumbnail, how it looks.
class ThumbnailNode : public engine::Node {
public:
    using Label = engine::Label;
    using Sprite = engine::Sprite;

    // Nothing is drawn anew.
    void updateToken(const AssetToken& newToken) { token = newToken; }

    // By a local file.
    void setThumbnail(const std::string& file);

    void setNewSpriteVisibility(bool visible) { getNewSprite()->setVisible(visible); }
    bool newSpriteIsVisible() const { return getNewSprite()->isVisible(); }

    Node* getNode() const { return layout; }
    Sprite* getFrameFaceSprite() const { return face; }
    Label* getStatusLabel() const { return label(STATUS); }
    Label* getCenterWhiteLabel() const { return label(CENTER_WHITE); }
    Label* getCenterYellowLabel() const { return label(CENTER_YELLOW); }
    Sprite* getNewSprite() const { return sprite(NEW); }
    Sprite* getFavoriteSprite() const { return sprite(FAVORITE); }

protected:
    using Tags = std::span<const int>;

    // By rarity, from 1. Artifacts end at 6.
    static constexpr int RARITY_FRAMES[] = { 31, 32, 33, 34, 35, 36, 90 };

    void build(const AssetToken& granted, int faceTag);
    void showPicture(const std::string& name);
    // Shows the mark at that index and hides the others; an index outside hides all.
    void showOneOf(Tags marks, int index);
    std::vector<engine::Ref<Sprite>> getSprites(Tags tags) const;
    Label* label(int tag) const { return layout->child<Label>(tag); }
    Sprite* sprite(int tag) const { return layout->child<Sprite>(tag); }

    // Both take the place of the mark's earlier blink, as UIUtil::runTakingTurns does.
    static void blinkQuickly(Node* mark);
    static void blinkSlowly(Node* mark);

    AssetToken token;
    engine::Ref<LayoutLoaderNode> layout;

private:
    enum Tag { STATUS = 11, CENTER_WHITE = 15, CENTER_YELLOW = 18, NEW = 23, FAVORITE = 24 };

    Sprite* face = nullptr;
};

}
