#pragma once

#include "game/app/SceneBase.h"
#include "game/ui/header/HeaderNode.h"

namespace korvan {

// What the choice of worlds, the chapters and the map have in common: a header whose back button and the back key lead
// the same way, except that the key first closes what lies over the scene; and the side stories that a battle leads
// back to.
class StoryScene : public SceneBase {
public:
    void onEnterTransitionDidFinish() override;
    void showLatestHeader() override { header->showLatestInfo(); }
    void onAndroidBackKeyPressed() override;

protected:
    void addHeader(HeaderNode::CurrencyMode mode, int zOrder);
    virtual void goBack() = 0;
    // The scene has come on the stage; not when one that was pushed over it has gone.
    virtual void onFirstEntered();
    // That of the selected world.
    virtual void playMusic() const;

    HeaderNode* header = nullptr;

private:
    bool hasEntered = false;
};

}
