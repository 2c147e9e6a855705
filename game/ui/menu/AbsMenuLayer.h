#pragma once

#include "game/ui/Backable.h"
#include "game/ui/menu/MenuListLayer.h"
#include "game/ui/menu/rows/MenuItemImageNode.h"
#include "game/ui/menu/rows/MenuItemSimpleNode.h"

namespace korvan {

// The base of every menu that slides in from the right: a title over a list of rows. It takes every touch, and one
// beside the list closes it. A subclass says how many rows there are, fills them and answers their taps; its `init`
// calls this one's. The rows are built anew whenever the menu enters the stage.
class AbsMenuLayer : public engine::ColorLayer, public Backable {
public:
    using Callback = std::function<void()>;
    using Nodes = MenuListLayer::Nodes;
    // Gets the new rows, and passes them, or what is to be listed in their place, to `list`: at once or later.
    using SetupItemsCallback = std::function<void(Nodes items, std::function<void(Nodes)> list)>;

    static constexpr float FADE_IN_DURATION = 0.15f;
    static constexpr float FADE_OUT_DURATION = 0.3f;

    static void getRequiredAssets(AssetNames& files);
    bool init(const AssetToken& token);

    // Coming and going, over the running scene. The black is a backdrop that dims it.
    virtual void show();
    void showWithBlack();
    virtual void showWithoutAnimation(bool withBlack);
    void fadeInBlack();
    // Shows a menu over this one, which makes a little room on its left for as long as the other stays.
    void openOver(AbsMenuLayer& next, bool isAnimated = true, Callback onWillDismiss = {});
    virtual void dismiss();
    // Along with something else that the player has done, which has a sound of its own.
    void dismissSilently();
    void handleBackKey() override { dismiss(); }
    // The application is in the foreground again.
    virtual void onResumed() {}

    const Callback& getOnDidFinishedShowCallback() const { return onDidFinishedShowCallback; }
    const Callback& getOnWillDismissCallback() const { return onWillDismissCallback; }
    const Callback& getOnDismissedCallback() const { return onDismissedCallback; }
    void setOnDidFinishedShowCallback(Callback callback) { onDidFinishedShowCallback = std::move(callback); }
    void setOnWillDismissCallback(Callback callback) { onWillDismissCallback = std::move(callback); }
    void setOnDismissedCallback(Callback callback) { onDismissedCallback = std::move(callback); }

    // Whether a touch beside the list closes the menu. One inside the touchable rectangle never does.
    bool getDissmissEnabled() const { return dissmissEnabled; }
    void setDissmissEnabled(bool enable) { dissmissEnabled = enable; }
    virtual engine::Rect getTouchableRect() { return {}; }

    // Whether rows answer taps and long presses. Every refresh switches it on.
    bool getSelectable() const { return selectable; }
    void setSelectable(bool enable) { selectable = enable; }

    // A child that slides in from the left edge along with the menu.
    engine::Node* getLeftMenuNode() const { return leftMenuNode; }
    void setLeftMenuNode(engine::Ref<engine::Node> node) { leftMenuNode = std::move(node); }

    // The rows
    virtual int getItemCount() = 0;
    void refreshItemNode();
    const Nodes& getItems() const { return items; }
    void setItems(Nodes nodes) { items = std::move(nodes); }
    // Null when there is no menu row at the index.
    MenuItemNode* getItemByIndex(int index) const;
    // In the scene.
    engine::Rect getBoundingBoxByIndex(int index) const;
    static engine::Rect getGlobalBoundingRect(const engine::Node* node);
    const SetupItemsCallback& getSetupItemsCompletionCallback() const { return setupItemsCompletionCallback; }
    void setSetupItemsCompletionCallback(SetupItemsCallback call) { setupItemsCompletionCallback = std::move(call); }
    FastScrollView* getScroll() const { return scroll; }
    engine::Size getScrollContentSize() const { return menuList->getContentSize(); }

    // The frame around them
    void setTitleSprite(engine::Ref<engine::Node> sprite);
    void setTitleImage(Resources::Image image);
    void setSubTitle(const std::string& text);
    void setSubTitleVisible(bool visible);
    void setHelpMessage(const std::string& text);
    void setNoItemLabel(const std::string& text);
    void setHeaderBgDeathParty();
    // The heading of the raids' stories: of a chapter's menus, or of one list of stories.
    void visibleRaidStory(bool isOfChapter, const std::string& title);

    // The bonus of a monthly ticket: two texts that take turns.
    void setMonthlyTicketSprite(bool visible);
    void setMonthlyTicketUserExpLabel(const std::string& text);
    void setMonthlyTicketUnitExpLabel(const std::string& text);
    void setMonthlyTicketAnimation();

    void onEnter() override;

protected:
    // Appends the rows to `items`: text rows, unless a subclass builds others.
    virtual void initItems();

    // These three pass text rows and picture rows on to the six below. For any other listed node, `item` is null.
    // Where a long press has nothing to show, it gives false: whoever presses slowly has tapped.
    virtual void updateItemNode(int index, MenuItemNode* item);
    virtual void onSelectedItem(int index, MenuItemNode* item);
    virtual bool onLongPressedItem(int index, MenuItemNode* item);

    virtual void updateSimpleItemNode(int, MenuItemSimpleNode*) {}
    virtual void onSelectedSimpleItem(int, MenuItemSimpleNode*) { playSelectSound(); }
    virtual bool onLongPressedSimpleItem(int, MenuItemSimpleNode*) { return false; }
    virtual void updateImageItemNode(int, MenuItemImageNode*) {}
    virtual void onSelectedImageItem(int, MenuItemImageNode*) { playSelectSound(); }
    virtual bool onLongPressedImageItem(int, MenuItemImageNode*) { return false; }
    static void playSelectSound();

    // The time of a row is over, or the player's data has been fetched anew. The rows are built anew, and so tell what
    // holds now.
    virtual void onTimeOver() { refreshItemNode(); }
    // Asked once a second. True has the rows built anew in the same way.
    virtual bool noticeChange() { return false; }
    // For a refresh that no touch has asked for: what shows stays under the finger, also when rows above it come or go.
    // Those are told apart by their subjects.
    void stayInPlace(const Callback& refresh);

    // One step aside for a menu over this one, and back.
    void moveLeft();
    void moveRight();
    virtual float getStepAside() const { return 30; }

    void setParent(engine::Node* newParent) override;

    AssetToken token;
    Nodes items;
    engine::Ref<LayoutLoaderNode> menuFrame;
    engine::Ref<MenuListLayer> menuList;

private:
    void setUpFrame();
    void setUpList();
    void listenBesideList();
    void setupItems();
    void listItems(Nodes nodes);
    void followTime();
    Nodes getRowsInScrolledWindow() const;
    std::optional<float> findWayOf(const Nodes& earlier) const;
    bool joinRunningScene();
    void setListEnabled(bool enable);
    float getSlideDistance() const;
    void slideLeftMenuIn();
    void pauseScene();

    engine::Ref<engine::ColorLayer> blackLayer;
    engine::Ref<engine::Node> leftMenuNode;
    FastScrollView* scroll = nullptr;
    engine::WeakRef<engine::Node> pausedScene;
    Callback onDidFinishedShowCallback;
    Callback onWillDismissCallback;
    Callback onDismissedCallback;
    SetupItemsCallback setupItemsCompletionCallback;
    int refreshCount = 0;
    bool dissmissEnabled = true;
    bool selectable = false;
    bool isSilent = false;
};

}
