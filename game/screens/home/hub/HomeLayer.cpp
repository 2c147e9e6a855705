/*
 * Runs the home screen's main board: it builds the board, refreshes what it shows and passes
 * presses on. The work is done by the helpers gathered in Parts, which share one board, one touch
 * guard and one set of contents, while the layer decides when each is updated. Updates come from
 * timers, from entering the layer, and from callbacks of the navigation. New contents take effect
 * at once, but their pictures follow when the files are ready, so showContents has to sort out
 * answers that arrive late.
 */
#include "game/screens/home/hub/HomeLayer.h"

#include "engine/timeline/QAVNode.h"
#include "game/app/openScreen.h"
#include "game/app/web/WebViewLayer.h"
#include "game/assets/AssetFileUtils.h"
#include "game/assets/AssetPreloader.h"
#include "game/assets/assetPath.h"
#include "game/base/callIfSet.h"
#include "game/master/story/ScenarioMaster.h"
#include "game/platform/sound/playEffect.h"
#include "game/screens/home/hub/HomeEventPointBannerNode.h"
#include "game/screens/home/hub/board/BannerStrip.h"
#include "game/screens/home/hub/board/ButtonFaces.h"
#include "game/screens/home/hub/board/CampaignArt.h"
#include "game/screens/home/hub/board/DuelBalloon.h"
#include "game/screens/home/hub/board/HomeBadges.h"
#include "game/screens/home/hub/board/HomeUnitImage.h"
#include "game/screens/home/hub/board/RaidMarks.h"
#include "game/screens/home/hub/contents/HomeContents.h"
#include "game/screens/home/hub/menu/SmartphoneMenuLayer.h"
#include "game/screens/home/hub/navigation/HomeNavigation.h"
#include "game/screens/home/signin/DailySignBonusMgr.h"
#include "game/screens/home/signin/DailySignScene.h"
#include "game/screens/quest/SpecialSectionMenuLayer.h"
#include "game/ui/UIUtil.h"
#include "game/ui/ZOrder.h"
#include "game/ui/followRefetches.h"
#include "game/ui/header/HomeStatusNode.h"
#include "game/ui/menu/BadgeNode.h"
#include "game/ui/unitbox/MaterialBoxLayerBase.h"
#include "game/ui/unitbox/UnitBoxLayerBase.h"
#include "game/ui/widgets/Button.h"
#include "game/userdata/UserData.h"
#include "game/userdata/clock/Time.h"
#include "game/userdata/events/EventPointManager.h"

namespace korvan {

using namespace homeTags;
using engine::Ref;

namespace {
constexpr int STATUS_Z = 1000;
constexpr int WARP_TAG = 1000;
}

// In the order in which they are built.
struct HomeLayer::Parts {
    HomeLayer* layer;
    Board board;
    Args contents;

    long questCampaignEnd = Time::NEVER;
    bool isRefreshing = false;
    WaitingNews news{};
    TapGuard guard;

    // The helpers from here on refer to members above them, so those must stay declared first. For
    // the same reason the struct must not be copied or moved once it is built.
    ButtonFaces faces{ board };
    HomeUnitImage unitImage{ board };
    HomeBadges badges{ board };
    DuelBalloon duel{ board };
    RaidMarks raid{ board };
    CampaignArt campaigns{ board };
    // navigation is declared further down, which is fine because the function runs on a press,
    // when the whole struct exists.
    BannerStrip banners{ board, [this](const HomeBannerMaster& banner) { navigation.pressBanner(banner); } };
    HomeNavigation navigation{ board, guard,
        { .contents = contents,
            .news = news,
            .onContentsOutdated = [this] { layer->updateCurrentCampaign(); },
            .onUnitStoriesChanged = [this](const MuseumStories& stories) { layer->setUnitStories(stories); },
            .onDailySignChanged = [this] { badges.updateDailySign(); } } };
    HomeEventPointBannerNode* eventBanner = nullptr;
};

// Defined here because Parts is a complete type only in this file, and the pointer that owns it
// needs that to delete it.
HomeLayer::HomeLayer() = default;
HomeLayer::~HomeLayer() = default;

bool HomeLayer::init(const AssetToken& token, const Args& args)
{
    // Has to come first, as everything after it works through parts.
    parts.reset(new Parts{ this, Board(this, token), args });
    // The place itself is not shown, but it stays on the board because getMonthlyTicketPosition
    // reads its position.
    parts->board.show({ MONTHLY_TICKET_PLACE }, false);
    addStatusPanel();
    addEventBanner();
    showContents(args);
    updateHomeContent();
    updateDailySignBadge();
    if (!DailySignBonusMgr::getInstance()->isValid())
        fetchCalendar();
    startTimers();
    followRefetches(*this, [this] {
        fetchCalendar();
        readAgain();
    });
    return true;
}

void HomeLayer::fetchCalendar()
{
    // The answer may come after the player has left; whileAlive then drops it. The badge is
    // updated again here, since init drew it before the calendar was known.
    DailySignBonusMgr::fetchQuietly(whileAlive(this, [this] {
        updateDailySignBadge();
        AssetPreloader::preloadUpcoming(filesOf<DailySignScene>());
    }));
}

void HomeLayer::addStatusPanel()
{
    auto panel = HomeStatusNode::create(parts->board.token);
    panel->hide();
    parts->board.find(STATUS_HOLDER)->addChild(panel);
    // The order is set on the holder, since a z order counts among siblings: set on the panel, it
    // would not lift the panel over the rest of the board.
    parts->board.find(STATUS_HOLDER)->setLocalZOrder(STATUS_Z);
}

void HomeLayer::addEventBanner()
{
    EventPointManager::getInstance()->reset();
    parts->eventBanner = parts->board.find(EVENT_BANNER)->add(HomeEventPointBannerNode::create(parts->board.token));
    // The banner handles its own taps instead of going through the navigation, so it needs the
    // filter to obey the same guard as the other buttons.
    parts->eventBanner->setTapFilter([this] { return canTouchButton(); });
}

void HomeLayer::startTimers()
{
    // Anything that counts down is refreshed every second, while raid requests and banner pages
    // take 5. The 60-second refresh catches changes of contents that nothing else notices;
    // updateCampaignContent asks for one sooner when it sees that something has run out.
    const struct {
        const char* name;
        float interval;
        std::function<void()> call;
    } timers[] = {
        { "updateDeathPartyTime", 1, [this] { parts->duel.update(); } },
        { "updateGachaPopLabel", 1, [this] { parts->campaigns.updateGachaPop(); } },
        { "updateCampaignContent", 1, [this] { updateCampaignContent(); } },
        { "updateHomeContent", 2, [this] { updateHomeContent(); } },
        { "updateBanner", 5, [this] { parts->banners.turnPage(); } },
        { "updateRaidBadgeRequest", 5, [this] { parts->raid.poll(parts->guard); } },
        { "updateRaidContent", 5, [this] { parts->raid.update(); } },
        { "updateCurrentCampaign", 60, [this] { updateCurrentCampaign(); } },
    };
    for (const auto& timer : timers)
        schedule(timer.name, timer.interval, timer.call);
}

// Files

void HomeLayer::getRequiredAssets(AssetNames& files)
{
    using Layout = Resources::Layout;
    BadgeNode::getRequiredAssets(files);
    HomeStatusNode::getRequiredAssets(files);
    AbsMenuLayer::getRequiredAssets(files); // the look of all menus that slide over the board
    HomeUnitImage::getRequiredAssets(files);
    HomeEventPointBannerNode::getRequiredAssets(files);
    files.insert({ Resources::getPath(Layout::Home), Resources::getPath(Layout::HomeBalloonDeath),
        Resources::getPath(Layout::HomeRaidbadgeIcon), Resources::getPath(Resources::Image::HomeNew2),
        Resources::getPath(Resources::Image::HomeNewSmall), Resources::getPath(Resources::Music::WorldMemory),
        Resources::getPath(Resources::Sound::Warp), Resources::getPath(Resources::QAV::Warp) });
}

void HomeLayer::getRequiredContentsAssets(AssetNames& files)
{
    HomeUnitImage::getRequiredContentAssets(files);
    WebViewLayer::getRequiredContentAssets(files);
}

// Lists the files for one particular choice of contents, the same ones that showContents requests
// later. The overload without arguments covers what does not depend on that choice.
void HomeLayer::getRequiredContentsAssets(AssetNames& files, const Args& args)
{
    addHomeContentAssets(files, *args);
}

void HomeLayer::getNextScreensAssets(AssetNames& files)
{
    HomeNavigation::getNextScreensAssets(files);
}

// Static, so that the contents can be chosen and their files listed before a layer exists. Each
// call returns a new object, which showContents relies on to tell requests apart.
HomeLayer::Args HomeLayer::getArgumentsAtTime(long time)
{
    return std::make_shared<HomeLayerArgs>(chooseHomeContents(time));
}

std::shared_ptr<UnitMaster> HomeLayer::getHomeUnitMaster()
{
    return HomeUnitImage::choose();
}

// Keeping up with the time and the player

void HomeLayer::onEnter()
{
    Layer::onEnter();
    UnitBoxLayerBase::resetPrevScrollPos();
    MaterialBoxLayerBase::resetPrevScrollPos();
    ScenarioMaster::loadCache();
    // Leaving for another screen may have closed the guard, so it is opened again on every entry.
    // Otherwise the board could stay dead after the player comes back.
    parts->guard.canTransition = true;
    readAgain();
    parts->raid.poll(parts->guard);
}

// Renews what may have changed while the board was out of sight. setUnitStories also recounts the
// news and redraws the smartphone and mission badges, so they need no call of their own here.
void HomeLayer::readAgain()
{
    parts->unitImage.renew();
    parts->duel.update();
    setUnitStories(MuseumStories::collect());
    updateDailySignBadge();
    updateCurrentCampaign();
    parts->raid.update();
}

void HomeLayer::onResumed()
{
    for (HomeMenu kind : { HomeMenu::Shop, HomeMenu::SpecialSection })
        if (auto menu = getMenu(kind))
            menu->onResumed();
}

void HomeLayer::updateCampaignContent()
{
    parts->eventBanner->updateSec();
    const long now = Time::now();
    // Without a quest campaign the end is Time::NEVER, so this stays false.
    const bool hasQuestCampaignEnded = now >= parts->questCampaignEnd;
    // The header sells passes, too.
    const bool hasBoughtPass =
        parts->contents->ticketSaleIcon && !UserData::getInstance()->getAllMonthlyTicket(now).empty();
    // While files load, the reason for the refresh still holds, so this would fire every second
    // without the flag. Each new request would then outdate the one before, and a download slower
    // than a second might never be shown.
    if (!parts->isRefreshing && (hasQuestCampaignEnded || hasBoughtPass || parts->campaigns.hasGachaCampaignEnded()))
        updateCurrentCampaign();
}

void HomeLayer::updateCurrentCampaign()
{
    showContents(getArgumentsAtTime(Time::now()));
}

void HomeLayer::showContents(const Args& args)
{
    // The new contents and the campaign end apply at once, before any picture has arrived, so
    // presses and timers already work with them. The pictures on the board stay the old ones until
    // the files are ready.
    parts->contents = args;
    parts->questCampaignEnd = findQuestCampaignEnd(*args);
    parts->isRefreshing = true;

    AssetNames files;
    addHomeContentAssets(files, *args);
    AssetFileUtils::prepareAssets(files, whileAlive(this, [this, args](AssetToken token) {
        // Compares the objects, not what is in them, so only the latest request gets through. If A
        // is still loading when B is asked for, A's answer returns here and leaves isRefreshing
        // set, and B's answer clears it.
        if (args != parts->contents)
            return;
        parts->banners.show(args->banners, token);
        parts->campaigns.show(*args, token);
        parts->isRefreshing = false;
    }));
}

void HomeLayer::setUnitStories(const MuseumStories& stories)
{
    parts->news.unitStories = stories;
    updateHomeContent();
}

void HomeLayer::updateHomeContent()
{
    // The count must be renewed first, because the smartphone badge is drawn from it.
    parts->news.recount();
    parts->badges.updateSmartphone(parts->news);
    parts->badges.updateMissions();
}

void HomeLayer::updateDailySignBadge()
{
    parts->badges.updateDailySign();
}

// Buttons

bool HomeLayer::canTouchButton() const
{
    return parts->guard.isOpen();
}

bool HomeLayer::getEnable() const
{
    return parts->guard.isEnabled;
}

void HomeLayer::setEnable(bool enable)
{
    parts->guard.isEnabled = enable;
}

bool HomeLayer::getCanTransition() const
{
    return parts->guard.canTransition;
}

void HomeLayer::setCanTransition(bool canTransition)
{
    parts->guard.canTransition = canTransition;
}

void HomeLayer::press(int buttonTag, bool switchesOn)
{
    // Can switch the guard on but not off: with false, isEnabled keeps its value. Callers that
    // pass true get their press through even if the buttons were disabled, and the buttons stay
    // enabled afterwards.
    parts->guard.isEnabled |= switchesOn;
    parts->navigation.press(buttonTag);
}

void HomeLayer::onQuestPressed()
{
    press(STORY, false);
}

void HomeLayer::onSpecialQuestPressed(const std::string& sectionId)
{
    // The section applies to this one press. It is cleared right after, so that a later tap on the
    // same button opens the menu in the usual way; press must therefore read it before it returns.
    parts->navigation.specialSectionToOpen = sectionId;
    press(SPECIAL, true);
    parts->navigation.specialSectionToOpen.clear();
}

void HomeLayer::onGachaPressed()
{
    press(GACHA, true);
}

void HomeLayer::onUnitLaboPressed()
{
    press(UNIT_LABO, true);
}

void HomeLayer::onSmartphonePressed()
{
    press(SMARTPHONE, false);
}

Button* HomeLayer::getStoryQuestButton() const
{
    return parts->board.find<Button>(STORY);
}

Button* HomeLayer::getSmartphoneButton() const
{
    return parts->board.find<Button>(SMARTPHONE);
}

engine::Rect HomeLayer::onUnitLaboButtonRect() const
{
    return UIUtil::getGlobalBoundingRect(parts->board.find(UNIT_LABO));
}

engine::Rect HomeLayer::onGachaButtonRect() const
{
    return UIUtil::getGlobalBoundingRect(parts->board.find(GACHA));
}

void HomeLayer::disableUnitLaboButtonForWhile()
{
    parts->board.find<Button>(UNIT_LABO)->disableButtonForWhile();
}

void HomeLayer::disableGachaButtonForWhile()
{
    parts->board.find<Button>(GACHA)->disableButtonForWhile();
}

engine::Point HomeLayer::getMonthlyTicketPosition() const
{
    return parts->board.find(MONTHLY_TICKET_PLACE)->getPosition();
}

// Leaving the board

void HomeLayer::showSpecialQuest()
{
    parts->navigation.showSpecialQuest();
}

void HomeLayer::goToRaid()
{
    parts->navigation.goToRaid();
}

void HomeLayer::moveToGacha(const std::string& gachaId)
{
    parts->navigation.moveToGacha(gachaId);
}

Ref<SmartphoneMenuLayer> HomeLayer::createSmartphoneMenuLayer()
{
    return parts->navigation.createSmartphoneMenuLayer();
}

Ref<SpecialSectionMenuLayer> HomeLayer::createSpecialSectionMenu(const AssetToken& token)
{
    return parts->navigation.createSpecialSectionMenu(token);
}

Ref<AbsMenuLayer> HomeLayer::getMenu(HomeMenu kind) const
{
    // The other menu belongs to the smartphone menu, so that one is asked while it is open. If it
    // is not, the navigation answers, as it does for every other kind.
    Ref<SmartphoneMenuLayer> smartphone = kind == HomeMenu::Other ? getSmartphoneMenuLayer() : nullptr;
    return smartphone ? smartphone->getOtherMenuLayer() : parts->navigation.getMenu(kind);
}

void HomeLayer::setMenu(HomeMenu kind, AbsMenuLayer* menu)
{
    parts->navigation.setMenu(kind, menu);
}

Ref<SmartphoneMenuLayer> HomeLayer::getSmartphoneMenuLayer() const
{
    // Null when no smartphone menu is set, or when the one set is of another class.
    return dynamic_cast<SmartphoneMenuLayer*>(parts->navigation.getMenu(HomeMenu::Smartphone).get());
}

void HomeLayer::setMusicChosenCallback(Callback callback)
{
    parts->navigation.onMusicChosen = std::move(callback);
}

// Plays the warp over the given parent and reports two moments of it: when the shaking starts and
// when the screen should change. Either callback may be empty.
void HomeLayer::runWarp(engine::Node* parent, Callback onShakeStart, Callback onTransition)
{
    const AssetToken& token = parts->board.token;
    playEffect(token, Resources::Sound::Warp);
    auto warp = engine::QAVNode::create(assetPath(token, Resources::getPath(Resources::QAV::Warp)));
    // Without the animation there is no shake to report, but the change of screen must still
    // happen, or the player would be stuck.
    if (!warp)
        return callIfSet(onTransition);

    warp->setPosition({ 0, engine::visibleSize().height });
    // Tied to the parent and not to this layer, because the warp is the parent's child and the
    // handler works on the parent. The callbacks are captured by value, as they run long after
    // this function has returned.
    warp->getAnimation().AddEventHandler("shakeStart", whileAlive(parent, [=] {
        callIfSet(onShakeStart);
        UIUtil::runShake(parent);
    }));
    warp->getAnimation().AddEventHandler("transition", whileAlive(parent, [=] {
        // The shake ends before the callback, which may take the parent off the screen.
        UIUtil::stopShake(parent);
        callIfSet(onTransition);
    }));
    parent->addChild(warp, ZOrder::LOADING, WARP_TAG);
}

}
