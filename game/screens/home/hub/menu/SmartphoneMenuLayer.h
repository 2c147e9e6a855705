/*
 * Declares a side menu that works on its own copy of the waiting counts, taken when it is created.
 * The owner hands in the counts, may set the two callbacks and then shows the menu; later changes
 * reach the owner only through those callbacks. The rows live in a private table whose type is
 * defined beside the code that uses it.
 */
#pragma once

#include "game/screens/home/hub/contents/WaitingNews.h"
#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

// The home's side menu: mail, friends, music, memories and the rest. It steps aside for a menu that opens over it.
class SmartphoneMenuLayer : public AbsMenuLayer {
public:
    // These values index both the table of rows and the badge counts, so a new row needs its place
    // in all three. GARAGE must stay last, since getItemCount hides it by counting one less.
    enum RowIndex { MAIL, FRIENDS, MUSIC, UNIT_MEMORIES, QUEST_MEMORIES, OPTIONS, GARAGE };
    using UnitNovelCallback = std::function<void(const MuseumStories&)>;

    static engine::Ref<SmartphoneMenuLayer> create(const AssetToken& token, const WaitingNews& news)
    {
        return engine::create<SmartphoneMenuLayer>(token, news);
    }
    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token, const WaitingNews& news);

    // Either callback may be left unset; the calls are then skipped.
    void setUnitNovelCallback(UnitNovelCallback callback) { unitNovelCallback = std::move(callback); }
    void setMusicChosenCallback(std::function<void()> callback) { musicChosenCallback = std::move(callback); }

    void show() override;
    int getItemCount() override;
    void updateSimpleItemNode(int index, MenuItemSimpleNode* item) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* item) override;

    engine::Rect getOptionBoundingBox() { return getBoundingBoxByIndex(OPTIONS); }
    void selectOptionNode();
    // While it is open, else null.
    engine::Ref<AbsMenuLayer> getOtherMenuLayer() const;

private:
    struct Row;
    static const Row ROWS[];

    // Defined in the source file, so it can only be used there.
    template <class Menu>
    void openMenu(std::function<void(Menu&)> setUp = {}, Callback onWillDismiss = {});
    void selectMailNode();
    void selectFriendNode();
    void selectBgmNode();
    void selectMemoryNode();
    void selectQuestMemoryNode();
    void selectGarageNode();

    void announceReleasedStories();
    void recountNews();
    void recountStories();
    void tellStories() const;
    int getBadgeCount(int index) const;
    void showBadges();

    WaitingNews news;
    UnitNovelCallback unitNovelCallback;
    std::function<void()> musicChosenCallback;
    // Weak, so that a closed menu isn't kept alive from here.
    engine::WeakRef<AbsMenuLayer> otherMenu;
};

}
