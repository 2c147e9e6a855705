#pragma once

#include "game/assets/AssetToken.h"
#include "game/screens/story/stage/NovelSandbox.h"

namespace korvan {

class NovelScene;

// Shows one scene of a story: the sandbox's pictures as its camera sees them, between two strips of film.
class NovelSandboxView : public engine::Node {
public:
    // Whether a change of character belongs to the scene's first or last batch, which have motions of their own.
    struct Moment {
        bool isSceneStart = false;
        bool isSceneEnd = false;
    };

    static engine::Ref<NovelSandboxView> create(const AssetToken& token);
    static void getRequiredAssets(AssetNames& files);

    void beginScene(const NovelScene& scene);
    NovelSandbox* getSandbox() const { return sandbox; }
    bool getSepiaEnabled() const { return isSepia; }

    void showFrame();
    void hideFrame();

    // Brings a character in or replaces its picture; an empty name sends it away.
    void updateSprite(NovelSide side, const std::string& name, Moment moment);
    // The same with a unit's picture, which fades out towards the middle of the stage.
    void updateUnitSprite(NovelSide side, const std::string& name, Moment moment, engine::Point offset, float scale);

    // While off, the pictures stay as they are, and one that somebody has taken away stays away.
    void setUpdateEnabled(bool enable) { isUpdateEnabled = enable; }

    void visit(engine::Renderer& renderer, const engine::Transform& parentToWorld, bool parentMoved) override;

private:
    void setupShadow(const engine::Sprite& background);
    engine::Ref<engine::Sprite> createUnitMaskSprite(const std::string& name, engine::Point offset, float scale) const;
    void showCharacter(NovelSide side, engine::Ref<engine::Sprite> picture, bool isUnit, Moment moment);
    void removeCharacter(NovelSide side, Moment moment);
    bool alwaysUsesSceneMotions(NovelSide side) const;
    void showPictures();

    AssetToken token;
    engine::Ref<NovelSandbox> sandbox;
    novel::Camera camera = novel::Camera::FIXED;
    bool isSepia = false;
    bool hasFilm = false;
    bool isUpdateEnabled = true;
};

}
