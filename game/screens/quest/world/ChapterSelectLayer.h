#pragma once

#include "engine/scene/Layer.h"
#include "game/assets/AssetToken.h"

namespace korvan {

class Button;
class ChapterMaster;
class LayoutLoaderNode;

// One page of a world's chapters: up to three plates over the world's map. A chapter that can't be played yet is pale,
// and one whose time hasn't come keeps its place empty.
class ChapterSelectLayer : public engine::Layer {
public:
    using Callback = std::function<void()>;
    using Chapter = std::shared_ptr<ChapterMaster>;
    using Chapters = std::vector<Chapter>;
    using ChapterCallback = std::function<void(const Chapter&)>;

    static constexpr float SWIPE_DISTANCE = 50;

    static engine::Ref<ChapterSelectLayer> create(
        const AssetToken& token, const Chapters& chapters, const std::string& background)
    {
        return engine::create<ChapterSelectLayer>(token, chapters, background);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const Chapters& chapters, const std::string& background);

    void setChapterSelectCallback(ChapterCallback callback) { onSelected = std::move(callback); }
    // Without them the page has no arrows. A swipe does the same.
    void setPrevButton(Callback callback);
    void setNextButton(Callback callback);

    // The first plate that shows, or null.
    engine::Node* getFrontChapterNode() const { return frontChapterNode; }

    void onEnterTransitionDidFinish() override;

private:
    void listenForSwipes();
    void addPlate(const AssetToken& token, int slot, const Chapter& chapter);
    void offerTurn(int arrow, Callback& kept, Callback callback);
    void turnPage(const Callback& turn) const;

    LayoutLoaderNode* root = nullptr;
    engine::Node* frontChapterNode = nullptr;
    ChapterCallback onSelected;
    Callback onPrevious;
    Callback onNext;
    bool takesSwipes = false;
    bool isSwiping = false; // the finger is too far from its start for a tap
};

}
