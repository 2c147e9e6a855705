#pragma once

#include "game/app/SceneBase.h"
#include "game/master/story/QuestPlace.h"
#include "game/ui/header/HeaderNode.h"

namespace korvan {

class KiokuSectionGestureLayer;
class ModalLayer;
class QuestMenuLayer;

// The world of memories: the sections that they open, six to a page. It lies pushed over the scene that it was entered
// from, and the player falls into it out of white light.
class KiokuSectionListScene : public SceneBase {
public:
    // Fetches its files and pushes it, unless the tables have no such world.
    static void open();

    static engine::Ref<KiokuSectionListScene> create(const AssetToken& token, const QuestPlace& place, bool warpOut)
    {
        return engine::create<KiokuSectionListScene>(token, place, warpOut);
    }
    static void getRequiredAssets(AssetNames& files);
    // Of the place, the section is left out.
    bool init(const AssetToken& token, const QuestPlace& place, bool warpOut);

    void onEnter() override;
    void onAndroidBackKeyPressed() override;
    void showLatestHeader() override { header->showLatestInfo(); }

    // For a screen over one of its quest lists whose player wants home. False when no list was opened.
    bool goBackToHomeSceneFromModalLayer(ModalLayer* layer);

private:
    int getFirstPage() const;
    void warpIn();
    void openSection(const std::shared_ptr<SectionMaster>& section);
    void goBackToHomeScene();

    QuestPlace place;
    HeaderNode* header = nullptr;
    KiokuSectionGestureLayer* pages = nullptr;
    engine::WeakRef<QuestMenuLayer> questMenu;
    bool isLeaving = false;
};

}
