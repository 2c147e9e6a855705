#pragma once

#include "engine/timeline/QAVNode.h"
#include "game/assets/AssetToken.h"
#include "game/base/Resources.h"

#include <functional>

namespace korvan {

class LayoutLoaderNode;
class QAVBindSprite;
class Unit2;

// The show of a unit that has evolved or learned something: its materials rise as souls over a magic circle and go into
// it, and what it has become steps out of the light. It darkens the scene, keeps all touches from it, and can be
// skipped.
class EvolveShow : public engine::Node {
public:
    using Unit = std::shared_ptr<Unit2>;

    struct Cast {
        Unit before;
        Unit after; // null when it stays what it is, and only learns something
        std::vector<Unit> materials;
    };

    // Over the screen's own content and header.
    static constexpr int Z = 9;

    static void getRequiredAssets(AssetNames& files);
    // `onEnded` comes once, when the show is over or skipped. What it leaves stays until the scene changes.
    EvolveShow(AssetToken token, Cast cast, std::function<void()> onEnded);

    void onEnter() override;

private:
    void startFadeOut();
    void playEvolveMovie();
    void playGetMovie();
    void showMaterial(int number);
    void revealNewForm(engine::QAVNode& getting);
    void revealAbility(engine::QAVNode& getting);
    void showNewUnit(const Unit2& unit);
    void addSkipButton();
    void onSkipPressed();
    void end();

    engine::QAVNode* play(Resources::QAV file, int z);
    void placeOnStage(const engine::Ref<engine::QAVNode>& animation, int z);
    engine::Ref<QAVBindSprite> addPicture(const Unit2& unit, const std::string& followed, int z);

    AssetToken token;
    Cast cast;
    std::function<void()> onEnded;
    engine::Ref<engine::Node> movie;
    engine::Ref<engine::Node> unitPicture;
    engine::Ref<engine::Node> abilityTitle;
    std::vector<engine::Ref<engine::QAVNode>> circles;
};

}
