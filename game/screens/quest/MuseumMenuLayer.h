#pragma once

#include "game/screens/quest/MuseumStories.h"
#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// What there is to read about the units: the stories that wait, and the profile book while its schedule is open.
// It looks anew whenever the player comes back to it.
class MuseumMenuLayer : public AbsMenuLayer {
public:
    enum MENU_ITEM { UNIT_NOVEL, UNIT_PROFILE };

    static engine::Ref<MuseumMenuLayer> create(const AssetToken& token)
    {
        return engine::create<MuseumMenuLayer>(token);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files);
    bool init(const AssetToken& token);

    int getItemCount() override { return hasProfiles ? 2 : 1; }
    int getUnitNovelBadgeCount() const { return stories.unread; }

    void onEnter() override;

private:
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
    float getStepAside() const override { return 32; }
    void recount();
    void openStories();

    MuseumStories stories;
    bool hasProfiles = false;
};

}
