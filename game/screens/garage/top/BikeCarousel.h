#pragma once

#include "engine/scene/Node.h"
#include "game/assets/AssetToken.h"

#include <map>

namespace engine {
class Label;
}

namespace korvan {

class BikeBox;
class BikeDisplayNode;
class LayoutLoaderNode;

// The player's bikes in a row, with the one in the middle drawn large. A swipe or an arrow turns it by one bike; the
// bar below it leads to any. It moves the nodes that the garage's layout has for it.
class BikeCarousel : public engine::Node {
public:
    using Bike = std::shared_ptr<BikeBox>;
    using Bikes = std::vector<Bike>;

    static engine::Ref<BikeCarousel> create(const AssetToken& token, LayoutLoaderNode& layout)
    {
        return engine::create<BikeCarousel>(token, layout);
    }
    bool init(const AssetToken& token, LayoutLoaderNode& layout);

    // Stands still at once on the bike of that index, or on the nearest.
    void show(const Bikes& bikes, int index);
    int getCenterIndex() const;
    bool isMoving() const { return grip != Grip::None || isGliding; }

    // Whether a finger may turn it now.
    std::function<bool()> isTurnable;
    // Another bike has come to rest in the middle, or passes it while the finger is on the bar.
    std::function<void()> onTurned;

    void update(float seconds) override;

private:
    enum class Grip { None, Row, Bar };

    void turn(int step);
    void glideTo(float index);
    void rest(float index);
    void place(float index);
    void addMissingBikes();
    void showPage(bool visible);
    float getSpacing() const;
    float getKnobX(float index) const;
    float getIndexAt(engine::Point location) const;
    void placeByBar(float index);

    bool beginTouch(const engine::Touch& touch);
    void moveTouch(const engine::Touch& touch);
    void endTouch(const engine::Touch& touch);
    float getSwipe(const engine::Touch& touch) const;

    AssetToken token;
    LayoutLoaderNode* layout = nullptr;
    engine::Label* pageLabel = nullptr;
    Bikes bikes;
    std::map<int, BikeDisplayNode*> shown; // by index
    float position = 0; // the index in the middle, a fraction while it turns
    float restingIndex = 0;
    float glideStart = 0;
    float glideSeconds = 0;
    bool isGliding = false;
    Grip grip = Grip::None;
    float grippedPosition = 0;
};

}
