#pragma once

#include "engine/scene/Node.h"
#include "engine/timeline/Animation.h"

#include <optional>

namespace engine {

class Texture;

// Shows a timeline animation. The file's origin (the stage's top left unless it says otherwise) lands on the node's
// position, whatever the anchor and content size are. Removing the node ends the step that is under way.
class QAVNode : public Node {
public:
    // Null when the file is missing or damaged. Unless its owner steps it with `update`, the animation plays by
    // itself while the node is on the stage, before the frame's updates.
    static Ref<QAVNode> create(const std::string& path, bool isSteppedByOwner = false);

    // See TimelineCache, which also unloads.
    static void preload(const std::string& path, std::function<void()> onDone);

    QAVNode();
    bool init(const std::string& path, bool isSteppedByOwner) { return initWithQAVFile(path, isSteppedByOwner); }
    bool initWithQAVFile(const std::string& path, bool isSteppedByOwner = false);

    QAV::Animation& getAnimation() { return *animation; }

    // Anywhere in the animation; null while no movie of that name is on its stage.
    QAV::Movie* findMovie(std::string_view name) { return animation->SearchMovieInstance(name); }

    // Draws the stage that high, about its origin. The movies still report the stage's own points.
    void scaleForHeight(float height) { stageScale = height / animation->GetStageSize().height; }

    // Shows another file in place of the picture of that file name, or of all pictures when the name is "".
    // The path "", or a missing file, brings the animation's own back. Other nodes of the same file keep theirs.
    void replaceTexture(std::string_view pictureName, const std::string& path);

    // Whether taps on the animation's own buttons fire their events. On unless switched off.
    void setButtonsEnabled(bool enable);

    // Where the stage is drawn.
    Rect getContentBox() const override;

    void update(float seconds) override { animation->Exec(seconds); }
    void onEnter() override;
    void cleanUp() override;
    void draw(Renderer& renderer, const Transform& nodeToWorld, bool moved) override;

protected:
    ~QAVNode() override;

private:
    void listenForTaps();
    Transform getStageToNodeTransform() const;
    Rect getBox(const QAV::Part& part) const;

    std::optional<QAV::Animation> animation;
    std::vector<Ref<Texture>> textures; // one for each picture; null where it can't be loaded
    Ref<Listener> tapListener;
    float stageScale = 1;
    bool playsByItself = true;
};

}
