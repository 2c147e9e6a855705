#pragma once

#include "game/ui/menu/AbsMenuLayer.h"

namespace korvan {

class UnitNovelMaster;
class UnitNovelPlayer;

// A row of the museum's stories. It is new until its list has been opened once.
struct MuseumUnitNovelListItem {
    std::shared_ptr<UnitNovelMaster> story;
    bool isNew;
};

// The units' stories that wait to be read. A tap plays one, which then leaves the list; a long press shows what it
// pays. A story counts as seen once it has been listed here.
class MuseumUnitNovelListLayer : public AbsMenuLayer {
public:
    using Story = std::shared_ptr<UnitNovelMaster>;
    using Stories = std::vector<Story>;

    static engine::Ref<MuseumUnitNovelListLayer> create(const AssetToken& token, const Stories& stories)
    {
        return engine::create<MuseumUnitNovelListLayer>(token, stories);
    }
    static void getRequiredAssets(AssetNames& files);
    static void getRequiredContentAssets(AssetNames& files, const Stories& stories);
    bool init(const AssetToken& token, const Stories& stories);

    int getItemCount() override { return static_cast<int>(rows.size()); }

    void onEnter() override;
    // A story that is being fetched would otherwise begin over the list's way out, and never end.
    bool takesBackKey() const override { return getDissmissEnabled(); }

private:
    void setupMenuItems(Stories stories);
    void updateSimpleItemNode(int index, MenuItemSimpleNode* row) override;
    void onSelectedSimpleItem(int index, MenuItemSimpleNode* row) override;
    bool onLongPressedSimpleItem(int index, MenuItemSimpleNode* row) override;
    bool beginReading();
    void goOn();
    void listAgain(const AssetToken& granted, const Stories& stories);

    std::vector<MuseumUnitNovelListItem> rows;
    UnitNovelPlayer* unitNovelPlayer = nullptr;
};

}
