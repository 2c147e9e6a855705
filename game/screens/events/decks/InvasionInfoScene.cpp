#include "game/screens/events/decks/InvasionInfoScene.h"

#include "engine/text/Label.h"
#include "game/app/pushScreen.h"
#include "game/assets/assetPath.h"
#include "game/master/quests/QuestMaster.h"
#include "game/platform/sound/MenuSound.h"
#include "game/screens/events/decks/clearDeckList.h"
#include "game/ui/header/HeaderNode.h"
#include "game/ui/layout/LayoutLoader.h"
#include "game/ui/scroll/FastScrollView.h"
#include "game/ui/scroll/VerticalScrollBar.h"
#include "game/ui/widgets/Button.h"
#include "game/ui/widgets/UIBackgroundNode.h"

namespace korvan {

using namespace engine;

namespace {

constexpr auto BACKGROUND = Resources::Background::Bg0010_2;
enum Z { BACKGROUND_Z = 1, HEADER_Z, CONTENT_Z };
enum Tag { TITLE = 1, LIST = 19 };
enum ListTag { SCROLL_VIEW = 1, SCROLL_BAR = 2 };
constexpr int EMPTY_OPACITY = 128;

// A tab's base, its look while it is open, and the button that opens it.
struct Tab {
    InvasionInfoType type;
    int base;
    std::initializer_list<int> open;
    std::initializer_list<int> closed;
    int button;
};

const Tab TABS[] = {
    { InvasionInfoType::SOLO, 6, { 8 }, { 10 }, 10 },
    { InvasionInfoType::MULTI, 7, { 9 }, { 11 }, 11 },
    { InvasionInfoType::FAST_CLEAR, 13, { 16, 14 }, { 17, 15 }, 17 },
};

}

void InvasionInfoScene::open(const InvasionInfoSceneParams& quest)
{
    AssetNames files;
    getRequiredAssets(files);
    getRequiredContentAssets(files, quest);
    fetchFiles(files, [=](const AssetToken& token) { Director::getInstance().pushScene(create(token, quest)); });
}

void InvasionInfoScene::getRequiredAssets(AssetNames& files)
{
    UIBackgroundNode::getRequiredAssets(files);
    HeaderNode::getRequiredAssets(files);
    MenuListLayer::getRequiredAssets(files);
    VerticalScrollBar::getRequiredAssets(files);
    addAssets(files, BACKGROUND, Resources::Layout::QuestClearDetail);
}

void InvasionInfoScene::getRequiredContentAssets(AssetNames& files, const InvasionInfoSceneParams& quest)
{
    addClearDeckListAssets(files, quest);
}

bool InvasionInfoScene::init(const AssetToken& granted, const InvasionInfoSceneParams& shown)
{
    if (!SceneBase::init())
        return false;
    token = granted;
    quest = shown;
    buildFrame();
    setUpTabs();
    setUpAnimation();
    return true;
}

void InvasionInfoScene::buildFrame()
{
    const auto background = UIBackgroundNode::create(token, HeaderType::Normal);
    background->setType(BACKGROUND);
    addChild(background, BACKGROUND_Z);
    addChild(HeaderNode::create(token), HEADER_Z);

    const auto loaded = loadLayout(token, Resources::Layout::QuestClearDetail);
    root = loaded;
    root->updateOffset();
    root->child<Label>(TITLE)->setString(quest.questMaster->getName());
    addChild(loaded, CONTENT_Z);
    contents = { loaded };

    list = MenuListLayer::create(token);
    list->setupScroll(childOf<FastScrollView>(root->child(LIST), SCROLL_VIEW));
}

// The player's choice is opened even when it is empty; else the first that isn't.
void InvasionInfoScene::setUpTabs()
{
    InvasionInfoType first = quest.selected;
    for (const Tab& tab : TABS) {
        const bool isEmpty = quest.getDecks(tab.type).empty();
        if (first == InvasionInfoType::SOLO && quest.getDecks(first).empty() && !isEmpty)
            first = tab.type;
        root->child<Button>(tab.button)->addTapHandler([this, type = tab.type] {
            MenuSound::play(MenuSound::DECIDE01);
            switchTab(type);
        });
        if (!isEmpty)
            continue;
        root->child(tab.base)->setOpacity(EMPTY_OPACITY);
        for (const auto& look : { tab.open, tab.closed }) {
            for (const int tag : look)
                root->child(tag)->setOpacity(EMPTY_OPACITY);
        }
    }
    switchTab(first);
}

// An empty list can't be opened, but one is at the beginning when there is nothing else.
void InvasionInfoScene::switchTab(InvasionInfoType type)
{
    if (quest.getDecks(type).empty() && !list->getItems().empty())
        return;
    for (const Tab& tab : TABS) {
        root->setChildrenVisible(tab.open, tab.type == type);
        root->setChildrenVisible(tab.closed, tab.type != type);
    }
    for (const auto& earlier : MenuListLayer::Nodes(list->getItems()))
        earlier->removeFromParent();
    list->setupList(createClearDeckList(token, quest, type), true);
    childOf<VerticalScrollBar>(root->child(LIST), SCROLL_BAR)->setScrollHeight(list->getScrollContentSize().height);
}

}
