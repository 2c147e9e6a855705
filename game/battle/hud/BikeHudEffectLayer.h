#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"
#include "game/master/elements/Element.h"

namespace engine {
class QAVNode;
}

namespace korvan {

class BikeAssetFeature;
class BikeHudEffectDamageLabel;
class BikeHudLayer;

// What flies and flashes over the HUD for a moment: damage and heal numbers, sphere energy, the chain's cheer,
// pick-ups, the renderers' overlays and the last seconds of a time limit. Positions are in the 1136-wide design space.
class BikeHudEffectLayer : public engine::Layer {
public:
    using Point = engine::Point;
    using EventNames = std::vector<std::string>;
    using EventCallback = std::function<void(std::string event)>;

    static void getRequiredAssets(AssetNames& names);
    static void getRequiredContentAssets(AssetNames& names, const BikeAssetFeature& features);

    static engine::Ref<BikeHudEffectLayer> create(const AssetToken& token);
    BikeHudEffectLayer();
    bool init(const AssetToken& token);

    void updateHudEffectLayer(const BikeHudLayer* hud, float seconds);

    // From now on this layer steps the label, and removes it when it has faded.
    void addDamageLabel(BikeHudEffectDamageLabel* label);
    // Fades the labels that wait for it.
    void hideDamageLabel();
    void zoomOutDamageLabel(float seconds, Point offset);

    // Name, number and index are those of another player who heals.
    void playRecoverLabel(
        Point position, int amount, const std::string& userName = "", int playerNr = -1, int unitIndex = -1);

    // Plays an animation once and reports the listed events. When the file is missing, or the node null, they are all
    // reported in the next update, in the order of the list. The node must be made for stepping by its owner.
    void playOverlayEffect(Point position, const std::string& file, bool isMirrored = false,
        const EventNames& events = {}, EventCallback onEvent = {}, float scale = 1);
    void playQavAndAddEvent(Point position, engine::QAVNode* node, bool isMirrored, const EventNames& events,
        EventCallback onEvent, float scale, bool showsInLightweightMode);

    // Where the bike has fallen, over all other effects.
    void playSplash(Point position);
    void playGotEnergy(const BikeHudLayer* hud, Point from, Element element);
    void playEnemyDeadEffect(Point position, int soulRarity, bool isSoulDropped, int dropCount);
    void playGotTreasureBox(Point position);
    bool isPlayingGetQav() const;

    // The time limit. Only the first `playCountDown` counts.
    void playCountDown();
    void updateCountDown(float seconds);
    void playTurnOffMonitorEffect();
    void blackOutBgLayer();

protected:
    ~BikeHudEffectLayer() override;

private:
    struct Effects;
    std::unique_ptr<Effects> effects;
};

}
